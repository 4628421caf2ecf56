/*
 * Ranks products and customers by what was sold to or bought by them. Both rankings first gather
 * entries in a hash or map, by product name or customer key, and then pass them to `rankingOf`,
 * which sums up everything and keeps the best. Products are gathered line by line through
 * `openAmounts`, customers from finished report rows.
 */
#include "core/reports/queries/rankings.h"

#include "core/reports/as_printed.h"
#include "core/reports/first_of.h"
#include "core/reports/report_rows.h"
#include "core/storage/text_bytes.h"

#include <QHash>

namespace {

// The flags tell a product without any known revenue or cost from one whose sum happens to be 0.
// They serve the ranking and are cut off when an entry is stored as a `TopProduct`.
struct Sold : TopProduct {
    bool hasRevenue = false;
    bool hasCost = false;
};

template <class Row, class Entry, class Rank>
Ranking<Row> rankingOf(QList<Entry> all, Rank rank) {
    // Count and sums cover all entries, so they must be taken before the list is moved into
    // `firstOf` and shortened.
    Ranking<Row> ranking{.count = int(all.size())};
    for (const Entry &one : all)
        ranking.sums += one;
    for (const Entry &one : firstOf(std::move(all), ReportService::longestRanking, rank))
        ranking.best.append(one);
    return ranking;
}

} // namespace

double TopProduct::marginPercent() const {
    return ReportService::marginOf(profit(), revenue);
}

TopProduct &TopProduct::operator+=(const TopProduct &other) {
    for (const auto amount :
         {&TopProduct::unitsSold, &TopProduct::revenue, &TopProduct::discountGiven, &TopProduct::cogs})
        this->*amount += other.*amount;
    return *this;
}

TopCustomer &TopCustomer::operator+=(const TopCustomer &other) {
    invoiceCount += other.invoiceCount;
    for (const auto amount : {&TopCustomer::revenue, &TopCustomer::paid, &TopCustomer::outstanding})
        this->*amount += other.*amount;
    return *this;
}

ProductRanking ReportService::getTopProducts(Database &db, const ReportScope &scope, bool rankByProfit) {
    int missingCostCount = 0;
    QList<ReportKind> documents;
    const auto readDocument = [&](const Query &row) { documents.append(ReportKind(row.get<int>(0))); };
    ByText<Sold> byName;
    const auto readLine = [&](int place, const Query &row, const PassedLine &line) {
        const ReportKind kind = documents[place];
        // Credit notes take back quantity, discount, cost and revenue: 5 sold and 2 credited leave
        // 3 units.
        const int sign = kind == ReportKind::creditNote ? -1 : 1;
        // The name is read at place 2, so `goodsColumns()` has to supply exactly two columns
        // before it.
        Sold &sold = byName[row.get<std::string_view>(2)];
        sold.unitsSold += sign * line.quantity;
        sold.discountGiven += sign * line.amount.discount;
        sold.cogs += sign * costOfGoods(kind, row, line);
        sold.hasCost = sold.hasCost || !row.isNull(0);
        if (line.isComplete) {
            sold.revenue += sign * line.amount.taxable;
            sold.hasRevenue = true;
        }
        // Counts invoice lines rather than products: one product on three invoices without a cost
        // adds 3.
        missingCostCount += kind == ReportKind::invoice && row.get<double>(0) == 0;
    };
    openAmounts(db, salesOf(scope),
                {.document = {{kindColumn()}, readDocument},
                 .line = {goodsColumns() + QStringList("product_name"), readLine},
                 .payment = {.skip = true}});

    QList<Sold> all;
    for (const auto &[name, sold] : byName) {
        // Amounts are rounded before ranking and summing, so profits and totals come from the
        // figures that are shown. Revenues of 10.004 and 10.003 both become 10.00 and are then
        // ordered by name.
        Sold &product = all.emplaceBack(sold);
        product.productName = name.empty() ? "Unknown" : textOf(name);
        for (double *amount : {&product.revenue, &product.discountGiven, &product.cogs})
            *amount = toPaise(*amount);
    }
    // `false` sorts before `true`, so products lacking revenue, or lacking a cost when ranked by
    // profit, go last however large their figures are. The negated amount puts the highest first.
    const auto rank = [rankByProfit](const Sold &sold) {
        return std::tuple(!sold.hasRevenue || (rankByProfit && !sold.hasCost),
                          -(rankByProfit ? sold.profit() : sold.revenue), QStringView(sold.productName));
    };
    return {rankingOf<TopProduct>(std::move(all), rank), missingCostCount};
}

CustomerRanking ReportService::getTopCustomers(Database &db, const ReportScope &scope) {
    QHash<QString, TopCustomer> byKey;
    for (const ReportRow &row : loadRows(db, salesOf(scope), {.customer = true, .received = true})) {
        TopCustomer &customer = byKey[row.customerKey];
        // A note's name serves just until an invoice turns up; after that the last invoice read
        // decides. Rows with note "A", invoice "B" and note "C" give "B".
        if (row.isInvoice() || customer.invoiceCount == 0)
            customer.name = row.customerName;
        customer.revenue += row.sign() * row.total;
        // What was received on debit notes counts as paid, but their balance is not added to
        // `outstanding`, which takes invoices alone.
        if (row.kind != ReportKind::creditNote)
            customer.paid += row.received;
        if (row.isInvoice()) {
            ++customer.invoiceCount;
            customer.outstanding += row.balance;
        }
    }
    return rankingOf<TopCustomer>(byKey.values(), [](const TopCustomer &one) {
        return std::tuple(-one.revenue, QStringView(one.name));
    });
}
