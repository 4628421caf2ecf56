/*
 * Links a note to the document that it corrects. A pick lists the chosen customer's final
 * invoices, and the chosen id goes to `take`, which reads the sale in a database job and writes it
 * into the editor's state. `follow` then redraws the field from that state, so the field keeps
 * nothing of its own but the shown text.
 */
#include "ui/editor/notes/corrected_document_field.h"

#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/notes/note_rules.h"
#include "ui/editor/notes/note_section.h"
#include "ui/widgets/lists/record_picker.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

constexpr int searchPause = 300;

QList<ListEntry> invoicesOf(Database &db, const QString &customerId, const QString &search) {
    QList<ListEntry> entries;
    // Drafts are dropped here and not by the query, so the list can be shorter than what the query
    // returned.
    for (const Invoice &invoice : InvoiceService::getInvoicesPaginated(
             db, {.type = DocumentType::invoice, .customerId = customerId, .search = search.trimmed()}))
        if (!invoice.isDraft)
            entries.append({.text = referenceText(invoice), .value = invoice.id});
    return entries;
}

} // namespace

CorrectedDocumentField::CorrectedDocumentField(EditorModel *model)
    : PickedField({}),
      m_model(model),
      m_clear(addClearButton(AppLocalizations::of().actionClear(), [this] { clear(); })) {
    // This runs `follow` at once, which uses `m_clear`, so the button has to be created in the
    // initializer list.
    FormBinding::follow(this, model, [this] { follow(); });
}

void CorrectedDocumentField::follow() {
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorState &state = m_model->state();
    const std::optional<Invoice> &corrected = state.form.againstInvoice;
    setLabel(corrected && corrected->type == DocumentType::receipt ? texts.returnAgainstReceiptLabel()
                                                                   : texts.returnAgainstInvoiceLabel());
    // Has to come before the lines below that ask `isFixed()`.
    setFixed(state.isCorrectedFixed);
    m_clear->setVisible(corrected && !isFixed());
    setEndIcon(corrected || isFixed() ? "" : "expand_more");
    // `shownValue` returns this text, so it is updated before `valueChanged()`.
    m_shown = corrected ? referenceText(*corrected) : QString();
    valueChanged();
}

QString CorrectedDocumentField::shownValue() const {
    return m_shown;
}

void CorrectedDocumentField::pick() {
    const AppLocalizations &texts = AppLocalizations::of();
    const std::optional<Customer> &customer = m_model->form().selectedCustomer;
    if (!customer || customer->id.isEmpty())
        return AppError::showPlain(this, texts.returnSelectCustomerFirst());
    // The search function gets a copy of the customer's id, since `customer` refers into the form,
    // which can change while the list is open.
    auto *picker = new RecordPicker(
        this,
        {texts.returnPickInvoiceTitle(), texts.returnPickInvoiceSearchHint(), texts.returnPickInvoiceEmpty()},
        {}, {},
        [customerId = customer->id](Database &db, const QString &search) {
            return invoicesOf(db, customerId, search);
        },
        searchPause);
    connect(picker, &RecordPicker::chosen, this, [this](const QVariant &id) { take(id.toString()); });
    openPicker(picker);
}

void CorrectedDocumentField::take(const QString &id) {
    const std::optional<Invoice> &note = m_model->state().editingInvoice;
    ask(
        this,
        [id, noteId = note ? note->id : QString()](Database &db) {
            // `noteId` keeps the note that is being edited from counting as another credit note
            // for the sale.
            return CorrectedSale::read(db, id, noteId);
        },
        [this](const std::optional<CorrectedSale> &sale) {
            if (!sale)
                return;
            // A debit note takes nothing back, so it gets only the link and its lines and amounts
            // stay.
            if (m_model->form().invoiceType == DocumentType::debitNote)
                return m_model->edit([&](EditorState &state) { state.form.againstInvoice = sale->document; });
            bool isLeft = false;
            // `isLeft` is read right after this, so it relies on `edit` running the function
            // before it returns.
            m_model->edit([&](EditorState &state) { isLeft = takeBack(state, *sale); });
            if (!isLeft)
                tellNothingLeft(this, sale->document);
        });
}

void CorrectedDocumentField::clear() {
    m_model->edit(clearCorrected);
    // The clear button that was just pressed is hidden without a corrected document, so the field
    // takes the focus.
    setFocus();
}
