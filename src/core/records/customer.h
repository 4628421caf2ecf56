#pragma once

#include "core/records/custom_field_value.h"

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
};

template <>
inline constexpr auto recordTable<Customer> = table(
    "customers",
    column(
        "id", [](auto &customer) -> auto & { return customer.id; }, Written::Once),
    column(
        "name", [](auto &customer) -> auto & { return customer.name; }),
    column(
        "email", [](auto &customer) -> auto & { return customer.email; }),
    column(
        "phone", [](auto &customer) -> auto & { return customer.phone; }),
    column(
        "address", [](auto &customer) -> auto & { return customer.address; }),
    column(
        "gstin", [](auto &customer) -> auto & { return customer.gstin; }),
    column(
        "business_name", [](auto &customer) -> auto & { return customer.businessName; }),
    column(
        "shipping_same_as_billing", [](auto &customer) -> auto & { return customer.shippingSameAsBilling; }),
    column(
        "shipping_name", [](auto &customer) -> auto & { return customer.shippingName; }),
    column(
        "shipping_phone", [](auto &customer) -> auto & { return customer.shippingPhone; }),
    column(
        "shipping_address", [](auto &customer) -> auto & { return customer.shippingAddress; }),
    column(
        "dob", [](auto &customer) -> auto & { return customer.dob; }),
    column(
        "age", [](auto &customer) -> auto & { return customer.age; }),
    column(
        "gender", [](auto &customer) -> auto & { return customer.gender; }),
    column(
        "custom_fields", [](auto &customer) -> auto & { return customer.customFields; }));
