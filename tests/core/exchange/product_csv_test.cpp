/*
 * Checks that products survive the way out to a CSV file and back, and that an import changes no
 * more than its file asks for. ProductCsv::check() compares a file with the stored products and
 * returns a plan with errors, a count of new rows and the duplicates; nothing is stored until the
 * plan's write() gets one answer for each duplicate. Several tests change the products or settings
 * between these two steps, since a plan can be out of date when it is written. Exports go from
 * read() to file(), and many tests compare one with the file that was imported.
 */
#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/exchange/product_csv.h"
#include "core/products/product_service.h"
#include "core/records/product_type.h"
#include "core/text/app_localizations.h"
#include "support/shop.h"
#include "support/stored_rows.h"

namespace {

// GoogleTest builds the fixture anew for each test, so tests share no company. Within a test the
// cases of a table do share it, and must clear what the case before has left.
class ProductCsvTest : public testing::Test {
protected:
    ImportPlan check(const QByteArray &file) {
        // The last argument is the id of the acting user. Only the test of an ordinary user stores
        // a user with this id.
        return ProductCsv::check(company, {file, ProductCsv::format()}, "user");
    }

    /// Overwrites everything.
    void import(const QByteArray &file) {
        // Rows with errors are passed over without a word here, so a test that cares about them
        // has to call check() itself.
        const ImportPlan plan = check(file);
        plan.write(company, QList<bool>(plan.duplicates.size(), true));
    }

    // The search ignores case. If nothing is found, value() throws and the test fails.
    Product named(const QString &name) { return ProductService::findDuplicateByName(company, name).value(); }

    QByteArray exported() { return ProductCsv::file(ProductCsv::read(company, "user")); }

    TestCompany company;
};

TEST_F(ProductCsvTest, WhatIsExportedComesBackTheSame) {
    // The name begins with =, so the file holds it with an apostrophe in front, which the import
    // has to take off again. The quotes, the comma and the line break test the quoting in both
    // directions.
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
    // With the product deleted its row is a new one, so each column has to be read back for the
    // second export to match the first.
    ProductService::deleteProduct(company, "1");
    import(file);
    EXPECT_EQ(exported(), file);
}

// A column that the file lacks leaves its value alone: from three columns only the price moves,
// from 50 to 60, while the stock, the switches and the notes stay.
TEST_F(ProductCsvTest, AnImportChangesOnlyWhatItsFileSpeaksOf) {
    Product tea{.id = "1",
                .name = "Tea",
                .description = "Assam",
                .price = 50,
                .stock = 40,
                .hsncode = "0902",
                .taxRate = 5,
                .type = "service",
                .defaultDiscount = 2,
                .purchasePrice = 30,
                .aliasName = "चाय",
                .quickCode = "T",
                .unit = "kg",
                .unlimitedStock = true,
                .priceIncludesTax = true,
                .lowStockLimit = 4};
    ProductService::insertProduct(company, tea);
    ProductService::upsertProductMetadata(company, {.productId = "1", .notes = "Shelf 3"});
    import("name,quick_code,price\nTea,T,60");
    tea.price = 60;
    EXPECT_EQ(named("Tea"), tea);
    EXPECT_EQ(ProductService::getProductMetadata(company, "1")->notes, "Shelf 3");

    // Nobody means 0 by an empty cell.
    import("name,price,tax_rate,stock,type,default_discount,purchase_price,unlimited_stock,"
           "price_includes_tax,low_stock_limit,unit\nTea,60,,,,,,,,,");
    // For a text such as the unit an empty cell does say something, and clears it. The empty
    // numbers, switches and type keep what was stored.
    tea.unit = "";
    EXPECT_EQ(named("Tea"), tea);
}

// Names that differ only in case count as one, so both products fit either row. Without codes to
// tell them apart, the first row goes to the first product and the second row to the second.
TEST_F(ProductCsvTest, ProductsOfOneNameMeetTheirRowsInOrder) {
    ProductService::insertProduct(company, {.id = "b", .name = "Dal", .price = 165, .stock = 146});
    ProductService::insertProduct(company, {.id = "a", .name = "DAL", .price = 240, .stock = 7});
    const QByteArray file = exported();
    import(file);
    EXPECT_EQ(exported(), file);

    import("name,price\nDal,wrong\nDal,250");
    // The row with the wrong price is skipped but still uses up its product. Otherwise the 250
    // would land on b instead of a.
    EXPECT_EQ(ProductService::getProductById(company, "b")->price, 165);
    EXPECT_EQ(ProductService::getProductById(company, "a")->price, 250);
}

// An empty unlimited_stock cell follows the type: a service never runs out, a product does. A
// filled cell goes before that, so Visit with its 0 is in none of the results.
TEST_F(ProductCsvTest, WhatHasNoStockNeverRunsOut) {
    const QByteArray file = "name,price,type,unlimited_stock\nTea,1,,\nRepair,1,Service,\nVisit,1,service,0";
    const auto unlimited = [&] {
        // Without this the rows would meet the products of the call before and keep their
        // switches, instead of getting those of new products.
        company->run("DELETE FROM products");
        import(file);
        QStringList names;
        for (const Product &product : ProductService::getAllProducts(company))
            if (product.unlimitedStock)
                names.append(product.name);
        return names;
    };
    EXPECT_EQ(unlimited(), QStringList("Repair"));
    // Where the company keeps no stock, a new product is unlimited as well, so Tea joins Repair.
    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {.stock = false});
    EXPECT_EQ(unlimited(), QStringList({"Tea", "Repair"}));

    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {});
    EXPECT_EQ(unlimited(), QStringList("Repair"));
    import("name,price,type\nTea,1,service");
    // The file has no unlimited_stock column, yet the switch moves: Tea was a limited product
    // until now, and the change of type carries it along.
    EXPECT_TRUE(named("Tea").unlimitedStock) << "it became a service";
    // In a service business an empty type means a service, which makes Tea unlimited by that rule.
    SettingsService::setSetting(company, SettingKey::businessType, BusinessType::service);
    EXPECT_EQ(unlimited(), QStringList({"Tea", "Repair"}));
    EXPECT_EQ(named("Tea").type, ProductType::service);
}

// Among products of one name the quick code or the HSN code of a row picks its product, whatever
// the order of the rows.
TEST_F(ProductCsvTest, ProductsOfOneNameAreToldApart) {
    for (const Product &product : {Product{.id = "a", .name = "Shirt", .price = 500, .quickCode = "SH1"},
                                   Product{.id = "b", .name = "Shirt", .price = 450, .quickCode = "SH2"},
                                   Product{.id = "c", .name = "Sari", .price = 900, .hsncode = "0071"},
                                   Product{.id = "d", .name = "Sari", .price = 700, .hsncode = "0072"}})
        ProductService::insertProduct(company, product);
    // The prices come in the order a, b, c, d, with new products after them.
    const auto prices = [this] {
        QList<double> all;
        for (const Product &product : ProductService::getAllProducts(company))
            all.append(product.price);
        return all;
    };
    import("name,price,hsn_code,quick_code\nSari,900,72,\nShirt,500,,SH2\nSari,950,71,\nShirt,550,,SH1");
    // 72 finds 0072 and 71 finds 0071, since a spreadsheet drops leading zeros. So d gets 900 and
    // c gets 950, although their rows stand the other way round.
    EXPECT_EQ(prices(), (QList<double>{550, 500, 950, 900}));
    import("name,price,quick_code\nShirt,550,SH2");
    // The only Shirt row goes to b by its code. By order alone it would have gone to a, leaving b
    // at 500.
    EXPECT_EQ(prices(), (QList<double>{550, 550, 950, 900}));
    import("name,price,quick_code\nShirt,800,SH3\nShirt,600,SH2\nShirt,500,sh1\nShirt,650,sh2");
    // No shirt has SH3, and the other rows claim both shirts by their codes, so this row becomes a
    // fifth product at 800. Case doesn't matter in a code, and of the two rows for b the later one
    // wins with 650.
    EXPECT_EQ(prices(), (QList<double>{500, 650, 950, 900, 800}));
}

// If a cell holds what a spreadsheet would show for the stored value, the stored value stays: 0713
// comes back as 713 and is still 0713. It doesn't work backwards in the notes, where 2000 replaced
// by 2E3 is a real edit.
TEST_F(ProductCsvTest, WhatASpreadsheetMakesOfACellIsNoEdit) {
    // The two numbers of 17 digits would be equal as doubles, so they must not be compared that
    // way. For a stored 2027-03-04 the cell 3/4/2027 is the same day with the month first, and
    // nothing changes. 3/5/2027 doesn't match it and is read with the day first, as 3 May.
    const struct {
        const char *header;
        const char *stored;
        const char *cell;
        const char *result;
    } cases[] = {{"hsn_code", "0713", "713", "0713"},
                 {"hsn_code", "713", "0713", "0713"},
                 {"hsn_code", "0713", "714", "714"},
                 {"hsn_code", "0713", "", ""},
                 {"notes", "+919800011122", "919800011122", "+919800011122"},
                 {"notes", "919800011122", "+919800011122", "+919800011122"},
                 {"notes", "2E3", "2000", "2E3"},
                 {"notes", "2000", "2E3", "2E3"},
                 {"notes", "1.50", "1.5", "1.50"},
                 {"notes", "1.5", "1.50", "1.50"},
                 {"notes", "1,50", "1,5", "1,50"},
                 {"notes", "50,000", "50000", "50,000"},
                 {"notes", "12345678901234567", "12345678901234568", "12345678901234568"},
                 {"notes", "2027-03-04", "3/4/2027", "2027-03-04"},
                 {"notes", "2027-03-04", "2027-03-04 10:30", "2027-03-04 10:30"},
                 {"notes", "3/4/2027", "2027-03-04", "2027-03-04"},
                 {"expiry_date", "2027-03-04", "3/4/2027", "2027-03-04"},
                 {"expiry_date", "2027-03-04", "04-03-2027", "2027-03-04"},
                 {"expiry_date", "2027-03-04", "3/5/2027", "2027-05-03"},
                 {"default_discount", "12.5", "125", "125.0"}};
    for (const auto &[header, stored, cell, result] : cases) {
        // The values are put in quotes below, or 1,50 would be split at its comma.
        const QByteArray start = QByteArray("name,price,") + header + "\nTea,1,";
        company->transaction([&] {
            // Each case gets a fresh Tea. The first import stores the value, and the second brings
            // the cell that came back from the spreadsheet.
            ProductService::deleteProduct(company, "1");
            ProductService::insertProduct(company, {.id = "1", .name = "Tea"});
            import(start + '"' + stored + '"');
            import(start + '"' + cell + '"');
        });
        EXPECT_EQ(CsvTable(exported(), ProductCsv::format()).cell(0, header), result)
            << stored << ' ' << cell;
    }
    ProductService::insertProduct(company, {.id = "2", .name = "007"});
    // Names get the same tolerance: 7 meets the stored 007 and makes no new product.
    EXPECT_EQ(check("name,price\n7,1").newCount, 0);
}

TEST_F(ProductCsvTest, ThreeDecimalsAreNoThousands) {
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .price = 3.333});
    // A price with three decimals gets a fourth, because 3.333 could also be read as 3333 where a
    // dot separates thousands.
    EXPECT_TRUE(exported().contains("\"3.3330\""));
    AppLocalizations::use(lookupAppLocalizations("es"));
    // In Spanish neither 3.334 nor 3,333 tells whether its mark is for decimals or thousands, so
    // the row is an error. The same goes for a stock of 1.000.
    for (const char *unclear : {"Tea,3.334", "Tea,\"3,333\"", "Tea,1,1.000"})
        EXPECT_EQ(check(QByteArray("name,price,stock\n") + unclear).errors.size(), 1) << unclear;
    // The same form passes when it repeats the stored price, since then there is nothing to guess.
    EXPECT_EQ(check("name,price\nTea,3.333").errors, QStringList());
    import("name,price\nTea,\"12,50\"");
    // This has to wait until after the import, which reads 12,50 as 12.5 only by the Spanish
    // rules; in English that cell is an error.
    AppLocalizations::use(lookupAppLocalizations("en"));
    EXPECT_EQ(named("Tea").price, 12.5);
}

// A refusal is thrown and stops the whole file, while a bad row is only listed in the errors of
// the plan.
TEST_F(ProductCsvTest, FilesThatDoNotFitAreRefused) {
    const std::pair<QByteArray, const char *> cases[] = {
        {"", "CSV file is empty."},
        {"qty,price", "CSV missing required column: \"name\""},
        {"name,qty", "CSV missing required column: \"price\""},
        {"\"name\";\"price\"\r\n\"Tea\";\"1,50\"", "The columns of this file are separated by semicolons."},
        {"name,price\nTea,1\n???? ?????,1", "The file is not a text in UTF-8."},
        {" Name ,PRICE,qty", "Unknown column \"qty\". Expected: name, hsn_code, description, price,"},
        {"name,price" + QByteArray("\na,1").repeated(501), "CSV has 501 rows. Maximum is 500."}};
    for (const auto &[file, reason] : cases)
        EXPECT_TRUE(refusalOf([&, file = file] { check(file); }).startsWith(reason)) << reason;
    // The header doesn't count, so exactly 500 rows still pass.
    EXPECT_EQ(check("name,price" + QByteArray("\na,1").repeated(500)).newCount, 500);
    EXPECT_EQ(check(ProductCsv::sampleFile()).newCount, 3);
    EXPECT_EQ(check("name,price\n?,1").newCount, 1);
    ProductService::insertProduct(company, {.id = "1", .name = "??"});
    // The name consists of question marks, but it is stored that way and so may come back.
    EXPECT_EQ(check(exported()).duplicates.size(), 1);
    ProductService::insertProduct(company, {.id = "2", .name = "Amul दूध"});
    ProductService::insertProduct(company, {.id = "3", .name = "🍕 Pizza"});
    ProductService::insertProduct(company, {.id = "4", .name = "Tea?", .quickCode = "T1"});
    // These marks fit no stored name: the first lacks the blank after Amul, the second keeps
    // letters that the stored name doesn't have, and three marks are too many for one emoji. So
    // they are ordinary new names.
    EXPECT_EQ(check("name,price\nAmul???,1\nAmul mil?,1\n??? Pizza,1").newCount, 3);
    EXPECT_EQ(check("name,price,quick_code\nTea?,1,T1\nTea?,2,T2").newCount, 1);
    // These are stored names saved by a program that lacks their letters. The Hindi word has three
    // characters and leaves three marks; the emoji leaves two or one, depending on whether UTF-16
    // units or whole characters are counted.
    for (const QByteArray lost : {"Amul ???", "?? Pizza", "? Pizza"})
        EXPECT_THROW(check("name,price\n" + lost + ",1"), Refusal) << lost.constData();
}

TEST_F(ProductCsvTest, WhateverIsStoredComesBackTheSame) {
    // The rows are inserted by SQL, past the services, with values that an import would not take
    // as edits, such as a price of -5 or a tax rate of 150. One name already begins with an
    // apostrophe and =, and must not be confused with one that the export has guarded.
    for (const char *values : {"'a', 'Tea ', -5.0, -3, 150, 'Service', -2.5, 1e15, 't', 5, '2025-01-02', -4",
                               "'b', '''=tea', 0.1, 12.5, 5.5, NULL, NULL, -1, 'a b', NULL, NULL, NULL",
                               "'c', 'TEA', 9e999, 5000000000, -1, ' goods', 'free', 2, 'T', 0, 'never', 0"})
        company->run(QString("INSERT INTO products(id, name, price, stock, tax_rate, type, "
                             "default_discount, purchase_price, quick_code, unlimited_stock, "
                             "last_purchase_date, low_stock_limit) VALUES(%1)")
                         .arg(values));
    company->run("INSERT INTO product_metadata(product_id, expiry_date, manufacture_date, sku_code, notes) "
                 "VALUES('a', '2026/11/18', 'last spring', '8.90126E+12', ' x' || char(13, 10))");
    // Two exports would not show a change in last_purchase_date, which has no column in the file,
    // so the tables themselves are compared.
    const auto stored = [this] {
        return storedRows(company, "products") + storedRows(company, "product_metadata");
    };
    const QStringList before = stored();
    const ImportPlan plan = check(exported());
    EXPECT_EQ(plan.errors, QStringList());
    EXPECT_EQ(plan.newCount, 0);
    // All three products are duplicates and are overwritten, each with its own values.
    plan.write(company, {true, true, true});
    EXPECT_EQ(stored(), before);
}

TEST_F(ProductCsvTest, AFilledCellIsWhatItSaysOrItsRowIsSkipped) {
    // The null pointer stands for a skipped row. It is compared as a pointer, so an empty text
    // remains an ordinary expected value.
    constexpr const char *skipped = nullptr;
    // Another way of writing the same value is accepted: 12% is 12 and 18.00 is 18, but 18.5 is no
    // whole rate. The digits missing from 8.90126E+12 can't be recovered, so a code in that form
    // is an error. Dates are read with the day first, which leaves 11/18/2026 without a month. A
    // quick code with a blank costs only the code, not the row.
    const struct {
        const char *header;
        const char *cell;
        const char *stored;
    } cases[] = {{"price", "1,250.00", "1250.0"},
                 {"price", "0", "0.0"},
                 {"price", "-5", skipped},
                 {"price", "8901234567890", skipped},
                 {"price", "12,50", skipped},
                 {"price", "", skipped},
                 {"price", "nan", skipped},
                 {"tax_rate", "12%", "12"},
                 {"tax_rate", "18.00", "18"},
                 {"tax_rate", "", "0"},
                 {"tax_rate", "18.5", skipped},
                 {"tax_rate", "150", skipped},
                 {"stock", "40.00", "40"},
                 {"stock", "1,200", "1200"},
                 {"stock", "-3", skipped},
                 {"stock", "3000000000", skipped},
                 {"type", "Service", "service"},
                 {"type", "", "product"},
                 {"type", "goods", skipped},
                 {"default_discount", "5%", skipped},
                 {"purchase_price", "1,250.00", "1250.0"},
                 {"purchase_price", "n/a", skipped},
                 {"unlimited_stock", "TRUE", "true"},
                 {"unlimited_stock", "1.00", "true"},
                 {"unlimited_stock", "0", "false"},
                 {"unlimited_stock", "perhaps", skipped},
                 {"low_stock_limit", "5.0", "5"},
                 {"low_stock_limit", "", "7"},
                 {"low_stock_limit", "few", skipped},
                 {"quick_code", "a b", ""},
                 {"sku_code", "8.90126E+12", skipped},
                 {"alias_name", "8.90126E+12", skipped},
                 {"expiry_date", "2026/11/8", "2026-11-08"},
                 {"expiry_date", "08-11-2026", "2026-11-08"},
                 {"expiry_date", "8.11.2026", "2026-11-08"},
                 {"expiry_date", "2026-11-08 00:00:00", "2026-11-08"},
                 {"expiry_date", "11/18/2026", skipped},
                 {"expiry_date", "18/11/26", skipped},
                 {"manufacture_date", "soon", skipped}};
    for (const auto &[header, cell, stored] : cases) {
        company->transaction([this] {
            ProductService::deleteProduct(company, "1");
            // An empty low_stock_limit cell has to leave this 7 in place.
            ProductService::insertProduct(company, {.id = "1", .name = "Tea", .lowStockLimit = 7});
        });
        // When the case is about the price, this header names it twice. The first of the two
        // counts, or each accepted price would come out as 1.
        const ImportPlan plan =
            check(QByteArray("name,") + header + ",price\r\n\"Tea\",\"" + cell + "\",1\r\n");
        const std::string what = header + std::string(" \"") + cell + '"';
        if (stored == skipped) {
            EXPECT_TRUE(plan.duplicates.isEmpty()) << what;
            // The header is row 1, as in a spreadsheet, so the first product stands in row 2.
            EXPECT_TRUE(plan.errors.join('|').startsWith("Row 2: ")) << what;
            EXPECT_TRUE(plan.errors.join('|').contains(what.c_str())) << what;
            continue;
        }
        EXPECT_EQ(plan.errors, QStringList()) << what;
        company->transaction([&] { plan.write(company, {true}); });
        EXPECT_EQ(CsvTable(exported(), ProductCsv::format()).cell(0, header), stored) << what;
    }
}

// A stock of -3 is accepted only because it repeats the stored one. Once the stock has moved,
// writing it would be an edit to a negative number, so the plan refuses.
TEST_F(ProductCsvTest, ACellThatRepeatedWhatWasStoredMustDoSoStill) {
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .stock = -3});
    const ImportPlan plan = check(exported());
    ProductService::updateProductStock(company, "1", 20);
    EXPECT_EQ(refusalOf([&] { plan.write(company, {true}); }), "\"Tea\" has been changed in the meantime.");
}

TEST_F(ProductCsvTest, BadRowsAreSkippedAndShortOnesRead) {
    // Row 2 has only a blank for a name. Row 4 has empty cells beyond the header, which do no
    // harm, and row 5 ends before its tax rate.
    const QByteArray file = "price,name,tax_rate\r\n1, \r\nx,a\r\n0,b,5, ,\r\n2.50,short";
    EXPECT_EQ(check(file).errors,
              (QStringList{"Row 2: missing name — skipped", "Row 3: invalid price \"x\" — skipped"}));
    import(file);
    EXPECT_EQ(named("b").taxRate, 5);
    EXPECT_EQ(named("short").price, 2.5);
}

TEST_F(ProductCsvTest, ACommaWithoutQuotesMakesNoOtherPrice) {
    // The row has one cell more than the header. Taking the 1 as the price would sell the tea at
    // the wrong one, so the pieces are joined again and reported as 1,200.
    EXPECT_EQ(check("name,price\nTea,1,200\nRice,5").errors,
              QStringList("Row 2: invalid price \"1,200\" — skipped"));
    // Columns that were emptied in a spreadsheet.
    const ImportPlan plan = check("name,price,,\nTea,1,,\nRice,5,,7");
    // The surplus cells of Tea are empty and are ignored, but the 7 of Rice could be part of its
    // price.
    EXPECT_EQ(plan.newCount, 1);
    EXPECT_EQ(plan.errors, QStringList("Row 3: invalid price \"5,,7\" — skipped"));
}

TEST_F(ProductCsvTest, ACodeBelongsToWhoHadItFirst) {
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .quickCode = "t", .lowStockLimit = 4});
    ProductService::insertProduct(company, {.id = "2", .name = "Rice", .quickCode = "R"});
    import("name,price,quick_code\nTEA,1,r\nfirst,1,ab-1\nsecond,1,AB-1\nthird,1,T\nfourth,1,a b");
    // The new code r belongs to Rice, whatever its case, so Tea keeps its t and still takes the
    // new spelling and price.
    EXPECT_EQ(named("tea"),
              (Product{.id = "1", .name = "TEA", .price = 1, .quickCode = "t", .lowStockLimit = 4}));
    // Codes are stored in capitals. The next row asks for the same one in the same file and comes
    // too late.
    EXPECT_EQ(named("first").quickCode, "AB-1");
    // These rows lose only their code: it was taken by first, it belongs to Tea, or it contains a
    // blank.
    for (const char *name : {"second", "third", "fourth"})
        EXPECT_EQ(named(name).quickCode, std::nullopt) << name;
}

TEST_F(ProductCsvTest, ACodeThatWasTakenSinceThePreviewIsLost) {
    const ImportPlan plan = check("name,price,quick_code\nNew,1,zz");
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .quickCode = "ZZ"});
    // The clash shows only now. The product is stored without its code, whereas a clash of names
    // stops the import.
    plan.write(company, {});
    EXPECT_EQ(named("New").quickCode, std::nullopt);
}

TEST_F(ProductCsvTest, ANameThatWasStoredSinceThePreviewStopsTheImport) {
    const ImportPlan plan = check("name,price\nRice,1\nTea,1");
    // Neither the capitals nor the blank at the end keep this from being the same name as Tea.
    ProductService::insertProduct(company, {.id = "1", .name = "TEA "});
    EXPECT_TRUE(refusalOf([&] { plan.write(company, {}); }).startsWith("\"Tea\" matches"));
    // Rice comes before Tea in the file and must not stay behind: the import stores everything or
    // nothing.
    EXPECT_EQ(ProductService::getAllProducts(company).size(), 1);
}

// The company's format settles the order of day and month: 5/1/2030 is 1 May with the month first
// and 5 January with the day first. The format that begins with the year doesn't settle it for
// 6/1/2030, so that row is an error.
TEST_F(ProductCsvTest, DatesMayStandInTheCompanysOrder) {
    const struct {
        DateFormatOption format;
        const char *cell;
        const char *stored;
    } cases[] = {{DateFormatOption::mmddyyyy, "5/1/2030", "2030-05-01"},
                 {DateFormatOption::ddMmmyyyy, "15 Jan 2030", "2030-01-15"},
                 {DateFormatOption::ddMmmyyyy, "15-Jan-2030", "2030-01-15"},
                 {DateFormatOption::ddMmmyyyy, "5/1/2030", "2030-01-05"},
                 {DateFormatOption::yyyymmdd, "2030.1.5", "2030-01-05"},
                 {DateFormatOption::yyyymmdd, "6/1/2030", nullptr}};
    for (const auto &[format, cell, stored] : cases) {
        SettingsService::setSetting(company, SettingKey::dateFormat, format);
        const ImportPlan plan = check(QByteArray("name,price,expiry_date\nTea,1,") + cell);
        EXPECT_EQ(plan.errors.isEmpty(), stored != nullptr) << cell;
        if (!stored)
            continue;
        // The first case creates Tea and the later ones meet it as a duplicate, so the number of
        // answers differs.
        plan.write(company, QList<bool>(plan.duplicates.size(), true));
        EXPECT_EQ(ProductService::getProductMetadata(company, named("Tea").id)->expiryDate, stored);
    }
}

// A double could hold 300 nines, so the price needs a limit of its own. The message quotes only
// the first 40 digits.
TEST_F(ProductCsvTest, NoPriceIsEndless) {
    EXPECT_EQ(check("name,price\na," + QByteArray(300, '9')).errors,
              QStringList{"Row 2: invalid price \"" + QString(40, '9') + "…\" — skipped"});
}

TEST_F(ProductCsvTest, ALongCellPassesOnlyWhenItRepeatsWhatIsStored) {
    const QByteArray longest(10000, 'x');
    const QByteArray file = "name,price,notes\nTea,1," + longest;
    EXPECT_EQ(check(file).newCount, 1);
    EXPECT_EQ(check(file + 'x').errors, QStringList{"Row 2: notes has more than 10000 characters — skipped"});
    ProductService::insertProduct(company, {.id = "1", .name = "Tea"});
    // The same long text is now the stored one, and repeating it is no edit. Without this
    // exception an exported file could not be imported again.
    ProductService::upsertProductMetadata(company, {.productId = "1", .notes = longest + 'x'});
    EXPECT_EQ(check(file + 'x').errors, QStringList());
}

TEST_F(ProductCsvTest, ASkippedRowLeavesNothingOfItself) {
    ProductService::insertProduct(company, {.id = "1", .name = "Éclair"});
    const ImportPlan plan = check("name,price,batch_number\nÉCLAIR,1,A\nÉclair,2,B\néclair,3,C");
    EXPECT_EQ(plan.newCount, 1);
    // The second duplicate is declined, so neither its price nor its batch number may reach the
    // product. The first one matches although its É is a capital.
    plan.write(company, {true, false});
    EXPECT_EQ(ProductService::getProductById(company, "1")->price, 1);
    EXPECT_EQ(ProductService::getProductMetadata(company, "1")->batchNumber, "A");
}

TEST_F(ProductCsvTest, AnOrdinaryUserKeepsToTheSwitches) {
    // This is the id that check() and exported() pass on, so from here on they act for an ordinary
    // user.
    UserService::insertUser(company, {.id = "user", .username = "ravi", .userType = "user"});
    ProductService::insertProduct(company, {.id = "1", .name = "Tea", .purchasePrice = 77});
    const QByteArray file = "name,price,purchase_price\nTea,1,5\nRice,1,5";
    // The plan is made before the switch is set, so write() has to look at the settings again.
    const ImportPlan plan = check(file);
    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {.purchasePriceAdminOnly = true});
    const QByteArray withoutCosts = exported();
    EXPECT_FALSE(withoutCosts.contains("77"));
    plan.write(company, {true});
    // The 5 in the file is ignored for both products: Tea keeps its cost and the new Rice gets
    // none.
    EXPECT_EQ(named("Tea").purchasePrice, 77);
    EXPECT_EQ(named("Rice").purchasePrice, 0);
    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {});
    import(withoutCosts);
    // An export without costs must not erase them when it is imported later, even with the switch
    // off again.
    EXPECT_EQ(named("Tea").purchasePrice, 77);

    SettingsService::setSetting(company, SettingKey::productColumnsConfig, {.stockEditAdminOnly = true});
    // Without the right to edit stock the user can't import at all, although this file has no
    // stock column. The older plan is refused too.
    EXPECT_THROW(check(file), Refusal);
    EXPECT_THROW(plan.write(company, {true}), Refusal);
}

} // namespace
