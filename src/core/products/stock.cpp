#include "core/products/stock.h"

#include <cmath>

std::optional<StockMovement> moveStock(Database &db, const QString &productId, double quantity) {
    const auto change = qint64(std::round(quantity));
    const std::optional<int> after =
        db.value<int>("UPDATE products SET stock = COALESCE(stock, 0) + ? "
                      "WHERE id = ? AND unlimited_stock IS NOT 1 RETURNING stock",
                      change, productId);
    if (!after)
        return std::nullopt;
    return StockMovement{int(*after - change), *after};
}
