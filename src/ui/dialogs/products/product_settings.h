#pragma once

#include "core/records/enumerations.h"
#include "core/records/product_columns_config.h"

/// What a company's settings make of its products for one user. Until they are read, what may be for
/// administrators alone is.
struct ProductSettings {
    /// Without what is hidden from the user.
    ProductColumnsConfig columns{.purchasePrice = false};
    bool stockLocked = true;
    BusinessType businessType = BusinessType::both;
    QString currencySymbol;
    QString datePattern;

    static ProductSettings read(Database &db, bool isAdmin);

    /// Whether products and services are told apart.
    bool showsKinds() const { return businessType == BusinessType::both && columns.type; }
};
