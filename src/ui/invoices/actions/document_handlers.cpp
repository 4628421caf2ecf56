/*
 * Supplies the function behind each action of a document row. handler() only builds it; the work
 * starts when the function is called, perhaps long after the row was drawn, so it carries copies
 * of what it needs. Some actions open a dialog or call a shared function directly, others first
 * read from the database through work.read() and continue in a callback with the result. The
 * private methods are the actions that need several such steps, and they are const because they
 * run on the constant copy of this object inside the function.
 */
#include "ui/invoices/actions/document_handlers.h"

#include "core/records/document_type.h"
#include "core/records/spoken_texts.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/dialogs/sales/apply_payment_dialog.h"
#include "ui/dialogs/sales/change_invoice_number_dialog.h"
#include "ui/dialogs/sales/clone_dialog.h"
#include "ui/dialogs/sales/sharing.h"
#include "ui/invoices/actions/record_refund_dialog.h"
#include "ui/invoices/actions/returns.h"
#include "ui/invoices/actions/trash.h"
#include "ui/session/speech.h"

std::function<void()> DocumentHandlers::handler(ListAction action, const InvoiceRow &row) const {
    const Invoice &document = row.invoice;
    // These helpers capture by reference and are used only during this call. The functions they
    // return capture by value: `document` is a reference into the row, and [=] copies the invoice
    // itself, so the row may go away before the click.
    const auto own = [&](void (DocumentHandlers::*function)(const Invoice &) const) {
        return [=, *this] { (this->*function)(document); };
    };
    // Passes on the document as it is read from the database at the click, not the row's copy,
    // which may be out of date by then.
    const auto withStored = [&](std::function<void(const Invoice &)> next) {
        return [=, work = work] {
            work.read([document](Database &db) { return StoredDocument::require(db, document); }, next);
        };
    };
    const auto shared = [&](void (*function)(const DocumentWork &, const Invoice &)) {
        return [=, work = work] { function(work, document); };
    };
    const auto paper = [&](void (*function)(QWidget *, const Invoice &)) {
        return [=, page = work.page] { function(page, document); };
    };
    // Only the pointer is copied, so `stored` must be a constant that lasts, as the DocumentStatus
    // values are.
    const auto status = [&](const char *stored) {
        return [=, *this] { setQuotationStatus(document, stored); };
    };
    switch (action) {
    case ListAction::View:
        return [=, *this] { viewInvoice(row); };
    case ListAction::Edit:
        return withStored(callbacks.onEdit);
    case ListAction::Pay:
        return [=, work = work] { (new ApplyPaymentDialog(work.page, document, work.reload))->open(); };
    case ListAction::CancelSale:
        return shared(declineInvoice);
    case ListAction::Convert:
        // Only the list of quotations sets this callback. Elsewhere the empty result makes the
        // menu drop Convert, even though the table offers it for the document.
        if (!callbacks.onConvertQuotation)
            return {};
        return withStored([*this](const Invoice &stored) { confirmAndConvert(stored); });
    case ListAction::MarkSent:
        return status(DocumentStatus::sent);
    case ListAction::MarkAccepted:
        return status(DocumentStatus::accepted);
    case ListAction::MarkDeclined:
        return status(DocumentStatus::declined);
    case ListAction::ReadAloud:
        return own(&DocumentHandlers::readAloud);
    case ListAction::Remind:
        return paper(PaymentReminder::show);
    case ListAction::WhatsApp:
        return paper(WhatsAppShareService::share);
    case ListAction::Duplicate:
        return [=, *this] { showCloneDialog(work, document, callbacks.onClone); };
    case ListAction::CreditNote:
        return [=, *this] { openCreditNote(work, document, callbacks.onClone); };
    case ListAction::DebitNote:
        return [=, *this] { openDebitNote(work, document, callbacks.onClone); };
    case ListAction::ApplyCredit:
        return shared(applyCustomerCredit);
    case ListAction::Preview:
        return paper(InvoicePdfServices::previewPDF);
    case ListAction::Download:
        return paper(PDFService::downloadPDF);
    case ListAction::Print:
        return paper(InvoicePdfServices::generatePDF);
    case ListAction::Refund:
        return [=, work = work] { (new RecordRefundDialog(work, document))->open(); };
    case ListAction::RefundVouchers:
        return shared(showRefundVouchers);
    case ListAction::VoidNote:
        return shared(voidCreditNote);
    case ListAction::Trash:
        return shared(softDelete);
    case ListAction::ChangeNumber:
        return own(&DocumentHandlers::changeNumber);
    }
    // Each action has a case that returns, so only a value outside the enum gets here. A new
    // action needs its own case, or it would never appear as usable.
    return {};
}

void DocumentHandlers::viewInvoice(const InvoiceRow &row) const {
    MessageBars::of(work.page).clearAboutDocuments();
    NotesOfDocument notes;
    // For other users the callback stays empty; the menu's VoidNote likewise asks for an admin.
    if (work.user.isAdmin())
        notes.onVoidNote = [work = work](const Invoice &note) { voidCreditNote(work, note); };
    notes.onVoucherAction = [work = work](const Refund &refund, VoucherAction action) {
        voucherAction(work.page, refund, action);
    };
    work.read([id = row.invoice.id](Database &db) { return ReturnService::getNotesForInvoice(db, id); },
              [page = work.page, document = row.invoice, notes](const QList<Invoice> &stored) {
                  // The captured notes are constant inside this callback, so the list is filled in
                  // on a copy.
                  NotesOfDocument shown = notes;
                  shown.notes = stored;
                  // Draft notes are taken out here, so the details show only final ones.
                  shown.notes.removeIf([](const Invoice &note) { return note.isDraft; });
                  InvoicePdfServices::showInvoiceDetails(page, document, shown);
              });
}

void DocumentHandlers::confirmAndConvert(const Invoice &quotation) const {
    // The status comes from the document just read by withStored(), so a quotation converted since
    // the list was loaded gets the question too. Any other status goes on without asking.
    if (quotation.status != DocumentStatus::converted)
        return callbacks.onConvertQuotation(quotation);
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(work.page,
                      {.title = texts.invoiceMgmtConvertAgainTitle(),
                       .message = texts.invoiceMgmtConvertAgainBody(quotation.displayNumber()),
                       .confirmLabel = texts.createInvoiceConvertTitle(),
                       .tone = Tone::Blue},
                      [convert = callbacks.onConvertQuotation, quotation] { convert(quotation); });
}

void DocumentHandlers::setQuotationStatus(const Invoice &quotation, const QString &status) const {
    // The changed reload belongs to this copy alone; the other actions keep the normal one.
    DocumentWork thenFirstPage = work;
    thenFirstPage.reload = reloadFirstPage;
    thenFirstPage.write(
        [quotation, status](Database &db) {
            // Checked again on the stored document, because the row that offered the action may be
            // older than a conversion. Throwing here keeps setInvoiceStatus() from being reached.
            if (StoredDocument::require(db, quotation).status == DocumentStatus::converted)
                throw Refusal(AppLocalizations::of().refusalConverted(StoredDocument::nameOf(quotation)));
            InvoiceService::setInvoiceStatus(db, quotation.id, status);
        },
        [] {});
}

void DocumentHandlers::changeNumber(const Invoice &document) const {
    // The dialog needs the prefix for the document's type, so it is created only once that has
    // been read.
    work.read([type = document.type](Database &db) { return InvoiceNumberService::prefixFor(db, type); },
              [document, work = work](const QString &prefix) {
                  auto *dialog = new ChangeInvoiceNumberDialog(work.page, document, prefix, work.user);
                  // With the page as context, Qt drops the connection when the page is destroyed,
                  // so the function doesn't use work.page after that.
                  QObject::connect(
                      dialog, &ChangeInvoiceNumberDialog::changed, work.page, [=](const QString &number) {
                          AppError::showPlain(
                              work.page, AppLocalizations::of().invoiceNumberChangedMessage(prefix + number));
                          work.reload();
                      });
                  dialog->open();
              });
}

void DocumentHandlers::readAloud(const Invoice &document) const {
    // The sentence needs the prefix in front of the number, so speaking waits for this read.
    work.read([type = document.type](Database &db) { return InvoiceNumberService::prefixFor(db, type); },
              [document](const QString &prefix) {
                  speakAloud(SpokenTexts::invoiceSentence(AppLocalizations::of(), document,
                                                          prefix + document.displayNumber()));
              });
}
