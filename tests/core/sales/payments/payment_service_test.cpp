/*
 * Checks that payments record what was paid before and what stays open, and that this can be
 * worked out again after changes. Paying several documents in one go is covered too, with drafts,
 * repeated entries and failures.
 */
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

TEST(PaymentServiceTest, KeepsWhatEachPaymentLeavesOpen) {
    Shop shop;
    Invoice invoice = shop.document();
    invoice.taxRate = 0.18;
    invoice = shop.stored(invoice);
    const InvoicePayment first = shop.pay(invoice, 100);
    // The total is 118 with tax, so 18/118 of a payment is tax.
    EXPECT_DOUBLE_EQ(first.taxAmountPaid, 100 * 18. / 118);
    EXPECT_DOUBLE_EQ(first.balanceAfter, 18);
    const InvoicePayment second = shop.pay(invoice, 17.996);
    EXPECT_EQ(second.previouslyPaid, 100);
    EXPECT_EQ(second.balanceAfter, 0);
    EXPECT_EQ(second.receiptNumber, invoice.id + "-R2");
    EXPECT_EQ(shop.reload(invoice).payments, QList({first, second}));

    // Deleting the second payment frees its receipt number for the next.
    PaymentService::deletePayment(shop, second.id);
    EXPECT_EQ(shop.pay(invoice, 1).receiptNumber, invoice.id + "-R2");
}

TEST(PaymentServiceTest, AReceiptKnowsWhatHasChangedSince) {
    Shop shop;
    Invoice invoice = shop.stored(shop.document());
    const InvoicePayment first = shop.pay(invoice, 30);
    const InvoicePayment second = shop.pay(invoice, 50);
    const InvoicePayment third = shop.pay(invoice, 20);
    EXPECT_EQ(PaymentService::asOfNow(shop, invoice, second), second);
    PaymentService::deletePayment(shop, first.id);
    // Without the first payment, 50 came before the third, and 100 - 50 - 20 leaves 30.
    EXPECT_EQ(PaymentService::asOfNow(shop, invoice, third).previouslyPaid, 50);
    EXPECT_EQ(PaymentService::asOfNow(shop, invoice, third).balanceAfter, 30);
    // The invoice is changed in memory without being saved; asOfNow uses it as given. The total of
    // 200 less 70 leaves 130.
    invoice.items[0].quantity *= 2;
    EXPECT_EQ(PaymentService::asOfNow(shop, invoice, third).balanceAfter, 130);
    invoice.taxRate = 0.25;
    // At 25%, the payment of 20 is 16 plus 4 tax.
    EXPECT_DOUBLE_EQ(PaymentService::asOfNow(shop, invoice, third).taxAmountPaid, 4);
}

TEST(PaymentServiceTest, PaysManyDocumentsOnce) {
    Shop shop;
    const Invoice open = shop.stored(shop.document());
    const Invoice paid = shop.stored(shop.document());
    shop.pay(open, 40);
    shop.pay(paid, 100);
    Invoice draft = shop.document();
    draft.isDraft = true;
    draft = shop.stored(draft);
    // The list that the user sees may be older than the last payment.
    EXPECT_EQ(PaymentService::addPaymentBatch(shop, {open, paid, draft, open}, AppDate::now().date()), 1);
    const QList<InvoicePayment> payments = shop.reload(open).payments;
    ASSERT_EQ(payments.size(), 2);
    EXPECT_EQ(payments[1].amountPaid, 60);
    EXPECT_EQ(payments[1].paymentMethod, std::nullopt);
    EXPECT_EQ(refusalOf([&] { shop.pay(draft, 1); }),
              "Draft " + draft.id + " cannot take payments; finalize it first");
}

TEST(PaymentServiceTest, SpreadsOnePaymentWholeOrNotAtAll) {
    Shop shop;
    const Invoice invoice = shop.stored(shop.document());
    Invoice draft = shop.document();
    draft.isDraft = true;
    draft = shop.stored(draft);
    const auto spread = [&](const QList<PaymentAllocation> &allocations) {
        return PaymentService::applyPaymentAcrossInvoices(shop, allocations, AppDate::now().date(), "UPI",
                                                          {});
    };
    // The first share is valid by itself, but the draft's refusal must undo it.
    EXPECT_FALSE(refusalOf([&] { spread({{invoice, 50}, {draft, 50}}); }).isEmpty());
    EXPECT_EQ(PaymentService::getTotalPaidForInvoice(shop, invoice.id), 0);

    // The share of 0.005 makes no payment, so the second payment follows directly on the 30.
    const QList<InvoicePayment> payments = spread({{invoice, 30}, {invoice, 0.005}, {invoice, 20}});
    ASSERT_EQ(payments.size(), 2);
    EXPECT_EQ(payments[1].previouslyPaid, 30);
    EXPECT_EQ(payments[1].balanceAfter, 50);
}

} // namespace
