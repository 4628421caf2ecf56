/*
 * Checks what happens to a document, its lines, the stock and linked documents when it is saved or
 * edited. Most tests build a document with the shop, store it, pass a changed copy to
 * updateInvoice and read the result back from the database. A refused edit is compared by its
 * message, and an empty message means that the edit went through. The products tea and rice start
 * with a stock of 100.
 */
#include "support/shop.h"
#include "support/stored_records.h"

#include <gtest/gtest.h>

namespace {

TEST(InvoiceServiceTest, GivesBackWhatWasStored) {
    Shop shop;
    // The values are chosen so that a loss would show: text beyond ASCII with markup in it,
    // seconds in the date, fractions that binary numbers cannot hold exactly, and a unit price of
    // 0 that must not turn into the product's 10.5.
    Invoice invoice{
        .id = "00000001",
        .invoiceNumber = "A-1",
        .customer = {.id = "c",
                     .name = "नेहा <b>& Co</b>",
                     .shippingSameAsBilling = false,
                     .dob = "1990-05-02",
                     .customFields = {{.defId = "ccf-1", .label = "Shirt", .value = "XL"}}},
        .items = {{.product = {.id = "tea", .name = "Tea", .price = 10.5, .taxRate = 5, .aliasName = "Chai"},
                   .quantity = 2.5,
                   .discount = 1,
                   .discountPerUnit = true,
                   .unitPrice = 0,
                   .unit = "kg",
                   .metadata = ProductMetadata{.productId = "tea", .batchNumber = "B7"},
                   .restocked = false}},
        .date = QDateTime(QDate(2026, 3, 1), QTime(23, 59, 58), Qt::UTC),
        .taxRate = 0.18,
        .type = "Invoice",
        .currencyCode = "USD",
        .currencySymbol = "$",
        .taxMode = TaxMode::perItem,
        .dueDate = QDateTime(QDate(2026, 3, 31), QTime(0, 0), Qt::UTC),
        .additionalCosts = {{"Freight", 33.333}},
        .invoiceDiscountType = InvoiceDiscountType::amount,
        .invoiceDiscountValue = 0.1,
        .manualNumber = true};
    InvoiceService::insertInvoice(shop, invoice);
    // Saving fills in what the invoice above leaves out. 35 is the customer's age on the invoice
    // date, two months before the 36th birthday.
    invoice.customer.age = 35;
    invoice.items[0].invoiceId = invoice.id;
    EXPECT_EQ(InvoiceService::getInvoiceById(shop, invoice.id), invoice);
    invoice.notes = "";
    EXPECT_EQ(allInvoices(shop), QList({invoice}));
}

// Stock moves in whole units and is rounded for each line: two lines of 1.5 take 2 each and leave
// 96, while their sum of 3 would leave 97. Quotations and drafts take nothing, and the custom line
// does not touch the stock of tea.
TEST(InvoiceServiceTest, TakesStockForWhatIsSold) {
    struct Case {
        const char *type;
        bool isDraft;
        int left;
    };

    for (const Case &one : {Case{"Invoice", false, 96},
                            {"Receipt", false, 96},
                            {"Quotation", false, 100},
                            {"Invoice", true, 100}}) {
        Shop shop;
        Invoice document = shop.document(
            one.type, {Shop::item("tea", 1.5), Shop::item("tea", 1.5), Shop::item("custom-1", 4)});
        document.isDraft = one.isDraft;
        shop.stored(document);
        EXPECT_EQ(shop.stock("tea"), one.left) << one.type << one.isDraft;
    }
}

TEST(InvoiceServiceTest, CorrectsStockWhenADocumentChanges) {
    Shop shop;
    Invoice invoice = shop.document("Invoice", {Shop::item("tea", 5)});
    invoice.isDraft = true;
    invoice = shop.stored(invoice);
    InvoiceService::updateInvoice(shop, invoice);
    EXPECT_EQ(shop.stock("tea"), 100);
    // Stock is first taken when the draft becomes final. From then on an edit moves just the
    // difference: going from 5 tea to 3 puts 2 back, and the new rice line takes 1.
    invoice.isDraft = false;
    InvoiceService::updateInvoice(shop, invoice);
    EXPECT_EQ(shop.stock("tea"), 95);
    invoice.items = {Shop::item("tea", 3), Shop::item("rice", 1)};
    InvoiceService::updateInvoice(shop, invoice);
    EXPECT_EQ(shop.stock("tea"), 97);
    EXPECT_EQ(shop.stock("rice"), 99);
}

TEST(InvoiceServiceTest, KeepsWhatAnUpdateMayNotChange) {
    Shop shop;
    const Invoice quotation = shop.stored(shop.document("Quotation"));
    Invoice invoice = shop.document();
    // Storing this invoice also writes to the quotation, which gets its new status and a link to
    // the invoice.
    invoice.convertedFromInvoiceId = quotation.id;
    invoice = shop.stored(invoice);
    EXPECT_EQ(shop.reload(quotation).status, "converted");
    EXPECT_EQ(shop.reload(quotation).convertedToInvoiceId, invoice.id);

    // Of these four changes only the notes are kept. The currency, the status and the link to the
    // quotation stay as they were, without an error, so a caller cannot change them through
    // updateInvoice.
    Invoice changed = invoice;
    changed.notes = "Thank you";
    changed.currencyCode = "USD";
    changed.status = "sent";
    changed.convertedFromInvoiceId.reset();
    InvoiceService::updateInvoice(shop, changed);
    invoice.notes = "Thank you";
    EXPECT_EQ(shop.reload(invoice), invoice);
}

TEST(InvoiceServiceTest, NotesGoWithTheirInvoiceToAnotherCustomer) {
    Shop shop;
    Invoice invoice = shop.stored(shop.document());
    // The first note corrects the invoice and follows it to Ravi. The second has no link and stays
    // with Asha, though both began with the same customer.
    for (const auto &corrected : {std::optional(invoice.id), std::optional<QString>()}) {
        Invoice note = shop.document("Debit Note");
        note.originalInvoiceId = corrected;
        shop.stored(note);
    }
    invoice.customer = {.id = "ravi", .name = "Ravi"};
    InvoiceService::updateInvoice(shop, invoice);
    EXPECT_EQ(shop->values<QString>("SELECT customer_id || customer_name FROM invoices ORDER BY id"),
              QStringList({"raviRavi", "raviRavi", "ashaAsha"}));
}

TEST(InvoiceServiceTest, ChangesWhatWasPaidInWholePaisa) {
    Shop shop;
    // The raw total of 1.005 is less than the 1.01 paid. Both must be rounded to whole paisa
    // before they are compared, or this update would be refused and the invoice would not count as
    // paid.
    const Invoice invoice = shop.stored(shop.document("Invoice", {Shop::item("tea", 1, 1.005)}));
    shop.pay(invoice, 1.01);
    InvoiceService::updateInvoice(shop, invoice);
    EXPECT_EQ(shop.reload(invoice).paymentStatus(), PaymentStatus::paid);
}

TEST(InvoiceServiceTest, RefusesChangesThatBreakTheBooks) {
    Shop shop;
    Invoice invoice =
        shop.stored(shop.document("Invoice", {Shop::item("tea", 1, 1500), Shop::item("rice", 2)}));
    // Works on a copy, so each attempt starts from the same invoice. An accepted change is still
    // saved to the database.
    const auto refusal = [&](auto change) {
        Invoice changed = invoice;
        change(changed);
        return refusalOf([&] { InvoiceService::updateInvoice(shop, changed); });
    };
    shop.pay(invoice, 1500);
    EXPECT_EQ(refusal([](Invoice &changed) { changed.items = {Shop::item("tea", 1, 1499.99)}; }),
              "Invoice total 1499.99 is below amount paid 1500.0");
    // This rounds to 1500.00, which covers the payment, while 1499.99 is one paisa short.
    EXPECT_EQ(refusal([](Invoice &changed) { changed.items = {Shop::item("tea", 1, 1499.996)}; }), "");
    // Puts the original two lines back, since the edit before it was accepted and saved. The
    // checks for the lock compare against them.
    EXPECT_EQ(refusal([](Invoice &) {}), "");

    insertRecord<Invoice>(
        *shop, {.id = "n", .date = AppDate::now(), .type = "Credit Note", .originalInvoiceId = invoice.id});
    const QString locked =
        "Invoice " + invoice.id + " has credit notes: customer, items and total are locked";
    EXPECT_EQ(refusal([](Invoice &changed) { changed.customer.id = "ravi"; }), locked);
    EXPECT_EQ(refusal([](Invoice &changed) { changed.items[0].quantity = 2; }), locked);
    EXPECT_EQ(refusal([](Invoice &changed) { changed.items[0].extraCost = 1; }), locked);
    // None of this alters what was sold: the lines swap places, and a unit price equal to the
    // product's price is the price that already applied. Such edits pass in spite of the lock.
    EXPECT_EQ(refusal([](Invoice &changed) {
                  changed.items.swapItemsAt(0, 1);
                  changed.items[0].unitPrice = changed.items[0].product.price;
                  changed.notes = "Checked";
              }),
              "");

    // Set by SQL because updateInvoice does not take over a status. Even an edit that changes
    // nothing is now refused.
    shop->run("UPDATE invoices SET status = 'declined' WHERE id = ?", invoice.id);
    EXPECT_EQ(refusal([](Invoice &) {}), invoice.id + " is final or void and can't be edited");
    EXPECT_EQ(refusal([](Invoice &changed) { changed.id = "77"; }), "Invoice 77 not found");
}

TEST(InvoiceServiceTest, NeverLosesALineThatItCannotRead) {
    Shop shop;
    const Invoice invoice =
        shop.stored(shop.document("Invoice", {Shop::item("tea", 1), Shop::item("rice", 1)}));
    // Reading skips the line with the broken metadata. Saving the invoice as read would drop the
    // rice for good, so the update is refused and both rows stay.
    shop->run("UPDATE invoice_items SET line_metadata = '{broken' WHERE product_id = 'rice'");
    const Invoice readable = shop.reload(invoice);
    EXPECT_EQ(readable.items.size(), 1);
    EXPECT_EQ(refusalOf([&] { InvoiceService::updateInvoice(shop, readable); }),
              "Invoice " + invoice.id + " has a line that can't be read and can't be edited");
    EXPECT_EQ(shop->value<int>("SELECT COUNT(*) FROM invoice_items"), 2);
}

TEST(InvoiceServiceTest, LeavesNothingBehindWhenASaveFails) {
    Shop shop;
    const Invoice quotation = shop.stored(shop.document("Quotation"));
    Invoice invoice = shop.document("Invoice", {Shop::item("tea", 1), Shop::item("rice", 1)});
    invoice.convertedFromInvoiceId = quotation.id;
    // Lets tea through and aborts on rice, so the save fails partway. The stock of tea, the
    // quotation's status and the invoice itself must then be as before, and its id is free to be
    // given again.
    shop->execute("CREATE TRIGGER full BEFORE UPDATE ON products WHEN NEW.id = 'rice' "
                  "BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    EXPECT_THROW(InvoiceService::insertInvoice(shop, invoice), DatabaseError);
    EXPECT_EQ(shop.stock("tea"), 100);
    EXPECT_EQ(shop.reload(quotation).status, std::nullopt);
    EXPECT_EQ(InvoiceService::getInvoiceById(shop, invoice.id), std::nullopt);
    EXPECT_EQ(InvoiceService::generateNextId(shop), invoice.id);
}

TEST(InvoiceItemServiceTest, MarksTheLineWhoseProductWasSaved) {
    Shop shop;
    const Invoice invoice =
        shop.stored(shop.document("Invoice", {Shop::item("custom-1", 1), Shop::item("custom-2", 1)}));
    // The line is found by its product id within the invoice, so the other custom line keeps its
    // flag.
    InvoiceItemService::markProductSaved(shop, invoice.id, "custom-2");
    const QList<InvoiceItem> items = InvoiceItemService::getInvoiceItemsByInvoiceId(shop, invoice.id);
    EXPECT_FALSE(items[0].isProductSaved);
    EXPECT_TRUE(items[1].isProductSaved);
}

} // namespace
