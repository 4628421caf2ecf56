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

    TopProduct &operator+=(const TopProduct &other);
};

struct TopCustomer {
    QString name;
    int invoiceCount = 0;
    /// With their notes.
    double revenue = 0;
    /// In money.
    double paid = 0;
    double outstanding = 0;

    TopCustomer &operator+=(const TopCustomer &other);
};

template <class Row>
struct Ranking {
    /// The best 500, the best first.
    QList<Row> best;
    /// How many there are, and what they come to together.
    int count = 0;
    Row sums;
};

struct ProductRanking : Ranking<TopProduct> {
    int missingCostCount = 0;
};

using CustomerRanking = Ranking<TopCustomer>;

/// What sells and who buys.
namespace ReportService {

/// By profit, products whose lines have no purchase price at all come last.
ProductRanking getTopProducts(Database &db, const ReportScope &scope, bool rankByProfit);

CustomerRanking getTopCustomers(Database &db, const ReportScope &scope);

} // namespace ReportService
