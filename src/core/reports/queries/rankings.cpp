#include "core/reports/queries/rankings.h"

#include "core/reports/as_printed.h"
#include "core/reports/first_of.h"
#include "core/reports/report_rows.h"
#include "core/storage/text_bytes.h"

#include <QHash>

namespace {

struct Sold : TopProduct {
    bool hasRevenue = false;
    bool hasCost = false;
};

} // namespace

double TopProduct::marginPercent() const {
    return ReportService::marginOf(profit(), revenue);
}

ProductRanking ReportService::getTopProducts(Database &db, const ReportScope &scope, bool rankByProfit) {
    ProductRanking ranking;
    QList<std::pair<ReportKind, bool>> documents;
    const auto readDocument = [&](const Query &row) {
        documents.append({ReportKind(row.get<int>(0)), row.get<bool>(1)});
    };
    ByText<Sold> byName;
    const auto readLine = [&](int place, const Query &row, const PassedLine &line) {
        const auto [kind, taxPerItem] = documents[place];
        const int sign = kind == ReportKind::creditNote ? -1 : 1;
        const auto cost = row.get<double>(1);
        Sold &sold = byName[row.get<std::string_view>(0)];
        sold.unitsSold += sign * line.quantity;
        sold.discountGiven += sign * line.amount.discount;
        sold.cogs += sign * line.quantity * cost;
        sold.hasCost = sold.hasCost || !row.isNull(1);
        if (line.isComplete) {
            sold.revenue += sign * (taxPerItem ? line.amount.taxable : line.amount.total);
            sold.hasRevenue = true;
        }
        ranking.missingCostCount += kind == ReportKind::invoice && cost == 0;
    };
    openAmounts(db, salesOf(scope),
                {.document = {{kindColumn(), "tax_mode = 'per_item'"}, readDocument},
                 .line = {{"product_name", "product_purchase_price"}, readLine},
                 .payment = {.skip = true}});

    QList<Sold> all;
    for (const auto &[name, sold] : byName) {
        Sold &product = all.emplaceBack(sold);
        product.productName = name.empty() ? "Unknown" : textOf(name);
        for (double *amount : {&product.revenue, &product.discountGiven, &product.cogs})
            *amount = toPaise(*amount);
    }
    const auto rank = [rankByProfit](const Sold &sold) {
        return std::tuple(!sold.hasRevenue || (rankByProfit && !sold.hasCost),
                          -(rankByProfit ? sold.profit() : sold.revenue), QStringView(sold.productName));
    };
    for (const Sold &sold : firstOf(std::move(all), longestRanking, rank))
        ranking.products.append(sold);
    return ranking;
}

QList<TopCustomer> ReportService::getTopCustomers(Database &db, const ReportScope &scope) {
    QHash<QString, TopCustomer> byKey;
    for (const ReportRow &row : loadRows(db, salesOf(scope), {.customer = true})) {
        TopCustomer &customer = byKey[row.customerKey];
        if (row.isInvoice() || customer.invoiceCount == 0)
            customer.name = row.customerName;
        customer.revenue += row.sign() * row.total;
        if (row.isInvoice()) {
            ++customer.invoiceCount;
            customer.paid += row.paid;
            customer.outstanding += row.balance;
        }
    }
    return firstOf(byKey.values(), longestRanking,
                   [](const TopCustomer &one) { return std::tuple(-one.revenue, QStringView(one.name)); });
}
