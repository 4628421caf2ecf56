#pragma once

#include "core/storage/json_form.h"
#include "core/text/app_date.h"

/// A product or service of the catalogue, and the copy that a line of a document keeps of it.
struct Product {
    QString id;
    QString name;
    QString description;
    double price = 0;
    int stock = 0;
    QString hsncode;
    int taxRate = 0;
    QString type = "product";
    double defaultDiscount = 0;
    double purchasePrice = 0;
    std::optional<QString> aliasName;
    std::optional<QString> quickCode;
    QString unit;
    bool unlimitedStock = false;
    bool priceIncludesTax = false;
    std::optional<QDateTime> lastPurchaseDate;
    std::optional<int> lowStockLimit;

    bool operator==(const Product &) const = default;

    /// Of a product without a limit of its own.
    static constexpr int usualLowStockLimit = 10;
    bool isOutOfStock() const { return !unlimitedStock && stock <= 0; }
    bool isLowOnStock() const {
        return !unlimitedStock && stock > 0 && stock <= lowStockLimit.value_or(usualLowStockLimit);
    }

    /// Typed into a document by hand: it isn't in the catalogue and has no stock.
    bool isCustom() const;
    static QString newCustomId();

    QString displayName(bool showAlias) const;
    /// Trimmed; none for a blank one, so that it is never found.
    std::optional<QString> storedQuickCode() const;
};

template <>
inline constexpr auto recordTable<Product> = table(
    "products", column("id", &Product::id), column("name", &Product::name),
    column("description", &Product::description), column("price", &Product::price),
    column("stock", &Product::stock), column("hsncode", &Product::hsncode),
    column("tax_rate", &Product::taxRate), column("type", &Product::type),
    column("default_discount", &Product::defaultDiscount), column("purchase_price", &Product::purchasePrice),
    column("alias_name", &Product::aliasName), column("quick_code", &Product::quickCode, Written::Never),
    column("quick_code", [](const auto &product) { return product.storedQuickCode(); }),
    column("unit", &Product::unit), column("unlimited_stock", &Product::unlimitedStock),
    column("price_includes_tax", &Product::priceIncludesTax),
    column("last_purchase_date", &Product::lastPurchaseDate),
    column("low_stock_limit", &Product::lowStockLimit));

/// Batch and storage details of a product, and the copy that a line of a document keeps of them. The dates
/// are texts as they were entered.
struct ProductMetadata {
    QString productId;
    std::optional<QString> storageLocation;
    std::optional<QString> containerNumber;
    std::optional<QString> batchNumber;
    std::optional<QString> expiryDate;
    std::optional<QString> manufactureDate;
    std::optional<QString> manufactureName;
    std::optional<QString> supplierName;
    std::optional<QString> skuCode;
    std::optional<QString> notes;

    bool operator==(const ProductMetadata &) const = default;

    bool isEmpty() const;
};

template <>
inline constexpr auto recordTable<ProductMetadata> =
    table("product_metadata", column("product_id", &ProductMetadata::productId),
          column("storage_location", &ProductMetadata::storageLocation),
          column("container_number", &ProductMetadata::containerNumber),
          column("batch_number", &ProductMetadata::batchNumber),
          column("expiry_date", &ProductMetadata::expiryDate),
          column("manufacture_date", &ProductMetadata::manufactureDate),
          column("manufacture_name", &ProductMetadata::manufactureName),
          column("supplier_name", &ProductMetadata::supplierName),
          column("sku_code", &ProductMetadata::skuCode), column("notes", &ProductMetadata::notes));
