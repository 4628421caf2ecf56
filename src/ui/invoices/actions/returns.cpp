/*
 * These functions start the actions around returned goods and customer credit. Each of the
 * read-based ones fetches what it needs through DocumentWork::read and then decides, in the
 * answer, between going on and showing a message. Credit and debit notes end in the caller's
 * onClone with the stored document. Applying credit goes from reading to a confirmation dialog and
 * from there to writeCredit, which alone changes data here. Refund vouchers end in a table whose
 * row buttons lead to voucherAction.
 */
#include "ui/invoices/actions/returns.h"

#include "core/records/document_type.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/paying.h"
#include "core/sales/stored_document.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/dialogs/papers/slip_services.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

/// An open invoice, and the customer's credit that could pay it.
struct CreditForInvoice {
    // Comes from the database read and not from the list, so the balance and the texts in the
    // dialog rest on stored values.
    Invoice invoice;
    QList<CustomerCreditSource> sources;

    // Sources with 30 and 20 left give 50. Without sources the sum is 0, which applyCustomerCredit
    // treats as no credit.
    double available() const {
        double sum = 0;
        for (const CustomerCreditSource &source : sources)
            sum += source.remaining;
        return sum;
    }
};

QString sourceLine(const Invoice &invoice, const CustomerCreditSource &source) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString amount =
        AmountFormat::withSymbol(invoice.currencySymbol, source.remaining, SymbolGap::None);
    // A missing number and an empty one both become an empty string, so both choose the shorter
    // text.
    const QString against = source.againstNumber.value_or(QString());
    return against.isEmpty() ? texts.returnCreditFromNote(source.noteNumber, amount)
                             : texts.returnCreditFromNoteAgainst(source.noteNumber, against, amount);
}

// Pays in one write job, so the list reloads before the answer runs. The job's result picks the
// message: if it applied nothing, the user is told there is no credit, even though the dialog had
// offered some.
void writeCredit(const DocumentWork &work, const Invoice &invoice, double amount) {
    const AppLocalizations &texts = AppLocalizations::of();
    work.write(
        [invoice, amount](Database &db) { return Paying::payWithCredit(db, invoice, amount); },
        [=, &texts](double applied) {
            AppError::showPlain(work.page, applied > 0 ? texts.returnCreditAppliedMessage()
                                                       : texts.returnNoCustomerCreditMessage());
        },
        [](const QString &reason) { return AppLocalizations::of().returnCreditApplyErrorMessage(reason); });
}

// Shows the total, one line for each source and the amount to be paid. That amount is fixed here,
// so the button text and the write use the same number.
void askToApplyCredit(const DocumentWork &work, const CreditForInvoice &credit) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Invoice &invoice = credit.invoice;
    // Neither the balance nor the credit may be exceeded: a balance of 80 with 50 of credit pays
    // 50, and with 200 of credit it pays 80.
    const double amount = std::min(invoice.outstandingBalance(), credit.available());
    const QString amountText = AmountFormat::withSymbol(invoice.currencySymbol, amount, SymbolGap::None);
    auto *dialog = new DialogFrame(work.page, texts.returnApplyCustomerCreditAction());
    dialog->setIcon("account_balance_wallet", Tone::Blue);
    const auto add = [dialog](const QString &text, Text size, Weight weight, Shade shade = {}) {
        dialog->content()->addWidget((new Label(text, size, weight, shade))->wrapped());
    };
    add(texts.returnCreditAvailableLabel(
            AmountFormat::withSymbol(invoice.currencySymbol, credit.available(), SymbolGap::None)),
        Text::Control, Weight::Bold);
    for (const CustomerCreditSource &source : credit.sources)
        add(sourceLine(invoice, source), Text::Small, Weight::Regular, &QvPalette::mutedText);
    dialog->content()->addSpacing(Gap::inner);
    add(texts.returnApplyCreditConfirmBody(amountText, invoice.displayNumber()), Text::Control,
        Weight::Regular);
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    // Capturing by value copies the invoice even though it is a reference here, so the click
    // doesn't depend on `credit`, which may be gone by then.
    dialog->addButton(Button::Kind::Filled, texts.returnApplyCreditAction(amountText), [=] {
        dialog->close();
        writeCredit(work, invoice, amount);
    });
    dialog->open();
}

} // namespace

// Reads the sale again together with the lines already returned, and opens the editor only if a
// credit note would still have items. The note built for this test is thrown away: the editor gets
// the stored sale and the type.
void openCreditNote(const DocumentWork &work, const Invoice &sale, const CloneDocument &onClone) {
    // A job hands back one value, so this carries the sale and its returned lines together.
    struct Stored {
        Invoice sale;
        QList<InvoiceItem> returned;
    };
    work.read(
        [sale](Database &db) {
            return Stored{StoredDocument::requireInForce(db, sale),
                          ReturnService::getReturnedLines(db, sale.id)};
        },
        [=](const Stored &stored) {
            if (!creditNoteFor(stored.sale, stored.returned, true).items.isEmpty())
                onClone(stored.sale, DocumentType::creditNote);
            else
                AppError::show(work.page, AppLocalizations::of().returnNothingLeft(sale.displayNumber()));
        });
}

// Needs no test for remaining lines, unlike a credit note: the editor opens once the stored
// invoice has been read. If the read fails, onClone isn't called.
void openDebitNote(const DocumentWork &work, const Invoice &invoice, const CloneDocument &onClone) {
    work.read([invoice](Database &db) { return StoredDocument::requireInForce(db, invoice); },
              [onClone](const Invoice &stored) { onClone(stored, DocumentType::debitNote); });
}

void applyCustomerCredit(const DocumentWork &work, const Invoice &invoice) {
    work.read(
        [invoice](Database &db) {
            // Braced values are evaluated from left to right, so the stored invoice is required
            // before its credit is looked up. Sources are requested for the invoice's currency,
            // which is why the dialog can show and add them with the invoice's symbol.
            return CreditForInvoice{StoredDocument::requireInForce(db, invoice),
                                    ReturnService::getCustomerCreditSources(db, invoice.currencyCode,
                                                                            invoice.customer.id,
                                                                            invoice.customer.name)};
        },
        [=](const CreditForInvoice &credit) {
            // Decided on the sum and not on the number of sources, since sources with nothing left
            // can't pay anything.
            if (credit.available() > 0)
                askToApplyCredit(work, credit);
            else
                AppError::showPlain(work.page, AppLocalizations::of().returnNoCustomerCreditMessage());
        });
}

void showRefundVouchers(const DocumentWork &work, const Invoice &note) {
    // The answer to the read at the end of the function. An empty list gives a message in place of
    // an empty table.
    const auto show = [=](const QList<Refund> &refunds) {
        const AppLocalizations &texts = AppLocalizations::of();
        if (refunds.isEmpty())
            return AppError::showPlain(work.page, texts.returnNoRefundsMessage());
        auto *dialog = new DialogFrame(work.page, texts.actionPrintRefundVoucher(), 560);
        auto *table = new Table<Refund>(TableView::Header::None);
        table->setColumns(
            {{.share = 1, .cell = [=](const Refund &refund) {
                  // The formatter gets a point in time, so the date becomes the start of its day
                  // in UTC, where no clock change can move it.
                  return TableCell(
                      refund.receiptNumber + "  ·  " +
                      AppFormatters::formatShortDate(refund.dateRefunded.startOfDay(Qt::UTC)) + "  ·  " +
                      AmountFormat::withSymbol(note.currencySymbol, refund.amount, SymbolGap::None));
              }}});
        // Makes the click handler for one button, with its own copy of the refund. The dialog
        // closes first, and the voucher then works on the page, which is still there.
        const auto action = [=](const Refund &refund, VoucherAction chosen) {
            return [=] {
                dialog->close();
                voucherAction(work.page, refund, chosen);
            };
        };
        table->setActions(
            {.width = 120, .buttons = [=, &texts](const Refund &refund) {
                 return QList<RowAction>{
                     {texts.actionPdfPreview(), "picture_as_pdf", action(refund, VoucherAction::Preview)},
                     {texts.actionDownloadPdf(), "download", action(refund, VoucherAction::Download)},
                     {texts.actionPrint(), "print", action(refund, VoucherAction::Print)}};
             }});
        table->setRows(refunds);
        dialog->content()->addWidget(table);
        dialog->addButton(Button::Kind::Outlined, texts.actionClose());
        dialog->open();
    };
    // The job needs only the id, so the note itself isn't copied into it.
    work.read([id = note.id](Database &db) { return ReturnService::getRefundsForCreditNote(db, id); }, show);
}

// Picks one of three functions with the same parameters and calls it once. Whatever isn't Preview
// or Download prints.
void voucherAction(QWidget *context, const Refund &refund, VoucherAction action) {
    const auto show = action == VoucherAction::Preview    ? RefundReceiptService::preview
                      : action == VoucherAction::Download ? RefundReceiptService::download
                                                          : RefundReceiptService::printVoucher;
    show(context, refund);
}
