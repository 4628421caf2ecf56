/*
 * Takes stored documents through trash, restore, voiding and deletion for good, and checks what
 * each step does to linked quotations, notes, stock, payments and customer credit. Moving to the
 * trash, restoring and voiding answer with a DocumentRefusal, where none means that the step was
 * done, while permanentDeleteInvoice throws its refusal as text. Order matters in these tests:
 * what blocks a step has to go first, such as a payment before its sale is voided.
 */
#include "core/sales/notes/return_service.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

using enum DocumentRefusal;

TEST(InvoiceLifecycleTest, TrashFreesTheQuotationAndKeepsTheStock) {
    Shop shop;
    const Invoice quotation = shop.stored(shop.document("Quotation"));
    Invoice invoice = shop.document("Invoice", {Shop::item("tea", 5)});
    invoice.convertedFromInvoiceId = quotation.id;
    shop.stored(invoice);

    EXPECT_EQ(InvoiceService::softDeleteInvoice(shop, invoice.id), none);
    EXPECT_EQ(InvoiceService::getInvoiceById(shop, invoice.id), std::nullopt);
    EXPECT_EQ(InvoiceService::getDeletedInvoices(shop).size(), 1);
    // The quotation is free for another invoice again: it goes back from converted to accepted and
    // loses its link.
    EXPECT_EQ(shop.reload(quotation).status, "accepted");
    EXPECT_EQ(shop.reload(quotation).convertedToInvoiceId, std::nullopt);
    EXPECT_EQ(InvoiceService::softDeleteInvoice(shop, invoice.id), gone);

    EXPECT_EQ(InvoiceService::restoreInvoice(shop, invoice.id), none);
    EXPECT_EQ(shop.reload(quotation).status, "converted");
    EXPECT_EQ(shop.reload(quotation).convertedToInvoiceId, invoice.id);
    // 100 - 5 = 95: after the way to the trash and back, the sale has still taken its stock
    // exactly once.
    EXPECT_EQ(shop.stock("tea"), 95);

    InvoiceService::softDeleteInvoice(shop, invoice.id);
    Invoice second = shop.document();
    second.convertedFromInvoiceId = quotation.id;
    shop.stored(second);
    // The quotation now belongs to the second invoice, so restoring the first must not pull the
    // link back.
    InvoiceService::restoreInvoice(shop, invoice.id);
    EXPECT_EQ(shop.reload(quotation).convertedToInvoiceId, second.id);
}

TEST(InvoiceLifecycleTest, RestoresNoSecondDocumentWithTheSameNumber) {
    Shop shop;
    const Invoice first = shop.stored(shop.document());
    InvoiceService::softDeleteInvoice(shop, first.id);
    Invoice second = shop.document();
    second.invoiceNumber = "1";
    shop.stored(second);
    // While the second document holds the number, the first has to stay in the trash. Deleting the
    // second for good frees it.
    EXPECT_EQ(InvoiceService::restoreInvoice(shop, first.id), numberTaken);
    InvoiceService::permanentDeleteInvoice(shop, second.id);
    EXPECT_EQ(InvoiceService::restoreInvoice(shop, first.id), none);
}

TEST(InvoiceLifecycleTest, NotesProtectWhatTheyCorrect) {
    Shop shop;
    const Invoice invoice = shop.stored(shop.document());
    Invoice note = shop.document("Debit Note");
    note.originalInvoiceId = invoice.id;
    note.isDraft = true;
    shop.stored(note);
    // Tries trash, voiding and the check for deletion in turn. It can run twice because a refused
    // attempt leaves the invoice as it was.
    const auto refusals = [&] {
        return QList({InvoiceService::softDeleteInvoice(shop, invoice.id),
                      InvoiceService::declineInvoice(shop, invoice.id, true),
                      InvoiceService::refusalFor(shop, DocumentAction::permanentDelete, invoice.id)});
    };
    EXPECT_EQ(refusals(), QList({hasDraftNotes, hasDraftNotes, hasDraftNotes}));
    ReturnService::createDebitNote(shop, note, true);
    EXPECT_EQ(refusals(), QList({hasNotes, hasNotes, hasNotes}));
    EXPECT_EQ(refusalOf([&] { InvoiceService::permanentDeleteInvoice(shop, invoice.id); }),
              "Invoice " + invoice.id + " has credit / debit notes: remove them first");

    // A final debit note may go to the trash, and from there it no longer protects the invoice. It
    // cannot come back while the invoice it corrects is void or deleted.
    EXPECT_EQ(InvoiceService::softDeleteInvoice(shop, note.id), none);
    EXPECT_EQ(InvoiceService::declineInvoice(shop, invoice.id, false), none);
    EXPECT_EQ(InvoiceService::restoreInvoice(shop, note.id), correctedGone);
    InvoiceService::permanentDeleteInvoice(shop, invoice.id);
    EXPECT_EQ(InvoiceService::restoreInvoice(shop, note.id), correctedGone);
}

TEST(InvoiceLifecycleTest, VoidsASaleOnce) {
    Shop shop;
    shop->run("UPDATE products SET unlimited_stock = 1 WHERE id = 'rice'");
    const Invoice sale =
        shop.stored(shop.document("Receipt", {Shop::item("tea", 2.5), Shop::item("rice", 1)}));
    const InvoicePayment payment = shop.pay(sale, 1);
    EXPECT_EQ(InvoiceService::declineInvoice(shop, sale.id, true), hasPayments);
    PaymentService::deletePayment(shop, payment.id);
    EXPECT_EQ(InvoiceService::declineInvoice(shop, sale.id, true), none);
    // If a second voiding went through, the 2.5 tea would be put back twice and end at 102.5. Rice
    // has unlimited stock, so its 100 must not move at all.
    EXPECT_EQ(InvoiceService::declineInvoice(shop, sale.id, true), alreadyDeclined);
    EXPECT_EQ(shop.stock("tea"), 100);
    EXPECT_EQ(shop.stock("rice"), 100);

    const Invoice quotation = shop.stored(shop.document("Quotation"));
    EXPECT_EQ(InvoiceService::declineInvoice(shop, quotation.id, true), notFinalSale);
    EXPECT_EQ(InvoiceService::declineInvoice(shop, "77", true), gone);
}

TEST(InvoiceLifecycleTest, DeletingForGoodLeavesNoMoneyBehind) {
    Shop shop;
    const Invoice invoice = shop.stored(shop.document());
    const Invoice note =
        shop.creditNote(invoice, {Shop::item("tea", 1, 130)}, CreditSettlement::reduceInvoice);
    ReturnService::createCreditNote(shop, note);
    const auto credit = [&] {
        return ReturnService::getRemainingCustomerCredit(shop, "INR", "asha", "Asha");
    };
    // The note of 130 first settles the 100 of the invoice, and the remaining 30 become customer
    // credit.
    EXPECT_EQ(credit(), 30);
    const Invoice other = shop.stored(shop.document());
    ReturnService::applyCustomerCreditToInvoice(shop, other, 20);
    EXPECT_EQ(credit(), 10);
    // Deleting the other invoice gives back the credit it had used: 10 + 20 = 30.
    InvoiceService::permanentDeleteInvoice(shop, other.id);
    EXPECT_EQ(credit(), 30);

    EXPECT_EQ(shop.reload(invoice).outstandingBalance(), 0);
    // The trash refuses a final credit note, unlike a debit note. Deleting it for good undoes both
    // of its effects: the invoice owes 100 again and the credit of 30 is gone.
    EXPECT_EQ(InvoiceService::softDeleteInvoice(shop, note.id), finalCreditNote);
    InvoiceService::permanentDeleteInvoice(shop, note.id);
    EXPECT_EQ(shop.reload(invoice).outstandingBalance(), 100);
    EXPECT_EQ(credit(), 0);
}

TEST(InvoiceLifecycleTest, AVoidedNoteTakesNothingOfANewerOneWithIt) {
    Shop shop;
    const Invoice invoice = shop.stored(shop.document());
    const auto reduce = [&] {
        Invoice note = shop.creditNote(invoice, {Shop::item("tea", 1, 40)}, CreditSettlement::reduceInvoice);
        // Both notes carry the same number, so nothing but the id tells their effects on the
        // invoice apart.
        note.invoiceNumber = "7";
        ReturnService::createCreditNote(shop, note);
        return note.id;
    };
    const QString voided = reduce();
    ReturnService::voidCreditNote(shop, voided);
    reduce();
    InvoiceService::permanentDeleteInvoice(shop, voided);
    // The newer note still counts: 100 - 40 = 60. Had the deletion gone by number, 100 would be
    // open again.
    EXPECT_EQ(shop.reload(invoice).outstandingBalance(), 60);
}

} // namespace
