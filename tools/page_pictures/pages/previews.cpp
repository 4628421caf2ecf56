#include "core/sales/invoice_service.h"
#include "papers/papers.h"
#include "steps.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/dialogs/papers/slip_services.h"
#include "ui/dialogs/papers/thermal_printer_service.h"

namespace {

/// A page above which something is shown of the usual invoice, once that is stored.
QWidget *overStored(void (*show)(QWidget *, const Invoice &)) {
    Invoice invoice = usualInvoice();
    onDatabase([&](Database &db) {
        // The ids are set before the insert, and the same object is later copied into the step, so
        // what is shown has the ids that were stored.
        invoice.id = InvoiceService::generateNextId(db);
        for (InvoiceItem &item : invoice.items)
            item.id = newId();
        InvoiceService::insertInvoice(db, invoice);
    });
    return after(new QWidget, [=](QWidget &page) { show(&page, invoice); });
}

// The stored invoice serves as the credit note here. The refund refers to it by id and is itself
// stored before its preview opens.
void previewVoucher(QWidget *page, const Invoice &note) {
    const Refund refund{.id = newId(),
                        .creditNoteId = note.id,
                        .receiptNumber = "RF-00000003",
                        .amount = 250,
                        .dateRefunded = QDate(2026, 11, 26)};
    onDatabase([&](Database &db) { insertRecord(db, refund); });
    RefundReceiptService::preview(page, refund);
}

auto printerChoice(const QList<ReceiptPrinter> &printers) {
    // The list is copied into the function, since the one passed in is gone by the time the
    // picture is built.
    return [=] {
        QWidget *page = overStored(ThermalPrinterService::printInvoice);
        auto *platform = new PlatformStandIn;
        platform->setParent(page);
        platform->printers = printers;
        return page;
    };
}

} // namespace

QList<Picture> previewPictures() {
    return {
        {"invoice-preview", [] { return overStored(InvoicePdfServices::previewPDF); }},
        {"voucher-preview", [] { return overStored(previewVoucher); }, laptop, true},
        {"receipt-printers",
         printerChoice({{"Counter 80 mm", "1"}, {"Receipt printer in the store room", "2"}})},
        {"receipt-printers-none", printerChoice({})},
    };
}
