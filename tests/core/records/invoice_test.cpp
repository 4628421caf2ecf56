/*
 * Checks what an invoice works out from its own data: sums, balance, payment status, printed
 * number, days overdue and the next receipt number, and also a customer's age. The builders at the
 * top each make one kind of invoice together with the sums expected of it, and a single loop
 * compares them with totals(). The other tests change one record step by step, so their lines
 * depend on those before them.
 */
#include "core/records/invoice.h"

#include <gtest/gtest.h>

namespace {

// An item's tax rate is in whole percent, 18 for 18 %, while the rate of an invoice is a fraction,
// 0.18.
InvoiceItem line(double price, double quantity, int taxRate = 0) {
    return {.product = {.price = price, .taxRate = taxRate}, .quantity = quantity};
}

struct SumsCase {
    const char *name;
    Invoice invoice;
    double subtotal;
    double tax;
    double total;
};

// The price of 118 contains the item's 18 %. Per item that gives 118 / 1.18 = 100 plus 18 tax. A
// global rate of 5 % is taken out instead, 118 / 1.05. Without tax the item's own share still
// comes out, which leaves 100.
SumsCase taxed(const char *name, TaxMode mode, double globalRate, double subtotal, double tax, double total) {
    InvoiceItem item = line(118, 1, 18);
    item.product.priceIncludesTax = true;
    return {name, {.items = {item}, .taxRate = globalRate, .taxMode = mode}, subtotal, tax, total};
}

// Four units at 50 make 200, and the extra cost of 5 is added after the discount: 200 - 10 + 5 =
// 195 flat, 200 - 40 + 5 = 165 per unit, 200 - 20 + 5 = 185 in percent. The 10 % tax falls on the
// extra cost too.
SumsCase discounted(const char *name, bool perUnit, bool percent, double subtotal) {
    InvoiceItem item = line(50, 4, 10);
    item.discount = 10;
    item.discountPerUnit = perUnit;
    item.discountIsPercent = percent;
    item.extraCost = 5;
    return {name, {.items = {item}, .taxMode = TaxMode::perItem}, subtotal, subtotal / 10, subtotal * 1.1};
}

// Goods of 1000, tax of 180 and costs of 20 make 1200, and the discount comes off that sum: 10 %
// is 120, which leaves 1080. Subtotal and tax stay as they were. The total never falls below 0,
// and a negative discount changes nothing.
SumsCase reduced(const char *name, InvoiceDiscountType type, double value, double total) {
    return {name,
            {.items = {line(600, 1), line(200, 2)},
             .taxRate = 0.18,
             .additionalCosts = {{"Freight", 15}, {"Packing", 5}},
             .invoiceDiscountType = type,
             .invoiceDiscountValue = value},
            1000,
            180,
            total};
}

TEST(InvoiceTest, SumsFollowTheTerms) {
    const SumsCase cases[] = {
        taxed("own tax in the price", TaxMode::perItem, 0.05, 100, 18, 118),
        taxed("global tax in the price", TaxMode::global, 0.05, 118 / 1.05, 118 / 1.05 * 0.05, 118),
        taxed("no tax takes the own one out", TaxMode::none, 0.05, 100, 0, 100),
        discounted("flat discount", false, false, 195),
        discounted("discount for each unit", true, false, 165),
        discounted("discount in percent", false, true, 185),
        discounted("percent beats unit", true, true, 185),
        reduced("percent off", InvoiceDiscountType::percent, 10, 1080),
        reduced("amount off", InvoiceDiscountType::amount, 100.5, 1099.5),
        reduced("more off than there is", InvoiceDiscountType::amount, 5000, 0),
        reduced("negative discount", InvoiceDiscountType::amount, -50, 1200),
        {"no lines", {.additionalCosts = {{"Freight", 15}}}, 0, 0, 15}};
    for (const SumsCase &one : cases) {
        SCOPED_TRACE(one.name);
        const InvoiceTotals totals = one.invoice.totals();
        EXPECT_NEAR(totals.subtotal, one.subtotal, 1e-9);
        EXPECT_NEAR(totals.tax, one.tax, 1e-9);
        EXPECT_NEAR(totals.total(), one.total, 1e-9);
    }
}

TEST(InvoiceTest, HalfACentIsNoDebt) {
    Invoice invoice{.items = {line(1000, 1)}};
    EXPECT_EQ(invoice.paymentStatus(), PaymentStatus::unpaid);
    invoice.payments = {{.amountPaid = 600}};
    EXPECT_EQ(invoice.outstandingBalance(), 400);
    EXPECT_EQ(invoice.paymentStatus(), PaymentStatus::partial);
    // 600 + 399.996 leaves 0.004, which is less than half a cent and so counts as nothing owed.
    invoice.payments.emplaceBack().amountPaid = 399.996;
    EXPECT_EQ(invoice.outstandingBalance(), 0);
    EXPECT_EQ(invoice.paymentStatus(), PaymentStatus::paid);
    // An invoice without lines owes nothing, yet it is not reported as paid.
    EXPECT_EQ(Invoice().paymentStatus(), PaymentStatus::unpaid);
}

TEST(InvoiceTest, PrintsItsNumber) {
    Invoice invoice{.id = "00000007", .invoiceNumber = "00000042"};
    EXPECT_EQ(invoice.pdfNumberText("INV-"), "INV-00000042");
    // The flag drops the leading zeros but keeps one digit, so "0000" prints as 0.
    EXPECT_EQ(invoice.pdfNumberText("INV-", false), "INV-42");
    invoice.invoiceNumber = "0000";
    EXPECT_EQ(invoice.pdfNumberText("INV-", false), "INV-0");
    // Without an invoice number the id is printed in its place.
    invoice.invoiceNumber.reset();
    EXPECT_EQ(invoice.pdfNumberText("INV-"), "INV-00000007");
    // A hidden number gives way to the custom one, trimmed and without prefix. If that is blank,
    // there is no text at all. A draft prints "DRAFT" whatever else is set.
    invoice.hideInvoiceNumber = true;
    invoice.customInvoiceNumber = "  ";
    EXPECT_EQ(invoice.pdfNumberText("INV-"), std::nullopt);
    invoice.customInvoiceNumber = " X-1 ";
    EXPECT_EQ(invoice.pdfNumberText("INV-"), "X-1");
    invoice.isDraft = true;
    EXPECT_EQ(invoice.pdfNumberText("INV-"), "DRAFT");
}

TEST(InvoiceTest, OverdueCountsCalendarDays) {
    // Due at 23:00, so only 25 hours pass until 30 March begins. The answer is still 2, because
    // dates are compared and not hours.
    const QDateTime due(QDate(2026, 3, 28), QTime(23, 0), Qt::UTC);
    EXPECT_EQ(InvoiceCalculator::daysOverdue(due, QDate(2026, 3, 28)), 0);
    EXPECT_EQ(InvoiceCalculator::daysOverdue(due, QDate(2026, 3, 30)), 2);
    EXPECT_EQ(InvoiceCalculator::daysOverdue(due, QDate(2026, 3, 1)), 0);
    EXPECT_EQ(InvoiceCalculator::daysOverdue(std::nullopt, QDate(2026, 3, 30)), 0);
    // Half a cent left open does not make an invoice overdue, however late it is.
    EXPECT_FALSE(InvoiceCalculator::isOverdue(due, 0.005, QDate(2026, 3, 30)));
}

TEST(InvoiceTest, ReceiptNumbersGoOnAfterTheHighest) {
    EXPECT_EQ(PaymentReceiptNumbers::nextReceiptNumber({}, "12"), "12-R1");
    // The suffixes are compared as numbers, so R10 is above R3. Entries without a readable number
    // are passed over.
    EXPECT_EQ(PaymentReceiptNumbers::nextReceiptNumber({"12-R1", "12-R10", "12-R3", "old", "12-Rx"}, "12"),
              "12-R11");
}

TEST(CustomerTest, AgeFollowsTheBirthday) {
    Customer customer{.dob = "2000-03-15", .age = 60};
    EXPECT_EQ(customer.ageOn(QDate(2025, 3, 14)), 24);
    EXPECT_EQ(customer.ageOn(QDate(2025, 3, 15)), 25);
    // The age on record, 60, is used only when the birth date cannot be read.
    customer.dob = "in spring";
    EXPECT_EQ(customer.ageOn(QDate(2025, 3, 15)), 60);
}

} // namespace
