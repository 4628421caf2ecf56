/*
 * Checks listing, searching, name matching and deletion on five products with one-letter ids. The
 * constructor sets the clock, so what counts as expired doesn't depend on the day the tests run.
 * ids() joins a result into one word, which shows both the hits and their order.
 */
#include "core/products/product_photo_service.h"
#include "core/products/product_service.h"
#include "support/stored_records.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

using namespace ProductService;

namespace {

class ProductServiceTest : public testing::Test {
protected:
    ProductServiceTest() {
        AppDate::setNow(QDateTime({2026, 4, 15}, {9, 30}, Qt::UTC));
        insertProducts(db,
                       {{.id = "a", .name = "basmati rice", .price = 90, .stock = 10, .quickCode = "12"},
                        {.id = "b", .name = "Atta 100%", .price = 50, .stock = 11, .hsncode = "1101"},
                        {.id = "c", .name = "ÉCLAIR", .price = 90, .stock = 0, .quickCode = "R1"},
                        {.id = "d", .name = "Delivery", .type = "service", .unlimitedStock = true},
                        {.id = "e", .name = "Rice_flour", .stock = 3, .quickCode = "7", .lowStockLimit = 0}});
        // The list's product tab still counts e as a product, and by price it ranks level with d,
        // which was given none.
        db->run("UPDATE products SET type = NULL, price = NULL WHERE id = 'e'");
        // With today at 15 April, a has expired and b, a day later, hasn't. The date of c is in
        // another form and is ignored.
        for (const auto &[id, date] :
             {std::pair("a", "2026-04-15"), {"b", "2026-04-16"}, {"c", "15/04/2020"}})
            upsertProductMetadata(db, {.productId = id, .expiryDate = date});
    }

    static QString ids(const QList<Product> &products) {
        QString ids;
        for (const Product &product : products)
            ids += product.id;
        return ids;
    }

    TestCompany db;
};

TEST_F(ProductServiceTest, WhatTheListShows) {
    const struct {
        ListQuery query;
        const char *ids;
    } cases[] = {{{}, "badec"},
                 {{.ascending = false}, "cedab"},
                 {{.limit = 2, .offset = 1}, "ad"},
                 {{.orderBy = "price"}, "debac"},
                 {{.orderBy = "price", .ascending = false}, "acbde"},
                 {{.orderBy = "stock; DROP TABLE products"}, "badec"},
                 {{.tab = "product"}, "baec"},
                 {{.tab = "service"}, "d"},
                 {{.tab = "low"}, "a"},
                 {{.tab = "out"}, "c"},
                 {{.tab = "expired"}, "a"},
                 {{.search = " RICE "}, "ae"},
                 {{.search = "  "}, "badec"},
                 {{.search = "%"}, "b"},
                 {{.search = "_"}, "e"},
                 {{.search = "\\"}, ""},
                 {{.search = "' OR 1 --"}, ""},
                 {{.search = "1", .tab = "expired"}, "a"}};
    for (const auto &[query, expected] : cases) {
        EXPECT_EQ(ids(getProductListPage(db, query)), expected)
            << query.search.toStdString() << "/" << query.tab.toStdString() << "/"
            << query.orderBy.toStdString();
        // The paged case is left out, as its two rows aren't the whole result.
        EXPECT_TRUE(query.limit == 2 || getProductListCount(db, query) == QString(expected).size());
    }
    EXPECT_EQ(getProductListStats(db), (ProductListStats{5, 4, 1, 1, 1, 1}));
}

TEST_F(ProductServiceTest, TheBestMatchOfATypedCodeComesFirst) {
    insertProduct(db, {.id = "f", .name = "Wild rice", .quickCode = "r"});
    EXPECT_EQ(ids(getProductsPaginated(db, "R", "both")), "fcead"); // code, code begins, name begins, rest
    EXPECT_EQ(ids(getProductsPaginated(db, "R", "service")), "d");
    EXPECT_EQ(ids(getProductsPaginated(db, "ÉCLAIR", "both")), "c");
    // Unlike in the list's tab, e without a type is missing under "product" here and found under
    // "both".
    EXPECT_EQ(ids(getProductsPaginated(db, " ", "product")), "bafc");
    EXPECT_EQ(ids(getProductsPaginated(db, "", "both")), "badefc");
}

TEST_F(ProductServiceTest, ANameIsTakenInAnyCase) {
    EXPECT_EQ(findDuplicateByName(db, " BASMATI rice ")->id, "a");
    EXPECT_EQ(findDuplicateByName(db, "ÉCLAIR")->id, "c");
    EXPECT_FALSE(findDuplicateByName(db, " "));
    // Part of a name is no duplicate.
    EXPECT_FALSE(findDuplicateByName(db, "rice"));
}

TEST_F(ProductServiceTest, AProductGoesWithItsDetailsAndPhoto) {
    ProductPhotoService::set(db, "a", "photo");
    EXPECT_EQ(getProductMetadataForIds(db, {"a", "b", "who"}).size(), 2);
    deleteProduct(db, "a");
    EXPECT_FALSE(getProductMetadata(db, "a"));
    EXPECT_FALSE(ProductPhotoService::get(db, "a"));
    // Empty notes and no other detail leave nothing to keep, so b's row goes, date included.
    upsertProductMetadata(db, {.productId = "b", .notes = ""});
    EXPECT_EQ(getAllProductMetadata(db).keys(), QStringList("c"));
}

} // namespace
