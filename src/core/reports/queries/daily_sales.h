#pragma once

#include "core/reports/report_scope.h"

/// The sales of one day and, where it is shown, what the cash desk did on it.
struct DailyPoint {
    /// "yyyy-MM-dd"
    QString day;
    int invoiceCount = 0;
    double sales = 0;
    double cogs = 0;
    double cashNet = 0;
    double upiBankNet = 0;
    double paymentsCash = 0;
    double paymentsUpi = 0;
    double exchangeFees = 0;
    int exchangeCount = 0;

    double invoiceProfit() const { return sales - cogs; }

    double totalProfit() const { return invoiceProfit() + exchangeFees; }

    double marginPercent() const;

    DailyPoint &operator+=(const DailyPoint &other);
};

struct DailyReport {
    /// Oldest first; a day on which nothing happened is missing.
    QList<DailyPoint> daily;
    int missingCostCount = 0;
};

/// A day has a line for its invoices and one for its exchanges.
struct DailyLine {
    DailyPoint point;
    bool exchange = false;
};

namespace ReportService {

/// The scope needs a period.
DailyReport getDailyReport(Database &db, const ReportScope &scope, bool includeCashDesk);

/// Leaves out the lines that would say nothing.
QList<DailyLine> dailyLines(const QList<DailyPoint> &days, bool withExchanges, bool withInvoices);

} // namespace ReportService
