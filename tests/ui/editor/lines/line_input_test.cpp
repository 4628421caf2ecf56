/*
 * Tests how typed texts become an invoice line. A LineInput is made for a new product, an existing
 * line or a custom one, its texts are changed, and lineOf() combines them with the editor state
 * and, for a change, with the former line. Much depends on telling a text that was left alone from
 * one typed anew, most of all for returns, where untouched amounts shrink with the quantity.
 */
#include "ui/editor/lines/line_input.h"

#include <gtest/gtest.h>

namespace {

const Product rice{
    .id = "rice", .name = "Rice", .price = 100, .stock = 5, .defaultDiscount = 5, .unit = "kg"};

EditorState shop() {
    EditorState state;
    state.settings.showDescriptionInPdf = true;
    return state;
}

TEST(LineInput, WhatIsTypedForAProduct) {
    // `unitPrice` stays empty while the product's own price applies: "100.00" equals 100, and "."
    // is no number. "0" is a real price and gives 0.0, so empty and zero must not be mixed up.
    const struct {
        const char *what;
        std::function<void(LineInput &, EditorState &)> type;
        std::function<bool(const InvoiceItem &)> holds;
    } cases[] = {
        {"nothing typed", [](LineInput &, EditorState &) {},
         [](const InvoiceItem &item) {
             // An untouched input takes the discount of 5 and the unit from the product.
             return item.quantity == 1 && item.discount == 5 && item.discountPerUnit && !item.unitPrice &&
                    !item.extraCost && item.unit == "kg";
         }},
        {"its own price", [](LineInput &input, EditorState &) { input.price = "100.00"; },
         [](const InvoiceItem &item) { return !item.unitPrice; }},
        {"for nothing", [](LineInput &input, EditorState &) { input.price = "0"; },
         [](const InvoiceItem &item) { return item.unitPrice == 0.0; }},
        {"no number", [](LineInput &input, EditorState &) { input.price = input.discount = "."; },
         [](const InvoiceItem &item) { return !item.unitPrice && item.discount == 0; }},
        {"half a kilo", [](LineInput &input, EditorState &) { input.quantity = "2.5"; },
         [](const InvoiceItem &item) { return item.quantity == 2.5; }},
        {"quantities aren't used",
         [](LineInput &input, EditorState &state) {
             input.quantity = "7";
             state.settings.showQuantity = false;
         },
         [](const InvoiceItem &item) { return item.quantity == 1; }},
        {"its batch",
         [](LineInput &, EditorState &state) {
             // Set after the input was made, so lineOf() has to look the batch up in the state by
             // product id. A record with nothing but the id counts as none.
             state.productMetadata["rice"] = {.productId = "rice", .batchNumber = "B7"};
         },
         [](const InvoiceItem &item) { return item.metadata && item.metadata->batchNumber == "B7"; }},
        {"an empty batch",
         [](LineInput &, EditorState &state) { state.productMetadata["rice"] = {.productId = "rice"}; },
         [](const InvoiceItem &item) { return !item.metadata; }},
    };
    for (const auto &[what, type, holds] : cases) {
        EditorState state = shop();
        LineInput input = LineInput::adding(rice, state);
        type(input, state);
        EXPECT_TRUE(holds(lineOf(input, state))) << what;
    }
}

TEST(LineInput, AChangedLineKeepsWhatIsNotTypedAnew) {
    const InvoiceItem before{.product = rice,
                             .quantity = 3.5,
                             .discount = 12.5,
                             .discountIsPercent = true,
                             .unitPrice = 90,
                             .unit = "KG",
                             .metadata = ProductMetadata{.productId = "rice", .batchNumber = "B7"},
                             .restocked = false};
    LineInput input = LineInput::changing(before);
    EXPECT_EQ(input.quantity, "3.5");
    EXPECT_EQ(input.price, "90.0");

    // shop() knows no batch for rice, so "B7" can only come from `before`. Id and description are
    // evened out before comparing; everything else must survive unchanged.
    InvoiceItem same = lineOf(input, shop(), before);
    EXPECT_NE(same.id, before.id);
    same.id = before.id;
    same.description = before.description;
    EXPECT_EQ(same, before);

    input.discount.clear();
    input.quantity.clear();
    input.unit.clear();
    // An emptied text is a choice and not a gap: the discount becomes 0, not the product's 5, and
    // the quantity 1, not the former 3.5.
    const InvoiceItem changed = lineOf(input, shop(), before);
    EXPECT_EQ(changed.discount, 0);
    EXPECT_EQ(changed.quantity, 1);
    EXPECT_EQ(changed.unit, "") << "the product's own unit must not come back";

    EditorState withoutQuantities = shop();
    withoutQuantities.settings.showQuantity = false;
    // A new line gets 1 when quantities are switched off, but a line that already has 3.5 keeps
    // it.
    EXPECT_EQ(lineOf(LineInput::changing(before), withoutQuantities, before).quantity, 3.5);
}

TEST(LineInput, APartReturnTakesItsPartOfTheAmountsForTheWholeLine) {
    // The discount of 40 and the extra cost of 10 are for all five pieces, not for each.
    InvoiceItem before{.product = rice, .quantity = 5, .discount = 40};
    before.discountPerUnit = false;
    before.extraCost = 10;
    EditorState state = shop();
    LineInput input = LineInput::changing(before);
    input.quantity = "2";
    EXPECT_EQ(lineOf(input, state, before).discount, 40) << "a sale keeps them";
    state.form.invoiceType = "Credit Note";
    state.form.againstInvoice = Invoice();
    // Two of five go back: 40 * 2 / 5 = 16, and 10 * 2 / 5 = 4.
    EXPECT_EQ(lineOf(input, state, before).discount, 16);
    EXPECT_EQ(lineOf(input, state, before).extraCost, 4);
    // Differs from the line's 40, so it was typed and is taken as it is, without scaling.
    input.discount = "30";
    EXPECT_EQ(lineOf(input, state, before).discount, 30);

    // As in a reopened draft, whose lines have other ids.
    InvoiceItem dearer = before;
    // A near twin with another price and discount. Mistaking it for the right line would give 50 *
    // 2 / 5 = 20 instead of 16.
    dearer.unitPrice = 90;
    dearer.discount = 50;
    state.linesLeftOfCorrected = {dearer, before, dearer};
    // With new ids, the matching line can't be found by its id.
    for (InvoiceItem &left : state.linesLeftOfCorrected)
        left.id = newId();
    input = LineInput::changing(before);
    input.quantity = "0";
    // At quantity 0 the amounts fall to 0 and nothing is left to scale from. Going back to 2
    // therefore needs the line of the sale in `linesLeftOfCorrected`.
    const InvoiceItem none = lineOf(input, state, before);
    EXPECT_EQ(none.discount, 0);
    EXPECT_EQ(none.extraCost, 0);
    input = LineInput::changing(none);
    input.quantity = "2";
    EXPECT_EQ(lineOf(input, state, none).discount, 16);
    EXPECT_EQ(lineOf(input, state, none).extraCost, 4);
    // The input still says 0 while the line has 9, which counts as a change.
    InvoiceItem typed = none;
    typed.extraCost = 9;
    EXPECT_EQ(lineOf(input, state, typed).extraCost, 0) << "typed anew";
    // Now text and line agree, and the 9 stays instead of giving way to the 4 worked out from the
    // sale.
    input.extraCost = "9";
    EXPECT_EQ(lineOf(input, state, typed).extraCost, 9);
    state.linesLeftOfCorrected.clear();
    EXPECT_EQ(lineOf(input, state, none).discount, 0) << "the line wasn't in the sale";
}

TEST(LineInput, CustomLines) {
    EditorState state = shop();
    LineInput input = LineInput::custom(state);
    // A lone point passes for no number, so the price fails just as the missing name does.
    input.price = ".";
    EXPECT_EQ(errorsIn(input).name, "Required");
    EXPECT_EQ(errorsIn(input).price, "Must be > 0");

    input.name = " Gift wrap ";
    input.price = "20";
    input.taxRate = "18";
    EXPECT_FALSE(errorsIn(input).any());
    const InvoiceItem line = lineOf(input, state);
    EXPECT_TRUE(line.product.isCustom());
    EXPECT_EQ(line.product.name, "Gift wrap");
    EXPECT_EQ(line.product.taxRate, 0) << "the document has one rate for all lines";
    EXPECT_FALSE(line.unitPrice);

    state.form.items = {line};
    // A line already in the form is not a duplicate of itself.
    EXPECT_FALSE(isDuplicate(line, state));
    LineInput renamed = LineInput::changing(line);
    // Renaming keeps the product's id, so it remains the same custom product.
    renamed.name = "Gift box";
    EXPECT_EQ(lineOf(renamed, state, line).product.name, "Gift box");
    EXPECT_EQ(lineOf(renamed, state, line).product.id, line.product.id);
}

} // namespace
