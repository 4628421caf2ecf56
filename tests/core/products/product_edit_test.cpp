/*
 * Covers saving a product form, the choice of list columns and the paging of the product list. A
 * ProductEdit carries what the form showed and what was typed; saveProductEdit() writes the
 * difference onto the product as it is stored by then. The fixture's open() therefore has to run
 * again after the database is changed behind the form, unless the test is about just that. The
 * column tests need no database, and the paging test compares searched pages with unsearched ones.
 */
#include "core/products/product_edit.h"
#include "core/products/product_list_columns.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

// The constructor's body runs after the members are set up, so oil and db are ready when the
// product is stored and opened. The expiry date "soon" can't be read as a date, and a save that
// leaves it alone must keep it.
class ProductEditTest : public testing::Test {
protected:
    ProductEditTest() {
        ProductService::insertProduct(db, oil);
        ProductService::upsertProductMetadata(
            db, {.productId = "oil", .batchNumber = "B1", .expiryDate = "soon"});
        open();
    }

    /// A form shows no date that it can't read.
    void open() {
        opened = stored();
        edit = {.id = "oil", .shown = {ProductDraft::of(opened.product), opened.details}};
        edit.shown.details.expiryDate = "";
        // Typed starts out equal to shown, so an untouched form has no changes and the blanked
        // date isn't taken for a deletion.
        edit.typed = edit.shown;
    }

    // Reads the database afresh on each call, so comparisons see what was really written.
    DetailedProduct stored() { return ProductService::requireProduct(db, "oil"); }

    const Product oil{.id = "oil",
                      .name = "Oil",
                      .price = 100.125,
                      .stock = 7,
                      .taxRate = 5,
                      .purchasePrice = 80,
                      .quickCode = "O1",
                      .lastPurchaseDate = AppDate::parse("2026-03-01"),
                      .lowStockLimit = 3};
    TestCompany db;
    DetailedProduct opened;
    ProductEdit edit;
};

TEST_F(ProductEditTest, WritesWhatWasChangedAndIsOffered) {
    // The text keeps the third decimal, so a price isn't rounded by being shown.
    EXPECT_EQ(edit.typed.draft.price + ' ' + edit.typed.draft.purchasePrice, "100.125 80.0");
    edit.typed.draft.name = " Olive oil ";
    edit.typed.draft.purchasePrice = "1";
    edit.typed.draft.unlimitedStock = true;
    edit.typed.draft.lowStockLimit = "-2";
    edit.typed.details.batchNumber = "B2";

    // The last argument locks the stock, and switching to unlimited stock is a change of stock.
    // The save is refused whole, although the new name alone would be allowed.
    EXPECT_THROW(saveProductEdit(db, edit, {}, true), Refusal);
    // Each round takes away a column that one of the changes belongs to: purchase price, stock or
    // batch number.
    for (const ProductColumnsConfig &columns :
         {ProductColumnsConfig{.purchasePrice = false}, {.stock = false}, {.productMetadata = false}})
        EXPECT_THROW(saveProductEdit(db, edit, columns, false), Refusal);
    EXPECT_EQ(stored().product, oil);

    saveProductEdit(db, edit, {}, false);
    Product expected = oil;
    expected.name = "Olive oil";
    expected.purchasePrice = 1;
    expected.unlimitedStock = true;
    // Unlimited stock is stored with a count of 0, so the 7 is gone.
    expected.stock = 0;
    expected.lowStockLimit = -2;
    EXPECT_EQ(stored().product, expected);
    // The rest of opened still holds the date "soon", so this also checks that it survives a
    // changed batch number.
    opened.details.batchNumber = "B2";
    EXPECT_EQ(stored().details, opened.details);
}

TEST_F(ProductEditTest, StockThatAFormCantHoldStaysUntilItIsTyped) {
    // A save of another field must leave 40 and -3 alone. Going through the draft would lose the
    // 40, as it stores 0 for unlimited stock.
    for (const char *odd : {"unlimited_stock = 1, stock = 40", "unlimited_stock = 0, stock = -3"}) {
        db->run(QString("UPDATE products SET ") + odd);
        open();
        // One more digit makes the price differ from what was shown, so there is something to
        // save, and the locked stock doesn't stand in its way.
        edit.typed.draft.price += '1';
        saveProductEdit(db, edit, {}, true);
        EXPECT_EQ(stored().product.stock, opened.product.stock);
    }
    edit.typed.draft.stock = "0";
    saveProductEdit(db, edit, {}, false);
    EXPECT_EQ(stored().product.stock, 0);
}

TEST_F(ProductEditTest, ANewProductIsJudgedByWhatIsStored) {
    // Case doesn't count, so o1 clashes with the stored O1. The second product is refused because
    // it brings a stock of 500 while stock is locked.
    EXPECT_THROW(saveNewProduct(db, {{.id = "tea", .quickCode = "o1"}, {}}, false), QuickCodeTaken);
    EXPECT_THROW(saveNewProduct(db, {{.id = "tea", .stock = 500}, {}}, true), Refusal);
    EXPECT_EQ(ProductService::getTotalProductCount(db), 1);
}

TEST_F(ProductEditTest, KeepsWhatWasSoldAndBoughtMeanwhile) {
    ProductService::updateProductStock(db, "oil", 5);
    ProductService::updatePurchaseInfo(db, "oil", AppDate::now(), 85);
    // Read after the stock and purchase price have moved, while edit still shows the 7 and 80 from
    // before. Neither field was typed in, so saving must not write the old values back.
    Product expected = stored().product;
    edit.typed.draft.price = "110";
    expected.price = 110;
    saveProductEdit(db, edit, {}, false);
    EXPECT_EQ(stored().product, expected);
}

TEST_F(ProductEditTest, ASaveThatFailsChangesNothing) {
    edit.typed.draft.name = "Olive oil";
    edit.typed.details.batchNumber = "B2";
    // The trigger fails the write of the details, so the new name must not stay behind in the
    // product's row.
    db->execute(
        "CREATE TRIGGER full BEFORE INSERT ON product_metadata BEGIN SELECT RAISE(ABORT, 'full'); END");
    EXPECT_THROW(saveProductEdit(db, edit, {}, false), DatabaseError);
    db->execute("DROP TRIGGER full");

    ProductService::insertProduct(db, {.id = "tea", .quickCode = "T1"});
    edit.typed.draft.quickCode = "t1";
    EXPECT_THROW(saveProductEdit(db, edit, {}, false), Refusal);
    EXPECT_EQ(stored().product, oil);
    EXPECT_EQ(stored().details, opened.details);

    ProductService::deleteProduct(db, "oil");
    EXPECT_EQ(refusalOf([&] { saveProductEdit(db, edit, {}, false); }),
              "This product has been deleted in the meantime.");
    // A refused save must not leave details behind for a product that is gone.
    EXPECT_TRUE(ProductService::getAllProductMetadata(db).isEmpty());
}

TEST_F(ProductEditTest, AsksMoreOfAStoredProductThanOfANewOne) {
    edit.typed.draft.type = "service";
    edit.typed.draft.name = edit.typed.draft.purchasePrice = edit.typed.draft.defaultDiscount = "";
    // The draft was made from a stored product, so even a service needs a purchase price, and an
    // emptied discount is an error. A new draft passes with both left empty.
    EXPECT_EQ(edit.typed.draft.errors(lookupAppLocalizations("en"), {}, false).values(),
              QStringList({"Please enter Product Name", "Please enter Purchase Price", "Enter valid price"}));
}

// The keys come out in the order of ProductFields::all(), whatever order they were chosen in.
QString shownOf(const ProductListColumns &columns, const ProductColumnsConfig &offered = {}) {
    QStringList keys;
    for (const ProductField &field : ProductFields::all())
        if (columns.isShown(field, offered))
            keys.append(field.key);
    return keys.join(' ');
}

TEST(ProductListColumnsTest, AStoredChoiceLiesOverTheUsualOne) {
    // Text that isn't a JSON object holds no choice, so the usual columns are shown.
    for (const char *stored : {"", "[true]", "{"})
        EXPECT_EQ(shownOf(ProductListColumns(stored)),
                  "aliasName hsncode purchasePrice stock taxRate expiryDate");
    // The 1 for stock isn't a boolean and counts as switched off, while fields that aren't
    // mentioned keep their usual state. Zone and aisle are no known fields and don't show.
    const ProductListColumns columns(R"({"zone":true,"notes":true,"stock":1,"aisle":false,"unit":true})");
    EXPECT_EQ(shownOf(columns), "aliasName hsncode purchasePrice taxRate unit expiryDate notes");
    EXPECT_EQ(shownOf(columns, {.purchasePrice = false, .productMetadata = false}),
              "aliasName hsncode taxRate unit");
    EXPECT_TRUE(columns.toText().startsWith(R"({"aliasName":true,"description":false,"hsncode":true,)"));
    // Unknown keys are written back after the known ones, in the order they were read, so saving a
    // choice doesn't lose them.
    EXPECT_TRUE(columns.toText().endsWith(R"("notes":true,"zone":true,"aisle":false})"));
}

TEST(ProductListColumnsTest, TenAreTheMostThatCanBeSwitchedOn) {
    ProductListColumns columns;
    // Switches on hidden columns until the limit stops it. The eleven then shown are ten that
    // count and the alias, which takes up no place; that is why hiding it below doesn't make room
    // for another.
    for (const ProductField &field : ProductFields::all())
        if (!columns.isShown(field, {}) && columns.canToggle(field, {}))
            columns.choose(field, true);
    EXPECT_EQ(shownOf(columns).split(' ').size(), 11);
    const ProductField &last = ProductFields::all().back();
    EXPECT_FALSE(columns.canToggle(last, {}));
    // A column that isn't offered gives up its place.
    EXPECT_TRUE(columns.canToggle(last, {.stock = false}));
    // This one is already shown, and switching off stays possible at the limit.
    EXPECT_TRUE(columns.canToggle(ProductFields::all()[1], {}));
    columns.choose(ProductFields::alias(), false);
    EXPECT_TRUE(columns.canToggle(ProductFields::alias(), {}));
    EXPECT_FALSE(columns.canToggle(last, {}));
}

TEST(ProductPageTest, ASearchIsOrderedAsTheWholeListIs) {
    TestCompany db;
    const char *const names[] = {"apple", "Banana", "_cork", "Apple", "सेब", "Éclair", "zinc"};
    // 17 and 40 share no factor, so i * 17 % 40 gives each id from 0 to 39 once, out of order.
    // Names, prices and stocks repeat, which makes many ties.
    for (int i = 0; i < 40; ++i)
        ProductService::insertProduct(db, {.id = QString::number(i * 17 % 40),
                                           .name = names[i % 7],
                                           .price = i % 6 / 2.0,
                                           .stock = i % 5 - 2,
                                           .hsncode = "1006"});
    db->run("UPDATE products SET name = NULL, price = NULL, stock = NULL WHERE id = '9'");
    ProductService::upsertProductMetadata(db, {.productId = "3", .batchNumber = "B1"});
    const auto allPages = [&](const ListQuery &query) {
        QStringList rows;
        // Seven pages of seven reach past the 40 rows: the sixth has 5, and the seventh is empty
        // but still reports the total.
        for (int number = 0; number < 7; ++number) {
            const auto page = ProductService::getDetailedPage(db, query, {number, 7});
            EXPECT_EQ(page.total, 40);
            for (const DetailedProduct &row : page.rows)
                rows.append(row.product.id + row.details.batchNumber.value_or(""));
        }
        EXPECT_TRUE(rows.contains("3B1"));
        return rows;
    };
    // All 40 products have the hsncode 1006, so the trimmed search for 00 finds the whole list,
    // and ties and NULLs must fall in the same order with and without it.
    for (const char *order : {"name", "price", "stock"})
        for (const bool ascending : {true, false})
            EXPECT_EQ(allPages({.search = " 00 ", .orderBy = order, .ascending = ascending}),
                      allPages({.orderBy = order, .ascending = ascending}))
                << order << ascending;
}

} // namespace
