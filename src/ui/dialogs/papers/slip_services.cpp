/*
 * Turns stored payments, refunds and cash ledger entries into receipts that are printed, saved or
 * previewed. Each kind takes the same path through PaperOutput::draw: one function reads the
 * database into a local Content, a second draws the paper from that Content, and a third receives
 * the finished paper. The reading function throws a Refusal if the row has been deleted since the
 * page loaded it. Vouchers and exchange receipts share a drawing helper, and their public
 * functions differ in what they do with the paper.
 */
#include "ui/dialogs/papers/slip_services.h"

#include "core/cash_desk/cash_ledger_service.h"
#include "core/sales/invoice_number_service.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/payment_service.h"
#include "core/sales/stored_document.h"
#include "core/text/optional_text.h"
#include "documents/return_info.h"
#include "documents/slips.h"
#include "ui/dialogs/papers/paper_output.h"
#include "ui/dialogs/papers/paper_viewer.h"

namespace {

const QString receiptFailure = "Error generating receipt: ";
const QString voucherFailure = "Error generating refund voucher: ";

QString pdfName(const QString &number) {
    return safeFileName(number) + ".pdf";
}

/// Empty when the paper has none.
QString printedNumber(Database &db, const Invoice &document) {
    return InvoiceNumberService::printedNumber(db, document).value_or(QString());
}

// Used by preview, printVoucher and download, which differ only in `show`. The refund is captured
// by value, so the functions do not depend on the caller's reference.
void drawVoucher(QWidget *context, const Refund &refund, std::function<void(const Paper &)> show) {
    struct Content {
        Letterhead letterhead;
        Invoice note;
        QString number;
        double remainingCredit;
    };
    PaperOutput::draw(
        context, voucherFailure,
        [refund](Database &db) {
            // Refunds are never edited, but they disappear with their credit note or when a backup is
            // restored.
            std::optional<Invoice> note = StoredDocument::find(db, refund.creditNoteId);
            // The note is tested first, so it is dereferenced only if it was found. A note that
            // exists but no longer lists this refund is refused as well.
            if (!note || std::ranges::count(ReturnService::getRefundsForCreditNote(db, note->id), refund.id,
                                            &Refund::id) == 0)
                throw Refusal(AppLocalizations::of().refusalDeleted(refund.receiptNumber));
            attachPrintedReturnInfo(db, *note);
            // Everything that needs the database is collected here, because the drawing function
            // gets no Database.
            return Content{Letterhead::read(db), *note, printedNumber(db, *note),
                           ReturnService::getRemainingCustomerCredit(db, note->currencyCode,
                                                                     note->customer.id, note->customer.name)};
        },
        [refund](const Content &content) {
            return refundVoucher(content.letterhead, content.note, content.number, refund,
                                 content.remainingCredit);
        },
        std::move(show));
}

// A missing number first becomes an empty string, so one fallback, the entry's id, serves missing
// and blank numbers alike. It names the entry in the refusal and in the printed file.
QString numberOf(const CashLedgerEntry &entry) {
    return unlessBlank(entry.receiptNumber.value_or(QString())).value_or(entry.id);
}

void drawExchangeReceipt(QWidget *context, const CashLedgerEntry &entry, const QString &currencySymbol,
                         std::function<void(const Paper &)> show) {
    struct Content {
        Letterhead letterhead;
        CashLedgerEntry entry;
    };
    PaperOutput::draw(
        context, receiptFailure,
        [entry](Database &db) {
            // Only the id of the page's entry is used for the lookup. The receipt shows the row as
            // it is stored now, while the refusal needs the page's copy, since there is no row
            // left to read a number from.
            const std::optional<CashLedgerEntry> stored = CashLedgerService::getEntry(db, entry.id);
            if (!stored)
                throw Refusal(AppLocalizations::of().refusalDeleted(numberOf(entry)));
            return Content{Letterhead::read(db), *stored};
        },
        [=](const Content &content) {
            return exchangeReceipt(content.letterhead, content.entry, currencySymbol);
        },
        std::move(show));
}

} // namespace

void PaymentReceiptService::printOrDownload(QWidget *context, const Invoice &invoice,
                                            const InvoicePayment &payment) {
    struct Content {
        Letterhead letterhead;
        Invoice invoice;
        QString number;
        InvoicePayment payment;
    };
    PaperOutput::draw(
        context, receiptFailure,
        [invoice, payment](Database &db) {
            const Invoice stored = StoredDocument::require(db, invoice);
            // A payment can be gone while its invoice is still there, so finding the invoice is
            // not enough.
            if (std::ranges::count(stored.payments, payment.id, &InvoicePayment::id) == 0)
                throw Refusal(AppLocalizations::of().paymentDeletedMeanwhileMessage());
            // The letterhead, the number and the payment are read along with the stored invoice,
            // not taken from the page's copy of it.
            return Content{Letterhead::read(db), stored, printedNumber(db, stored),
                           PaymentService::asOfNow(db, stored, payment)};
        },
        [](const Content &content) {
            return paymentReceipt(content.letterhead, content.invoice, content.number, content.payment);
        },
        [=](const Paper &paper) {
            // The file name comes from the payment that the caller passed, as the paper itself
            // carries no Content.
            PaperOutput::print(context, receiptFailure, paper, pdfName(payment.receiptNumber));
        });
}

void RefundReceiptService::preview(QWidget *context, const Refund &refund) {
    // Everything the buttons need is captured by value, since they may be pressed long after this
    // function has returned.
    drawVoucher(context, refund, [=](const Paper &paper) {
        const QString name = pdfName(refund.receiptNumber);
        auto *viewer = new PaperViewer(context, "Refund Voucher " + refund.receiptNumber, paper);
        const AppLocalizations &texts = AppLocalizations::of();
        // Added in reading order: print, then download, then the close button that the viewer
        // already has. Both use the paper already drawn, so what is printed or saved is what the
        // preview shows, even if the customer's credit has changed since.
        viewer->addAction("print", texts.actionPrint(),
                          [=] { PaperOutput::print(context, voucherFailure, paper, name); });
        viewer->addAction("download", texts.createInvoiceDownloadLabel(),
                          [=] { PDFService::savePdfWithPicker(context, voucherFailure, paper, name); });
        // Opened last, when both actions are in place.
        viewer->open();
    });
}

void RefundReceiptService::printVoucher(QWidget *context, const Refund &refund) {
    drawVoucher(context, refund, [=](const Paper &paper) {
        PaperOutput::print(context, voucherFailure, paper, pdfName(refund.receiptNumber));
    });
}

void RefundReceiptService::download(QWidget *context, const Refund &refund) {
    drawVoucher(context, refund, [=](const Paper &paper) {
        PDFService::savePdfWithPicker(context, voucherFailure, paper, pdfName(refund.receiptNumber));
    });
}

void ExchangeReceiptService::printReceipt(QWidget *context, const CashLedgerEntry &entry,
                                          const QString &currencySymbol) {
    drawExchangeReceipt(context, entry, currencySymbol, [=](const Paper &paper) {
        PaperOutput::print(context, receiptFailure, paper, pdfName(numberOf(entry)));
    });
}

void ExchangeReceiptService::download(QWidget *context, const CashLedgerEntry &entry,
                                      const QString &currencySymbol) {
    drawExchangeReceipt(context, entry, currencySymbol, [=](const Paper &paper) {
        // Saved through saveReport under a name made by exchangeReceiptFileName, unlike the
        // printed receipt, whose name comes from numberOf.
        PaperOutput::saveReport(context, receiptFailure, paper, exchangeReceiptFileName(entry));
    });
}
