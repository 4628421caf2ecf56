/*
 * Drives saveDocument with a DocumentToSave, which carries the document, the state it was opened
 * in, the step to take and the payment, and then reads numbers, payments and stock back from the
 * shop. A test that goes on with a saved document puts the result into both document and opened,
 * so that the next save changes that record. Refusals arrive as exceptions, and some tests check
 * that a refused save leaves no document and no stock movement behind. The saving tests start from
 * a fresh Shop, and so does each row of their tables.
 */
#include "core/sales/document_saving.h"
#include "core/sales/notes/return_service.h"
#include "core/text/quantities.h"
#include "support/shop.h"
#include "support/stored_records.h"

#include <gtest/gtest.h>

namespace {

/// As the editor hands it over: without id and number.
DocumentToSave newDocument(double quantity, const QString &type = "Invoice") {
    // Step and payment stay at their defaults, with which a save finishes the document at once and
    // leaves it unpaid.
    return {.document = {.customer = {.id = "asha", .name = "Asha"},
                         .items = {Shop::item("tea", quantity, 100)},
                         .date = AppDate::now(),
                         .type = type}};
}

TEST(DocumentSavingTest, TakesADocumentFromDraftToChange) {
    Shop shop;
    DocumentToSave save = newDocument(3);
    save.step = SaveStep::Draft;
    const Invoice draft = saveDocument(shop, save);
    // A draft takes neither a number nor stock. Both come with the Finish step, which keeps the
    // draft's id.
    EXPECT_TRUE(draft.isDraft);
    EXPECT_EQ(draft.invoiceNumber, std::nullopt);
    EXPECT_EQ(shop.stock("tea"), 100);

    save.document = save.opened = draft;
    save.step = SaveStep::Finish;
    save.payment = {.status = PaymentStatus::paid, .method = "UPI"};
    const Invoice finished = saveDocument(shop, save);
    EXPECT_EQ(finished.id, draft.id);
    EXPECT_EQ(finished.invoiceNumber, "00000001");
    EXPECT_EQ(finished.paymentStatus(), PaymentStatus::paid);
    EXPECT_EQ(finished.payments.value(0).paymentMethod, "UPI");
    EXPECT_EQ(shop.stock("tea"), 97);

    save.document = save.opened = finished;
    // Going from 3 to 4 takes just one more from stock, 97 to 96, because a change counts what the
    // invoice took before.
    save.document.items = {Shop::item("tea", 4, 100)};
    save.step = SaveStep::Change;
    const Invoice changed = saveDocument(shop, save);
    EXPECT_EQ(changed.invoiceNumber, finished.invoiceNumber);
    EXPECT_EQ(changed.payments.size(), 1);
    EXPECT_EQ(shop.stock("tea"), 96);
}

TEST(DocumentSavingTest, RecordsWhatIsPaidAtOnce) {
    // The typed amount counts for a partial payment alone: unpaid ignores the 50 and records 0,
    // paid ignores the 0 and records the full 300. An empty refusal means that the save goes
    // through.
    struct Case {
        const char *type;
        PaymentStatus status;
        double typed;
        double paid;
        const char *refusal;
    };

    // The total is 3 * 100 = 300. A partial payment may exceed it by half a paisa, so 300.005 is
    // stored as typed while 300.006 is refused.
    for (const Case &one : {Case{"Invoice", PaymentStatus::unpaid, 50, 0, ""},
                            {"Invoice", PaymentStatus::paid, 0, 300, ""},
                            {"Invoice", PaymentStatus::partial, 300, 300, ""},
                            {"Invoice", PaymentStatus::partial, 300.005, 300.005, ""},
                            {"Invoice", PaymentStatus::partial, 300.006, 0, "Exceeds outstanding balance"},
                            {"Invoice", PaymentStatus::partial, 0, 0, "Enter a valid amount"},
                            {"Receipt", PaymentStatus::paid, 0, 0, ""}}) {
        Shop shop;
        DocumentToSave save = newDocument(3, one.type);
        save.payment = {.status = one.status, .amount = one.typed};
        double paid = 0;
        // When the save throws, the assignment is not reached and paid stays 0. The shop must then
        // hold no invoice either.
        EXPECT_EQ(refusalOf([&] { paid = saveDocument(shop, save).amountPaid(); }), one.refusal);
        EXPECT_EQ(paid, one.paid) << one.type << one.typed;
        EXPECT_EQ(allInvoices(shop).isEmpty(), *one.refusal != 0);
    }
}

TEST(DocumentSavingTest, TakesCreditForWhatIsLeftToPay) {
    // A sale of 300, and 250 of credit. The editor may have shown more, which is gone by now.
    const struct {
        PaymentStatus status;
        const char *customer;
        // What the editor asks to take from credit. The save caps it by the credit there is and by
        // what is still open.
        double credit;
        QList<double> payments;
        double creditLeft;
    } cases[] = {{PaymentStatus::unpaid, "asha", 250, {250}, 0},
                 {PaymentStatus::unpaid, "asha", 900, {250}, 0},
                 {PaymentStatus::partial, "asha", 250, {200, 100}, 150},
                 {PaymentStatus::paid, "asha", 0, {300}, 250},
                 {PaymentStatus::paid, "asha", 250, {50, 250}, 0},
                 {PaymentStatus::paid, "asha", 280, {20, 250}, 0},
                 {PaymentStatus::paid, "asha", 300, {250}, 0},
                 {PaymentStatus::paid, "asha", 900, {250}, 0},
                 {PaymentStatus::paid, "ravi", 250, {50}, 250},
                 {PaymentStatus::unpaid, "ravi", 250, {}, 250}};
    // For a paid sale the money is the total less the credit asked for, and the credit follows as
    // a payment of its own. Asking for 280 gives 300 - 280 = 20 in money and then the 250 there
    // is, so 30 stay open. After a partial payment of 200 just 100 of the credit is needed, and
    // 150 is left.
    for (const auto &[status, customer, credit, payments, creditLeft] : cases) {
        Shop shop;
        shop->run("INSERT INTO customer_credits (id, customer_id, customer_name, currency_code, source_type, "
                  "source_id, amount, applied_amount, created_at) "
                  "VALUES ('c', 'asha', 'Asha', 'INR', 'credit_note', 'note', 250, 0, '2026-01-01')");
        DocumentToSave save = newDocument(3);
        // The name stays Asha, so the ravi rows show that credit goes by the customer's id and not
        // by the name.
        save.document.customer.id = customer;
        save.payment = {.status = status, .amount = 200, .credit = credit};
        QList<double> paid;
        for (const InvoicePayment &payment : saveDocument(shop, save).payments)
            paid.append(payment.amountPaid);
        EXPECT_EQ(paid, payments) << customer << int(status) << ' ' << credit;
        EXPECT_EQ(ReturnService::getRemainingCustomerCredit(shop, "INR", "asha", "Asha"), creditLeft);
    }
}

TEST(DocumentSavingTest, TakesTheTotalAsItIsRead) {
    Shop shop;
    DocumentToSave save = newDocument(100);
    // 100 * 4.35 comes out slightly below 435 in binary floating point. The 435 that people read
    // must neither be refused as too much nor leave the invoice partly paid.
    save.document.items[0].product.price = 4.35;
    save.payment = {.status = PaymentStatus::partial, .amount = 435};
    EXPECT_EQ(saveDocument(shop, save).paymentStatus(), PaymentStatus::paid);
}

TEST(DocumentSavingTest, ADiscountAboveWhatItIsTakenFromStaysOnlyWhereItIsStored) {
    for (const char *tooHigh : {"UPDATE invoice_items SET discount = 500",
                                "UPDATE invoices SET "
                                "invoice_discount_type = 'amount', invoice_discount_value = 500"}) {
        Shop shop;
        DocumentToSave save = newDocument(3);
        const QString id = saveDocument(shop, save).id;
        // Puts a discount of 500 on a sale of 300 straight into the table, past the check that a
        // save would make.
        shop->run(tooHigh);
        save.document = save.opened = InvoiceService::getInvoiceById(shop, id).value();
        save.step = SaveStep::Change;
        save.document.notes = "Thank you";
        // A change that leaves the stored discount alone goes through, so such a document can
        // still get new notes.
        EXPECT_EQ(saveDocument(shop, save).notes, "Thank you");

        // Without its id and opened state the same content is a new document, and there the
        // discount is judged.
        save.document.id.clear();
        save.opened = {};
        save.step = SaveStep::Finish;
        EXPECT_THROW(saveDocument(shop, save), DiscountTooHigh) << tooHigh;
        save.step = SaveStep::Draft;
        // Without lines there is nothing yet to measure an invoice discount against, and a line's
        // own discount goes with its line.
        save.document.items.clear();
        EXPECT_NO_THROW(saveDocument(shop, save));
    }
}

TEST(DocumentSavingTest, ADraftsDiscountIsJudgedWithItsFirstLine) {
    Shop shop;
    DocumentToSave save = newDocument(3);
    // Takes the lines out and leaves the document empty; they come back further down.
    const QList<InvoiceItem> lines = std::exchange(save.document.items, {});
    save.document.invoiceDiscountType = InvoiceDiscountType::amount;
    save.document.invoiceDiscountValue = 500;
    save.step = SaveStep::Draft;
    save.document = save.opened = saveDocument(shop, save);
    save.step = SaveStep::Change;
    save.document.notes = "Thank you";
    save.document = save.opened = saveDocument(shop, save);
    save.document.items = lines;
    // Having been stored does not excuse the discount once the first line arrives: 500 is more
    // than 3 * 100. With 50 the total is 300 - 50 = 250.
    EXPECT_THROW(saveDocument(shop, save), DiscountTooHigh);
    save.document.invoiceDiscountValue = 50;
    EXPECT_EQ(saveDocument(shop, save).total(), 250);
}

TEST(DocumentSavingTest, AsksBeforeStockGoesBelowZero) {
    Shop shop;
    shop->run("UPDATE products SET stock = 6, unit = ' kg ' WHERE id = 'tea'");
    // Gives the shortages of a refused save, or an empty list when it went through. An accepted
    // document is really stored, so the order of the calls below decides how much stock is left.
    const auto missing = [&](DocumentToSave save) -> QList<StockShortage> {
        try {
            saveDocument(shop, save);
            return {};
        } catch (const NotEnoughStock &refusal) {
            return refusal.shortages;
        }
    };

    DocumentToSave save = newDocument(3);
    // Lines of the same product are added up: 3 + 3.01 = 6.01 against 6 in stock, though either
    // line alone would fit. The 50 of custom-1 are not reported, and the unit comes back trimmed.
    save.document.items.append(Shop::item("tea", 3.01));
    save.document.items.append(Shop::item("custom-1", 50));
    const StockShortage shortage{
        .product = "tea", .unit = "kg", .available = 6, .needed = 6.01, .missing = 0.01};
    EXPECT_EQ(missing(save), QList({shortage}));
    EXPECT_EQ(missing({.document = save.document, .step = SaveStep::Draft}), QList<StockShortage>());
    EXPECT_EQ(missing(newDocument(9, "Quotation")), QList<StockShortage>());

    // What a final invoice has taken is still there for it.
    save = newDocument(5);
    save.document = save.opened = saveDocument(shop, save);
    // After taking 5 of 6 the shop has 1 left, and going to 6 needs just that one. This save
    // leaves 0, which is why the next invoice for 1 is short.
    save.document.items[0].quantity = 6;
    save.step = SaveStep::Change;
    EXPECT_EQ(missing(save), QList<StockShortage>());
    EXPECT_EQ(missing(newDocument(1)).size(), 1);
    save = newDocument(1);
    save.sellsMissingStock = true;
    EXPECT_EQ(missing(save), QList<StockShortage>());
    EXPECT_EQ(shop.stock("tea"), -1);
}

TEST(DocumentSavingTest, StoresAllOrNothing) {
    Shop shop;
    // Makes the payment insert fail in the middle of the save, so the invoice and its stock
    // movement have to be undone with it.
    shop->execute("CREATE TRIGGER full BEFORE INSERT ON invoice_payments BEGIN "
                  "SELECT RAISE(ABORT, 'disk full'); END");
    DocumentToSave save = newDocument(3);
    save.payment.status = PaymentStatus::paid;
    EXPECT_THROW(saveDocument(shop, save), DatabaseError);
    EXPECT_TRUE(allInvoices(shop).isEmpty());
    EXPECT_EQ(shop.stock("tea"), 100);

    shop->execute("DROP TRIGGER full");
    // The failed save has used up no number, so the same request now gets the first one.
    EXPECT_EQ(saveDocument(shop, save).invoiceNumber, "00000001");
}

TEST(DocumentSavingTest, KeepsTheTotalAboveWhatWasPaid) {
    Shop shop;
    DocumentToSave save = newDocument(3);
    save.payment.status = PaymentStatus::paid;
    save.document = save.opened = saveDocument(shop, save);
    // 2 * 100 = 200 would fall below the 300 already paid.
    save.document.items[0].quantity = 2;
    save.step = SaveStep::Change;
    try {
        saveDocument(shop, save);
        FAIL();
    } catch (const TotalBelowPaid &refusal) {
        EXPECT_EQ(refusal.paid, 300);
    }
}

TEST(QuantitiesTest, AreWrittenAsPeopleWriteThem) {
    EXPECT_EQ(Quantities::text(3), "3");
    EXPECT_EQ(Quantities::text(2.5), "2.5");
    // The difference is slightly less than 0.3 in binary floating point, which the text must not
    // show.
    EXPECT_EQ(Quantities::text(1.2 - 0.9), "0.3");
    EXPECT_EQ(Quantities::text(100000), "100000");
}

TEST(DocumentSavingTest, FinishesNotes) {
    Shop shop;
    const Invoice sale = saveDocument(shop, newDocument(3));
    DocumentToSave save = newDocument(2, "Credit Note");
    save.document.originalInvoiceId = sale.id;
    save.document.creditSettlement = CreditSettlement::refund;
    save.refundMethod = "Bank Transfer";
    save.step = SaveStep::Draft;
    save.document = save.opened = saveDocument(shop, save);
    // A draft note returns nothing yet. Finishing it puts 2 back, 97 to 99.
    EXPECT_EQ(shop.stock("tea"), 97);

    save.step = SaveStep::Finish;
    const Invoice note = saveDocument(shop, save);
    EXPECT_EQ(note.id, save.document.id);
    // Credit notes are numbered in a series of their own, so the sale before it does not push this
    // to 2.
    EXPECT_EQ(note.invoiceNumber, "00000001");
    EXPECT_EQ(shop.stock("tea"), 99);
    const QList<Refund> refunds = ReturnService::getRefundsForCreditNote(shop, note.id);
    ASSERT_EQ(refunds.size(), 1);
    EXPECT_EQ(refunds[0].amount, 200);
    EXPECT_EQ(refunds[0].refundMethod, "Bank Transfer");

    // One is left, and nothing remains of a note that asks for two.
    save.document.id.clear();
    EXPECT_EQ(refusalOf([&] { saveDocument(shop, save); }), "tea: cannot return more than 1");
    EXPECT_EQ(allInvoices(shop).size(), 2);
    EXPECT_EQ(shop.stock("tea"), 99);
}

} // namespace
