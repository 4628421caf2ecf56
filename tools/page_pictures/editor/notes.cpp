/*
 * Shows credit notes and changes of invoice numbers, based on a sale that is really saved in the
 * database. storedSale() writes that sale through sell(). The editor pictures then open a
 * CreateInvoiceScreen through editorOf(), which can run a step on it, while changedNumber() opens
 * its dialog on a bare widget. The sale has to be stored before the screen or dialog that needs it
 * is built.
 */
#include "core/records/document_type.h"
#include "core/sales/document_saving.h"
#include "core/sales/notes/return_service.h"
#include "steps.h"
#include "ui/dialogs/sales/change_invoice_number_dialog.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/editor/notes/corrected_document_field.h"

#include <QKeyEvent>

namespace {

/// A sale of the shop, partly paid, whose number was corrected once.
Invoice sell(Database &db) {
    const Customer sunita{
        .id = "s", .name = "Sunita Varma", .phone = "9800000417", .gstin = "24ABCDE1234F1Z5"};
    insertRecord(db, sunita);
    const auto line = [](const char *name, double price, double quantity) {
        return InvoiceItem{.product = {.id = name, .name = name, .price = price, .taxRate = 18},
                           .quantity = quantity};
    };
    InvoiceNumberService::setAccess(db, CustomNumberAccess::admins);
    // The lines cost 1200 + 3700 + 1480 = 6380 before tax and freight, so the payment of 5000
    // below is a partial one.
    Invoice sale{.customer = sunita,
                 .items = {line("LED bulb 9 W, warm white", 120, 10), line("Ceiling fan 1200 mm", 1850, 2),
                           line("Copper wire 1.5 sq mm, 90 m coil", 1480, 1)},
                 .date = AppDate::now(),
                 .taxRate = 0.18,
                 .type = DocumentType::invoice,
                 .additionalCosts = {{"Freight charges", 250}}};
    // The returned document replaces the local one, because the log entry below needs the id of
    // the saved sale.
    sale = saveDocument(
        db, {.document = sale, .payment = {.status = PaymentStatus::partial, .amount = 5000}, .user = owner});
    InvoiceNumberService::logSetOnCreate(db, sale.id, sale.type, "2026/17", "00000001", owner);
    return sale;
}

Invoice storedSale() {
    Invoice sale;
    // One transaction covers the customer, the sale and the log entry. The job writes to a local
    // variable by reference, so it has to be finished when onDatabase() returns.
    onDatabase([&](Database &db) { sale = db.transaction([&] { return sell(db); }); });
    return sale;
}

QWidget *editorOf(EditorArguments arguments, Step step = {}) {
    // Replaces any user the caller has set.
    arguments.currentUser = owner;
    return after(windowWith([=] { return new CreateInvoiceScreen(arguments); }), step);
}

QWidget *creditNote() {
    return editorOf({.cloneFrom = storedSale(), .cloneAsType = DocumentType::creditNote});
}

QWidget *freeNote() {
    // Only the stored record matters here. The customer id "s" set below is the one sell() uses.
    storedSale();
    return editorOf({.initialType = DocumentType::creditNote}, [](QWidget &window) {
        window.findChild<EditorModel *>()->edit([](EditorState &state) {
            state.form.selectedCustomer = Customer{.id = "s", .name = "Sunita Varma"};
            state.form.customer = {.name = "Sunita Varma", .gstin = "24ABCDE1234F1Z5"};
            state.form.settlement = CreditSettlement::refund;
        });
        // Sent straight to the field, so it needs no focus. The customer is already set by then.
        QKeyEvent space(QEvent::KeyPress, Qt::Key_Space, {});
        QCoreApplication::sendEvent(window.findChild<CorrectedDocumentField *>(), &space);
    });
}

QWidget *typedNumber() {
    storedSale();
    const Step type = [](QWidget &window) {
        window.findChild<EditorModel *>()->edit(
            [](EditorState &state) { state.form.manualNumber = "00000001"; });
    };
    // The steps run from left to right: the number is in the state before the two buttons are
    // pressed.
    return editorOf({}, type + pressing(&Texts::invoiceNumberEditTooltip<>) +
                            pressing(&Texts::invoiceNumberUseThisAction<>));
}

QWidget *changedNumber() {
    // The sale is stored while this lambda is being made, not when the step runs.
    const Step open = [sale = storedSale()](QWidget &page) {
        (new ChangeInvoiceNumberDialog(&page, sale, "INV-", owner))->open();
    };
    return after(new QWidget, open + pressing(&Texts::actionSave<>));
}

} // namespace

QList<Picture> notePictures() {
    return {{"note-credit", creditNote, laptop, true},
            {"note-picker", freeNote, laptop, true},
            {"number-typed", typedNumber, laptop, true},
            {"number-changed", changedNumber, laptop, true}};
}
