#include "ui/dialogs/papers/slip_services.h"

#include "core/sales/stored_document.h"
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

void drawVoucher(QWidget *context, const Invoice &note, const Refund &refund, double remainingCredit,
                 std::function<void(const Paper &)> show) {
    struct Content {
        Letterhead letterhead;
        Invoice note;
    };
    PaperOutput::draw(
        context, voucherFailure,
        [note](Database &db) {
            Content content{Letterhead::read(db), note};
            attachReturnInfo(db, content.note);
            return content;
        },
        [=](const Content &content) {
            return refundVoucher(content.letterhead, content.note, refund, remainingCredit);
        },
        std::move(show));
}

void drawExchangeReceipt(QWidget *context, const CashLedgerEntry &entry, const QString &currencySymbol,
                         std::function<void(const Paper &)> show) {
    PaperOutput::draw(
        context, receiptFailure, Letterhead::read,
        [=](const Letterhead &letterhead) { return exchangeReceipt(letterhead, entry, currencySymbol); },
        std::move(show));
}

} // namespace

void PaymentReceiptService::printOrDownload(QWidget *context, const Invoice &invoice,
                                            const InvoicePayment &payment) {
    struct Content {
        Letterhead letterhead;
        Invoice invoice;
    };
    PaperOutput::draw(
        context, receiptFailure,
        [invoice, id = payment.id](Database &db) {
            const Invoice stored = StoredDocument::require(db, invoice);
            if (std::ranges::count(stored.payments, id, &InvoicePayment::id) == 0)
                throw Refusal(AppLocalizations::of().paymentDeletedMeanwhileMessage());
            return Content{Letterhead::read(db), stored};
        },
        [payment](const Content &content) {
            return paymentReceipt(content.letterhead, content.invoice, payment);
        },
        [=](const Paper &paper) {
            PaperOutput::print(context, receiptFailure, paper, pdfName(payment.receiptNumber));
        });
}

void RefundReceiptService::preview(QWidget *context, const Invoice &note, const Refund &refund,
                                   double remainingCredit) {
    drawVoucher(context, note, refund, remainingCredit, [=](const Paper &paper) {
        const QString name = pdfName(refund.receiptNumber);
        auto *viewer = new PaperViewer(context, "Refund Voucher " + refund.receiptNumber, paper);
        const AppLocalizations &texts = AppLocalizations::of();
        viewer->addAction("print", texts.actionPrint(),
                          [=] { PaperOutput::print(context, voucherFailure, paper, name); });
        viewer->addAction("download", texts.createInvoiceDownloadLabel(),
                          [=] { PDFService::savePdfWithPicker(context, voucherFailure, paper, name); });
        viewer->open();
    });
}

void RefundReceiptService::printVoucher(QWidget *context, const Invoice &note, const Refund &refund,
                                        double remainingCredit) {
    drawVoucher(context, note, refund, remainingCredit, [=](const Paper &paper) {
        PaperOutput::print(context, voucherFailure, paper, pdfName(refund.receiptNumber));
    });
}

void RefundReceiptService::download(QWidget *context, const Invoice &note, const Refund &refund,
                                    double remainingCredit) {
    drawVoucher(context, note, refund, remainingCredit, [=](const Paper &paper) {
        PDFService::savePdfWithPicker(context, voucherFailure, paper, pdfName(refund.receiptNumber));
    });
}

void ExchangeReceiptService::printReceipt(QWidget *context, const CashLedgerEntry &entry,
                                          const QString &currencySymbol) {
    const QString number = entry.receiptNumber.value_or(QString());
    drawExchangeReceipt(context, entry, currencySymbol, [=](const Paper &paper) {
        PaperOutput::print(context, receiptFailure, paper, pdfName(number.isEmpty() ? entry.id : number));
    });
}

void ExchangeReceiptService::download(QWidget *context, const CashLedgerEntry &entry,
                                      const QString &currencySymbol) {
    drawExchangeReceipt(context, entry, currencySymbol, [=](const Paper &paper) {
        PaperOutput::saveReport(context, receiptFailure, paper, exchangeReceiptFileName(entry));
    });
}
