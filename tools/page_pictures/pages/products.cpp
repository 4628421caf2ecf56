/*
 * Builds the pictures of the product catalogue in the main window, for the owner and for a clerk
 * with fewer rights. `catalogue` runs one prepare function, opens the window for the given user
 * and adds a step, such as pressing a button or opening a row. `mixed` supplies the products, and
 * `tenColumns` and `locked` call it first and then change settings. Rows and settings are both
 * written before the window exists, so that it starts with them.
 */
#include "core/company/settings_service.h"
#include "core/products/product_photo_service.h"
#include "steps.h"
#include "support/stored_records.h"
#include "ui/products/product_management_screen.h"

#include <QBuffer>

namespace {

// Draws a coloured disc with a margin of 20 on each side and returns it as PNG bytes, without a
// file on disk.
QByteArray photoIn(const QColor &color) {
    QImage photo(120, 120, QImage::Format_RGB32);
    photo.fill(QColor(214, 203, 180));
    QPainter painter(&photo);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawEllipse(20, 20, 80, 80);
    // The painter has to let go of the image before it is encoded.
    painter.end();
    QBuffer file;
    photo.save(&file, "PNG");
    return file.data();
}

void nothing(Database &) {}

// Stores 23 products. The first five cover the unusual cases: a name in another script, a service
// with unlimited stock, a very long name, no stock at all, and a price and stock with many digits.
// They also leave different fields unset, so that blanks show in the columns.
void mixed(Database &db) {
    QList<Product> products{
        {.id = "apple",
         .name = "Apple, red, 500 g",
         .description = "From the hills",
         .price = 120,
         .stock = 48,
         .hsncode = "08081000",
         .purchasePrice = 84.5,
         .aliasName = "सेब",
         .quickCode = "AP5",
         .unit = "pack"},
        {.id = "alteration",
         .name = "Alteration",
         .price = 150,
         .hsncode = "998822",
         .taxRate = 18,
         .type = "service",
         .unlimitedStock = true},
        {.id = "rice",
         .name = "Basmati rice, extra long grain, aged for two years, in a cloth bag of 25 kg",
         .price = 3250,
         .stock = 4,
         .hsncode = "1006",
         .taxRate = 5,
         .defaultDiscount = 50,
         .purchasePrice = 2875,
         .quickCode = "RICE-25",
         .unit = "bag"},
        {.id = "butter", .name = "Butter 100 g", .price = 58, .stock = 0, .taxRate = 12, .purchasePrice = 51},
        {.id = "cooler", .name = "Cold room", .price = 12450000, .stock = 12000, .taxRate = 28}};
    // The numbers grow with `i`: the first notebook costs 35 with a stock of 9, and the last costs
    // 630 with a stock of 162. This gives the table enough rows to fill a page.
    for (int i = 1; i <= 18; ++i)
        products.append({.id = QString::number(i),
                         .name = QString("Notebook no. %1").arg(i),
                         .price = 35.0 * i,
                         .stock = 9 * i,
                         .hsncode = "4820",
                         .taxRate = 12,
                         .purchasePrice = 22.0 * i});
    insertProducts(db, products);
    // Metadata and photos refer to products by id, so they follow the insert.
    ProductService::upsertProductMetadata(db, {.productId = "apple",
                                               .storageLocation = "Shelf 4",
                                               .batchNumber = "B-20261",
                                               .expiryDate = "2026-12-20"});
    // The manufacture date is free text here, which the column and the dialog have to show as it
    // is.
    ProductService::upsertProductMetadata(
        db, {.productId = "butter", .expiryDate = "2026-11-26", .manufactureDate = "last spring"});
    ProductPhotoService::set(db, "apple", photoIn(QColor(190, 40, 35)));
    ProductPhotoService::set(db, "butter", photoIn(QColor(240, 205, 80)));
}

// Switches on five more columns for the widest table. The banner is dismissed and the cards are
// hidden, which leaves more room for the rows.
void tenColumns(Database &db) {
    mixed(db);
    SettingsService::setSetting(db, SettingKey::productColumnsBannerDismissed, "1");
    SettingsService::setSetting(db, SettingKey::showProductStatsCards, false);
    SettingsService::setSetting(db, SettingKey::productListColumnsConfig,
                                {{"description", true},
                                 {"unit", true},
                                 {"defaultDiscount", true},
                                 {"batchNumber", true},
                                 {"manufactureDate", true}});
}

// Reserves the purchase price and changes to the stock for admins; the pictures that use it open
// the window as `clerk`, so the limits take effect.
void locked(Database &db) {
    mixed(db);
    SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                {.purchasePriceAdminOnly = true, .stockEditAdminOnly = true});
}

/// The main window on the catalogue, and what is done once its rows are there.
std::function<QWidget *()> catalogue(void (*prepare)(Database &), Step step = {}, const User &user = owner) {
    // `user` is a reference, but the capture copies the user itself, so the function doesn't
    // depend on the argument's lifetime.
    return [=] {
        onDatabase(prepare);
        return after(mainWindowOn(MainPage::Products, user), step);
    };
}

} // namespace

// The steps that open a row use index 1, the second row. Both pictures with `locked` pass `clerk`
// explicitly, while the others fall back to the owner.
QList<Picture> productPictures() {
    return {{"products", catalogue(mixed), laptop, true},
            {"products-empty", catalogue(nothing)},
            {"products-ten-columns", catalogue(tenColumns)},
            {"products-column-menu", catalogue(tenColumns, pressing(&Texts::productMgmtShowColumnsLabel<>))},
            {"products-add", catalogue(mixed, pressing(&Texts::productMgmtNewProductButton<>)), laptop, true},
            {"products-view", catalogue(mixed, inRow(1, &Texts::actionView<>))},
            {"products-edit", catalogue(mixed, inRow(1, &Texts::actionEdit<>)), laptop, true},
            {"products-user", catalogue(locked, {}, clerk)},
            {"products-user-edit", catalogue(locked, inRow(1, &Texts::actionEdit<>), clerk), {1364, 1300}}};
}
