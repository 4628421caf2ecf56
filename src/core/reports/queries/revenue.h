#pragma once

#include "core/reports/report_scope.h"

/// What was billed, collected and earned in a period; notes change all but the count and what is open.
struct RevenueKpi {
    int count = 0;
    double billed = 0;
    /// The money paid on the period's invoices and debit notes, whenever it came, less the refunds dated in
    /// the period.
    double collected = 0;
    double outstanding = 0;
    double avgInvoiceValue = 0;
    double totalProfit = 0;
    /// By the paid share of each invoice and debit note.
    double realizedProfit = 0;
};

struct MonthlyPoint {
    /// "yyyy-MM"
    QString month;
    double billed = 0;
    /// By the dates of payments and refunds.
    double collected = 0;
    double profit = 0;
    int count = 0;
    double netRevenue = 0;
    double cogs = 0;
    double outstanding = 0;
};

struct RevenueReport {
    RevenueKpi kpi;
    /// Oldest first; a month in which nothing happened is missing.
    QList<MonthlyPoint> monthly;
    int missingCostCount = 0;
};

struct QuotationStats {
    int quotations = 0;
    int invoices = 0;
    /// Invoices for a hundred quotations.
    double conversionRate = 0;
};

namespace ReportService {

RevenueReport getRevenueReport(Database &db, const ReportScope &scope);

/// Declined documents count too.
QuotationStats getQuotationStats(Database &db, const ReportScope &scope);

} // namespace ReportService
