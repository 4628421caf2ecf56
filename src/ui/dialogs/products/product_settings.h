#pragma once

#include "core/products/product_draft.h"
#include "core/records/enumerations.h"

/// Which product fields one user can see and change. Until the settings are read, purchase prices are hidden
/// and the stock is locked.
struct ProductSettings {
    /// Fields that this user must not see are off.
    ProductColumnsConfig columns{.purchasePrice = false};
    bool stockLocked = true;
    BusinessType businessType = BusinessType::both;
    QString currencySymbol;
    QString datePattern;
    /// With which a new product starts: the shop's own, unless that has a fraction.
    QString taxRate = ProductDraft().taxRate;

    static ProductSettings read(Database &db, bool isAdmin);

    /// Whether products and services are told apart.
    bool showsKinds() const { return businessType == BusinessType::both && columns.type; }
};
