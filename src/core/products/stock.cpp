/*
 * Changes the stock of a product that is counted and hands back the values on both sides of the
 * change.
 */
#include "core/products/stock.h"

#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

#include <cmath>
#include <limits>

std::optional<StockMovement> moveStock(Database &db, const QString &productId, double quantity) {
    const std::optional<double> before = db.value<double>(
        "SELECT COALESCE(stock, 0) FROM products WHERE id = ? AND unlimited_stock IS NOT 1", productId);
    if (!before)
        return std::nullopt;
    // Halves go away from zero on both sides, so +2.5 and -2.5 cancel out: 10 becomes 13, then 10
    // again.
    const double after = *before + std::round(quantity);
    // A stock that is too large already may still shrink.
    const double most = std::max<double>(std::numeric_limits<int>::max(), std::abs(*before));
    // Written as a negation so that a NaN quantity is refused too.
    if (!(std::abs(after) <= most))
        throw Refusal(AppLocalizations::of().refusalStockTooLarge(
            *db.value<QString>("SELECT COALESCE(name, '') FROM products WHERE id = ?", productId)));
    db.run("UPDATE products SET stock = ? WHERE id = ?", qint64(after), productId);
    return StockMovement{qint64(*before), qint64(after)};
}
