/*
 * Converts a line between its stored form and the texts that are typed for it. LineInput::adding,
 * custom and changing fill the starting texts, fieldsOf decides which of them can be edited, and
 * errorsIn names what is wrong with name or price. lineOf then reads the numbers and builds the
 * InvoiceItem, taking values that can't be edited from the product or the earlier line. For a
 * credit note against an invoice it finally scales the flat amounts to the returned quantity.
 */
#include "ui/editor/lines/line_input.h"

#include "core/records/document_type.h"
#include "core/text/optional_text.h"
#include "core/text/quantities.h"
#include "core/text/typed_numbers.h"
#include "ui/editor/model/editor_document.h"

namespace {

// Turns "2.0" into "2" and leaves "2.5" alone, so a whole quantity also suits a field that takes
// no decimals.
QString withoutDecimals(const QString &number) {
    return number.endsWith(".0") ? number.chopped(2) : number;
}

double quantityOf(const LineInput &input, const EditorSettings &settings, double before) {
    // With quantities hidden there is nothing typed to read: a changed line keeps the quantity it
    // had, and a new one gets 1.
    if (!settings.showQuantity)
        return input.mode == LineMode::Change ? before : 1;
    return TypedNumbers::read(input.quantity, TypedNumbers::Kind::Quantity).value_or(1);
}

/// The line as the credit note began with it. In a reopened draft that is the one with its product and, if
/// there are several, with the same price and kind of discount.
InvoiceItem wholeOf(const InvoiceItem &line, const QList<InvoiceItem> &linesLeft) {
    const auto kindOf = [](const InvoiceItem &item) {
        return std::tuple(item.effectivePrice(), item.discountPerUnit, item.discountIsPercent);
    };
    const InvoiceItem *found = nullptr;
    // The same line id wins at once. Otherwise the first line with the product is remembered and
    // replaced by a later one whose price and kind of discount match. With lines at 100 and 80 and
    // a search for 80, the first is found and then replaced by the second. Without a match the
    // line itself is returned.
    for (const InvoiceItem &left : linesLeft)
        if (left.id == line.id)
            return left;
        else if (left.product.id == line.product.id && (!found || kindOf(left) == kindOf(line)))
            found = &left;
    return found ? *found : line;
}

/// Who returns a part of a line gets that part of the amounts for the whole line, unless others were typed.
void followQuantity(InvoiceItem &line, const InvoiceItem &before, const QList<InvoiceItem> &linesLeft) {
    // A line that was set to 0 has no amounts any more, except those that were typed since.
    const bool wasEmpty = before.quantity <= 0;
    const InvoiceItem whole = wasEmpty ? wholeOf(before, linesLeft) : before;
    // Nothing to take a share of, and the division below would be by 0.
    if (whole.quantity <= 0)
        return;
    // If 4 of 10 are returned, the share is 0.4, and a discount of 50 on the whole line becomes
    // 20. For a line that was at 0, the whole is the line found by wholeOf, not the empty one.
    const double share = line.quantity / whole.quantity;
    // An amount counts as typed if it differs from the earlier one. On a line that was at 0, any
    // amount other than 0 counts, even an unchanged one.
    const auto isTyped = [&](double amount, double amountBefore) {
        return amount != amountBefore || (wasEmpty && amount != 0);
    };
    // Only a flat amount for the whole line is divided. A percentage or an amount per unit doesn't
    // depend on how many units are returned, so it stays as it is.
    const bool isForAll = !line.discountPerUnit && !line.discountIsPercent && !whole.discountPerUnit &&
                          !whole.discountIsPercent;
    if (isForAll && !isTyped(line.discount, before.discount))
        line.discount = Quantities::rounded(whole.discount * share);
    if (line.extraCost && !isTyped(*line.extraCost, before.extraCost.value_or(0)))
        line.extraCost = Quantities::rounded(whole.extraCost.value_or(0) * share);
}

/// The product of a custom line.
Product customProduct(const LineInput &input, const EditorState &state) {
    Product product;
    // Each call makes a new id, so this is for new lines only. A changed custom line keeps its
    // product and id in lineOf.
    product.id = Product::newCustomId();
    product.name = input.name.trimmed();
    product.price = TypedNumbers::read(input.price).value_or(0);
    product.hsncode = input.hsncode.trimmed();
    if (state.form.taxEnabled && state.form.perItemTax)
        product.taxRate = int(TypedNumbers::readWhole(input.taxRate, TypedNumbers::Kind::Rate).value_or(0));
    product.type = input.type;
    product.aliasName = unlessBlank(input.alias);
    product.unit = input.unit.trimmed();
    product.priceIncludesTax = input.priceIncludesTax;
    return product;
}

} // namespace

LineInput LineInput::adding(const Product &product, const EditorState &state) {
    LineInput input;
    input.mode = LineMode::Add;
    input.product = product;
    input.price = TypedNumbers::write(product.price);
    input.unit = product.unit;
    if (product.defaultDiscount > 0)
        input.discount = TypedNumbers::write(product.defaultDiscount);
    if (state.settings.showDescriptionInPdf)
        input.description = product.description;
    input.position = int(state.form.items.size()) + 1;
    return input;
}

LineInput LineInput::custom(const EditorState &state) {
    LineInput input;
    input.type = state.settings.defaultItemKind();
    input.position = int(state.form.items.size()) + 1;
    return input;
}

LineInput LineInput::changing(const InvoiceItem &item) {
    LineInput input;
    input.mode = LineMode::Change;
    input.product = item.product;
    input.type = item.product.type;
    input.name = item.product.name;
    input.hsncode = item.product.hsncode;
    input.price = TypedNumbers::write(item.effectivePrice());
    // A quantity of 1 is left empty, which quantityOf reads as 1 again.
    if (item.quantity != 1)
        input.quantity = withoutDecimals(TypedNumbers::write(item.quantity));
    input.unit = item.unit.value_or(item.product.unit);
    input.discount = TypedNumbers::write(item.discount);
    input.discountIsPercent = item.discountIsPercent;
    input.discountPerUnit = item.discountPerUnit;
    if (item.extraCost)
        input.extraCost = TypedNumbers::write(*item.extraCost);
    input.description = item.description.value_or(QString()).trimmed();
    return input;
}

bool LineInput::isByHand() const {
    return mode == LineMode::Custom || (mode == LineMode::Change && product.isCustom());
}

QList<LineField> fieldsOf(const LineInput &input, const EditorState &state) {
    using enum LineField;
    const EditorSettings &settings = state.settings;
    const ProductColumnsConfig &columns = settings.columnsConfig;
    const bool isCustom = input.mode == LineMode::Custom;
    // An existing discount keeps its field visible even if the column is switched off, so it can
    // still be seen and removed.
    const bool discounted = input.product.defaultDiscount > 0 ||
                            readDiscount(input.discount, input.discountIsPercent).value_or(0) > 0;
    const struct {
        LineField field;
        bool shown;
    } table[] = {
        {Type, isCustom && settings.businessType == BusinessType::both && columns.type},
        {Name, input.isByHand()},
        {Alias, isCustom && columns.aliasName},
        {Hsncode, input.isByHand() && columns.hsncode},
        {Price, isCustom},
        {Quantity, settings.showQuantity},
        {Unit, settings.showQuantity && columns.unit},
        {Discount, isCustom || columns.defaultDiscount || discounted},
        {Price, !isCustom},
        {ExtraCost, columns.extraCost},
        {Tax, isCustom && state.form.taxEnabled && state.form.perItemTax && columns.taxRate},
        {Description, settings.showDescriptionInPdf},
        {Position, input.mode != LineMode::Change && !state.form.items.isEmpty()},
    };
    QList<LineField> fields;
    // The order of the table is the order on the screen. Price is in it twice with opposite
    // conditions, so exactly one of the two is taken.
    for (const auto &[field, shown] : table)
        if (shown)
            fields.append(field);
    return fields;
}

LineErrors errorsIn(const LineInput &input) {
    LineErrors errors;
    if (input.isByHand() && input.name.trimmed().isEmpty())
        errors.name = "Required";
    // Other lines need no price check, since lineOf falls back to the product's price.
    if (input.mode == LineMode::Custom) {
        if (input.price.trimmed().isEmpty())
            errors.price = "Required";
        else if (TypedNumbers::read(input.price).value_or(0) <= 0)
            errors.price = "Must be > 0";
    }
    return errors;
}

InvoiceItem lineOf(const LineInput &input, const EditorState &state, const InvoiceItem &before) {
    const bool isChanged = input.mode == LineMode::Change;
    InvoiceItem line;
    if (input.mode == LineMode::Custom) {
        line.product = customProduct(input, state);
    } else {
        line.product = input.product;
        if (input.isByHand()) {
            line.product.name = input.name.trimmed();
            line.product.hsncode = input.hsncode.trimmed();
        }
        const auto price = TypedNumbers::read(input.price);
        // Only a different price is stored as an override. For a product at 100, typing 90 sets
        // unitPrice, while typing 100 leaves it unset and so also removes an earlier override.
        if (price && *price != input.product.price)
            line.unitPrice = price;
    }
    line.quantity = quantityOf(input, state.settings, before.quantity);
    line.discountIsPercent = input.discountIsPercent;
    line.discountPerUnit = input.discountPerUnit;
    line.discount = readDiscount(input.discount, input.discountIsPercent).value_or(0);
    line.extraCost = TypedNumbers::read(input.extraCost);
    // Set even when blank: an emptied unit then stays empty instead of falling back to the
    // product's unit.
    line.unit = input.unit.trimmed();
    line.description = input.description.trimmed();
    if (isChanged) {
        line.metadata = before.metadata;
        line.restocked = before.restocked;
        // Comes last because followQuantity compares the finished amounts and quantity with those
        // of the earlier line.
        if (state.form.invoiceType == DocumentType::creditNote && state.form.againstInvoice)
            followQuantity(line, before, state.linesLeftOfCorrected);
    } else if (const auto details = state.productMetadata.constFind(line.product.id);
               details != state.productMetadata.constEnd() && !details->isEmpty()) {
        line.metadata = *details;
    }
    return line;
}

bool isDuplicate(const InvoiceItem &item, const EditorState &state) {
    if (item.product.isCustom() || state.settings.allowDuplicateItems)
        return false;
    const QList<InvoiceItem> &items = state.form.items;
    return std::any_of(items.begin(), items.end(),
                       [&](const InvoiceItem &other) { return other.product.id == item.product.id; });
}
