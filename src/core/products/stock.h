#pragma once

#include "core/storage/database.h"

struct StockMovement {
    qint64 before = 0;
    qint64 after = 0;
};

/// Adds to a product's stock, or takes from it when `quantity` is negative. Stock is whole: the quantity is
/// rounded, halves away from zero. None for a product that isn't there or has unlimited stock.
/// Refuses a stock that `Product::stock` can't hold. Call it inside a transaction.
std::optional<StockMovement> moveStock(Database &db, const QString &productId, double quantity);
