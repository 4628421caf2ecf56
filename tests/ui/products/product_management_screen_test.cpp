/*
 * Drives the product list and its forms through the buttons, menus and keys of the page, against a
 * company database seeded with three products. The fixture's constructor writes the records;
 * open() then stores the user type and the column settings before it builds the screen, because
 * the screen works from both. Tests compare either the rows listed or the product read back from
 * the database. The screen and table pointers are null until open() has run, so it comes first in
 * each test.
 */
#include "core/company/settings_service.h"
#include "support/company_page.h"
#include "support/stored_records.h"
#include "ui/dialogs/products/product_form.h"
#include "ui/products/product_management_screen.h"
#include "ui/session/session.h"

namespace {

class ProductListTest : public CompanyPage {
protected:
    ProductListTest() {
        inDatabase([](Database &db) {
            SettingsService::setSetting(db, SettingKey::defaultTaxRate, 13);
            insertProducts(db, {{.id = "oil",
                                 .name = "Oil",
                                 .price = 100,
                                 .stock = 7,
                                 .purchasePrice = 77,
                                 .quickCode = "O1"},
                                {.id = "repair", .name = "Repair", .type = "service", .unlimitedStock = true},
                                {.id = "tea", .name = "Tea", .price = 50, .stock = 0}});
            // The date lies in the past, which makes tea the one product counted by the Expired
            // tab.
            ProductService::upsertProductMetadata(db, {.productId = "tea", .expiryDate = "2020-01-31"});
        });
    }

    // The user type goes into the stored users as well as into the session and the screen, so that
    // a test starts with all three in agreement and can change the stored one later.
    void open(const QString &userType = "admin", const ProductColumnsConfig &columns = {}) {
        inDatabase([=](Database &db) {
            db.run("UPDATE users SET user_type = ?", userType);
            SettingsService::setSetting(db, SettingKey::productColumnsConfig, columns);
        });
        const User user{.id = "user-001", .userType = userType};
        Session::instance().setUser(user);
        // The callback looks up the member when it runs, not when it is made, so it must not run
        // before show() has returned and screen is assigned.
        screen = show(new ProductManagementScreen(user, [this] { screen->hide(); }));
        // The cast is unchecked: the first TableView found under the screen has to be the product
        // table.
        table = static_cast<Table<DetailedProduct> *>(screen->findChild<TableView *>());
    }

    // Joins the names in row order, so one comparison covers both the filter and the sorting.
    QString listed() {
        QStringList names;
        for (const DetailedProduct &row : table->rows())
            names.append(row.product.name);
        return names.join(' ');
    }

    Product oil() {
        return inDatabase([](Database &db) { return ProductService::getProductById(db, "oil").value(); });
    }

    ProductManagementScreen *screen = nullptr;
    Table<DetailedProduct> *table = nullptr;
};

TEST_F(ProductListTest, TabsAndTheFilterAreOneChoice) {
    open();
    press("Services (1)");
    fromMenu("Filter", "All stock levels");
    EXPECT_EQ(listed(), "Repair");
    // Low stock replaces the Services tab instead of narrowing it: Oil is no service, yet it is
    // listed. Going back to all stock levels then gives all three products, not the services
    // again.
    fromMenu("Filter", "Low stock");
    EXPECT_EQ(listed(), "Oil");
    fromMenu("Filter", "All stock levels");
    fromMenu("Sort", "Price High-Low");
    EXPECT_EQ(listed(), "Oil Tea Repair");

    press("Expired (1)");
    EXPECT_EQ(listed(), "Tea");
    press("Customize Product Columns");
    inDatabase([](Database &db) {
        SettingsService::setSetting(db, SettingKey::productColumnsConfig, {.metaExpiryDate = false});
    });
    // Showing the screen again makes it take up the changed columns. Without the expiry column the
    // Expired tab goes, and its filter with it, while the price order stays: by name, Repair would
    // come before Tea.
    screen->show();
    finish();
    EXPECT_FALSE(findButton(page, "Expired (1)"));
    EXPECT_EQ(listed(), "Oil Tea Repair");
}

TEST_F(ProductListTest, AnOrdinaryUserNeitherSeesNorLosesWhatIsForAdministrators) {
    open("user", {.purchasePriceAdminOnly = true, .stockEditAdminOnly = true});
    EXPECT_FALSE(table->rowText(0).contains("77"));
    // The entry is not offered, so fromMenu() throws with the menu still open; the next line
    // closes it before the test goes on.
    EXPECT_THROW(fromMenu("Show Columns", "Purchase Price"), std::runtime_error);
    Overlay::top(&page)->close();
    EXPECT_EQ(table->allActions(0).size(), 2);
    Product expected = oil();

    act("View");
    EXPECT_TRUE(field("Price")->isReadOnly());
    press("Edit");
    EXPECT_FALSE(field("Purchase Price"));
    EXPECT_TRUE(field("Stock")->isReadOnly());
    EXPECT_FALSE(findButton(page, "Delete Product"));
    // Below the purchase price, which no question may give away.
    type("Price", "60");
    // Return in this field must not store anything; only the button below does.
    key(Qt::Key_Return);
    EXPECT_EQ(oil(), expected);
    press("Save Changes");
    expected.price = 60;
    // The whole record is compared, so a purchase price or stock lost because its field was hidden
    // or read-only would show here.
    EXPECT_EQ(oil(), expected);
    EXPECT_FALSE(Overlay::top(&page));
    EXPECT_TRUE(table->rowText(0).contains("60.00"));
}

TEST_F(ProductListTest, ThePanelStaysForTheNextProductWhenAsked) {
    open("admin", {.purchasePrice = false});
    press("New Product");
    // Ticked once, before the loop: the second round finds the form open again with an empty name
    // and the default tax of 13, so the tick has to outlast a save.
    press("Add another after saving");
    for (const char *name : {"Jam", "Salt"}) {
        EXPECT_EQ(field("Name")->text(), "");
        EXPECT_EQ(field("Tax (%)")->text(), "13");
        type("Name", name);
        type("Sale Price", "5");
        press("Save Product");
    }
    press("Cancel");
    EXPECT_EQ(listed(), "Jam Oil Repair Salt Tea");
    EXPECT_TRUE(findButton(page, "All (5)"));
}

TEST_F(ProductListTest, EnterSavesFromTheTickBoxBelowTheFields) {
    open("admin", {.purchasePrice = false});
    press("New Product");
    type("Name", "Jam");
    type("Sale Price", "5");
    // Tabs until the box has the focus, so the loop ends only if the box can be reached by
    // keyboard.
    while (page.focusWidget() != button("Add another after saving"))
        key(Qt::Key_Tab);
    key(Qt::Key_Space);
    key(Qt::Key_Return);
    EXPECT_EQ(listed(), "Jam Oil Repair Tea");
    EXPECT_EQ(page.focusWidget(), field("Name"));
    EXPECT_EQ(field("Name")->text(), "");
}

TEST_F(ProductListTest, APressBesideClosesAFormOnlyWhileNothingIsEntered) {
    open();
    // Six rounds: the form for a new product and the one for editing, each with nothing entered,
    // with text, and with only a box ticked. The field's name also tells which form to open.
    for (const char *name : {"Name", "Product Name"})
        for (const QString entered : {"", "Jam", "Price includes tax"}) {
            if (name == QString("Name"))
                press("New Product");
            else
                act("Edit");
            if (entered == "Jam")
                type(name, entered);
            else if (!entered.isEmpty())
                press(entered);
            ASSERT_TRUE(Overlay::top(&page));
            // The corner of the overlay lies beside the form.
            UserInput::click(Overlay::top(&page), QPoint(1, 1));
            finish();
            EXPECT_EQ(Overlay::top(&page) != nullptr, !entered.isEmpty()) << name;
            // A form that stayed open is cancelled, so that the next round starts from the list.
            if (!entered.isEmpty())
                press("Cancel");
        }
}

TEST_F(ProductListTest, ASaveThatFailsIsToldAlsoWhenItsDialogIsGone) {
    open();
    act("Edit");
    type("Product Name", "Olive oil");
    inDatabase([](Database &db) {
        db.execute("CREATE TRIGGER full BEFORE UPDATE ON products BEGIN SELECT RAISE(ABORT, 'full'); END");
    });
    const auto *form = page.findChild<ProductForm *>();
    // Connected after the typing, so only a change signalled from here on removes the dialog. The
    // error raised by the trigger then has to be told without it.
    QObject::connect(form, &ProductForm::changed, form, [this] { Overlay::top(&page)->deleteLater(); });
    press("Save Changes");
    EXPECT_TRUE(messages().value(0).contains("full"));
}

TEST_F(ProductListTest, DeletesOnlyForWhoStillIsAnAdministrator) {
    open();
    act("Edit", 2);
    press("Delete Product");
    press("Delete");
    EXPECT_EQ(listed(), "Oil Repair");
    EXPECT_TRUE(findButton(page, "All (2)"));

    // Only the stored type changes; the session still holds an administrator. Both products must
    // survive, so the deletion has to go by the database.
    inDatabase([](Database &db) { db.run("UPDATE users SET user_type = 'user'"); });
    fromMenu("More", "Delete All Products");
    press("Delete All");
    EXPECT_EQ(inDatabase(ProductService::getTotalProductCount), 2);
}

} // namespace
