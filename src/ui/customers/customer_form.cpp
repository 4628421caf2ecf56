/*
 * Builds the form for a customer from one list of main fields, whose places and rules differ
 * between a new and a stored customer, and puts the extra fields below them. The Use given to the
 * constructor selects the rules and decides whether the fields can be changed. setTyped() fills
 * both parts, and checked() validates both before it packs them into one record to save.
 */
#include "ui/customers/customer_form.h"

#include "core/text/phone_numbers.h"
#include "ui/widgets/fields/typed_field.h"

#include <QBoxLayout>

namespace {

TextField *countedField(const QString &label) {
    auto *field = new TextField(label);
    field->setCounted();
    return field;
}

// Within one use the places must run from 0 without gaps or duplicates. A duplicate would
// overwrite one field and leave another entry empty.
struct Rules {
    int place;
    TypingRule typing = {};
    bool required = false;
};

struct MainField {
    QString Customer::*text;
    QString label;
    const char *icon;
    Rules whenNew;
    Rules whenStored;
    int lines = 1;
};

// The two sets of rules are independent: phone has place 2 and is required for a new customer, but
// has place 3 and is optional for a stored one, where email moves up to place 2.
QList<MainField> mainFields(const QString &taxWord) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {
        {&Customer::name, texts.fieldNameLabel(), "person", {0, {50}, true}, {0, {}, true}},
        {&Customer::businessName, texts.fieldBusinessNameLabel(), "business_center", {1, {100}}, {1, {100}}},
        {&Customer::phone, texts.fieldPhoneLabel(), "phone", {2, {}, true}, {3}},
        {&Customer::email, texts.fieldEmailLabel(), "email", {3, {100}}, {2}},
        {&Customer::gstin, texts.fieldTaxVatNumberLabel(taxWord), "receipt", {4, {50}}, {4, {50}}},
        {&Customer::address, texts.fieldAddressLabel(), "location_on", {5, {500}}, {5, {500}}, 3},
    };
}

QList<FormField<Customer>> fieldsFor(CustomerForm::Use use, const QString &taxWord) {
    const QList<MainField> all = mainFields(taxWord);
    // Created at full size, because the fields are assigned by place and not in the order of the
    // list.
    QList<FormField<Customer>> fields(all.size());
    for (const MainField &field : all) {
        // Viewing uses the rules for stored customers too, so it shows the same order as editing.
        const Rules &rules = use == CustomerForm::Use::Add ? field.whenNew : field.whenStored;
        FormFieldLook look{.label = field.label,
                           .icon = field.icon,
                           .rule = rules.typing,
                           .lines = field.lines,
                           .required = rules.required};
        if (field.text == &Customer::phone)
            look.check = PhoneNumbers::problemOf;
        if (use == CustomerForm::Use::Edit)
            look.make = countedField;
        fields[rules.place] = {field.text, look};
    }
    return fields;
}

} // namespace

QString taxWordOf(const CustomerOverview &company) {
    const AppLocalizations &texts = AppLocalizations::of();
    return company.inIndia ? texts.taxWordGst() : texts.taxWordTax();
}

// The extra fields call values() when they need the billing data, so they get what is typed at
// that moment. They also use m_settings, which must stay declared before m_details to be
// initialised first.
CustomerForm::CustomerForm(Use use, const CustomerOverview &company)
    : Form(fieldsFor(use, taxWordOf(company))),
      m_settings(company.fields),
      m_details(new CustomerExtraFields(m_settings, {.billing = [this] { return values(); }})) {
    rows()->addWidget(m_details);
    if (use == Use::Edit)
        field(&Customer::address)->setCounted();
    setFixed(use == Use::View);
    m_details->setFixed(use == Use::View);
}

void CustomerForm::setTyped(const Typed &typed) {
    setValues(typed.main);
    m_details->setValues(typed.details);
}

std::optional<CustomerToSave> CustomerForm::checked(const QString &id) {
    // Each check focuses its first wrong field, so the upper part is checked last.
    const bool detailsAreRight = m_details->validate();
    // validate() stands on the left so that it runs even if the details are wrong, and both parts
    // show their errors at once.
    if (!validate() || !detailsAreRight)
        return {};
    // The values start from a customer that has only the id, which is empty unless the caller
    // gives one.
    return CustomerToSave{
        .details = values({.id = id}), .extraFields = m_details->values(), .settings = m_settings};
}
