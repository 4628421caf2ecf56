/*
 * Makes the pictures of the product catalogue, from an empty list to opened panels and the view of
 * an ordinary user. A builder from catalogue() hands a preparation to the database, sets the
 * session's user, opens the main window on the products page and then, where one is given,
 * performs a step such as pressing a button or running a row's action. The table at the end holds
 * builders, so data, session and window come into being when a picture is made.
 */
#include "core/company/settings_service.h"
#include "core/products/product_photo_service.h"
#include "frame.h"
#include "pictures.h"
#include "ui/products/product_management_screen.h"
#include "ui/session/session.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/main_pages.h"

#include <QBuffer>

namespace {

using Preparation = void (*)(Database &db);

// Returns the bytes of a PNG: a disc of 80 pixels in the given colour, centred on a beige square
// of 120. The painter is ended before saving so that the drawing is complete.
QByteArray photoIn(const QColor &color) {
    QImage photo(120, 120, QImage::Format_RGB32);
    photo.fill(QColor(214, 203, 180));
    QPainter painter(&photo);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawEllipse(20, 20, 80, 80);
    painter.end();
    QBuffer file;
    photo.save(&file, "PNG");
    return file.data();
}

void nothing(Database &) {}

// The five named products cover the awkward cases: a second script, a service with unlimited
// stock, a name too long for a narrow column, a stock of 0 and a price in the millions. Fields
// left out keep their defaults.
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
    // Eighteen plain rows bring the list to 23. The last one costs 35 x 18 = 630, was bought for
    // 396 and has 162 in stock.
    for (int i = 1; i <= 18; ++i)
        products.append({.id = QString::number(i),
                         .name = QString("Notebook no. %1").arg(i),
                         .price = 35.0 * i,
                         .stock = 9 * i,
                         .hsncode = "4820",
                         .taxRate = 12,
                         .purchasePrice = 22.0 * i});
    // Metadata and photos refer to products by id, so the products go in first.
    ProductService::insertBatch(db, products);
    ProductService::upsertProductMetadata(db, {.productId = "apple",
                                               .storageLocation = "Shelf 4",
                                               .batchNumber = "B-20261",
                                               .expiryDate = "2026-12-20"});
    // The manufacture date is free text and not a date, so the list also has to cope with such a
    // value.
    ProductService::upsertProductMetadata(
        db, {.productId = "butter", .expiryDate = "2026-11-26", .manufactureDate = "last spring"});
    ProductPhotoService::set(db, "apple", photoIn(QColor(190, 40, 35)));
    ProductPhotoService::set(db, "butter", photoIn(QColor(240, 205, 80)));
}

// Starts from the same products as mixed() and changes settings only, so the pictures differ in
// layout and not in content.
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

// Both limits concern users who are not administrators, which is why the table pairs this
// preparation with the user type "user".
void locked(Database &db) {
    mixed(db);
    SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                {.purchasePriceAdminOnly = true, .stockEditAdminOnly = true});
}

/// The main window on the catalogue, and what is done once its rows are there.
std::function<QWidget *()> catalogue(Preparation prepare, std::function<void(QWidget &page)> then = {},
                                     const char *userType = "admin") {
    // Everything is captured by value because the builder runs long after catalogue() has
    // returned. userType is copied as a pointer only, so it has to be a string literal or live
    // equally long.
    return [=] {
        change(qApp, prepare, [] {}, {});
        // Set before the window is built, so the screen is created for this user.
        Session::instance().setUser({.id = "1", .username = "Asha Patel", .userType = userType});
        QWidget *window =
            windowWith([] { return new DashboardScreen(std::make_shared<int>(MainPage::Products)); });
        // The question asks the database for nothing; its answer marks the moment at which the
        // step may run. The products screen must exist by then, as the result of findChild() is
        // used without a test.
        if (then)
            ask(window, nothing, [=] { then(*window->findChild<ProductManagementScreen *>()); });
        return window;
    };
}

// Takes the text as a method and calls it when the step runs, so the label is in the language then
// in use. Every button with that label is clicked, and none if there is no match.
auto press(QString (AppLocalizations::*text)() const) {
    return [text](QWidget &page) {
        for (Button *button : page.findChildren<Button *>())
            if (button->text() == (AppLocalizations::of().*text)())
                button->click();
    };
}

// The index counts within the actions of that row: 0 serves products-view and 1 the two edit
// pictures. The row must offer that many actions.
auto rowAction(int action) {
    return [action](QWidget &page) { page.findChild<TableView *>()->allActions(1)[action].run(); };
}

} // namespace

// The list is built on the first call and shared afterwards, so the returned reference stays
// valid.
const QList<Picture> &productListPictures() {
    static const QList<Picture> all{
        {.name = "products", .build = catalogue(mixed), .alsoSmall = true},
        {"products-empty", catalogue(nothing)},
        {"products-ten-columns", catalogue(tenColumns)},
        {"products-column-menu",
         catalogue(tenColumns, press(&AppLocalizations::productMgmtShowColumnsLabel<>))},
        {.name = "products-add",
         .build = catalogue(mixed, press(&AppLocalizations::productMgmtNewProductButton<>)),
         .alsoSmall = true},
        {"products-view", catalogue(mixed, rowAction(0))},
        {.name = "products-edit", .build = catalogue(mixed, rowAction(1)), .alsoSmall = true},
        {"products-user", catalogue(locked, {}, "user")},
        {"products-user-edit", catalogue(locked, rowAction(1), "user"), {1364, 1300}}};
    return all;
}
