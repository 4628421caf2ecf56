/*
 * Checks that a product has one photo at most and that get() answers for the company it is asked
 * about, even after a change was rolled back.
 */
#include "core/products/product_photo_service.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

namespace {

// The length is given because of the zero byte inside, at which the array would otherwise end
// after two bytes.
const QByteArray apple("\xff\xd8\0apple", 8);

TEST(ProductPhotoServiceTest, KeepsOnePhotoForEachProduct) {
    TestCompany db;
    EXPECT_EQ(ProductPhotoService::get(db, "p"), std::nullopt);
    const int before = ProductPhotoService::revision();
    ProductPhotoService::set(db, "p", "pear");
    ProductPhotoService::set(db, "p", apple);
    EXPECT_EQ(ProductPhotoService::get(db, "p"), apple);
    EXPECT_EQ(ProductPhotoService::idsWithPhoto(db), QSet<QString>{"p"});
    EXPECT_GT(ProductPhotoService::revision(), before);
    ProductPhotoService::remove(db, "p");
    EXPECT_EQ(ProductPhotoService::get(db, "p"), std::nullopt);
}

TEST(ProductPhotoServiceTest, RemembersNothingOfAnotherFileOrAChangeThatFailed) {
    TestCompany first;
    ProductPhotoService::set(first, "p", apple);
    EXPECT_EQ(ProductPhotoService::get(first, "p"), apple);
    TestCompany second;
    EXPECT_EQ(ProductPhotoService::get(second, "p"), std::nullopt);

    // The exception undoes the photo after set() has returned, so get() must not answer from
    // anything kept in memory.
    EXPECT_THROW(second->transaction([&] {
        ProductPhotoService::set(second, "p", apple);
        throw std::runtime_error("no");
    }),
                 std::runtime_error);
    EXPECT_EQ(ProductPhotoService::get(second, "p"), std::nullopt);
}

} // namespace
