/*
 * Checks how typed text becomes a stored product. A draft holds the form's fields as text;
 * errors() judges them by the offered columns and the stock lock, and product() converts them
 * without complaining about what it can't read. The quick code tests need a company's database for
 * isTaken() and suggest(), which look at the codes of stored products.
 */
#include "core/products/product_draft.h"
#include "core/products/product_quick_code.h"
#include "core/products/product_service.h"
#include "support/stored_records.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

namespace {

using Field = ProductDraft::Field;

const AppLocalizations &texts() {
    return lookupAppLocalizations("en");
}

TEST(ProductDraftTest, WhatMustBePutRight) {
    const ProductDraft good{.name = "Rice", .price = "90", .purchasePrice = "0"};
    // Each case starts from a fresh copy of the valid draft, so one change can't leak into the
    // next.
    const auto errorsAfter = [&](auto change, ProductColumnsConfig columns = {}, bool stockLocked = false) {
        ProductDraft draft = good;
        change(draft);
        return draft.errors(texts(), columns, stockLocked);
    };
    using Errors = ProductDraft::Errors;
    using Draft = ProductDraft;
    EXPECT_EQ(errorsAfter([](Draft &) {}), Errors());
    // The assignment replaces the whole draft, so both prices are empty again, and a name of one
    // space counts as missing.
    EXPECT_EQ(errorsAfter([](Draft &draft) { draft = {.name = " "}; }),
              (Errors{{Field::Name, "Please enter Name"},
                      {Field::Price, "Please enter Sale Price"},
                      {Field::PurchasePrice, "Please enter Purchase Price"}}));
    EXPECT_EQ(errorsAfter([](Draft &draft) { draft.price = "."; }),
              (Errors{{Field::Price, "Enter valid price"}}));
    EXPECT_EQ(errorsAfter([](Draft &draft) { draft.taxRate = "101"; }),
              (Errors{{Field::TaxRate, "Tax must be between 0-100"}}));
    EXPECT_EQ(errorsAfter([](Draft &draft) { draft.stock = "99999999999"; }),
              (Errors{{Field::Stock, "Enter valid stock"}}));
    EXPECT_EQ(errorsAfter([](Draft &draft) { draft.quickCode = "A B"; }).keys(), QList{Field::QuickCode});

    // What isn't there can't be wrong.
    const auto emptied = [](Draft &draft) { draft.purchasePrice = draft.taxRate = draft.stock = {}; };
    EXPECT_EQ(errorsAfter(emptied).size(), 3);
    EXPECT_EQ(errorsAfter(emptied, {.taxRate = false, .purchasePrice = false, .stock = false}), Errors());
    EXPECT_FALSE(errorsAfter(emptied, {}, true).contains(Field::Stock));
    // A service may leave out the purchase price that a product must have.
    EXPECT_EQ(errorsAfter([](Draft &draft) {
                  draft.type = "service";
                  draft.purchasePrice = "";
              }),
              Errors());
}

TEST(ProductDraftTest, WhatIsStored) {
    ProductDraft draft{.name = " Rice ",
                       .aliasName = " ",
                       .quickCode = "R5",
                       .price = "90.5",
                       .defaultDiscount = "x",
                       .stock = "12",
                       .lowStockLimit = "3",
                       .unit = " sack "};
    // Text is trimmed, the blank alias and the unreadable discount "x" leave the record's
    // defaults, and 18 is the draft's own tax rate when none is typed.
    const Product expected{.id = "1",
                           .name = "Rice",
                           .price = 90.5,
                           .stock = 12,
                           .taxRate = 18,
                           .quickCode = "R5",
                           .unit = "sack",
                           .lowStockLimit = 3};
    EXPECT_EQ(draft.product("1", false), expected);
    EXPECT_EQ(draft.product("1", true).stock, 0);
    EXPECT_EQ(draft.product("1", true).lowStockLimit, std::nullopt);
    draft.unlimitedStock = true;
    EXPECT_EQ(draft.product("1", false).stock, 0);
}

TEST(QuickCodeTest, WhatMakesACode) {
    using namespace ProductQuickCode;
    // Spaces around a code are no issue, and typed() turns it into capitals and drops what isn't
    // allowed. Twelve characters pass and thirteen are too long, but typed() doesn't cut them.
    const struct {
        const char *code;
        std::optional<Issue> issue;
        const char *typed;
    } cases[] = {{"", {}, ""},
                 {" r5 ", {}, "R5"},
                 {"a b_c", Issue::invalid, "ABC"},
                 {"१२-é", Issue::invalid, "-"},
                 {"ABCDEFGHIJKLM", Issue::tooLong, "ABCDEFGHIJKLM"},
                 {"ABCDEFGHIJK-", {}, "ABCDEFGHIJK-"}};
    for (const auto &[code, issue, kept] : cases) {
        EXPECT_EQ(formatIssue(code), issue) << code;
        EXPECT_EQ(typed(code), kept);
    }
}

TEST(QuickCodeTest, ASuggestionIsFree) {
    using namespace ProductQuickCode;
    TestCompany db;
    insertProducts(db, {{.id = "a", .quickCode = "ra500"}, {.id = "b", .quickCode = "P"}});
    EXPECT_TRUE(isTaken(db, " RA500 "));
    // A product doesn't clash with its own code, or it could not be saved again.
    EXPECT_FALSE(isTaken(db, "RA500", "a"));
    EXPECT_FALSE(isTaken(db, " "));
    // A word gives its first letter or its leading digits: red, Apple and 500g make RA500, which
    // is taken, so 2 is appended. Without a usable character the code starts from P, and ten words
    // stop at eight characters.
    const struct {
        const char *name;
        const char *code;
    } cases[] = {{" red  Apple\n500g", "RA5002"},     {"12 inch pipe", "12IP"}, {"--- !", "P2"}, {"", "P2"},
                 {"a b c d e f g h i j", "ABCDEFGH"}, {"Éclair x2", "X"}};
    for (const auto &[name, code] : cases)
        EXPECT_EQ(suggest(db, name), code) << name;
    EXPECT_EQ(suggest(db, "Red apple 500", "a"), "RA500");
}

} // namespace
