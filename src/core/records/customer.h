#pragma once

#include "core/records/custom_field_value.h"

#include <QDate>

/// A customer of the shop, and the copy that a document keeps of them.
struct Customer {
    QString id;
    QString name;
    QString email;
    QString phone;
    QString address;
    QString gstin;
    QString businessName;
    bool shippingSameAsBilling = true;
    QString shippingName;
    QString shippingPhone;
    QString shippingAddress;
    QString dob;
    std::optional<int> age;
    QString gender;
    QList<CustomFieldValue> customFields;

    bool operator==(const Customer &) const = default;

    static constexpr int highestAge = 150;

    /// By the date of birth, else as entered.
    std::optional<int> ageOn(QDate day) const;

    static std::optional<int> ageFromDob(const QString &dob, QDate day);
};

template <>
inline constexpr auto recordTable<Customer> = table(
    "customers", column("id", &Customer::id), column("name", &Customer::name),
    column("email", &Customer::email), column("phone", &Customer::phone),
    column("address", &Customer::address), column("gstin", &Customer::gstin),
    column("business_name", &Customer::businessName),
    column("shipping_same_as_billing", &Customer::shippingSameAsBilling),
    column("shipping_name", &Customer::shippingName), column("shipping_phone", &Customer::shippingPhone),
    column("shipping_address", &Customer::shippingAddress), column("dob", &Customer::dob),
    column("age", &Customer::age), column("gender", &Customer::gender),
    column("custom_fields", &Customer::customFields));

/// Lists and reports group documents by customer: by the id, or by the name of those who have none.
namespace CustomerIdentity {

QString key(const QString &customerId, const QString &customerName);
QString displayName(const QString &customerName);

} // namespace CustomerIdentity
