/*
 * Checks how moveStock() rounds quantities, which products it leaves alone and where it refuses.
 */
#include "core/products/stock.h"
#include "core/records/product.h"
#include "core/storage/failure.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

namespace {

TEST(StockTest, MovesWholeUnitsOfWhatIsCounted) {
    TestCompany db;
    insertRecord<Product>(db, {.id = "counted", .stock = 10});
    insertRecord<Product>(db, {.id = "unlimited", .stock = 10, .unlimitedStock = true});
    // The quantity is rounded, not the result: 2.5 leaves as 3 units, and 0.4 adds none.
    const auto movement = moveStock(db, "counted", -2.5);
    ASSERT_TRUE(movement);
    EXPECT_EQ(movement->before, 10);
    EXPECT_EQ(movement->after, 7);
    EXPECT_EQ(moveStock(db, "counted", 0.4)->after, 7);
    EXPECT_EQ(moveStock(db, "counted", -8)->after, -1);
    EXPECT_FALSE(moveStock(db, "unlimited", -1));
    EXPECT_FALSE(moveStock(db, "unknown", -1));
    EXPECT_EQ(db->values<int>("SELECT stock FROM products ORDER BY id"), QList({-1, 10}));
}

TEST(StockTest, NeverGrowsBeyondWhatAProductHolds) {
    TestCompany db;
    insertRecord<Product>(db, {.id = "rice", .stock = 10});
    // 10 + 2147483638 is one more than the largest 32-bit integer.
    for (const double quantity : {2147483638.0, -3e9, 1e300})
        EXPECT_THROW(moveStock(db, "rice", quantity), Refusal) << quantity;
    EXPECT_EQ(moveStock(db, "rice", 2147483637)->after, 2147483647);
    // A stock that is already beyond that limit may still move back towards it.
    db->run("UPDATE products SET stock = 5000000000");
    EXPECT_EQ(moveStock(db, "rice", -1e9)->after, 4000000000);
}

} // namespace
