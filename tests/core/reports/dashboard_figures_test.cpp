/*
 * Fills a shop with invoices and payments and checks the dashboard's sums, rankings, monthly
 * revenue and lists of due invoices. Tests store their records through add, fix the date with
 * setToday where it matters, and then call figures(), which queries the shop anew each time.
 * Results therefore follow the records and the clock as they stand at that call.
 */
#include "core/reports/dashboard_figures.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

class DashboardFiguresTest : public testing::Test {
protected:
    static void setToday(int month, int day) {
        AppDate::setNow(QDateTime(QDate(2026, month, day), QTime(10, 0), Qt::UTC));
    }

    // The change runs after the defaults are set and before the invoice is stored, so it can
    // override them. The amount is split over two teas, so each invoice adds 2 to the quantity
    // sold.
    Invoice add(const QString &customer, double amount, auto change) {
        Invoice invoice = shop.document("Invoice", {Shop::item("tea", 2, amount / 2)});
        invoice.customer = {.name = customer};
        change(invoice);
        return shop.stored(invoice);
    }

    Invoice add(const QString &customer, double amount) {
        return add(customer, amount, [](Invoice &) {});
    }

    DashboardFigures figures() { return InvoiceService::getDashboardFigures(shop); }

    Shop shop;
};

TEST_F(DashboardFiguresTest, CountFinalInvoices) {
    EXPECT_EQ(figures().financials, DashboardFinancials());
    shop.pay(add("Asha", 118), 100);
    shop.pay(add("Ravi", 50), 80);
    add("Ravi", 40, [](Invoice &invoice) { invoice.currencyCode = "USD"; });
    add("Void", 1000, [](Invoice &invoice) { invoice.status = "declined"; });
    add("Draft", 1000, [](Invoice &invoice) { invoice.isDraft = true; });
    shop.pay(add("Receipt", 1000, [](Invoice &invoice) { invoice.type = "Receipt"; }), 1000);
    InvoiceService::softDeleteInvoice(shop, add("Trash", 1000).id);
    // Asha's 118 and Ravi's 50 and 40 count, the one in USD included. Open are 18 + 40 = 58: the
    // 30 that Ravi paid too much does not lower his other invoice. Revenue is the full 100 + 80.
    EXPECT_EQ(figures().financials, (DashboardFinancials{3, 58, 180}));
    EXPECT_EQ(figures().topCustomers, QList<BestCustomer>({{"Asha", 100, 1}, {"Ravi", 80, 2}}));
    EXPECT_EQ(figures().topProducts, QList<BestProduct>({{"tea", 6}}));
    EXPECT_EQ(InvoiceService::getRecentInvoices(shop).size(), 5);
    // The recent list has a wider rule than the figures: the receipt heads it, while the later
    // invoice in the trash is gone.
    EXPECT_EQ(InvoiceService::getRecentInvoices(shop, 1)[0].customer.name, "Receipt");
}

TEST_F(DashboardFiguresTest, RevenueGoesBackToTheFirstOfAMonth) {
    const Invoice invoice = add("Asha", 1000);
    const auto payOn = [&](int month, int day, double amount) {
        PaymentService::addPayment(shop, invoice, {.amount = amount, .date = QDate(2026, month, day)});
    };
    payOn(1, 1, 1);
    payOn(1, 31, 2);
    payOn(2, 1, 4);
    payOn(7, 9, 8);
    // From 15 August the window starts on 1 February, so the payment of 31 January is out. From 1
    // August it reaches into January and takes that month whole, 1 + 2 = 3. Months without
    // payments get no entry.
    setToday(8, 15);
    EXPECT_EQ(figures().monthlyRevenue, QList<MonthlyRevenue>({{"2026-02", 4}, {"2026-07", 8}}));
    setToday(8, 1);
    EXPECT_EQ(figures().monthlyRevenue[0], (MonthlyRevenue{"2026-01", 3}));
}

TEST_F(DashboardFiguresTest, ListWhatIsDue) {
    setToday(6, 30);
    const auto due = [&](int month, int day) {
        return add(QString::number(day), 100, [&](Invoice &invoice) {
            invoice.dueDate = QDateTime(QDate(2026, month, day), QTime(18, 0), Qt::UTC);
        });
    };
    const auto names = [](const QList<Invoice> &invoices) {
        QStringList found;
        for (const Invoice &invoice : invoices)
            found.append(invoice.customer.name);
        return found.join(" ");
    };
    // These forty paid invoices have the earliest due date. They would fill the overdue list if
    // payment were checked after the list is cut to length.
    for (int i = 0; i < 40; ++i)
        shop.pay(due(5, 1), 100);
    // Added from the latest to the earliest, so the expected order must come from the due date.
    // The list stops at ten while the count gives all twelve.
    for (int day = 29; day > 17; --day)
        due(6, day);
    EXPECT_EQ(names(figures().overdueInvoices), "18 19 20 21 22 23 24 25 26 27");
    EXPECT_EQ(figures().overdueCount, 12);

    // With 0.004 left this one counts as paid. Of the others, those due today and tomorrow are
    // listed, and 2 July is too far off.
    shop.pay(due(6, 30), 99.996);
    due(7, 2);
    due(7, 1);
    due(6, 30);
    EXPECT_EQ(names(InvoiceService::getDueSoonInvoices(shop)), "30 1");
}

} // namespace
