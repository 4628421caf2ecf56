/*
 * Keeps a company's switches for optional product fields, along with two restrictions that reserve
 * costs and stock editing for administrators. The switches say what the company uses; `seenBy`
 * narrows them to what one user may see, and the two questions below it answer for a single
 * restriction. By default every field is offered and neither restriction applies.
 */
#pragma once

#include "core/storage/json_form.h"

/// Which optional product fields the forms, lists and documents of a company offer.
struct ProductColumnsConfig {
    bool aliasName = true;
    bool taxRate = true;
    bool hsncode = true;
    bool description = true;
    bool purchasePrice = true;
    bool defaultDiscount = true;
    bool unit = true;
    bool type = true;
    bool extraCost = true;
    bool stock = true;
    /// The fields below count only while this is on.
    bool productMetadata = true;
    bool metaStorageLocation = true;
    bool metaContainerNumber = true;
    bool metaBatchNumber = true;
    bool metaExpiryDate = true;
    bool metaManufactureDate = true;
    bool metaManufactureName = true;
    bool metaSupplierName = true;
    bool metaSkuCode = true;
    bool metaNotes = true;

    /// What only administrators see and change.
    bool purchasePriceAdminOnly = false;
    // Locks editing alone: `seenBy` leaves the `stock` switch as it is, so other users still see
    // the stock.
    bool stockEditAdminOnly = false;

    bool operator==(const ProductColumnsConfig &) const = default;

    /// What is left of it for a user.
    ProductColumnsConfig seenBy(bool isAdmin) const {
        // Works on a copy, which is for display. Storing it as the company's configuration would
        // switch the purchase price off for administrators too.
        ProductColumnsConfig seen = *this;
        // With the price on and reserved for administrators, an administrator gets true and others
        // get false. A price that the company has switched off stays off for both.
        seen.purchasePrice = purchasePrice && !areCostsHidden(isAdmin);
        return seen;
    }

    // Depends on the restriction and the user, not on whether the purchase price is switched on.
    bool areCostsHidden(bool isAdmin) const { return purchasePriceAdminOnly && !isAdmin; }
    bool isStockLocked(bool isAdmin) const { return stockEditAdminOnly && !isAdmin; }
};

// The keys are spelled like the members, but they are separate texts: a new switch needs its own
// line here as well as a member above.
template <>
inline constexpr auto recordTable<ProductColumnsConfig> = table(
    "", column("aliasName", &ProductColumnsConfig::aliasName),
    column("taxRate", &ProductColumnsConfig::taxRate), column("hsncode", &ProductColumnsConfig::hsncode),
    column("description", &ProductColumnsConfig::description),
    column("purchasePrice", &ProductColumnsConfig::purchasePrice),
    column("defaultDiscount", &ProductColumnsConfig::defaultDiscount),
    column("unit", &ProductColumnsConfig::unit), column("type", &ProductColumnsConfig::type),
    column("extraCost", &ProductColumnsConfig::extraCost), column("stock", &ProductColumnsConfig::stock),
    column("productMetadata", &ProductColumnsConfig::productMetadata),
    column("metaStorageLocation", &ProductColumnsConfig::metaStorageLocation),
    column("metaContainerNumber", &ProductColumnsConfig::metaContainerNumber),
    column("metaBatchNumber", &ProductColumnsConfig::metaBatchNumber),
    column("metaExpiryDate", &ProductColumnsConfig::metaExpiryDate),
    column("metaManufactureDate", &ProductColumnsConfig::metaManufactureDate),
    column("metaManufactureName", &ProductColumnsConfig::metaManufactureName),
    column("metaSupplierName", &ProductColumnsConfig::metaSupplierName),
    column("metaSkuCode", &ProductColumnsConfig::metaSkuCode),
    column("metaNotes", &ProductColumnsConfig::metaNotes),
    column("purchasePriceAdminOnly", &ProductColumnsConfig::purchasePriceAdminOnly),
    column("stockEditAdminOnly", &ProductColumnsConfig::stockEditAdminOnly));
