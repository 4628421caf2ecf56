/*
 * Turns a stored product into the texts of its form, checks those texts, and makes a product of
 * them again. of() fills a draft and marks it as stored; that flag picks the labels and rules that
 * errors() goes by, and how product() reads the low stock limit. errors() has to come first,
 * because product() reports nothing: a number it can't read becomes 0 or no value. Both use the
 * number readers at the top, so checking and storing follow the same reading.
 */
#include "core/products/product_draft.h"

#include "core/products/product_quick_code.h"
#include "core/records/product_type.h"
#include "core/text/optional_text.h"
#include "core/text/typed_numbers.h"

namespace {

// Gives nothing for a text that isn't a whole number, is negative or exceeds `most`. The number is
// compared as 64 bits before it is narrowed, so 3000000000 is refused instead of wrapping into an
// int.
std::optional<int> wholeNumber(const QString &text, int most = std::numeric_limits<int>::max(),
                               TypedNumbers::Kind kind = TypedNumbers::Kind::Quantity) {
    const std::optional<qint64> number = TypedNumbers::readWhole(text, kind);
    return number && *number >= 0 && *number <= most ? std::optional(int(*number)) : std::nullopt;
}

// Reads by the rules for rates instead of quantities. errors() caps the rate at 100, product()
// doesn't, so a stored rate of 120 that nobody touched isn't turned into 0.
std::optional<int> taxRateIn(const QString &text, int most = std::numeric_limits<int>::max()) {
    return wholeNumber(text, most, TypedNumbers::Kind::Rate);
}

// Zero is a price. An unreadable text counts as -1 and fails together with the negative ones.
bool isPrice(const QString &text) {
    return TypedNumbers::read(text).value_or(-1) >= 0;
}

/// Whatever whole number it is.
std::optional<int> anyLimit(const QString &text) {
    const std::optional<qint64> number = TypedNumbers::readWhole(text);
    // A negative limit passes, unlike in wholeNumber(); only a number that doesn't fit into an int
    // gives no limit.
    return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

} // namespace

ProductDraft ProductDraft::of(const Product &stored) {
    // Negative purchase prices and discounts are shown as 0, while the sale price is shown as it
    // is stored.
    const auto amount = [](double value) { return TypedNumbers::write(std::max(0.0, value)); };
    return {.name = stored.name,
            .aliasName = stored.aliasName.value_or(QString()),
            .quickCode = stored.quickCode.value_or(QString()),
            .description = stored.description,
            .hsncode = stored.hsncode,
            .price = TypedNumbers::write(stored.price),
            .purchasePrice = amount(stored.purchasePrice),
            .defaultDiscount = amount(stored.defaultDiscount),
            .taxRate = QString::number(stored.taxRate),
            .stock = QString::number(stored.stock),
            .lowStockLimit = stored.lowStockLimit ? QString::number(*stored.lowStockLimit) : QString(),
            .unit = stored.unit,
            .type = stored.type,
            .unlimitedStock = stored.unlimitedStock,
            .priceIncludesTax = stored.priceIncludesTax,
            .isStored = true};
}

const ProductDraft::Rules &ProductDraft::rules() const {
    using Texts = AppLocalizations;
    // The entries are pointers to methods, so errors() gets each label from the `texts` it was
    // given.
    static constexpr Rules forNew{&Texts::fieldNameLabel<>,
                                  &Texts::productMgmtHsnSacLabel<>,
                                  &Texts::productMgmtSalePriceLabel<>,
                                  &Texts::productMgmtTaxPercentLabel<>,
                                  false,
                                  false};
    static constexpr Rules forStored{&Texts::productMgmtProductNameLabel<>,
                                     &Texts::productMgmtColHsnSac<>,
                                     &Texts::productMgmtPriceLabel<>,
                                     &Texts::fieldTaxRateLabel<>,
                                     true,
                                     true};
    return isStored ? forStored : forNew;
}

ProductDraft::Errors ProductDraft::errors(const AppLocalizations &texts, const ProductColumnsConfig &columns,
                                          bool stockLocked, const ProductDraft *shown) const {
    Errors errors;
    // Without `shown` every text counts as changed. With it, an old value that breaks a rule, such
    // as a stored stock of -3, doesn't keep the user from saving another field.
    const auto isChanged = [&](QString ProductDraft::*text) { return !shown || this->*text != shown->*text; };
    // An empty text is an error even if it was empty before; isChanged() only excuses a filled one
    // that isn't valid. The name passes no check of its own, so there only emptiness counts.
    const auto require = [&](Field field, QString ProductDraft::*text, const QString &label,
                             bool isValid = true, const QString &otherwise = {}) {
        if ((this->*text).trimmed().isEmpty())
            errors[field] = texts.fieldRequiredMessage(label);
        else if (!isValid && isChanged(text))
            errors[field] = otherwise;
    };
    require(Field::Name, &ProductDraft::name, (texts.*rules().name)());
    require(Field::Price, &ProductDraft::price, (texts.*rules().price)(), isPrice(price),
            texts.fieldEnterValidPriceMessage());
    // A service needs a purchase price only in the form of a stored product.
    if (columns.purchasePrice && (type != ProductType::service || rules().servicesHavePurchasePrice))
        require(Field::PurchasePrice, &ProductDraft::purchasePrice, texts.productColumnsPurchasePriceLabel(),
                isPrice(purchasePrice), texts.fieldEnterValidPriceMessage());
    if (columns.defaultDiscount && rules().checksDiscount && !isPrice(defaultDiscount))
        errors[Field::DefaultDiscount] = texts.fieldEnterValidPriceMessage();
    if (columns.taxRate)
        require(Field::TaxRate, &ProductDraft::taxRate, (texts.*rules().taxRate)(),
                taxRateIn(taxRate, 100).has_value(), texts.fieldTaxRangeMessage());
    // With unlimited or locked stock product() ignores the text, so there is nothing to check.
    if (columns.stock && !unlimitedStock && !stockLocked)
        require(Field::Stock, &ProductDraft::stock, texts.labelStock(), wholeNumber(stock).has_value(),
                texts.fieldEnterValidStockMessage());
    if (isChanged(&ProductDraft::quickCode) && ProductQuickCode::formatIssue(quickCode))
        errors[Field::QuickCode] = texts.productQuickCodeInvalid();
    return errors;
}

Product ProductDraft::product(const QString &id, bool stockLocked) const {
    // Stock that is unlimited or locked becomes 0, whatever the text says. A stored product keeps
    // its low stock limit even then; a new one gets none.
    const bool hasStock = !unlimitedStock && !stockLocked;
    return {.id = id,
            .name = name.trimmed(),
            .description = description.trimmed(),
            .price = TypedNumbers::read(price).value_or(0),
            .stock = hasStock ? wholeNumber(stock).value_or(0) : 0,
            .hsncode = hsncode.trimmed(),
            .taxRate = taxRateIn(taxRate).value_or(0),
            .type = type,
            .defaultDiscount = TypedNumbers::read(defaultDiscount).value_or(0),
            .purchasePrice = TypedNumbers::read(purchasePrice).value_or(0),
            .aliasName = unlessBlank(aliasName),
            .quickCode = unlessBlank(quickCode),
            .unit = unit.trimmed(),
            .unlimitedStock = unlimitedStock,
            .priceIncludesTax = priceIncludesTax,
            .lowStockLimit = isStored   ? anyLimit(lowStockLimit)
                             : hasStock ? wholeNumber(lowStockLimit)
                                        : std::nullopt};
}
