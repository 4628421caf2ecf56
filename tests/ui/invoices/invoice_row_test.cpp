/*
 * Checks how a row judges its document from type, status, due date and payments. "Today" is passed
 * in, so the results don't depend on the clock.
 */
#include "ui/invoices/invoice_row.h"

#include <gtest/gtest.h>

namespace {

const QDate today(2026, 11, 26);

// The quantity keeps its default; the cases rely on the total being equal to the price.
Invoice sale(double price) {
    return {.items = {{.product = {.price = price}}}, .date = today.startOfDay(Qt::UTC), .type = "Invoice"};
}

TEST(InvoiceRowTest, SaysWhatIsLate) {
    struct Case {
        const char *name;
        std::optional<int> dueIn;
        double paid;
        InvoiceRow::Due due;
    };
    // With a total of 100, paying 99.995 leaves half a paisa, which counts as settled, while 99.99
    // leaves a whole paisa and is late. Due today is reported even when paid.
    const Case cases[] = {
        {"no due date", {}, 0, InvoiceRow::Due::None},
        {"unpaid since yesterday", -1, 0, InvoiceRow::Due::Overdue},
        {"all but half a paisa paid", -1, 99.995, InvoiceRow::Due::Later},
        {"one paisa open", -1, 99.99, InvoiceRow::Due::Overdue},
        {"paid, due today", 0, 100, InvoiceRow::Due::Today},
        {"due tomorrow", 1, 0, InvoiceRow::Due::Later},
    };
    for (const Case &expected : cases) {
        Invoice invoice = sale(100);
        if (expected.dueIn)
            invoice.dueDate = invoice.date.addDays(*expected.dueIn);
        invoice.payments = {{.amountPaid = expected.paid}};
        EXPECT_EQ(InvoiceRow(invoice, {}, today).due, expected.due) << expected.name;
    }
}

// It is due today and unpaid, yet being void outweighs the date.
TEST(InvoiceRowTest, NothingIsDueOfAVoidInvoice) {
    Invoice invoice = sale(100);
    invoice.status = "declined";
    invoice.dueDate = invoice.date;
    EXPECT_EQ(InvoiceRow(invoice, {}, today).due, InvoiceRow::Due::Later);
}

// The same status voids an invoice but not a quotation.
TEST(InvoiceRowTest, ADeclinedQuotationIsNotVoid) {
    Invoice document = sale(100);
    document.status = "declined";
    EXPECT_TRUE(InvoiceRow(document, {}, today).isVoid);
    document.type = "Quotation";
    EXPECT_FALSE(InvoiceRow(document, {}, today).isVoid);
}

} // namespace
