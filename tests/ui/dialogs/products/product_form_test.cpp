/*
 * Drives the new-product form, and the photo editor of a stored product, through the widgets a
 * user touches, and checks both the product handed back and the rows in the database. The fixture
 * signs in an administrator and stores one product, so two stored products mean one save. A test
 * opens the dialog, types by field name and presses buttons by label. It then reads created, which
 * the dialog's callback fills, or stored(), which asks the database. Tests that depend on a
 * setting write it before open().
 */
#include "core/company/settings_service.h"
#include "core/products/product_photo_service.h"
#include "core/products/product_service.h"
#include "support/company_page.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/dialogs/products/product_photo_editor.h"
#include "ui/session/session.h"

#include <QTemporaryDir>

namespace {

class NewProductTest : public CompanyPage {
protected:
    NewProductTest() {
        // The session outlives a test, so the user is set anew here; the test that signs in a
        // plain user would otherwise affect the ones after it.
        Session::instance().setUser({.id = "1", .username = "asha", .userType = "admin"});
        inDatabase([](Database &db) {
            // The name and code here are what the first test collides with.
            ProductService::insertProduct(db, {.id = "old", .name = "Rice", .quickCode = "R5"});
        });
    }

    void open(const ProductFormOptions &options = {}) {
        showNewProductDialog(&page, options, [this](const Product &product) { created.append(product); });
        settle();
    }

    QList<Product> stored() { return inDatabase(ProductService::getAllProducts); }

    QString pictureFile(QColor color) {
        QImage picture(500, 300, QImage::Format_RGB32);
        picture.fill(color);
        // QColor::name() gives "#ff0000" for red; without its first character the file is
        // ff0000.png, so each colour gets a file of its own.
        const QString path = folder.filePath(color.name().mid(1) + ".png");
        EXPECT_TRUE(picture.save(path));
        return path;
    }

    QTemporaryDir folder;
    PlatformStandIn platform;
    // One entry for each product the dialog reports, over all dialogs a test opens.
    QList<Product> created;
};

TEST_F(NewProductTest, EachQuestionComesInItsTurn) {
    // Differs from the stored "Rice" only in case and spaces, which still has to count as the same
    // name.
    open({.initialName = " rice "});
    type("Quick code", "r5");
    press("Save Product");
    // The code is taken as well, but the missing sale price comes first.
    EXPECT_EQ(QApplication::focusWidget(), field("Sale Price"));

    // Three decimals, one more than a price may have.
    type("Sale Price", "100.009");
    type("Purchase Price", "120");
    press("Save Product");
    EXPECT_EQ(field("Sale Price")->accessibleDescription(), "Use at most 2 decimals.");
    type("Sale Price", "100.00");
    press("Save Product");
    EXPECT_EQ(field("Quick code")->accessibleDescription(), "This code is already used by another item.");

    press("Suggest a code");
    EXPECT_EQ(field("Quick code")->text(), "R");
    press("Save Product");
    // Two questions follow a valid form here: the name exists already, and the sale price of 100
    // is below the purchase price of 120. Cancelling the second stores nothing, and the next save
    // asks both again.
    press("Create anyway");
    press("Cancel");
    EXPECT_TRUE(created.isEmpty());
    press("Save Product");
    press("Create anyway");
    press("Save Anyway");
    ASSERT_EQ(created.size(), 1);
    EXPECT_EQ(created[0].price, 100);
    EXPECT_EQ(stored().last(), created[0]);
    EXPECT_FALSE(Overlay::top(&page));
}

TEST_F(NewProductTest, EnterSavesOnceFromNameAndPrice) {
    open();
    type("Name", "Tea");
    type("Sale Price", "5");
    type("Purchase Price", "4");
    UserInput::press(page, Qt::Key_Return);
    // Enter in the purchase price moves to the next field and must not save.
    EXPECT_EQ(QApplication::focusWidget(), field("Default Discount"));
    settle();
    EXPECT_TRUE(created.isEmpty());
    field("Sale Price")->setFocus();
    // Nothing settles between the two presses, so the second comes before the first save has been
    // answered. The stored products must be "old" and one Tea.
    QTest::keyClick(field("Sale Price"), Qt::Key_Return);
    QTest::keyClick(field("Sale Price"), Qt::Key_Return);
    settle();
    EXPECT_EQ(stored().size(), 2);
}

TEST_F(NewProductTest, WhatIsForAdministratorsStaysWithThem) {
    inDatabase([](Database &db) {
        SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                    {.purchasePriceAdminOnly = true, .stockEditAdminOnly = true});
    });
    // Without a userType this user is no administrator.
    Session::instance().setUser({.id = "2", .username = "ravi"});
    open();
    EXPECT_FALSE(field("Purchase Price"));
    EXPECT_TRUE(field("Stock")->isReadOnly());
    type("Name", "Tea");
    type("Sale Price", "5");
    press("Save Product");
    // The hidden purchase price must not block the save, as the user has no way to fill it in.
    EXPECT_EQ(created.size(), 1);
}

TEST_F(NewProductTest, AServiceNeedsNoPurchasePriceAndHasNoStock) {
    for (const BusinessType business : {BusinessType::both, BusinessType::service}) {
        inDatabase(
            [=](Database &db) { SettingsService::setSetting(db, SettingKey::businessType, business); });
        // The count makes the names differ ("Repair 0", "Repair 1"), so no question about a
        // duplicate name gets in the way.
        open({.initialName = QString("Repair %1").arg(created.size())});
        // Only a shop that sells both has to choose; in a shop for services the form must start
        // with that type.
        if (business == BusinessType::both)
            press("Service");
        type("Sale Price", "5");
        press("Save Product");
        ASSERT_EQ(created.size(), business == BusinessType::both ? 1 : 2);
        EXPECT_EQ(created.last().type, "service");
        EXPECT_TRUE(created.last().unlimitedStock);
    }
}

TEST_F(NewProductTest, IsTaxedAsTheShopTaxes) {
    const struct {
        double usual;
        bool isShown;
        // The rate holds even when its field is hidden, and 0 is a rate, not a missing one. A
        // usual rate of 12.5 isn't taken over as it stands: the product gets 18.
        int rate;
    } cases[] = {{13, true, 13}, {13, false, 13}, {0, true, 0}, {12.5, true, 18}};
    for (const auto &[usual, isShown, rate] : cases) {
        inDatabase([=](Database &db) {
            SettingsService::setSetting(db, SettingKey::defaultTaxRate, usual);
            SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                        {.taxRate = isShown, .purchasePrice = false});
        });
        open({.initialName = QString("Tea %1").arg(created.size())});
        type("Sale Price", "100");
        press("Save Product");
        EXPECT_EQ(stored().last().taxRate, rate) << usual;
        EXPECT_EQ(created.last().taxRate, rate) << usual;
    }
}

TEST_F(NewProductTest, UnreadableSettingsAreNoReasonToGuess) {
    // Writes raw text past the typed setSetting(), which is how a value that can't be parsed gets
    // in.
    const auto store = [this](const QString &text) {
        inDatabase([text](Database &db) {
            SettingsService::storeText(db, SettingKey::productColumnsConfig.key, text);
        });
    };
    store("damaged");
    open();
    // Until the settings are read there are no fields and nothing can be saved; Retry reads them
    // again in the same dialog.
    EXPECT_FALSE(field("Name"));
    EXPECT_FALSE(findButton(page, "Save Product")->isEnabled());
    store(R"({"purchasePrice": false})");
    press("Retry");
    EXPECT_TRUE(field("Name"));
    EXPECT_FALSE(field("Purchase Price"));
    EXPECT_TRUE(findButton(page, "Save Product")->isEnabled());
}

TEST_F(NewProductTest, TheNextServiceHasNoStockEither) {
    ProductForm form({});
    form.show();
    settle();
    form.setItemType("service");
    // The item type survives the reset, so the unlimited stock that belongs to a service has to
    // survive with it.
    form.reset();
    EXPECT_TRUE(findButton(form, "Unlimited stock")->isChecked());
}

TEST_F(NewProductTest, NothingIsStoredOfAHalf) {
    platform.choices = {{FileChoice::Result::Chosen, pictureFile(Qt::red)}};
    inDatabase([](Database &db) {
        // RAISE(ABORT) undoes only the failing insert. The product disappears as well only if it
        // is written in the same transaction as its photo.
        db.execute(
            "CREATE TRIGGER full BEFORE INSERT ON product_photos BEGIN SELECT RAISE(ABORT, 'full'); END");
    });

    open();
    press("Add photo");
    type("Name", "Tea");
    type("Sale Price", "5");
    type("Purchase Price", "4");
    press("Save Product");
    // Only "old" is left, and the form keeps its input for another try.
    EXPECT_EQ(stored().size(), 1);
    EXPECT_EQ(field("Name")->text(), "Tea");

    inDatabase([](Database &db) { db.execute("DROP TRIGGER full"); });
    press("Save Product");
    ASSERT_EQ(created.size(), 1);
    inDatabase([id = created[0].id](Database &db) { EXPECT_TRUE(ProductPhotoService::get(db, id)); });
}

TEST_F(NewProductTest, ThePhotoOfAStoredProductChangesAtOnceAndEverywhere) {
    ProductThumbs thumbs(&page, 32);
    const auto colorOfThumb = [&]() -> std::optional<QColor> {
        // The first call asks for the picture, which is loaded in the background; the second one,
        // after settle(), reads the result.
        thumbs.thumb("old");
        settle();
        const std::optional<Mark> thumb = thumbs.thumb("old");
        if (!thumb)
            return std::nullopt;
        QImage drawn(32, 32, QImage::Format_RGB32);
        QPainter painter(&drawn);
        thumb->paint(painter, drawn.rect(), false);
        return drawn.pixelColor(16, 16);
    };
    EXPECT_EQ(colorOfThumb(), std::nullopt);

    ProductPhotoEditor editor("old");
    editor.resize(600, 600);
    editor.show();
    settle();
    // Handed out in order: red for the first file question, blue for the second.
    platform.choices = {{FileChoice::Result::Chosen, pictureFile(Qt::red)},
                        {FileChoice::Result::Chosen, pictureFile(Qt::blue)}};
    UserInput::click(findButton(editor, "Add photo"));
    settle();
    // A missing thumb counts as black and fails. The same thumbs object is asked throughout, so
    // each change must reach pictures it already holds.
    EXPECT_GT(colorOfThumb().value_or(Qt::black).red(), 200);
    UserInput::click(findButton(editor, "Change photo"));
    settle();
    EXPECT_GT(colorOfThumb().value_or(Qt::black).blue(), 200);
    UserInput::click(findButton(editor, "Remove"));
    settle();
    EXPECT_EQ(colorOfThumb(), std::nullopt);
}

} // namespace
