/*
 * Makes the pictures of the new-product dialog and of the settings screen that switches product
 * fields on and off. with() is the common path: it sets an administrator, stores the field
 * settings, opens the page once they are stored, and then runs the remaining steps, such as
 * pressing buttons. newProduct() and fieldSwitches() supply what is opened.
 */
#include "core/company/settings_service.h"
#include "core/storage/disk/folders.h"
#include "pictures.h"
#include "platform/platform_stand_in.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/session/session.h"
#include "ui/settings/product_columns_settings_screen.h"
#include "ui/widgets/overlays/app_error.h"

#include <QAbstractButton>
#include <QDir>
#include <QPainter>

namespace {

using Columns = ProductColumnsConfig;

// Switches ten optional fields off. Designated initialisers have to follow the order in which the
// struct declares its fields.
constexpr Columns onlyRequired{.aliasName = false,
                               .taxRate = false,
                               .hsncode = false,
                               .description = false,
                               .purchasePrice = false,
                               .defaultDiscount = false,
                               .unit = false,
                               .type = false,
                               .stock = false,
                               .productMetadata = false};

/// A page that has been built from these settings, and what is done with it then.
QWidget *with(const Columns &columns, QWidget *window, std::function<void(QWidget *)> open,
              std::function<void()> then = {}) {
    Session::instance().setUser({.id = "1", .username = "Asha Patel", .userType = "admin"});
    // The page is opened in the callback and not right away, so that it finds the new column
    // settings when it reads them. Columns, window and functions are captured by value, as the
    // callbacks may outlive this call.
    change(
        window,
        [columns](Database &db) {
            SettingsService::setSetting(db, SettingKey::productColumnsConfig, columns);
        },
        [=] {
            open(window);
            // The page's own question is answered first.
            ask(
                window, [](Database &) { return 0; }, [then](int) { then ? then() : void(); });
        });
    return window;
}

// Matches the accessible name as well as the text, which also finds buttons that show just an
// icon. Hidden buttons are left alone, and without a match nothing happens.
void press(const QWidget *window, const QString &text) {
    for (QAbstractButton *button : window->findChildren<QAbstractButton *>())
        if (button->isVisible() && (button->accessibleName() == text || button->text() == text))
            button->click();
}

QWidget *newProduct(const Columns &columns, const QString &name, QList<QString> pressed = {}) {
    auto *window = new QWidget;
    return with(
        columns, window,
        [name](QWidget *page) { showNewProductDialog(page, {.initialName = name}, [](const Product &) {}); },
        [=] {
            // Each text starts a fresh search, so a button that appears through one press can be
            // found by the next.
            for (const QString &text : pressed)
                press(window, text);
        });
}

QWidget *fieldSwitches(const Columns &columns) {
    return with(columns, new QWidget, [](QWidget *window) {
        auto *layout = new QVBoxLayout(window);
        // Without margins the screen fills the window to its edges.
        layout->setContentsMargins(0, 0, 0, 0);
        layout->addWidget(new ProductColumnsSettingsScreen);
    });
}

// The path is worked out once, but the picture is drawn and saved again on each call.
const QString &photoOfApples() {
    static const QString path = QDir(Folders::documents()).filePath("apples.png");
    QImage photo(600, 400, QImage::Format_RGB32);
    photo.fill(QColor(214, 203, 180));
    QPainter painter(&photo);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    // Centres are 90 apart and each apple is 150 wide, so neighbours overlap. The last one is
    // centred at x = 480 and ends at 555, inside the 600, with the colour (142, 72, 35).
    for (int apple = 0; apple < 5; ++apple) {
        painter.setBrush(QColor(190 - 12 * apple, 40 + 8 * apple, 35));
        painter.drawEllipse(QPointF(120 + 90 * apple, 210 + 40 * (apple % 2)), 75, 70);
    }
    painter.end();
    photo.save(path);
    return path;
}

} // namespace

const QList<Picture> &productPictures() {
    // Called inside the builders, so labels are looked up when a picture is made and not when the
    // table is filled. The builders hold a copy of this lambda, since the list outlives the
    // function.
    const auto texts = [] { return &AppLocalizations::of(); };
    constexpr QSize tall{620, 1720};
    static const QList<Picture> all{
        {"new-product", [] { return newProduct({}, "Red Apple 500g"); }, laptop, true},
        {"new-product-all",
         [=] { return newProduct({}, "Red Apple 500g", {texts()->productMgmtAdvancedInformationLabel()}); },
         tall},
        {"new-product-required", [] { return newProduct(onlyRequired, "Red Apple 500g"); }},
        {"new-product-errors",
         [=] { return newProduct({}, "", {texts()->productMgmtSaveProductButton()}); },
         {620, 1240}},
        {"new-service", [=] { return newProduct({}, "Repair", {texts()->labelService()}); }, {620, 1240}},
        {"new-product-photo",
         [=] {
             // Static, so that it is still there when the dialog uses it after the builder has
             // returned. The chosen file is set again on each run.
             static PlatformStandIn platform;
             platform.choices = {{FileChoice::Result::Chosen, photoOfApples()}};
             return newProduct({}, "Red Apple 500g", {texts()->productPhotoAdd()});
         }},
        {"product-fields", [] { return fieldSwitches({}); }, {1366, 1980}},
        {"product-fields-closed", [] { return fieldSwitches({.productMetadata = false}); }, laptop, true},
    };
    return all;
}
