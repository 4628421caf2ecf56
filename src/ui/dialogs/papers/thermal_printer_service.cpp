/*
 * Prints an invoice on a receipt printer that the user picks from a list. The printers are looked
 * up in the background, then a dialog offers them, and the choice starts printToDevice. That reads
 * the stored document, turns it into bytes and sends them in a separate job. Failures of the
 * lookup, the reading and the sending go through the same reportTo handler.
 */
#include "ui/dialogs/papers/thermal_printer_service.h"

#include "core/sales/stored_document.h"
#include "core/storage/jobs/in_turn.h"
#include "core/text/app_localizations.h"
#include "documents/receipt/receipt_bytes.h"
#include "platform/platform.h"
#include "ui/dialogs/papers/paper_output.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

FailureHandler reportTo(QWidget *context) {
    return PaperOutput::report(context, AppLocalizations::of().printerFailedPrefix());
}

constexpr int dialogWidth = 360 + 2 * Gap::sections;

// Connects, sends and disconnects as one unit. A disconnect is also attempted when connecting
// itself failed.
void send(Platform &platform, const QString &address, const QByteArray &bytes) {
    try {
        platform.connectReceiptPrinter(address);
        platform.sendToReceiptPrinter(bytes);
    } catch (...) {
        // A failure to disconnect must not replace the first one, which is the cause.
        try {
            platform.disconnectReceiptPrinter();
        } catch (const std::exception &) {
        }
        // The inner handler has ended by now, so this rethrows the first exception.
        throw;
    }
    // Outside the try block, so a failure here reaches the caller without a second attempt to
    // disconnect.
    platform.disconnectReceiptPrinter();
}

void printToDevice(QWidget *window, const Invoice &invoice, const ReceiptPrinter &printer) {
    // The document is read again from the database, so the receipt does not rest on the copy the
    // page held while the user was choosing.
    ask(
        window,
        [invoice](Database &db) { return SalesDocument::read(db, StoredDocument::require(db, invoice)); },
        [=](const SalesDocument &document) {
            inTurn(
                window,
                [=, platform = &Platform::instance()] {
                    send(*platform, printer.address, buildReceiptBytes(document));
                },
                reportTo(window));
        },
        reportTo(window));
}

void askForPrinter(QWidget *context, const QList<ReceiptPrinter> &printers,
                   std::function<void(const ReceiptPrinter &)> chosen) {
    auto *dialog = new DialogFrame(context, "Print Receipt", dialogWidth);
    dialog->setIcon("print", Tone::Blue);
    dialog->content()->addWidget(new Label("USB Printers", Text::Control, Weight::Bold));
    if (printers.isEmpty()) {
        dialog->content()->addWidget(Label::muted("No USB printers found.", Text::Control));
    } else {
        QList<ListEntry> entries;
        for (const ReceiptPrinter &printer : printers)
            entries.append({.text = printer.name, .icon = "usb"});
        auto *list = new EntryList(nullptr);
        list->setAccessibleName("USB Printers");
        list->setEntries(entries);
        list->setFixedHeight(list->fullSize().height());
        dialog->content()->addWidget(list);
        // The entries were added in the order of `printers`, so the index fits both lists. The
        // handler keeps its own copy of the printers, because the parameter is gone by the time of
        // the click.
        QObject::connect(list, &EntryList::chosen, dialog, [=](int index) {
            dialog->close();
            chosen(printers[index]);
        });
    }
    dialog->addButton(Button::Kind::Outlined, "Close");
    dialog->open();
}

} // namespace

void ThermalPrinterService::printInvoice(QWidget *context, const Invoice &invoice) {
    // Without a token nothing starts. Otherwise the callbacks carry it along, up to the one that
    // waits for the user's choice.
    const ActionGuard::Token token = PaperOutput::start(context);
    if (!token)
        return;
    inBackground(
        context, [platform = &Platform::instance()] { return platform->receiptPrinters(); },
        [context, invoice, token](const QList<ReceiptPrinter> &printers) {
            askForPrinter(context, printers,
                          [window = context->window(), invoice, token](const ReceiptPrinter &printer) {
                              printToDevice(window, invoice, printer);
                          });
        },
        reportTo(context));
}
