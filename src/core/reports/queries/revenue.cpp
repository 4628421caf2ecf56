/*
 * Works out the revenue figures of a period, their monthly trend and the ratio of invoices to
 * quotations. getRevenueReport loads the documents dated in the period, and moneyMoved reads the
 * payments and refunds dated in it, whatever their document's date. Both results then feed the
 * summary and the trend, so billing follows document dates while a month's collected money follows
 * its own. Credit notes are subtracted through the sign of their row.
 */
#include "core/reports/queries/revenue.h"

#include "core/records/document_type.h"
#include "core/reports/as_printed.h"
#include "core/reports/report_rows.h"
#include "core/sales/document_is.h"
#include "core/storage/text_bytes.h"
#include "core/text/app_date.h"

#include <QMap>

namespace {

// The part of a stored date that names its month: "2024-03-15" is cut to "2024-03".
constexpr int monthLength = 7;

/// The payments and refunds that are dated in the period, whatever the date of their document.
struct MoneyMoved {
    /// Payments less refunds.
    ByText<double> byMonth;
    // Kept apart because the summary subtracts it as a whole, while byMonth already has it taken
    // off.
    double refunded = 0;
};

/// For a long period, reading all payments is quicker than following the index of their dates.
MoneyMoved moneyMoved(Database &db, const ReportScope &scope, bool alongDates) {
    MoneyMoved moved;
    // The scope is rebuilt with the currency alone, so that an older document doesn't hide a
    // payment made in this period.
    Condition paid = ReportService::salesOf({.currencyCode = scope.currencyCode}, ReportService::paidTypes());
    // In SQLite a leading + turns the column into an expression that can't use an index. The rows
    // found are the same either way.
    scope.addPeriod(paid, alongDates ? "date_paid" : "+date_paid");
    // SQLite keeps the table order of a CROSS JOIN, so payments are read first and each one looks
    // up its invoice.
    Query payments = db.query(QString("SELECT date_paid, amount_paid, %1 FROM invoice_payments "
                                      "CROSS JOIN invoices ON invoices.id = invoice_id WHERE %2")
                                  .arg(ReportService::isSettlement(), paid.text()),
                              paid.values());
    while (payments.next())
        if (!payments.get<bool>(2))
            moved.byMonth[payments.get<std::string_view>(0).substr(0, monthLength)] +=
                toPaise(payments.get<double>(1));

    // Refunds on notes that correct a receipt are left out of both the total and the months.
    Condition refunded("deleted_at IS NULL AND NOT " + ReportService::correctsReceipt());
    scope.addCurrency(scope.addPeriod(refunded, "date_refunded"));
    Query refunds = db.query("SELECT date_refunded, amount FROM refunds CROSS JOIN invoices "
                             "ON invoices.id = credit_note_id WHERE " +
                                 refunded.text(),
                             refunded.values());
    while (refunds.next()) {
        const double amount = toPaise(refunds.get<double>(1));
        moved.refunded += amount;
        moved.byMonth[refunds.get<std::string_view>(0).substr(0, monthLength)] -= amount;
    }
    return moved;
}

RevenueKpi getRevenueSummary(const QList<ReportRow> &rows, const MoneyMoved &moved) {
    RevenueKpi kpi;
    for (const ReportRow &row : rows) {
        const double profit = row.sign() * (row.netRevenue - row.cogs);
        kpi.billed += row.sign() * row.total;
        kpi.totalProfit += profit;
        if (row.kind == ReportKind::creditNote) {
            // The sign has already made this negative. It counts in full, without a paid share,
            // and the rest of the loop is skipped because a note taken back adds nothing collected
            // or outstanding.
            kpi.realizedProfit += profit;
            continue;
        }
        kpi.collected += row.received;
        // With a profit of 400 on a total of 1000, 250 paid realizes 100. The clamp stops an
        // overpayment from realizing more than the profit, and the check avoids dividing by zero.
        if (row.total > 0)
            kpi.realizedProfit += profit * std::clamp(row.paid / row.total, 0.0, 1.0);
        // Debit notes have added to billed and collected by now, but they are neither counted nor
        // outstanding.
        if (row.isInvoice()) {
            ++kpi.count;
            kpi.outstanding += row.balance;
        }
    }
    kpi.collected = toPaise(kpi.collected - moved.refunded);
    // Notes shift the average without being counted: three invoices of 1000 and a credit note of
    // 300 give 2700 / 3 = 900.
    kpi.avgInvoiceValue = kpi.count > 0 ? kpi.billed / kpi.count : 0;
    return kpi;
}

QList<MonthlyPoint> getMonthlyRevenueTrend(const QList<ReportRow> &rows, const MoneyMoved &moved) {
    // Sorted by "yyyy-MM" text, which is also the order of time.
    QMap<QString, MonthlyPoint> months;
    // Money comes first, so a month that only saw payments or refunds gets a point too. A month
    // that doesn't parse as a date is dropped.
    for (const auto &[month, amount] : moved.byMonth)
        if (AppDate::parse(textOf(month) + "-01"))
            months[textOf(month)].collected = amount;
    for (const ReportRow &row : rows) {
        if (row.date.size() < monthLength)
            continue;
        MonthlyPoint &point = months[row.date.left(monthLength)];
        point.billed += row.sign() * row.total;
        point.netRevenue += row.sign() * row.netRevenue;
        point.cogs += row.sign() * row.cogs;
        if (row.isInvoice()) {
            ++point.count;
            point.outstanding += row.balance;
        }
    }
    // The pairs refer to the values in the map, so these assignments stay. Profit waits until here
    // because both of its parts are sums over all rows.
    for (auto [month, point] : months.asKeyValueRange()) {
        point.month = month;
        point.profit = point.netRevenue - point.cogs;
    }
    return months.values();
}

} // namespace

RevenueReport ReportService::getRevenueReport(Database &db, const ReportScope &scope) {
    const QList<ReportRow> rows = loadRows(db, salesOf(scope), {.costs = true, .received = true});
    // The number of documents decides whether the payments are read along the index of their
    // dates.
    const MoneyMoved moved = moneyMoved(db, scope, areFewDocuments(db, rows.size()));
    return {getRevenueSummary(rows, moved), getMonthlyRevenueTrend(rows, moved),
            getMissingCostItemCount(rows)};
}

QuotationStats ReportService::getQuotationStats(Database &db, const ReportScope &scope) {
    const Condition both = scope.documents({DocumentType::quotation, DocumentType::invoice});
    Query counts = db.query(QString("SELECT SUM(%1), SUM(%2) FROM invoices WHERE %3")
                                .arg(DocumentIs::quotation, DocumentIs::invoice, both.text()),
                            both.values());
    // An aggregate without GROUP BY gives one row even when no document matches.
    counts.next();
    const auto quotations = counts.get<int>(0);
    const auto invoices = counts.get<int>(1);
    // A ratio of two counts that doesn't trace which quotation became an invoice: 4 quotations and
    // 6 invoices give 150.
    return {quotations, invoices, quotations > 0 ? 100.0 * invoices / quotations : 0};
}
