/*
 * Translates between the editor's form, which holds typed text and choices, and an Invoice, which
 * holds numbers and optional values. documentOf builds the document to store and totalsOf a
 * temporary one; both go through setAmounts, so shown and stored totals rest on the same values.
 * formOf and copyOf go the other way and share sharedForm and takeAmounts. workIn reduces a form
 * to what counts as the user's work, so that two forms can be compared.
 */
#include "ui/editor/model/editor_document.h"

#include "core/customers/customer_service.h"
#include "core/records/document_type.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/text/optional_text.h"
#include "core/text/quantities.h"
#include "core/text/typed_numbers.h"

namespace {

/// Sets everything that the totals are computed from.
void setAmounts(Invoice &document, const EditorForm &form) {
    document.items = form.items;
    document.taxMode = taxModeOf(form);
    // Needs the tax mode from the line above. The form can still hold a rate while tax is off or
    // set per line; the document then gets 0.
    document.taxRate = document.taxMode == TaxMode::global ? form.taxRate : 0;
    document.additionalCosts = additionalCostsOf(form);
    document.invoiceDiscountType = form.invoiceDiscountType;
    document.invoiceDiscountValue = invoiceDiscountOf(form);
}

/// Whether the typed details are still this customer's: name and phone number tell.
bool isOf(const Customer &stored, const Customer &typed) {
    return CustomerService::isSameName(typed.name, stored.name) &&
           CustomerService::isSamePhone(typed.phone, stored.phone);
}

/// A typed customer gets a new id, and keeps it while the stored document is edited.
QString customerIdOf(const EditorState &state) {
    const Customer &typed = state.form.customer;
    const std::optional<Customer> &chosen = state.form.selectedCustomer;
    // The details must still match, not just the choice: after another name is typed, the document
    // must not go under the chosen customer's id.
    if (isForChosenCustomer(state))
        return chosen->id;
    // Only without a chosen customer. If one was chosen and then changed to somebody else, the
    // stored id isn't considered, and a new one is made.
    if (!chosen && state.editingInvoice && isOf(state.editingInvoice->customer, typed))
        return state.editingInvoice->customer.id;
    return newId();
}

/// Sets which document a note corrects, its customer, and the reason.
void setCorrection(Invoice &note, const EditorForm &form) {
    // documentOf starts from the stored document, so without a corrected one these three fields
    // are emptied rather than left as they were.
    const std::optional<Invoice> &corrected = form.againstInvoice;
    note.originalInvoiceId = corrected ? std::optional(corrected->id) : std::nullopt;
    note.originalInvoiceNumber = corrected ? std::optional(corrected->displayNumber()) : std::nullopt;
    note.originalInvoiceDate = corrected ? std::optional(corrected->date) : std::nullopt;
    // Replaces the typed customer along with the id from customerIdOf, so that the note belongs to
    // the same customer as the document it corrects.
    if (corrected)
        note.customer = corrected->customer;
    note.returnReason = unlessBlank(form.returnReason);
    if (note.type != DocumentType::creditNote)
        return;
    note.creditSettlement = form.settlement;
    // One line that is marked as restocked and can be restocked is enough for this title.
    // Otherwise the note has none, because documentOf passes on the form's title only for
    // invoices.
    if (std::ranges::any_of(note.items,
                            [](const InvoiceItem &item) { return item.restocked && canRestock(item); }))
        note.invoiceTitle = "Credit Note (Sales Return)";
}

void trim(std::initializer_list<QString *> texts) {
    for (QString *text : texts)
        *text = text->trimmed();
}

/// Writes at least `decimals` decimals, and more if the number has them.
QString inputText(double number, int decimals) {
    QString text = TypedNumbers::write(number);
    // Counts the digits after the point. For "12.5" and 2 decimals that is 4 - 2 - 1 = 1, so one
    // zero is added: "12.50". For "0.125" the result is -1, and the text stays as it is.
    const qsizetype missing = decimals - (text.size() - text.indexOf('.') - 1);
    return text + QString(std::max<qsizetype>(0, missing), '0');
}

/// The part of the form that is the same for an opened document and for a copy.
EditorForm sharedForm(const Invoice &document) {
    // Dates, number, custom fields and the reason of a note are left at the form's defaults.
    // formOf adds them for an opened document; a copy starts without them.
    EditorForm form;
    form.invoiceType = document.type;
    form.invoiceTitle = document.invoiceTitle;
    form.quantityLabel = document.quantityLabel.value_or(QString());
    form.notes = document.notes.value_or(QString());
    // Set even if the customer list no longer has them; `complete` in editor_opening.cpp clears
    // the choice in that case.
    form.selectedCustomer = document.customer;
    form.customer = document.customer;
    form.extraFields.load(document.customer);
    takeAmounts(form, document);
    return form;
}

} // namespace

bool isForChosenCustomer(const EditorState &state) {
    const std::optional<Customer> &chosen = state.form.selectedCustomer;
    const std::optional<Customer> &listed = state.listedCustomer;
    const Customer &typed = state.form.customer;
    // The details may match the customer as chosen or as the list has them now. If a document has
    // an old phone number and the list a new one, both still mean the same customer.
    return chosen && (isOf(*chosen, typed) || (listed && listed->id == chosen->id && isOf(*listed, typed)));
}

QList<AdditionalCost> additionalCostsOf(const EditorForm &form) {
    QList<AdditionalCost> costs;
    for (const ChargeInput &input : form.additionalCosts) {
        const AdditionalCost cost{input.label.trimmed(), TypedNumbers::read(input.amount).value_or(0)};
        // An amount that can't be read counts as 0, so its charge is left out of the document and
        // the totals.
        if (!cost.label.isEmpty() && cost.amount != 0)
            costs.append(cost);
    }
    return costs;
}

TaxMode taxModeOf(const EditorForm &form) {
    if (!form.taxEnabled)
        return TaxMode::none;
    return form.perItemTax ? TaxMode::perItem : TaxMode::global;
}

std::optional<double> readDiscount(const QString &text, bool isPercent) {
    return TypedNumbers::read(text, isPercent ? TypedNumbers::Kind::Rate : TypedNumbers::Kind::Amount);
}

double invoiceDiscountOf(const EditorForm &form) {
    const bool isPercent = form.invoiceDiscountType == InvoiceDiscountType::percent;
    // Text that isn't a number counts as no discount here. Use readDiscount to tell the two apart.
    return readDiscount(form.invoiceDiscount, isPercent).value_or(0);
}

InvoiceTotals totalsOf(const EditorForm &form) {
    Invoice document;
    setAmounts(document, form);
    return document.totals();
}

QList<CustomFieldValue> customFieldsOf(const EditorState &state) {
    QList<CustomFieldValue> fields;
    // Goes through the company's definitions, so the values come in their order, and a value whose
    // definition is gone is left out.
    for (const CustomFieldDef &field : state.settings.customFieldDefs)
        if (const QString value = state.form.customFieldValues.value(field.id).trimmed(); !value.isEmpty())
            fields.append({field.id, field.label, value});
    return fields;
}

double creditToUse(const EditorState &state) {
    // The type is checked too, because the choice to apply credit can be set on a form of another
    // type.
    return state.form.applyCustomerCredit && state.form.invoiceType == DocumentType::invoice
               ? state.availableCustomerCredit
               : 0;
}

void setInvoiceDiscount(EditorForm &form, double discount) {
    form.invoiceDiscount = discount > 0 ? inputText(discount, 2) : QString();
}

void setTaxRate(EditorForm &form, double fraction) {
    form.taxRate = fraction;
    // In doubles 0.07 * 100 is 7.000000000000001, so the percentage is rounded for the field.
    // form.taxRate keeps the fraction as given.
    form.taxRateText = inputText(Quantities::rounded(fraction * 100), 1);
}

void moveTo(EditorForm &form, const QDateTime &date) {
    // Must come before invoiceDate is overwritten, since the distance is counted from the old
    // date. From 10 to 15 March a due date of 24 March moves to 29 March. The hour doesn't matter.
    if (form.dueDate)
        form.dueDate = form.dueDate->addDays(form.invoiceDate.date().daysTo(date.date()));
    form.invoiceDate = date;
}

void takeAmounts(EditorForm &form, const Invoice &document) {
    form.items = document.items;
    form.currencyCode = document.currencyCode;
    form.currencySymbol = document.currencySymbol;
    form.additionalCosts.clear();
    for (const AdditionalCost &cost : document.additionalCosts)
        form.additionalCosts.append({cost.label, inputText(cost.amount, 2)});
    form.showAdditionalCosts = !form.additionalCosts.isEmpty();
    form.invoiceDiscountType = document.invoiceDiscountType;
    setInvoiceDiscount(form, document.invoiceDiscountValue);
    form.taxEnabled = document.taxMode != TaxMode::none;
    form.perItemTax = document.taxMode == TaxMode::perItem;
    form.interState = document.isInterstate;
    setTaxRate(form, document.taxRate);
}

bool sameCustomer(const Customer &typed, const Customer &stored) {
    // Stricter than isOf, which looks at name and phone alone. Differences in case and surrounding
    // spaces don't count.
    for (const auto detail :
         {&Customer::name, &Customer::email, &Customer::phone, &Customer::gstin, &Customer::businessName})
        if ((typed.*detail).trimmed().toLower() != (stored.*detail).trimmed().toLower())
            return false;
    return true;
}

Invoice documentOf(const EditorState &state) {
    const EditorForm &form = state.form;
    Invoice document = state.editingInvoice.value_or(Invoice());
    setAmounts(document, form);
    document.type = form.invoiceType;
    document.customer = form.extraFields.applyTo(form.customer, state.settings.customerFields);
    // Must follow the assignment of the whole customer, which would overwrite the id.
    document.customer.id = customerIdOf(state);
    document.date = form.invoiceDate;
    document.dueDate = form.dueDate;
    document.notes = form.notes.isEmpty() ? std::nullopt : std::optional(form.notes);
    document.invoiceTitle = form.invoiceType == DocumentType::invoice ? form.invoiceTitle : std::nullopt;
    document.currencyCode = form.currencyCode;
    document.currencySymbol = form.currencySymbol;
    document.isInterstate = form.interState;
    document.upiId = form.selectedUpi ? std::optional(form.selectedUpi->id) : std::nullopt;
    document.bankAccountId =
        form.selectedBankAccount ? std::optional(form.selectedBankAccount->accountNumber) : std::nullopt;
    document.quantityLabel = unlessBlank(form.quantityLabel);
    document.hideInvoiceNumber = form.hideInvoiceNumber;
    document.customInvoiceNumber = unlessBlank(form.customNumber);
    document.customFields = customFieldsOf(state);
    // Only set, never cleared: a document that was converted earlier keeps its link when it is
    // edited.
    if (state.convertedQuotation)
        document.convertedFromInvoiceId = state.convertedQuotation->id;
    // Comes last, because setCorrection reads the document's type and lines, and replaces the
    // customer and title set above.
    if (form.isNote())
        setCorrection(document, form);
    return document;
}

EditorForm formOf(const Invoice &document) {
    EditorForm form = sharedForm(document);
    form.invoiceDate = document.date;
    form.dueDate = document.dueDate;
    form.hideInvoiceNumber = document.hideInvoiceNumber;
    form.customNumber = document.customInvoiceNumber.value_or(QString());
    for (const CustomFieldValue &field : document.customFields)
        form.customFieldValues.insert(field.defId, field.value);
    form.returnReason = document.returnReason.value_or(QString());
    // A document without a settlement leaves the form's default in place.
    form.settlement = document.creditSettlement.value_or(form.settlement);
    return form;
}

EditorForm copyOf(const Invoice &source, const QString &type) {
    EditorForm form = sharedForm(source);
    form.invoiceType = type;
    // The lines get ids of their own, apart from the source's, and no longer name its document.
    // Each is marked as restocked again, whatever the source had.
    for (InvoiceItem &item : form.items) {
        item.id = newId();
        item.invoiceId.clear();
        item.restocked = true;
    }
    return form;
}

EditorForm workIn(EditorForm form) {
    form.customer.id.clear();
    // Spaces around a text don't make a change. `form` is a copy, so the text in the editor keeps
    // them while the user types.
    trim({&form.customer.name, &form.customer.email, &form.customer.phone, &form.customer.address,
          &form.customer.gstin, &form.customer.businessName, &form.extraFields.shippingName,
          &form.extraFields.shippingPhone, &form.extraFields.shippingAddress, &form.notes,
          &form.quantityLabel, &form.customNumber, &form.invoiceDiscount, &form.taxRateText,
          &form.paymentAmount});
    for (ChargeInput &charge : form.additionalCosts)
        trim({&charge.label, &charge.amount});
    // Confirming the line dialog can give a line a new id without changing its content.
    for (InvoiceItem &item : form.items) {
        item.id.clear();
        item.invoiceId.clear();
    }
    return form;
}
