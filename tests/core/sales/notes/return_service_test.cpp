/*
 * Follows a credit note from the return of goods to the end of its money: it lowers the invoice,
 * becomes customer credit or is refunded, and it may be voided. Credit can then pay another
 * invoice, and deleting that payment gives it back to its notes. A note can be voided only while
 * none of its credit is refunded or in use elsewhere, so the order of these steps matters in the
 * tests.
 */
#include "core/sales/notes/return_service.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

using enum CreditSettlement;

// The test framework builds a new fixture for each test, so the shop and its credit start afresh.
class ReturnServiceTest : public testing::Test {
protected:
    // The note returns one tea at the given price, so the amount is also its total. It may exceed
    // the invoice, which several tests use to create credit.
    Invoice takeBack(const Invoice &corrected, double amount, CreditSettlement settlement,
                     const std::optional<PaymentEntry> &refund = {}) {
        const Invoice note = shop.creditNote(corrected, {Shop::item("tea", 1, amount)}, settlement);
        ReturnService::createCreditNote(shop, note, refund);
        return note;
    }

    // Looks the customer up by id; the name is left empty.
    double credit() { return ReturnService::getRemainingCustomerCredit(shop, "INR", "asha", ""); }

    PaymentEntry cash(double amount) {
        return {.amount = amount, .date = AppDate::now().date(), .method = "Cash"};
    }

    Shop shop;
};

TEST_F(ReturnServiceTest, ACreditNoteIsSettledAsItSays) {
    struct Case {
        double paid;
        double returned;
        CreditSettlement settlement;
        double open;
        double credit;
    };

    // The invoice is for 100. With 82 paid, a note of 50 first covers the open 18 and the other 32
    // become credit. With 90 paid, 10.004 covers the open 10, and the rest is less than a paisa
    // and gives no credit. A refund that has not been paid out stays as credit.
    for (const auto &[paid, returned, settlement, open, credit] : {Case{82, 50, reduceInvoice, 0, 32},
                                                                   {100, 50, reduceInvoice, 0, 50},
                                                                   {90, 10.004, reduceInvoice, 0, 0},
                                                                   {0, 50, reduceInvoice, 50, 0},
                                                                   {40, 50, customerCredit, 60, 50},
                                                                   {40, 50, refund, 60, 50}}) {
        Shop fresh;
        const Invoice invoice = fresh.stored(fresh.document());
        if (paid > 0)
            fresh.pay(invoice, paid);
        ReturnService::createCreditNote(
            fresh, fresh.creditNote(invoice, {Shop::item("tea", 1, returned)}, settlement));
        EXPECT_DOUBLE_EQ(fresh.reload(invoice).outstandingBalance(), open);
        EXPECT_DOUBLE_EQ(ReturnService::getRemainingCustomerCredit(fresh, "INR", "asha", ""), credit);
    }
}

TEST_F(ReturnServiceTest, GoodsComeBackUnlessTheyAreLost) {
    const Invoice invoice =
        shop.stored(shop.document("Invoice", {Shop::item("tea", 5), Shop::item("rice", 5)}));
    Invoice note = shop.creditNote(invoice, {Shop::item("tea", 2.5), Shop::item("rice", 2)}, customerCredit);
    note.items[1].restocked = false;
    note.isDraft = true;
    shop.stored(note);
    // The last argument finalizes the draft stored above instead of adding a second note.
    ReturnService::createCreditNote(shop, note, {}, true);
    // 5 were sold and 2.5 came back, which stock rounds to 3: 95 + 3 = 98. The rice was not
    // restocked and stays at 95, yet it counts as returned just like the tea.
    EXPECT_EQ(shop.stock("tea"), 98);
    EXPECT_EQ(shop.stock("rice"), 95);
    EXPECT_EQ(ReturnService::getReturnedQtyByLine(shop, invoice.id),
              (QHash<QString, double>{{"tea", 2.5}, {"rice", 2}}));
    EXPECT_EQ(ReturnService::getNotesForInvoices(shop, {invoice.id})[invoice.id][0].items.size(), 2);

    // Takes back just the 3 tea that the note had added. The rice must not drop below 95, since it
    // was not put back.
    ReturnService::voidCreditNote(shop, note.id);
    EXPECT_EQ(shop.stock("tea"), 95);
    EXPECT_EQ(shop.stock("rice"), 95);
    EXPECT_TRUE(ReturnService::getReturnedQtyByLine(shop, invoice.id).isEmpty());
    EXPECT_TRUE(ReturnService::getNotesForInvoice(shop, invoice.id).isEmpty());
    EXPECT_EQ(credit(), 0);
}

TEST_F(ReturnServiceTest, ANoteThatWasDraftedBeforeItsDocumentIsListedWithIt) {
    const Invoice older = shop.stored(shop.document());
    // The draft gets its id before the newer invoice exists and is moved to that invoice later. A
    // search that expects a note's id to be higher than its invoice's would miss it.
    Invoice note = shop.creditNote(older, {Shop::item("tea", 1)}, customerCredit);
    note.isDraft = true;
    shop.stored(note);
    takeBack(older, 10, customerCredit);
    const Invoice newer = shop.stored(shop.document());
    note.originalInvoiceId = newer.id;
    ReturnService::createCreditNote(shop, note, {}, true);

    EXPECT_EQ(ReturnService::getNotesForInvoices(shop, {newer.id}).value(newer.id).size(), 1);
    EXPECT_EQ(ReturnService::getNotesForInvoices(shop, {newer.id, older.id}).size(), 2);
}

TEST_F(ReturnServiceTest, VoidingUndoesThePaymentOfTheNote) {
    const Invoice invoice = shop.stored(shop.document());
    // 100 of the 130 settle the invoice and 30 become credit. Voiding has to undo both.
    const Invoice note = takeBack(invoice, 130, reduceInvoice);
    // The log entry and the update imitate a change of the note's number. Voiding must still find
    // the payment that the note made under its old number.
    shop->run(
        "INSERT INTO invoice_number_log (invoice_id, doc_type, action, old_number, new_number, changed_by, "
        "changed_at) VALUES (?, 'Credit Note', 'changed', ?, 'X-1', 'admin', '')",
        note.id, *note.invoiceNumber);
    shop->run("UPDATE invoices SET invoice_number = 'X-1' WHERE id = ?", note.id);
    ReturnService::voidCreditNote(shop, note.id);
    EXPECT_EQ(shop.reload(invoice).outstandingBalance(), 100);
    EXPECT_EQ(credit(), 0);
    EXPECT_EQ(refusalOf([&] { ReturnService::voidCreditNote(shop, note.id); }),
              "Credit note " + note.id + " not found");
    // An invoice's id is refused, so voiding cannot remove a document of another type.
    EXPECT_FALSE(refusalOf([&] { ReturnService::voidCreditNote(shop, invoice.id); }).isEmpty());
}

TEST_F(ReturnServiceTest, MoneyThatWentOutKeepsTheNote) {
    const Invoice invoice = shop.stored(shop.document());
    const Invoice refunded = takeBack(invoice, 50, refund, cash(50));
    EXPECT_EQ(refusalOf([&] { ReturnService::voidCreditNote(shop, refunded.id); }),
              "Cannot void: a refund was already paid against this credit note");

    const Invoice used = takeBack(invoice, 50, customerCredit);
    const Invoice other = shop.stored(shop.document());
    // Asks for 60 and gets 50, as the refunded note has no credit left. The return value is what
    // was really applied.
    EXPECT_EQ(ReturnService::applyCustomerCreditToInvoice(shop, other, 60), 50);
    EXPECT_EQ(refusalOf([&] { ReturnService::voidCreditNote(shop, used.id); }),
              "Cannot void: some of this credit note has already been applied to an invoice");
    // Deleting the payment hands the credit back to its note, and from then on the note can be
    // voided.
    PaymentService::deletePayment(shop, shop.reload(other).payments[0].id);
    EXPECT_EQ(credit(), 50);
    ReturnService::voidCreditNote(shop, used.id);
    EXPECT_EQ(credit(), 0);
}

TEST_F(ReturnServiceTest, RefundsComeFromTheCreditOfTheirNote) {
    const Invoice invoice = shop.stored(shop.document());
    // This credit of 500 must not help the smaller note below: a refund is limited by the credit
    // of its own note.
    takeBack(invoice, 500, customerCredit);
    const Invoice note = takeBack(invoice, 50, customerCredit);
    EXPECT_EQ(ReturnService::recordRefund(shop, note, cash(30)).receiptNumber, note.id + "-R1");
    EXPECT_EQ(ReturnService::getRefundableCredit(shop, note.id), 20);
    // Amounts are rounded to paisa before the check, so 20.006 is 20.01 and too much, while 20.004
    // is 20.00 and uses up the rest.
    EXPECT_EQ(refusalOf([&] { ReturnService::recordRefund(shop, note, cash(20.006)); }),
              "Refund 20.006 exceeds available credit 20.0 for credit note " + *note.invoiceNumber);
    EXPECT_FALSE(refusalOf([&] { ReturnService::recordRefund(shop, note, cash(0)); }).isEmpty());
    EXPECT_EQ(ReturnService::recordRefund(shop, note, cash(20.004)).receiptNumber, note.id + "-R2");
    EXPECT_EQ(ReturnService::getRefundableCredit(shop, note.id), 0);
    EXPECT_EQ(ReturnService::getRefundsForCreditNote(shop, note.id).size(), 2);
    EXPECT_EQ(credit(), 500);
}

TEST_F(ReturnServiceTest, CreditIsUsedFromTheOldestAndFreedFromTheNewest) {
    const Invoice invoice = shop.stored(shop.document());
    const Invoice older = takeBack(invoice, 30, customerCredit);
    const Invoice newer = takeBack(invoice, 50, customerCredit);
    ReturnService::recordRefund(shop, newer, cash(5));
    const Invoice next = shop.stored(shop.document());
    // The older note gives its 30 and the newer one 10. The newer had 45 after its refund, so 35
    // remain and it is the only source still listed.
    EXPECT_EQ(ReturnService::applyCustomerCreditToInvoice(shop, next, 40), 40);
    EXPECT_EQ(ReturnService::getCustomerCreditSources(shop, "INR", " asha ", "x"),
              QList<CustomerCreditSource>({{invoice.invoiceNumber, *newer.invoiceNumber, 35}}));
    const QList<InvoicePayment> payments = shop.reload(next).payments;
    // Credit from two notes still makes one payment on the invoice.
    ASSERT_EQ(payments.size(), 1);
    EXPECT_EQ(payments[0].paymentMethod, "Customer Credit");

    // Else Asha's credit would go back to Ravi.
    Invoice ofRavi = shop.reload(next);
    ofRavi.customer.id = "ravi";
    EXPECT_NE(refusalOf([&] { InvoiceService::updateInvoice(shop, ofRavi); }), "");
    EXPECT_EQ(refusalOf([&] { InvoiceService::updateInvoice(shop, shop.reload(next)); }), "");

    PaymentService::deletePayment(shop, payments[0].id);
    // Each note gets back what it gave, 30 and 10, while the refund of 5 stays taken off the newer
    // one.
    EXPECT_EQ(ReturnService::getRefundableCredit(shop, older.id), 30);
    EXPECT_EQ(ReturnService::getRefundableCredit(shop, newer.id), 45);
}

TEST_F(ReturnServiceTest, CreditBelongsToOneCustomerAndCurrency) {
    const auto remaining = [&](const QString &currency, const QString &id, const QString &name) {
        return ReturnService::getRemainingCustomerCredit(shop, currency, id, name);
    };
    const Invoice invoice = shop.stored(shop.document());
    takeBack(invoice, 50, customerCredit);
    // This note has a customer name but no id. Its 7 is found by name alone and does not add to
    // the 50 that belongs to the id.
    Invoice nameless = shop.creditNote(invoice, {Shop::item("tea", 1, 7)}, customerCredit);
    nameless.customer = {.name = "Asha"};
    ReturnService::createCreditNote(shop, nameless);
    EXPECT_EQ(remaining("INR", "asha", "Other"), 50);
    EXPECT_EQ(remaining("INR", "", " Asha "), 7);
    // Blanks around a name are ignored, but its case is not.
    EXPECT_EQ(remaining("INR", "", "asha"), 0);
    EXPECT_EQ(remaining("USD", "asha", "Asha"), 0);
    EXPECT_EQ(remaining("INR", " ", " "), 0);
}

TEST_F(ReturnServiceTest, LeavesNothingBehindWhenItFails) {
    const Invoice invoice = shop.stored(shop.document());
    const Invoice note = shop.creditNote(invoice, {Shop::item("tea", 1, 50)}, reduceInvoice);
    // The abort hits when the tea goes back into stock. The reduction of the invoice must be
    // rolled back with the note, so the full 100 is open again.
    shop->execute(
        "CREATE TRIGGER full BEFORE UPDATE ON products BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    EXPECT_THROW(ReturnService::createCreditNote(shop, note), DatabaseError);
    EXPECT_EQ(shop.reload(invoice).outstandingBalance(), 100);
    EXPECT_TRUE(ReturnService::getNotesForInvoice(shop, invoice.id).isEmpty());
    shop->execute("DROP TRIGGER full");

    // 100 settle the invoice and 50 are left as credit. The refused attempt on the draft must not
    // use any of it.
    takeBack(invoice, 150, reduceInvoice);
    Invoice draft = shop.document();
    draft.isDraft = true;
    draft = shop.stored(draft);
    EXPECT_FALSE(refusalOf([&] { ReturnService::applyCustomerCreditToInvoice(shop, draft, 10); }).isEmpty());
    EXPECT_EQ(credit(), 50);
}

} // namespace
