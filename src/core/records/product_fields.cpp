#include "core/records/product_fields.h"

namespace {

using Texts = AppLocalizations;
using Columns = ProductColumnsConfig;
using Details = ProductMetadata;
using Entry = ProductField::Entry;

constexpr ProductField fields[] = {
    {"aliasName", &Texts::productColumnsAliasNameLabel<>, &Columns::aliasName},
    {"description", &Texts::productMgmtDescriptionLabel<>, &Columns::description},
    {"hsncode", &Texts::productMgmtHsnSacLabel<>, &Columns::hsncode},
    {"purchasePrice", &Texts::productColumnsPurchasePriceLabel<>, &Columns::purchasePrice},
    {"stock", &Texts::productColumnsStockLabel<>, &Columns::stock},
    {"taxRate", &Texts::productColumnsTaxRateLabel<>, &Columns::taxRate},
    {"unit", &Texts::productColumnsUnitLabel<>, &Columns::unit},
    {"defaultDiscount", &Texts::productColumnsDefaultDiscountLabel<>, &Columns::defaultDiscount},
    {"storageLocation", &Texts::productColumnsMetaStorageLocationLabel<>, &Columns::metaStorageLocation,
     &Details::storageLocation},
    {"containerNumber", &Texts::productColumnsMetaContainerNumberLabel<>, &Columns::metaContainerNumber,
     &Details::containerNumber},
    {"batchNumber", &Texts::productColumnsMetaBatchNumberLabel<>, &Columns::metaBatchNumber,
     &Details::batchNumber},
    {"expiryDate", &Texts::productColumnsMetaExpiryDateLabel<>, &Columns::metaExpiryDate,
     &Details::expiryDate, Entry::Date},
    {"manufactureDate", &Texts::productColumnsMetaManufactureDateLabel<>, &Columns::metaManufactureDate,
     &Details::manufactureDate, Entry::Date},
    {"manufactureName", &Texts::productColumnsMetaManufactureNameLabel<>, &Columns::metaManufactureName,
     &Details::manufactureName},
    {"supplierName", &Texts::productColumnsMetaSupplierNameLabel<>, &Columns::metaSupplierName,
     &Details::supplierName},
    {"skuCode", &Texts::productColumnsMetaSkuCodeLabel<>, &Columns::metaSkuCode, &Details::skuCode},
    {"notes", &Texts::productColumnsMetaNotesLabel<>, &Columns::metaNotes, &Details::notes, Entry::Lines}};

} // namespace

std::span<const ProductField> ProductFields::all() {
    return fields;
}

std::span<const ProductField> ProductFields::details() {
    return all().last<9>();
}
