/*
 * Plays through sales, payments, credit notes and debit notes and checks that the reports and the
 * dashboard agree about the same money. The helpers store documents at the date set by goTo, and
 * the tests then ask several reports for one figure. Collected money, realized profit and total
 * profit are kept apart: credit can settle an invoice without bringing in money, and a sale earns
 * profit before it is paid. The last test checks the printed tables, whose totals cover more than
 * their rows.
 */
#include "core/reports/dashboard_figures.h"
#include "core/reports/queries/daily_sales.h"
#include "core/reports/queries/statements.h"
#include "core/reports/tables/customer_tables.h"
#include "core/reports/tables/sales_tables.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/payments/paying.h"
#include "support/shop.h"

using namespace ReportService;

namespace {

/// What was collected and earned, worked out by hand. A tea is sold for 100 and costs the shop 60.
class MoneyAndProfitTest : public testing::Test {
protected:
    MoneyAndProfitTest() { goTo(4, 10); }

    // Sets both dates together: the clock behind AppDate, and the day handed to reports that take
    // one. If they differed, documents and reports would disagree about the present.
    void goTo(int month, int day) {
        today = QDate(2026, month, day);
        AppDate::setNow(QDateTime(today, QTime(10, 0), Qt::UTC));
    }

    static InvoiceItem tea(double quantity, double price = 100) {
        InvoiceItem item = Shop::item("tea", quantity, price);
        item.product.purchasePrice = 60;
        return item;
    }

    Invoice sell(double quantity) { return shop.stored(shop.document("Invoice", {tea(quantity)})); }

    void takeBack(const Invoice &sale, const InvoiceItem &item) {
        ReturnService::createCreditNote(shop, shop.creditNote(sale, {item}, CreditSettlement::reduceInvoice));
    }

    // The period includes its last day: for 4 it runs from 1 to 30 April.
    static ReportScope month(int number) {
        const QDate first(2026, number, 1);
        return {Period{first, first.addMonths(1).addDays(-1)}};
    }

    RevenueKpi revenue(const ReportScope &scope = {}) { return getRevenueReport(shop, scope).kpi; }

    /// As the revenue, the products and the daily report see it.
    QList<double> profits() {
        // Adds up the days of April alone, whereas the other two reports cover all time. The three
        // agree only while a test stays in April.
        DailyPoint days;
        for (const DailyPoint &day : getDailyReport(shop, month(4), false).daily)
            days += day;
        return {revenue().totalProfit, getTopProducts(shop, {}, false).sums.profit(), days.invoiceProfit()};
    }

    Shop shop;
    QDate today;
};

TEST_F(MoneyAndProfitTest, AnInvoiceThatCameBackUnpaidBroughtNoMoney) {
    const Invoice unpaid = sell(10);
    goTo(5, 5);
    shop.pay(sell(10), 1000);
    // The whole April sale comes back in May, which settles it without a payment. April has
    // collected 0 but realized 10 x (100 - 60) = 400, and both invoices count as paid.
    takeBack(unpaid, tea(10));
    EXPECT_EQ(revenue(month(4)).collected, 0);
    EXPECT_EQ(revenue(month(5)).collected, 1000);
    EXPECT_EQ(revenue().outstanding, 0);
    EXPECT_EQ(revenue(month(4)).realizedProfit, 400) << "credit pays too";
    EXPECT_EQ(getReceivables(shop, {}, today).statusBreakdown, (StatusBreakdown{.paid = 2}));
    EXPECT_EQ(getTopCustomers(shop, {}).sums.paid, 1000);

    const DashboardFigures dashboard = InvoiceService::getDashboardFigures(shop);
    // The dashboard still counts both invoices, but its revenue is the 1000 really paid.
    EXPECT_EQ(dashboard.financials, (DashboardFinancials{2, 0, 1000}));
    EXPECT_EQ(dashboard.topCustomers, QList<BestCustomer>({{"Asha", 1000, 2}}));
    EXPECT_EQ(dashboard.monthlyRevenue, QList<MonthlyRevenue>({{"2026-05", 1000}}));
}

TEST_F(MoneyAndProfitTest, OnlyGoodsThatMoveTakeTheirCostAlong) {
    const Invoice sale = sell(10);
    InvoiceItem rebate = tea(10, 5);
    // The goods stay with the customer, so only the price falls: 400 - 10 x 5 = 350.
    rebate.restocked = false;
    takeBack(sale, rebate);
    EXPECT_EQ(profits(), QList<double>({350, 350, 350}));
    // This tea returns to stock and its cost with it, so the profit drops by 100 - 60 = 40 and not
    // by 100.
    takeBack(sale, tea(1));
    EXPECT_EQ(profits(), QList<double>({310, 310, 310}));
    // A debit note raises the price of goods already sold. Its 50 is all profit, with no second
    // charge for the cost of ten teas.
    ReturnService::createDebitNote(shop, shop.document("Debit Note", {tea(10, 5)}));
    EXPECT_EQ(profits(), QList<double>({360, 360, 360}));
}

TEST_F(MoneyAndProfitTest, ADebitNoteCountsAsMoneyOnceItIsPaid) {
    shop.pay(sell(10), 1000);
    Invoice note = shop.document("Debit Note", {tea(10, 5)});
    ReturnService::createDebitNote(shop, note);
    // Asks every report again on each call, so the same list can be compared before and after the
    // note is paid.
    const auto figures = [&] {
        const DashboardFinancials dashboard = InvoiceService::getDashboardFigures(shop).financials;
        const RevenueReport report = getRevenueReport(shop, {});
        // One invoice in each of the two reports: the debit note adds neither to the count nor to
        // what is outstanding.
        EXPECT_EQ(dashboard.count + report.kpi.count, 2);
        EXPECT_EQ(dashboard.outstanding + report.kpi.outstanding, 0);
        return QList{
            dashboard.revenue,           report.kpi.collected,
            report.monthly[0].collected, getTopCustomers(shop, {}).sums.paid,
            report.kpi.realizedProfit,   getCustomerStatements(shop, "asha", {}, today)[0].closingBalance};
    };
    // Before payment the 50 shows only as the closing balance of the customer's statement. Paying
    // moves it into the collected sums and the realized profit.
    EXPECT_EQ(figures(), QList<double>({1000, 1000, 1000, 1000, 400, 50}));
    Paying::markAsPaid(shop, {shop.reload(note)}, today);
    EXPECT_EQ(figures(), QList<double>({1050, 1050, 1050, 1050, 450, 0}));
}

TEST_F(MoneyAndProfitTest, TaxInAPriceIsNoProfit) {
    for (const TaxMode mode : {TaxMode::global, TaxMode::perItem}) {
        // Each tax mode gets its own shop, so the sums hold one invoice and a gain in one mode
        // cannot cancel a loss in the other.
        Shop fresh;
        InvoiceItem item = tea(10, 118);
        // 118 with 18 % inside is 100 net, exactly the purchase price. Any profit found here would
        // be tax counted as income.
        item.product.purchasePrice = 100;
        item.product.taxRate = 18;
        item.product.priceIncludesTax = true;
        Invoice invoice = fresh.document("Invoice", {item});
        invoice.taxMode = mode;
        invoice.taxRate = mode == TaxMode::global ? 0.18 : 0;
        fresh.stored(invoice);
        EXPECT_NEAR(getTopProducts(fresh, {}, false).sums.profit(), 0, 1e-6);
        EXPECT_NEAR(getRevenueReport(fresh, {}).kpi.totalProfit, 0, 1e-6);
    }
}

TEST_F(MoneyAndProfitTest, TotalsCountTheRowsThatALongRankingLeavesOut) {
    shop->transaction([&] {
        for (int i = 0; i < 600; ++i) {
            Invoice invoice = shop.document("Invoice", {tea(1)});
            // The customers share a name, so the id alone must keep them apart as 600 rows. The
            // products differ by name.
            invoice.customer = {.id = QString::number(i), .name = "Walk-in customer"};
            invoice.items[0].product.name += QString::number(i);
            shop.stored(invoice);
        }
    });
    const ReportQuestion asked{{.costsHidden = false}, *month(4).period, false, today};
    const CustomerRanking customers = getTopCustomers(shop, {});
    const ProductRanking products = getTopProducts(shop, {}, true);
    for (const ReportPaper &paper : {customerPaper(customers, asked), productPaper(products, true, asked)}) {
        const ReportTable &table = paper.parts[0].table;
        EXPECT_EQ(table.rowCount(), 500);
        // The last line of the CSV holds the totals, 600 x 100 = 60000, though the table has 500
        // rows. A line break at the end of the CSV would make this section empty.
        EXPECT_TRUE(table.toCsv().section('\n', -1).contains("\"60000.00\"")) << qPrintable(paper.title);
        EXPECT_EQ(paper.note, "500 of 600 rows are shown. The totals are of all.");
    }
}

} // namespace
