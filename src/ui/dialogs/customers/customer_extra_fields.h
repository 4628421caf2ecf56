#pragma once

#include "core/company/settings_service.h"
#include "core/customers/customer_extra_fields_controller.h"

#include <QWidget>

class Field;
class QLayout;
class QVBoxLayout;
class TypedField;

struct CustomerExtraFieldsOptions {
    /// Fields stand side by side.
    bool compact = false;
    /// The customer as typed around this section; their name, phone and address can be copied.
    std::function<Customer()> billing;
};

/// The details that a company may ask its customers for, as a section of a form. It is empty when the company
/// asks for none.
class CustomerExtraFields : public QWidget {
    Q_OBJECT

public:
    explicit CustomerExtraFields(const CustomerFieldSettings &settings,
                                 const CustomerExtraFieldsOptions &options = {});

    const CustomerExtraFieldsController &values() const { return m_values; }
    void setValues(const CustomerExtraFieldsController &values);
    void setFixed(bool fixed);

    /// Shows errors at the fields; true if there are none.
    bool validate();

Q_SIGNALS:
    /// Only after input by the user.
    void edited();

private:
    using Values = CustomerExtraFieldsController;

    void addPersonalDetails();
    QWidget *makeBirthday();
    QWidget *makeAge();
    QWidget *makeGender();
    void addCustomFields();
    void addShipping();

    void addGroup(const QString &title, QLayout *atItsEnd = nullptr);
    void addFields(const QList<QWidget *> &fields, int columns);
    /// Binds a field to its text in `m_values`.
    TypedField *joined(TypedField *field, QString Values::*text);
    bool isPhoneWrong() const;
    void edit(const std::function<void(Values &)> &change);
    void showValues();

    CustomerFieldSettings m_settings;
    CustomerExtraFieldsOptions m_options;
    Values m_values;
    bool m_fixed = false;
    QVBoxLayout *m_rows;
    /// One function per field, which updates what it shows.
    QList<std::function<void()>> m_shows;
    /// nullptr if the company doesn't use them.
    Field *m_age = nullptr;
    Field *m_address = nullptr;
    Field *m_phone = nullptr;
    /// The recipient's phone number from the last setValues(). While unchanged, it is accepted even if
    /// invalid.
    QString m_givenPhone;
};
