/*
 * Lists the optional product fields in one constant table, from which the functions at the end
 * hand out the whole, the alias or the details. Each entry ties a key and a label to a switch of
 * the company's configuration, its place in the product list and the way it is entered. Product
 * fields come first and details last, and the lookups rely on that order. The spans and the
 * reference point into the table itself, so they stay valid for as long as the program runs.
 */
#include "core/records/product_fields.h"

#include "core/text/amount_format.h"

namespace {

using Texts = AppLocalizations;
using Columns = ProductColumnsConfig;
using Details = ProductMetadata;
using Entry = ProductField::Entry;

// Taking the member as a template argument makes each use a plain function without captures, which
// is what the `text` pointer of a list entry can hold.
template <QString Product::*member>
QString textOf(const Product &product, const QString &) {
    return product.*member;
}

// Zero and negative amounts give an empty cell. Without the symbol an empty one is passed on, so a
// discount is formatted by the same function as a price.
template <double Product::*member, bool withSymbol>
QString amountOf(const Product &product, const QString &symbol) {
    const double amount = product.*member;
    return amount > 0 ? AmountFormat::withSymbol(withSymbol ? symbol : QString(), amount, SymbolGap::None)
                      : QString();
}

// Zero is written out here, unlike with amounts: a rate of 18 gives "18%" and none gives "0%".
QString taxRateOf(const Product &product, const QString &) {
    return QString::number(product.taxRate) + '%';
}

// The inner braces hold whether the list shows the field at first, its share of the width and its
// text function. The alias has share 0 and so is no column. Alias, stock and the details leave the
// function null, so a caller must test it before calling. Keys of details lack the "meta" of the
// configuration's names: "batchNumber" goes with `metaBatchNumber`.
constexpr ProductField fields[] = {
    {"aliasName", &Texts::productColumnsAliasNameLabel<>, &Columns::aliasName, {true, 0}},
    {"description",
     &Texts::productMgmtDescriptionLabel<>,
     &Columns::description,
     {false, 3, textOf<&Product::description>}},
    {"hsncode", &Texts::productMgmtHsnSacLabel<>, &Columns::hsncode, {true, 2, textOf<&Product::hsncode>}},
    {"purchasePrice",
     &Texts::productColumnsPurchasePriceLabel<>,
     &Columns::purchasePrice,
     {true, 2, amountOf<&Product::purchasePrice, true>},
     Entry::Number},
    {"stock", &Texts::productColumnsStockLabel<>, &Columns::stock, {true, 1}, Entry::Number},
    {"taxRate", &Texts::productColumnsTaxRateLabel<>, &Columns::taxRate, {true, 1, taxRateOf}, Entry::Number},
    {"unit", &Texts::productColumnsUnitLabel<>, &Columns::unit, {false, 1, textOf<&Product::unit>}},
    {"defaultDiscount",
     &Texts::productColumnsDefaultDiscountLabel<>,
     &Columns::defaultDiscount,
     {false, 1, amountOf<&Product::defaultDiscount, false>},
     Entry::Number},
    {"storageLocation",
     &Texts::productColumnsMetaStorageLocationLabel<>,
     &Columns::metaStorageLocation,
     {false, 2},
     Entry::Text,
     &Details::storageLocation,
     &Texts::productMgmtStorageLocationLabel<>},
    {"containerNumber",
     &Texts::productColumnsMetaContainerNumberLabel<>,
     &Columns::metaContainerNumber,
     {false, 2},
     Entry::Text,
     &Details::containerNumber,
     &Texts::productMgmtContainerNumberLabel<>},
    {"batchNumber",
     &Texts::productColumnsMetaBatchNumberLabel<>,
     &Columns::metaBatchNumber,
     {false, 2},
     Entry::Text,
     &Details::batchNumber,
     &Texts::productMgmtBatchNumberLabel<>},
    {"expiryDate",
     &Texts::productColumnsMetaExpiryDateLabel<>,
     &Columns::metaExpiryDate,
     {true, 2},
     Entry::Date,
     &Details::expiryDate,
     &Texts::productMgmtExpiryDateLabel<>},
    {"manufactureDate",
     &Texts::productColumnsMetaManufactureDateLabel<>,
     &Columns::metaManufactureDate,
     {false, 2},
     Entry::Date,
     &Details::manufactureDate,
     &Texts::productMgmtManufactureDateLabel<>},
    {"manufactureName",
     &Texts::productColumnsMetaManufactureNameLabel<>,
     &Columns::metaManufactureName,
     {false, 2},
     Entry::Text,
     &Details::manufactureName,
     &Texts::productMgmtManufactureNameLabel<>},
    {"supplierName",
     &Texts::productColumnsMetaSupplierNameLabel<>,
     &Columns::metaSupplierName,
     {false, 2},
     Entry::Text,
     &Details::supplierName,
     &Texts::productMgmtSupplierNameLabel<>},
    {"skuCode",
     &Texts::productColumnsMetaSkuCodeLabel<>,
     &Columns::metaSkuCode,
     {false, 2},
     Entry::Text,
     &Details::skuCode,
     &Texts::productMgmtSkuCodeLabel<>},
    {"notes",
     &Texts::productColumnsMetaNotesLabel<>,
     &Columns::metaNotes,
     {false, 3},
     Entry::Lines,
     &Details::notes,
     &Texts::productMgmtNotesLabel<>}};

// Constexpr because the check below runs it while compiling.
constexpr bool isDetail(const ProductField &field) {
    return field.detail != nullptr;
}

// `details` takes everything from the first detail to the end, so a product field placed among the
// details would be handed out as one of them. This stops the build instead.
static_assert(std::ranges::is_partitioned(fields, std::not_fn(isDetail)),
              "The details stand behind all others.");

} // namespace

std::span<const ProductField> ProductFields::all() {
    return fields;
}

// Found by position, so the alias has to stay the first entry; no check enforces that.
const ProductField &ProductFields::alias() {
    return fields[0];
}

std::span<const ProductField> ProductFields::details() {
    return {std::ranges::find_if(fields, isDetail), std::end(fields)};
}
