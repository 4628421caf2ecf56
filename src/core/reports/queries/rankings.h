#pragma once

#include "core/reports/report_scope.h"

/// All lines of one name.
struct TopProduct {
    QString productName;
    double unitsSold = 0;
    double revenue = 0;
    double discountGiven = 0;
    double cogs = 0;

    double profit() const { return revenue - cogs; }

    double marginPercent() const;
};

struct ProductRanking {
    QList<TopProduct> products;
    int missingCostCount = 0;
};

struct TopCustomer {
    QString name;
    int invoiceCount = 0;
    /// With their notes.
    double revenue = 0;
    double paid = 0;
    double outstanding = 0;
};

/// What sells and who buys: the best 500, the best first.
namespace ReportService {

/// By profit, products whose lines have no purchase price at all come last.
ProductRanking getTopProducts(Database &db, const ReportScope &scope, bool rankByProfit);

QList<TopCustomer> getTopCustomers(Database &db, const ReportScope &scope);

} // namespace ReportService
