/*
 * Builds the inputs for a document's customer and ties them to the model, for use in the card or
 * in a dialog. The plain inputs are bound to members of Customer through member pointers, while
 * the extra fields are synced as a group. Inputs made through identifying() also turn read-only
 * for a chosen customer. validate() covers the phone and the extra fields.
 */
#include "ui/editor/customer/customer_fields.h"

#include "core/text/phone_numbers.h"
#include "ui/dialogs/customers/customer_extra_fields.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/model/form_binding.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/fields/text_area.h"

/// A phone number. A stored one that is too long passes unchanged, so that its document can be edited.
class PhoneField : public TextField {
public:
    PhoneField() : TextField(AppLocalizations::of().fieldPhoneLabel()) {}

    // Text set from code becomes the reference that problem() compares with, and an error shown
    // for the former text goes away.
    void setText(const QString &text) override {
        m_filledIn = text;
        TextField::setText(text);
        setError({});
    }

    /// The error text, or empty if the number can be stored.
    QString problem() const { return text() == m_filledIn ? QString() : PhoneNumbers::problemOf(text()); }

private:
    // Last text given to setText(). A number that differs from it is checked; typing this text
    // again passes.
    QString m_filledIn;
};

namespace {

TypedField *joined(TypedField *field, EditorModel *model, QString Customer::*detail) {
    // The generic lambda returns a reference into the form it gets, read-only for a const form and
    // writable otherwise.
    FormBinding::text(
        field, model, [detail](auto &form) -> auto & { return form.customer.*detail; });
    return field;
}

/// A field that identifies the customer: read-only for a chosen customer until the user edits them.
QWidget *identifying(TextField *field, EditorModel *model, QString Customer::*detail) {
    joined(field, model, detail);
    FormBinding::follow(field, model, [=] {
        if (const bool fixed = isCustomerFixed(model->state()); field->isFixed() != fixed)
            field->setFixed(fixed);
    });
    return field;
}

QWidget *makeField(const QString &label, EditorModel *model, QString Customer::*detail) {
    return identifying(new TextField(label), model, detail);
}

QWidget *makeName(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *name = new TextField(texts.fieldCustomerNameRequiredLabel());
    // A name that is typed takes the place of "Walk-in customer".
    FormBinding::follow(name, model, [=, walkIn = texts.quickBillCustomerName()] {
        name->setSelectedByClick(model->form().customer.name == walkIn);
    });
    return identifying(name, model, &Customer::name);
}

// Joined without identifying(), so the address doesn't turn read-only for a chosen customer.
QWidget *makeAddressLine(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *address = joined(new TextField(texts.fieldAddressLabel()), model, &Customer::address);
    addLargerView(address, texts.fieldAddressLabel());
    return address;
}

CustomerExtraFields *makeExtraFields(EditorModel *model) {
    // billing is a function, so it gives the customer as they are at the moment of the call, not
    // at construction.
    auto *fields =
        new CustomerExtraFields(model->settings().customerFields,
                                {.compact = true, .billing = [model] { return model->form().customer; }});
    FormBinding::follow(fields, model, [=] { fields->setValues(model->form().extraFields); });
    QObject::connect(fields, &CustomerExtraFields::edited, model, [=] {
        model->edit([&](EditorState &state) { state.form.extraFields = fields->values(); });
    });
    return fields;
}

} // namespace

CustomerFields::CustomerFields(EditorModel *model, Room room)
    : m_phone(new PhoneField), m_extraFields(makeExtraFields(model)) {
    const AppLocalizations &texts = AppLocalizations::of();
    QVBoxLayout *rows = rowsIn(this);
    // The customer section focuses the first text field it finds, so the name belongs at the
    // front.
    rows->addWidget(sideBySide({makeName(model),
                                makeField(texts.fieldBusinessNameLabel(), model, &Customer::businessName),
                                identifying(m_phone, model, &Customer::phone)}));
    QList<QWidget *> second;
    if (model->settings().showGstFields)
        second.append(makeField(texts.fieldGstinVatLabel(), model, &Customer::gstin));
    // With GST fields shown, a dialog gets email, GSTIN and a card GSTIN, email, address. Without
    // them the list is empty here and both positions are 0.
    second.insert(room == Room::Dialog ? 0 : second.size(),
                  makeField(texts.fieldEmailLabel(), model, &Customer::email));
    if (room == Room::Card)
        second.append(makeAddressLine(model));
    rows->addWidget(sideBySide(second));
    if (room == Room::Dialog)
        rows->addWidget(joined(new TextArea(texts.fieldAddressLabel()), model, &Customer::address));
    rows->addWidget(m_extraFields);
}

bool CustomerFields::validate() {
    // Each puts the cursor into its first wrong field, so the upper one is asked last.
    const bool detailsAreRight = m_extraFields->validate();
    const QString problem = m_phone->problem();
    // An empty problem clears an error left from an earlier call.
    m_phone->setError(problem);
    if (problem.isEmpty())
        return detailsAreRight;
    m_phone->setFocus();
    return false;
}
