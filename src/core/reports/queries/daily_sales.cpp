/*
 * Builds the daily sales report from document rows and, if asked, from the cash desk. Both sources
 * are added into one map keyed by day, whose sorted keys put the oldest day first. `dailyLines`
 * later turns each day into up to two lines for display.
 */
#include "core/reports/queries/daily_sales.h"

#include "core/cash_desk/daily_net.h"
#include "core/reports/as_printed.h"
#include "core/reports/report_rows.h"

namespace {

constexpr int dayLength = 10;

using Days = QMap<QString, DailyPoint>;

// The first ten characters of the date are the key, so "2024-05-03T10:15" falls on "2024-05-03";
// rows with a shorter date are left out. `sign()` decides whether a row adds to the day or takes
// from it.
Days getDailyRevenueTrend(const QList<ReportRow> &rows) {
    Days days;
    for (const ReportRow &row : rows)
        if (row.date.size() >= dayLength)
            days[row.date.left(dayLength)] += {.invoiceCount = row.isInvoice(),
                                               .sales = row.sign() * row.netRevenue,
                                               .cogs = row.sign() * row.cogs};
    return days;
}

// A day with desk entries but no sales gets its point here, because `days[day]` creates a missing
// one.
void mergeDailyCashUpi(Days &days, const QMap<QString, DailyNet> &desk) {
    for (const auto &[day, net] : desk.asKeyValueRange())
        days[day] += {.cashNet = net.cash,
                      .upiBankNet = net.upiBank,
                      .paymentsCash = net.payCash,
                      .paymentsUpi = net.payUpi,
                      .exchangeFees = net.fee,
                      .exchangeCount = net.exchanges};
}

} // namespace

double DailyPoint::marginPercent() const {
    return ReportService::marginOf(invoiceProfit(), sales);
}

// Leaves `day` alone. A new amount must be added to this list, or it will stay 0 in the report.
DailyPoint &DailyPoint::operator+=(const DailyPoint &other) {
    invoiceCount += other.invoiceCount;
    exchangeCount += other.exchangeCount;
    for (const auto amount :
         {&DailyPoint::sales, &DailyPoint::cogs, &DailyPoint::cashNet, &DailyPoint::upiBankNet,
          &DailyPoint::paymentsCash, &DailyPoint::paymentsUpi, &DailyPoint::exchangeFees})
        this->*amount += other.*amount;
    return *this;
}

DailyReport ReportService::getDailyReport(Database &db, const ReportScope &scope, bool includeCashDesk) {
    const QList<ReportRow> rows = loadRows(db, salesOf(scope), {.costs = true}, {.skip = true});
    Days days = getDailyRevenueTrend(rows);
    // The period must be set here, as both of its ends are read.
    if (includeCashDesk)
        mergeDailyCashUpi(days, CashLedgerService::getDailyNet(db, scope.period->from, scope.period->to,
                                                               scope.currencyCode));
    // Adding points never fills in the day, so it is taken from the key once all sources are
    // merged.
    for (auto [day, point] : days.asKeyValueRange())
        point.day = day;
    return {days.values(), getMissingCostItemCount(rows)};
}

QList<DailyLine> ReportService::dailyLines(const QList<DailyPoint> &days, bool withExchanges,
                                           bool withInvoices) {
    QList<DailyLine> lines;
    // Sales and costs are rounded before the test, since sums such as 0.1 + 0.2 - 0.3 leave a tiny
    // rest that would otherwise produce an empty line. Both lines of a day carry the whole point;
    // the flag tells which side to show.
    for (const DailyPoint &day : days) {
        // Notes change the sales of days without an invoice, too.
        if (withInvoices && (day.invoiceCount > 0 || toPaise(day.sales) != 0 || toPaise(day.cogs) != 0 ||
                             day.paymentsCash != 0 || day.paymentsUpi != 0))
            lines.append({day, false});
        if (withExchanges &&
            (day.exchangeCount > 0 || day.cashNet != 0 || day.upiBankNet != 0 || day.exchangeFees != 0))
            lines.append({day, true});
    }
    return lines;
}
