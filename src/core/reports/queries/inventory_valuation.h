#pragma once

#include "core/reports/as_printed.h"

struct InventoryValuationRow {
    QString name;
    qint64 stock = 0;
    double purchasePrice = 0;
    double price = 0;

    double stockValue() const { return toPaise(double(stock) * purchasePrice); }

    double saleValue() const { return toPaise(double(stock) * price); }
};

struct InventoryValuationSummary {
    double stockValue = 0;
    double retailValue = 0;
    qint64 totalUnits = 0;
    int productCount = 0;
    /// Services, and products whose stock isn't counted.
    int excludedCount = 0;
};

/// The money that lies in stock; stock below 0 counts as it is.
struct InventoryValuation {
    InventoryValuationSummary summary;
    /// Every product whose stock is counted, the most valuable first.
    QList<InventoryValuationRow> rows;
};

namespace ReportService {

InventoryValuation getInventoryValuation(Database &db);

} // namespace ReportService
