#include "core/products/product_draft.h"

#include "core/products/product_quick_code.h"
#include "core/text/numbers.h"

namespace {

std::optional<int> wholeNumber(const QString &text, int most = std::numeric_limits<int>::max()) {
    const std::optional<qint64> number = Numbers::parseWhole(text);
    return number && *number >= 0 && *number <= most ? std::optional(int(*number)) : std::nullopt;
}

bool isPrice(const QString &text) {
    return Numbers::parse(text).value_or(-1) >= 0;
}

std::optional<QString> textOrNone(const QString &text) {
    const QString trimmed = text.trimmed();
    return trimmed.isEmpty() ? std::nullopt : std::optional(trimmed);
}

} // namespace

ProductDraft::Errors ProductDraft::errors(const AppLocalizations &texts, const ProductColumnsConfig &columns,
                                          bool stockLocked) const {
    Errors errors;
    const auto require = [&](Field field, const QString &text, const QString &label, bool isValid = true,
                             const QString &otherwise = {}) {
        if (text.trimmed().isEmpty())
            errors[field] = texts.fieldRequiredMessage(label);
        else if (!isValid)
            errors[field] = otherwise;
    };
    require(Field::Name, name, texts.fieldNameLabel());
    require(Field::Price, price, texts.productMgmtSalePriceLabel(), isPrice(price),
            texts.fieldEnterValidPriceMessage());
    if (columns.purchasePrice && type != "service")
        require(Field::PurchasePrice, purchasePrice, texts.productColumnsPurchasePriceLabel(),
                isPrice(purchasePrice), texts.fieldEnterValidPriceMessage());
    if (columns.taxRate)
        require(Field::TaxRate, taxRate, texts.productMgmtTaxPercentLabel(),
                wholeNumber(taxRate, 100).has_value(), texts.fieldTaxRangeMessage());
    if (columns.stock && !unlimitedStock && !stockLocked)
        require(Field::Stock, stock, texts.labelStock(), wholeNumber(stock).has_value(),
                texts.fieldEnterValidStockMessage());
    if (ProductQuickCode::formatIssue(quickCode))
        errors[Field::QuickCode] = texts.productQuickCodeInvalid();
    return errors;
}

Product ProductDraft::product(const QString &id, bool stockLocked) const {
    const bool hasStock = !unlimitedStock && !stockLocked;
    return {.id = id,
            .name = name.trimmed(),
            .description = description.trimmed(),
            .price = Numbers::parse(price).value_or(0),
            .stock = hasStock ? wholeNumber(stock).value_or(0) : 0,
            .hsncode = hsncode.trimmed(),
            .taxRate = wholeNumber(taxRate).value_or(0),
            .type = type,
            .defaultDiscount = Numbers::parse(defaultDiscount).value_or(0),
            .purchasePrice = Numbers::parse(purchasePrice).value_or(0),
            .aliasName = textOrNone(aliasName),
            .quickCode = textOrNone(quickCode),
            .unit = unit.trimmed(),
            .unlimitedStock = unlimitedStock,
            .priceIncludesTax = priceIncludesTax,
            .lowStockLimit = hasStock ? wholeNumber(lowStockLimit) : std::nullopt};
}
