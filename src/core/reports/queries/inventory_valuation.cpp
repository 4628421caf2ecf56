/*
 * Values the stock in one pass over the products, adding up the summary while the rows are
 * collected and sorting them afterwards.
 */
#include "core/reports/queries/inventory_valuation.h"

InventoryValuation ReportService::getInventoryValuation(Database &db) {
    InventoryValuationSummary sums;
    QList<InventoryValuationRow> rows;
    // Products whose stock or purchase price is NULL are kept apart and put after the sorted ones,
    // yet they count in the summary.
    QList<InventoryValuationRow> withoutValue;
    Query products = db.query("SELECT type = 'product' AND unlimited_stock = 0, name, stock, purchase_price, "
                              "price FROM products");
    while (products.next()) {
        if (!products.get<bool>(0)) {
            ++sums.excludedCount;
            continue;
        }
        InventoryValuationRow row{products.get<QString>(1), products.get<qint64>(2), products.get<double>(3),
                                  products.get<double>(4)};
        ++sums.productCount;
        sums.totalUnits += row.stock;
        // Adds rounded row values, so 3 units at 0.333 count as 1.00, and the total agrees with
        // its rows.
        sums.stockValue += row.stockValue();
        sums.retailValue += row.saleValue();
        (products.isNull(2) || products.isNull(3) ? withoutValue : rows).append(std::move(row));
    }
    // Sorts by the unrounded value; the stable sort keeps equal products in the order they were
    // read.
    std::ranges::stable_sort(rows, std::greater(), [](const InventoryValuationRow &row) {
        return double(row.stock) * row.purchasePrice;
    });
    rows.append(withoutValue);
    return {sums, rows};
}
