#pragma once

#include "core/records/customer.h"

#include <QMap>

struct CustomerFieldSettings;

/// What a form holds of the details that a company may ask its customers for, as they are typed.
struct CustomerExtraFieldsController {
    bool shippingSameAsBilling = true;
    QString shippingName;
    QString shippingPhone;
    QString shippingAddress;
    /// A date key, or empty.
    QString dob;
    QString age;
    QString gender;
    /// As they were loaded. They stand again while the company doesn't use its own fields.
    QList<CustomFieldValue> customValues;
    /// The company's own fields as typed, by the field's id.
    QMap<QString, QString> customTexts;

    bool operator==(const CustomerExtraFieldsController &) const = default;

    /// None when the stored text is no date.
    std::optional<QDate> birthday() const;

    void setCustomText(const QString &fieldId, const QString &text);

    void load(const std::optional<Customer> &customer);

    /// What is wrong among the fields that are shown.
    bool isAgeWrong(const CustomerFieldSettings &settings) const;
    bool isShippingAddressMissing(const CustomerFieldSettings &settings) const;

    /// The customer with these details. A group that the form doesn't show stays as in `keepFrom`, where that
    /// is given.
    Customer applyTo(Customer customer, const CustomerFieldSettings &settings,
                     const std::optional<Customer> &keepFrom = {}) const;
};
