#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/exchange/product_csv.h"
#include "core/products/product_service.h"
#include "support/shop.h"

namespace {

class ProductCsvTest : public testing::Test {
protected:
    ImportPlan check(const QByteArray &file) {
        return ProductCsv::check(company, {file, ProductCsv::format()}, "user");
    }

    /// Overwrites everything.
    void import(const QByteArray &file) {
        const ImportPlan plan = check(file);
        plan.write(company, QList<bool>(plan.duplicates.size(), true));
    }

    Product named(const QString &name) { return ProductService::findDuplicateByName(company, name).value(); }

    QByteArray exported() { return ProductCsv::file(ProductCsv::read(company, "user")); }

    TestCompany company;
};

TEST_F(ProductCsvTest, WhatIsExportedComesBackTheSame) {
    const Product product{.id = "1",
                          .name = "=Éclair, \"big\"",
                          .description = "two\nlines",
                          .price = 2500000,
                          .stock = 3,
                          .hsncode = "0401",
                          .taxRate = 5,
                          .type = "service",
                          .defaultDiscount = 12.5,
                          .purchasePrice = 0.1,
                          .aliasName = "चावल",
                          .quickCode = "A-1",
                          .unit = "kg",
                          .unlimitedStock = true,
                          .lowStockLimit = 0};
    ProductService::insertProduct(company, product);
    ProductService::upsertProductMetadata(company, {.productId = "1", .batchNumber = "007", .notes = "+x"});
    const QByteArray file = exported();
    EXPECT_EQ(file,
              "\xEF\xBB\xBF"
              R"("name","hsn_code","description","price","tax_rate","stock","type","default_discount",)"
              R"("purchase_price","alias_name","quick_code","unit","unlimited_stock","price_includes_tax",)"
              R"("low_stock_limit","storage_location","container_number","batch_number","expiry_date",)"
              R"("manufacture_date","manufacture_name","supplier_name","sku_code","notes")"
              "\n"
              R"("'=Éclair, ""big""","0401","two)"
              "\n"
              R"(lines","2500000.0","5","3","service","12.5","0.1","चावल","A-1","kg","true","false","0",)"
              R"("","","007","","","","","","'+x")");
    EXPECT_EQ(check(file).newCount, 0);
    ProductService::deleteProduct(company, "1");
    import(file);
    EXPECT_EQ(exported(), file);
}

TEST_F(ProductCsvTest, ProductsOfOneNameMeetTheirRowsInOrder) {
    ProductService::insertProduct(company, {.id = "b", .name = "Dal", .price = 165, .stock = 146});
    ProductService::insertProduct(company, {.id = "a", .name = "DAL", .price = 240, .stock = 7});
    const QByteArray file = exported();
    import(file);
    EXPECT_EQ(exported(), file);

    import("name,price\nDal,wrong\nDal,250");
    EXPECT_EQ(ProductService::getProductById(company, "b")->price, 165);
    EXPECT_EQ(ProductService::getProductById(company, "a")->price, 250);
}

TEST_F(ProductCsvTest, FilesThatDoNotFitAreRefused) {
    const std::pair<QByteArray, const char *> cases[] = {
        {"", "CSV file is empty."},
        {"qty,price", "CSV missing required column: \"name\""},
        {"name,qty", "CSV missing required column: \"price\""},
        {" Name ,PRICE,qty", "Unknown column \"qty\". Expected: name, hsn_code, description, price,"},
        {"name,price" + QByteArray("\na,1").repeated(501), "CSV has 501 rows. Maximum is 500."}};
    for (const auto &[file, reason] : cases)
        EXPECT_TRUE(refusalOf([&, file = file] { check(file); }).startsWith(reason)) << reason;
    EXPECT_EQ(check("name,price" + QByteArray("\na,1").repeated(500)).newCount, 500);
    EXPECT_EQ(check(ProductCsv::sampleFile()).newCount, 3);
}

TEST_F(ProductCsvTest, BadRowsAreSkippedAndOddCellsPutRight) {
    const QByteArray file = "price,name,tax_rate,stock,type,default_discount,unlimited_stock\r\n"
                            "1, \r\n\"1,000.00\",a\r\nnan,b\r\n-5,c\r\n"
                            "0,high,150,12.0,Service,-1,TRUE,extra\r\n2.50,short";
    EXPECT_EQ(
        check(file).errors,
        (QStringList{"Row 2: missing name — skipped", "Row 3: invalid price \"1,000.00\" — skipped",
                     "Row 4: invalid price \"nan\" — skipped", "Row 5: invalid price \"-5\" — skipped"}));
    import(file);
    EXPECT_EQ(named("high"),
              (Product{.id = named("high").id, .name = "high", .taxRate = 100, .unlimitedStock = true}));
    EXPECT_EQ(named("short").price, 2.5);
}

TEST_F(ProductCsvTest, ACodeBelongsToWhoHadItFirst) {
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .quickCode = "t", .lowStockLimit = 4});
    ProductService::insertProduct(company, {.id = "2", .name = "Rice", .quickCode = "R"});
    import("name,price,quick_code\nTEA,1,r\nfirst,1,ab-1\nsecond,1,AB-1\nthird,1,T\nfourth,1,a b");
    EXPECT_EQ(named("tea"),
              (Product{.id = "1", .name = "TEA", .price = 1, .quickCode = "t", .lowStockLimit = 4}));
    EXPECT_EQ(named("first").quickCode, "AB-1");
    for (const char *name : {"second", "third", "fourth"})
        EXPECT_EQ(named(name).quickCode, std::nullopt) << name;
}

TEST_F(ProductCsvTest, ACodeThatWasTakenSinceThePreviewIsLost) {
    const ImportPlan plan = check("name,price,quick_code\nNew,1,zz");
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .quickCode = "ZZ"});
    plan.write(company, {});
    EXPECT_EQ(named("New").quickCode, std::nullopt);
}

TEST_F(ProductCsvTest, ANameThatWasStoredSinceThePreviewStopsTheImport) {
    const ImportPlan plan = check("name,price\nRice,1\nTea,1");
    ProductService::insertProduct(company, {.id = "1", .name = "TEA "});
    EXPECT_TRUE(refusalOf([&] { plan.write(company, {}); }).startsWith("\"Tea\" matches"));
    EXPECT_EQ(ProductService::getAllProducts(company).size(), 1);
}

TEST_F(ProductCsvTest, DatesAsTheCompanyWritesThemAreUnderstood) {
    const std::pair<const char *, const char *> cases[] = {{"15/01/2030", "2030-01-15"},
                                                           {"5/1/2030", "2030-01-05"},
                                                           {"2030-01-15", "2030-01-15"},
                                                           {"soon", "soon"}};
    for (const auto &[cell, stored] : cases) {
        import(QByteArray("name,price,expiry_date\nTea,1,") + cell);
        EXPECT_EQ(ProductService::getProductMetadata(company, named("Tea").id)->expiryDate, stored);
    }
}

TEST_F(ProductCsvTest, NoPriceIsEndless) {
    EXPECT_EQ(check("name,price\na," + QByteArray(300, '9')).errors,
              QStringList{"Row 2: invalid price \"" + QString(40, '9') + "…\" — skipped"});
}

TEST_F(ProductCsvTest, ASkippedRowLeavesNothingOfItself) {
    ProductService::insertProduct(company, {.id = "1", .name = "Éclair"});
    const ImportPlan plan = check("name,price,batch_number\nÉCLAIR,1,A\nÉclair,2,B\néclair,3,C");
    EXPECT_EQ(plan.newCount, 1);
    plan.write(company, {true, false});
    EXPECT_EQ(ProductService::getProductById(company, "1")->price, 1);
    EXPECT_EQ(ProductService::getProductMetadata(company, "1")->batchNumber, "A");
}

TEST_F(ProductCsvTest, AnOrdinaryUserKeepsToTheSwitches) {
    UserService::insertUser(company, {.id = "user", .username = "ravi", .userType = "user"});
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .purchasePrice = 77});
    const QByteArray file = "name,price,purchase_price\nTea,1,5\nRice,1,5";
    const ImportPlan plan = check(file);
    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {.purchasePriceAdminOnly = true});
    EXPECT_FALSE(exported().contains("77"));
    plan.write(company, {true});
    EXPECT_EQ(named("Tea").purchasePrice, 77);
    EXPECT_EQ(named("Rice").purchasePrice, 0);

    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {.stockEditAdminOnly = true});
    EXPECT_THROW(check(file), Refusal);
    EXPECT_THROW(plan.write(company, {true}), Refusal);
}

} // namespace
