/*
 * Runs the payment, return, refund, cancel and trash actions on a page backed by a real database.
 * A test writes its documents straight into the database, starts an action or dialog through
 * `work`, lets it settle with finish(), presses buttons by their text, then compares messages,
 * dialog fields and stored rows. Reading messages() between steps matters, since the next
 * comparison expects only what came after. The bulk tests add a table with ticked rows and the bar
 * that acts on them, and a plain test checks the limits of a payment amount.
 */
#include "core/products/product_service.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/payment_service.h"
#include "core/text/numbers.h"
#include "support/company_page.h"
#include "ui/dialogs/sales/apply_payment_dialog.h"
#include "ui/dialogs/sales/payment_fields.h"
#include "ui/invoices/actions/record_refund_dialog.h"
#include "ui/invoices/actions/returns.h"
#include "ui/invoices/actions/trash.h"
#include "ui/invoices/bulk_actions_bar.h"
#include "ui/widgets/cards/key_figure.h"
#include "ui/widgets/fields/number_field.h"

#include <QTest>

namespace {

class DocumentWorkTest : public CompanyPage {
protected:
    // One product at 100 with 10 in stock is the base of the sums below: sell(3) is worth 300 and
    // leaves 7 in stock.
    DocumentWorkTest() {
        inDatabase([](Database &db) {
            insertRecord<Product>(db, {.id = "tea", .name = "tea", .price = 100, .stock = 10});
        });
    }

    // Reads the document afresh, because the copy a test holds doesn't follow the database. If
    // nothing is found the result is a default Invoice, so an empty id tells that the document is
    // gone or in the trash.
    Invoice stored(const Invoice &document) {
        return inDatabase([document](Database &db) {
            return InvoiceService::getInvoiceById(db, document.id).value_or(Invoice());
        });
    }

    // Only builds the document; the caller stores it. The customer is the same each time, which
    // lets the credit from one sale pay another.
    static Invoice next(Database &db, const QString &type, double quantity) {
        return {.id = InvoiceService::generateNextId(db),
                .invoiceNumber = InvoiceService::generateNextInvoiceNumber(db, type),
                .customer = {.id = "asha", .name = "Asha <b>& Sons</b>"},
                .items = {{.product = {.id = "tea", .name = "tea", .price = 100}, .quantity = quantity}},
                .date = AppDate::now(),
                .type = type};
    }

    Invoice sell(double quantity = 1, const QString &type = "Invoice") {
        return inDatabase([=](Database &db) {
            const Invoice document = next(db, type, quantity);
            InvoiceService::insertInvoice(db, document);
            return document;
        });
    }

    // Links the note to its sale by id and number and settles it as customer credit, so its value
    // stays open for a later sale or a refund. It goes through ReturnService, not through the
    // plain insert that sell() uses.
    Invoice takeBack(const Invoice &sale, double quantity) {
        return inDatabase([=](Database &db) {
            Invoice note = next(db, "Credit Note", quantity);
            note.originalInvoiceId = sale.id;
            note.originalInvoiceNumber = sale.invoiceNumber;
            note.creditSettlement = CreditSettlement::customerCredit;
            ReturnService::createCreditNote(db, note);
            return note;
        });
    }

    // The query names no product, so it holds only while the constructor's product is the only
    // one.
    int stock() {
        return inDatabase([](Database &db) { return *db.value<int>("SELECT stock FROM products"); });
    }

    // Counts rows in the trash too, as a trashed invoice keeps its row. The name is joined into
    // the SQL, so pass a plain table name.
    int count(const QString &table) {
        return inDatabase([=](Database &db) { return *db.value<int>("SELECT COUNT(*) FROM " + table); });
    }

    /// The table takes no new rows any more.
    void spoil(const QString &table) {
        // The trigger aborts inserts only; rows already stored can still be read and changed. Call
        // it after the test's own documents are in. Its name is fixed, so a second call on the
        // same database would fail.
        inDatabase([=](Database &db) {
            db.run("CREATE TRIGGER full BEFORE INSERT ON " + table +
                   " BEGIN SELECT RAISE(ABORT, 'disk is full'); END");
        });
    }

    User user{.id = "user-001", .username = "Asha", .userType = "admin"};
    ActionGuard guard;
    int reloads = 0;
    // Must stay below `user`, which its initializer reads: members are initialized in the order of
    // their declaration. The callback counts how often an action asks the page to reload.
    DocumentWork work{{&page, &guard, [this] { ++reloads; }}, user};
};

// The trash frees an invoice's number but not its goods. A second invoice can take the number, and
// then the first can't be restored until the second is deleted for good.
TEST_F(DocumentWorkTest, ATrashedInvoiceComesBackUnlessItsNumberIsTaken) {
    const Invoice invoice = sell();
    softDelete(work, invoice);
    finish();
    press("Move to Trash");
    EXPECT_EQ(messages(), QStringList("Invoice moved to trash."));
    EXPECT_EQ(reloads, 1);
    // 10 less the one sold: moving the invoice to the trash returns nothing to stock.
    EXPECT_EQ(stock(), 9);

    const Invoice second = inDatabase([invoice](Database &db) {
        Invoice sameNumber = next(db, "Invoice", 1);
        sameNumber.invoiceNumber = invoice.invoiceNumber;
        InvoiceService::insertInvoice(db, sameNumber);
        return sameNumber;
    });
    showTrashDialog(work, "dd/MM/yyyy");
    finish();
    // Looks up the dialog and its first row anew at each call, so it also works after the refused
    // attempt.
    const auto restore = [this] {
        // The first button of the first row.
        Overlay::top(&page)->findChild<TableView *>()->allActions(0).first().run();
        finish();
    };
    restore();
    EXPECT_EQ(messages(), QStringList("This number is already used. Each number must be unique."));
    inDatabase([second](Database &db) { InvoiceService::permanentDeleteInvoice(db, second.id); });
    restore();
    EXPECT_EQ(messages(), QStringList("Invoice restored."));
    EXPECT_EQ(stored(invoice).id, invoice.id);
}

// The documents are made first, then the role is lowered. finish() has to come before the check,
// since a dialog that opens late would otherwise be missed.
TEST_F(DocumentWorkTest, OnlyAdministratorsReachTheTrash) {
    const Invoice invoice = sell();
    const Invoice note = takeBack(invoice, 1);
    work.user.userType = "user";
    softDelete(work, note);
    voidCreditNote(work, note);
    showTrashDialog(work, "dd/MM/yyyy");
    finish();
    EXPECT_FALSE(Overlay::top(&page));
}

// Sales of 2 and 3 take the stock from 10 to 5. Cancelling the first brings it to 7. For the
// second, pressing the option switches it off, so the 3 goods stay out and the stock stays at 7.
TEST_F(DocumentWorkTest, ACancelledSaleReturnsItsGoodsWhenTheyCameBack) {
    const Invoice sales[] = {sell(2), sell(3)};
    declineInvoice(work, sales[0]);
    finish();
    press("Cancel / Void");
    EXPECT_EQ(messages(), QStringList("Sale cancelled (void), stock returned."));
    EXPECT_EQ(stock(), 7);

    declineInvoice(work, sales[1]);
    finish();
    press("Return all items to stock");
    press("Cancel / Void");
    EXPECT_EQ(messages(), QStringList("Sale cancelled (void). Stock unchanged."));
    EXPECT_EQ(stock(), 7);
    EXPECT_EQ(stored(sales[1]).status, "declined");
}

// Each refusal comes as a message in place of the question. value(0) yields an empty string when
// no message came, so the check fails without reading past the list.
TEST_F(DocumentWorkTest, WhatHasPaymentsOrNotesIsNotCancelled) {
    const Invoice paid = sell();
    inDatabase([paid](Database &db) { return PaymentService::addPayment(db, paid, {.amount = 1}); });
    declineInvoice(work, paid);
    finish();
    EXPECT_TRUE(messages().value(0).contains("has payments recorded"));
    const Invoice returned = sell();
    takeBack(returned, 1);
    declineInvoice(work, returned);
    finish();
    EXPECT_TRUE(messages().value(0).contains("before declining"));
    EXPECT_FALSE(Overlay::top(&page));
}

// Of 3 sold, 2 are back, so a note for the last one may still be opened. Once that is back too,
// the action must refuse and leave `clone` uncalled.
TEST_F(DocumentWorkTest, OnlyWhatIsLeftCanBeReturned) {
    const Invoice sale = sell(3);
    QStringList opened;
    // Stands in for opening the new document's form and only notes what was asked for.
    const CloneDocument clone = [&](const Invoice &document, const QString &type) {
        opened.append(type + ' ' + document.id);
    };
    takeBack(sale, 2);
    openCreditNote(work, sale, clone);
    finish();
    EXPECT_EQ(opened, QStringList("Credit Note " + sale.id));
    takeBack(sale, 1);
    openCreditNote(work, sale, clone);
    finish();
    EXPECT_EQ(opened.size(), 1);
    EXPECT_TRUE(messages().value(0).contains("already been returned"));
}

// The offer is the smaller of credit and balance. Returning 3 gives 300 of credit: the first sale
// is open with 200 and takes 200, the next is open with 500 but gets only the remaining 100, and
// after that there is nothing to offer.
TEST_F(DocumentWorkTest, CreditPaysAtMostWhatIsOpen) {
    takeBack(sell(3), 3);
    const Invoice open = sell(2);
    applyCustomerCredit(work, open);
    finish();
    press("Apply ₹200.00 credit");
    EXPECT_EQ(messages(), QStringList("Customer credit applied."));
    EXPECT_EQ(stored(open).outstandingBalance(), 0);

    const Invoice larger = sell(5);
    applyCustomerCredit(work, larger);
    finish();
    press("Apply ₹100.00 credit");
    // Drops the message of the second payment, so that the last comparison sees the refusal alone.
    messages();
    applyCustomerCredit(work, larger);
    finish();
    EXPECT_EQ(messages(), QStringList("This customer has no credit available."));
}

// The customer has notes of 300 and 200, yet the limit is the 200 of the note being refunded, not
// the sum of both.
TEST_F(DocumentWorkTest, ARefundIsPaidOnceAndOnlyFromItsNote) {
    takeBack(sell(3), 3);
    const Invoice note = takeBack(sell(2), 2);
    auto *dialog = new RecordRefundDialog(work, note);
    dialog->open();
    finish();
    auto *amount = dialog->findChild<NumberField *>();
    EXPECT_EQ(amount->text(), "200.00");
    amount->setText("200.01");
    press("Record");
    EXPECT_EQ(messages(), QStringList("Enter an amount between 0 and ₹200.00."));

    amount->setText("150");
    QAbstractButton *record = findButton(*dialog, "Record");
    // Both clicks come before finish(), as in a double click. Just one refund may be stored, which
    // leaves 200 - 150 = 50.
    record->click();
    record->click();
    finish();
    EXPECT_FALSE(Overlay::top(&page));
    EXPECT_EQ(count("refunds"), 1);
    EXPECT_EQ(inDatabase([note](Database &db) { return ReturnService::getRefundableCredit(db, note.id); }),
              50);
}

TEST_F(DocumentWorkTest, ARefundThatCannotBeStoredLeavesItsFormOpen) {
    const Invoice note = takeBack(sell(2), 2);
    (new RecordRefundDialog(work, note))->open();
    finish();
    // Comes after the note is stored and the form is open, so that only the refund itself fails.
    // The form must then stay usable and the note keep its full 200.
    spoil("refunds");
    press("Record");
    EXPECT_TRUE(messages().value(0).startsWith("Could not record refund: "));
    EXPECT_TRUE(findButton(*Overlay::top(&page), "Record")->isEnabled());
    EXPECT_EQ(inDatabase([note](Database &db) { return ReturnService::getRefundableCredit(db, note.id); }),
              200);
}

// The sums run 1000, less 400 leaves 600, less 600 leaves nothing. Deleting the first listed
// payment, the 400, leaves 600 paid and offers 400 again.
TEST_F(DocumentWorkTest, PartPaymentsAddUpAndWrongOnesAreDeleted) {
    const Invoice invoice = sell(10);
    auto *dialog = new ApplyPaymentDialog(&page, invoice, work.reload);
    dialog->open();
    finish();
    auto *amount = dialog->findChild<NumberField *>();
    EXPECT_EQ(amount->text(), "1000.00");
    amount->setText("400");
    QAbstractButton *record = findButton(*dialog, "Record Payment");
    // The second click must neither store another 400 nor reload the page again.
    record->click();
    record->click();
    finish();
    EXPECT_EQ(messages(), QStringList("Payment recorded. Outstanding: ₹ 600.00"));
    EXPECT_EQ(reloads, 1);
    EXPECT_EQ(amount->text(), "600.00");
    press("Record Payment");
    EXPECT_EQ(messages(), QStringList("Invoice fully paid!"));
    EXPECT_FALSE(record->isVisible());

    auto *payments = dialog->findChild<TableView *>();
    const QList<RowAction> actions = payments->allActions(0);
    actions.last().run();
    press("Delete");
    EXPECT_EQ(stored(invoice).amountPaid(), 600);
    EXPECT_EQ(amount->text(), "400.00");
}

// The invoice is worth 10000, so a second payment of 500 would fit the balance. Only the guard
// against repeated submission keeps the sum at 500.
TEST_F(DocumentWorkTest, OnlyWhatWasTypedIsPaidAndOnlyOnce) {
    const Invoice invoice = sell(100);
    (new ApplyPaymentDialog(&page, invoice, work.reload))->open();
    finish();
    // Wrong input must be refused as a whole, not cut down to a number that can be read: "12,50"
    // may not pay 12 or 1250.
    for (const char *wrong : {"12,50", "-5", "abc"}) {
        type("Amount (₹)", wrong);
        key(Qt::Key_Return);
        EXPECT_EQ(stored(invoice).amountPaid(), 0) << wrong;
    }
    type("Amount (₹)", "500");
    key(Qt::Key_Return);
    key(Qt::Key_Return);
    EXPECT_EQ(stored(invoice).amountPaid(), 500);
}

// Walks ten steps forward and ten back, so the field can't be reached from either side.
TEST_F(DocumentWorkTest, TabPassesTheTaxThatAPaymentCovers) {
    (new ApplyPaymentDialog(&page, sell(10), work.reload))->open();
    finish();
    for (const Qt::Key tab : {Qt::Key_Tab, Qt::Key_Backtab})
        for (int i = 0; i < 10; ++i) {
            key(tab);
            EXPECT_NE(page.focusWidget()->accessibleName(), "Tax Covered");
        }
}

TEST_F(DocumentWorkTest, TheTrashMayBeClosedBeforeItsQuestionComes) {
    // sell() runs while the lambda is being made, before this call of inDatabase begins, so the
    // two don't nest.
    inDatabase([id = sell().id](Database &db) { return InvoiceService::softDeleteInvoice(db, id); });
    showTrashDialog(work, "dd/MM/yyyy");
    finish();
    Overlay *trash = Overlay::top(&page);
    trash->findChild<TableView *>()->allActions(0).last().run();
    // The dialog goes before finish() lets its question open. The pending question must then be
    // dropped, and the invoice's row must survive.
    delete trash;
    finish();
    EXPECT_FALSE(Overlay::top(&page));
    EXPECT_EQ(count("invoices"), 1);
}

// The listed copy says 100 while the database now says 200. The dialog has to read the stored
// invoice, or it would offer an outdated balance.
TEST_F(DocumentWorkTest, ThePaymentDialogOffersTheStoredBalance) {
    const Invoice listed = sell(1);
    inDatabase([](Database &db) { db.run("UPDATE invoice_items SET quantity = 2"); });
    auto *dialog = new ApplyPaymentDialog(&page, listed, work.reload);
    dialog->open();
    finish();
    EXPECT_EQ(dialog->findChild<NumberField *>()->text(), "200.00");
}

// By the numbers 1000 - 400 = 600 would be open, but a void invoice shows a dash and hides the
// amount field.
TEST_F(DocumentWorkTest, NothingIsOutstandingOrPayableOnAVoidInvoice) {
    const Invoice listed = sell(10);
    inDatabase([listed](Database &db) {
        PaymentService::addPayment(db, listed, {.amount = 400});
        db.run("UPDATE invoices SET status = 'declined'");
    });
    auto *dialog = new ApplyPaymentDialog(&page, listed, work.reload);
    dialog->open();
    finish();
    QStringList sums;
    for (const KeyFigure *figure : dialog->findChildren<KeyFigure *>())
        sums.append(figure->accessibleName());
    EXPECT_EQ(sums, QStringList({"Invoice Total, ₹ 1000.00", "Amount Paid, ₹ 400.00", "Outstanding, —"}));
    EXPECT_FALSE(dialog->findChild<NumberField *>()->isVisible());
}

// Deleting the payment makes the note's amount open again, and still no way to pay may appear.
TEST_F(DocumentWorkTest, APaymentOfACreditNoteCanOnlyBeDeleted) {
    const Invoice note = takeBack(sell(2), 1);
    inDatabase([note](Database &db) { PaymentService::addPayment(db, note, {.amount = 100}); });
    auto *dialog = new ApplyPaymentDialog(&page, note, work.reload);
    dialog->open();
    finish();
    dialog->findChild<TableView *>()->allActions(0).last().run();
    press("Delete");
    EXPECT_EQ(count("invoice_payments"), 0);
    EXPECT_FALSE(dialog->findChild<NumberField *>()->isVisible());
    EXPECT_FALSE(findButton(*dialog, "Record Payment"));
}

TEST_F(DocumentWorkTest, AFailedPaymentIsNotStoredAndSaysSo) {
    const Invoice invoice = sell(1);
    (new ApplyPaymentDialog(&page, invoice, work.reload))->open();
    finish();
    // The dialog is already open, so it is the insert that fails. No reload may follow, and the
    // button must be enabled for another try.
    spoil("invoice_payments");
    press("Record Payment");
    EXPECT_TRUE(messages().value(0).startsWith("Failed to record payment: "));
    EXPECT_EQ(reloads, 0);
    EXPECT_EQ(stored(invoice).amountPaid(), 0);
    EXPECT_TRUE(findButton(*Overlay::top(&page), "Record Payment")->isEnabled());
}

TEST(PaymentAmountTest, LiesBetweenNothingAndTheBalance) {
    struct Case {
        std::optional<double> amount;
        const char *error;
    };
    // With a balance of 100, an excess below half a paisa passes (100.004) and one above it
    // doesn't (100.006). The same margin lets the rounded balances below through, as rounding can
    // lift them by up to half a paisa.
    const Case cases[] = {{{}, "Enter a valid amount"}, {0, "Enter a valid amount"},
                          {-5, "Enter a valid amount"}, {0.01, nullptr},
                          {100.004, nullptr},           {100.006, "Exceeds outstanding balance"}};
    for (const auto &[amount, error] : cases)
        EXPECT_EQ(paymentAmountError(amount, 100), error ? std::optional(QString(error)) : std::nullopt)
            << amount.value_or(0);
    // The dialog offers the balance in whole paisa.
    for (const double balance : {0.045, 1.005, 76.125, 1234.565})
        EXPECT_EQ(paymentAmountError(Numbers::toFixed(balance, 2).toDouble(), balance), std::nullopt)
            << balance;
}

class BulkActionsTest : public DocumentWorkTest {
protected:
    // Rows are read from the database at this moment and don't follow later changes, so call it
    // again after altering a document. The ids given as ticked must equal those that the tick box
    // function returns.
    void tick(const QList<Invoice> &documents) {
        QList<InvoiceRow> rows;
        QSet<QString> ids;
        for (const Invoice &document : documents) {
            rows.append(InvoiceRow(stored(document), {}, AppDate::now().date()));
            ids.insert(document.id);
        }
        table.setTickBoxes([](const InvoiceRow &row) { return row.invoice.id; });
        table.setRows(rows);
        table.setTicked(ids);
    }

    Table<InvoiceRow> table{TableView::Header::Dark, &page};
    // Declared after the table because it is given its address. The page becomes its parent and
    // deletes it.
    BulkActionsBar *bar = [this] {
        auto *made = new BulkActionsBar(work, "Invoice", &table);
        made->setParent(&page);
        return made;
    }();
};

// The first check passes, then a note arrives while the question is open. The check has to run
// again on confirming, and one blocked document keeps the free one out of the trash as well.
TEST_F(BulkActionsTest, OneDocumentWithNotesKeepsAllOutOfTheTrash) {
    const Invoice free = sell();
    const Invoice returned = sell();
    tick({free, returned});
    press("Trash");
    // The note comes while the question is open.
    const Invoice note = takeBack(returned, 1);
    press("Move to Trash");
    EXPECT_TRUE(messages().value(0).contains("has credit or debit notes"));
    EXPECT_EQ(stored(free).id, free.id);

    // Now the note is known beforehand, so the refusal comes without a question.
    press("Trash");
    EXPECT_FALSE(Overlay::top(&page));
    messages();
    tick({free});
    press("Trash");
    press("Move to Trash");
    EXPECT_EQ(messages(), QStringList("1 invoice moved to trash."));
    EXPECT_EQ(stored(free).id, QString());
}

// The sale of 200 is paid, the settled one of 100 is passed over. Two payments in the table are
// the one stored here and the one from the bar; a third would mean the settled invoice was paid
// twice.
TEST_F(BulkActionsTest, PaysWhatIsOpenAndSkipsTheRest) {
    const Invoice open = sell(2);
    const Invoice paid = sell();
    inDatabase([paid](Database &db) { return PaymentService::addPayment(db, paid, {.amount = 100}); });
    tick({open, paid});
    press("Mark Paid");
    press("Mark as Paid");
    EXPECT_EQ(messages(), QStringList("1 invoice marked as paid."));
    EXPECT_EQ(stored(open).outstandingBalance(), 0);
    EXPECT_EQ(count("invoice_payments"), 2);
    tick({paid});
    press("Mark Paid");
    EXPECT_EQ(messages(), QStringList("All selected invoices are already fully paid."));
}

} // namespace
