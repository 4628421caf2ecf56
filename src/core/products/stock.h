#pragma once

#include "core/storage/database.h"

struct StockMovement {
    int before = 0;
    int after = 0;
};

/// Adds to a product's stock, or takes from it when `quantity` is negative. Stock is whole: the quantity is
/// rounded, halves away from zero. None for a product that isn't there or has unlimited stock.
std::optional<StockMovement> moveStock(Database &db, const QString &productId, double quantity);
