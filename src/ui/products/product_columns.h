#pragma once

#include "core/products/product_list_columns.h"
#include "core/products/product_service.h"
#include "ui/dialogs/products/product_settings.h"
#include "ui/widgets/lists/table.h"

class ProductThumbs;

/// What the cells of the product list depend on besides their row.
struct ProductListLook {
    ProductSettings settings;
    ProductListColumns chosen;
    /// The number of the first row.
    int firstRow = 1;

    bool shows(const ProductField &field) const { return chosen.isShown(field, settings.columns); }
};

/// Number, name and price, then a column for each visible field. `look` is read whenever a cell is made.
QList<TableColumn<DetailedProduct>> productColumns(const ProductListLook *look, ProductThumbs *thumbs);

TableCell productCell(const DetailedProduct &row, const ProductField &field, const ProductSettings &settings);
