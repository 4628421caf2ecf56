/*
 * Prepares pictures of the invoice editor and of a dialog, all based on one sale that sell()
 * writes to the database. overSale() passes that sale to a function that fills the page, and
 * editorOf() builds on it to open an editor with given arguments. A further step, such as pressing
 * a button, follows through ask() once the editor is in place.
 */
#include "core/records/document_type.h"
#include "core/sales/document_saving.h"
#include "core/sales/notes/return_service.h"
#include "frame.h"
#include "pictures.h"
#include "ui/dialogs/sales/change_invoice_number_dialog.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/editor/notes/corrected_document_field.h"
#include "ui/widgets/overlays/app_error.h"

#include <QKeyEvent>

namespace {

// Used for saving the sale, for its log entry and as the user of each editor. Its type has to stay
// "admin", because sell() opens custom numbers to admins.
const User admin{.username = "meera", .userType = "admin"};

/// A sale of the shop, partly paid, whose number was corrected once.
Invoice sell(Database &db) {
    // Empties the tables, so that the sale written below is the only one.
    for (const char *table : {"invoices", "invoice_items", "invoice_payments", "invoice_number_log"})
        db.run(QString("DELETE FROM ") + table);
    const Customer sunita{
        .id = "s", .name = "Sunita Varma", .phone = "9800000417", .gstin = "24ABCDE1234F1Z5"};
    db.run("DELETE FROM customers");
    insertRecord(db, sunita);
    // The name serves as the product's id too, so two lines with the same name would share an id.
    // The rate is a percentage here, 18, but a fraction on the invoice, 0.18.
    const auto line = [](const char *name, double price, double quantity) {
        return InvoiceItem{.product = {.id = name, .name = name, .price = price, .taxRate = 18},
                           .quantity = quantity};
    };
    InvoiceNumberService::setAccess(db, CustomNumberAccess::admins);
    // The items come to 1200 + 3700 + 1480 = 6380 before tax and freight, so the 5000 paid below
    // stays a part of the total.
    Invoice sale{.customer = sunita,
                 .items = {line("LED bulb 9 W, warm white", 120, 10), line("Ceiling fan 1200 mm", 1850, 2),
                           line("Copper wire 1.5 sq mm, 90 m coil", 1480, 1)},
                 .date = AppDate::now(),
                 .taxRate = 0.18,
                 .type = DocumentType::invoice,
                 .additionalCosts = {{"Freight charges", 250}}};
    // The result replaces the draft, as the log entry and the pages need the sale as it was saved,
    // with its id.
    sale = saveDocument(
        db, {.document = sale, .payment = {.status = PaymentStatus::partial, .amount = 5000}, .user = admin});
    InvoiceNumberService::logSetOnCreate(db, sale.id, sale.type, "2026/17", "00000001", admin);
    return sale;
}

/// A page that shows something of the sale.
QWidget *overSale(std::function<void(QWidget *page, const Invoice &sale)> show) {
    // The page is returned with an empty layout, and `show` fills it when change() passes on the
    // sale that sell() returned. All is captured by value, since the parameters are gone when the
    // builder runs.
    return windowWith([=] {
        auto *page = new QWidget;
        auto *rows = new QVBoxLayout(page);
        rows->setContentsMargins(0, 0, 0, 0);
        change(page, sell, [=](const Invoice &sale) { show(page, sale); });
        return page;
    });
}

// `arguments` chooses how the editor opens and may take the sale or ignore it. The user is set
// here for all of them, over anything `arguments` put there.
QWidget *editorOf(std::function<EditorArguments(const Invoice &)> arguments,
                  std::function<void(QWidget *)> then = {}) {
    return overSale([=](QWidget *page, const Invoice &sale) {
        EditorArguments opening = arguments(sale);
        opening.currentUser = admin;
        auto *editor = new CreateInvoiceScreen(opening);
        page->layout()->addWidget(editor);
        focusPage(editor);
        // The query's answer, 0, isn't used; what counts is that `then` is called from the
        // callback of ask() and not while the editor is being set up.
        if (then)
            ask(
                page, [](Database &) { return 0; }, [=](int) { then(editor); });
    });
}

// Looks through the whole window of `inside`, not only below it, and clicks every button whose
// text or tooltip matches. The text must be in the current language. If nothing matches, nothing
// happens and no error is raised.
void press(QWidget *inside, const QString &text) {
    for (QAbstractButton *button : inside->window()->findChildren<QAbstractButton *>())
        if (button->text() == text || button->toolTip() == text)
            button->click();
}

QWidget *creditNote() {
    return editorOf([](const Invoice &sale) {
        return EditorArguments{.cloneFrom = sale, .cloneAsType = DocumentType::creditNote};
    });
}

QWidget *freeNote() {
    // A credit note that doesn't start from a sale, so the customer is filled in through the
    // model. The id "s" is the one sell() stored. The customer is set before the key is sent, so
    // the field finds it there.
    return editorOf([](const Invoice &) { return EditorArguments{.initialType = DocumentType::creditNote}; },
                    [](QWidget *editor) {
                        auto *model = editor->findChild<EditorModel *>();
                        model->edit([](EditorState &state) {
                            state.form.selectedCustomer = Customer{.id = "s", .name = "Sunita Varma"};
                            state.form.customer = {.name = "Sunita Varma", .gstin = "24ABCDE1234F1Z5"};
                            state.form.settlement = CreditSettlement::refund;
                        });
                        // Sent straight to the field, so it arrives whether or not the field has
                        // the focus.
                        QKeyEvent space(QEvent::KeyPress, Qt::Key_Space, {});
                        QCoreApplication::sendEvent(editor->findChild<CorrectedDocumentField *>(), &space);
                    });
}

QWidget *typedNumber() {
    // The number is put in the model first, and then the two buttons are pressed in turn. The
    // second press only works if the first has brought up its button.
    return editorOf([](const Invoice &) { return EditorArguments(); },
                    [](QWidget *editor) {
                        auto *model = editor->findChild<EditorModel *>();
                        model->edit([](EditorState &state) { state.form.manualNumber = "00000001"; });
                        press(editor, AppLocalizations::of().invoiceNumberEditTooltip());
                        press(editor, AppLocalizations::of().invoiceNumberUseThisAction());
                    });
}

QWidget *changedNumber() {
    // The dialog is opened over the page and "Save" pressed from the callback, with nothing typed
    // in between. press() searches the window of the page, so the dialog has to be inside it.
    return overSale([](QWidget *page, const Invoice &sale) {
        (new ChangeInvoiceNumberDialog(page, sale, "INV-", admin))->open();
        ask(
            page, [](Database &) { return 0; },
            [=](int) { press(page, AppLocalizations::of().actionSave()); });
    });
}

} // namespace

// Built at the first call and kept until the program ends, so the reference stays valid.
const QList<Picture> &notePictures() {
    static const QList<Picture> all{{"note-credit", creditNote, laptop, true},
                                    {"note-picker", freeNote, laptop, true},
                                    {"number-typed", typedNumber, laptop, true},
                                    {"number-changed", changedNumber, laptop, true}};
    return all;
}
