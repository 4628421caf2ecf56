#pragma once

#include "core/exchange/csv_import.h"
#include "core/products/product_service.h"
#include "core/records/product.h"

/// The catalogue as a CSV file, out and in. What `userId` may see and change is read with the data.
namespace ProductCsv {

using Row = DetailedProduct;

struct Catalogue {
    QList<Row> rows;
    bool hidesPurchasePrice = false;
};

Catalogue read(Database &db, const QString &userId);
QByteArray file(const Catalogue &catalogue);
QByteArray sampleFile();

CsvFormat format();
/// Refuses a user who may not change stock.
ImportPlan check(Database &db, const CsvTable &table, const QString &userId);

} // namespace ProductCsv
