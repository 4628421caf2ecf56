/*
 * Builds the pictures of the dialog for a new product and of the settings page that switches its
 * fields on and off. Both start with `choose`, which sets the session's user and stores the field
 * configuration, so the widgets created afterwards find it. `newProduct` then opens the dialog and
 * may press one button in it, chosen by its text, to unfold a section, switch to a service or
 * provoke errors.
 */
#include "core/company/settings_service.h"
#include "core/storage/disk/folders.h"
#include "steps.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/session/session.h"
#include "ui/settings/product_columns_settings_screen.h"

#include <QDir>
#include <QPainter>

namespace {

using Columns = ProductColumnsConfig;

// The fields named here are switched off, and members not named keep their defaults. An empty `{}`
// elsewhere in this file is the default configuration.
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

void choose(const Columns &columns) {
    Session::instance().setUser(owner);
    onDatabase(
        [=](Database &db) { SettingsService::setSetting(db, SettingKey::productColumnsConfig, columns); });
}

QWidget *newProduct(const Columns &columns, const QString &name, TextOf pressed = nullptr) {
    choose(columns);
    const Step open = [name](QWidget &page) {
        showNewProductDialog(&page, {.initialName = name}, [](const Product &) {});
    };
    // The order of the sum matters: the button is inside the dialog, so the dialog has to be
    // opened before it can be pressed. Without a text to press, the dialog is left as it opens.
    return after(new QWidget, pressed ? open + pressing(pressed) : open);
}

QWidget *fieldSwitches(const Columns &columns) {
    choose(columns);
    return windowWith([] { return new ProductColumnsSettingsScreen; });
}

// Paints a photo and saves it for the file chooser to return. The path is fixed at the first call
// and stays valid as a reference, while the picture is painted and written again at each call.
const QString &photoOfApples() {
    static const QString path = QDir(Folders::documents()).filePath("apples.png");
    QImage photo(600, 400, QImage::Format_RGB32);
    photo.fill(QColor(214, 203, 180));
    QPainter painter(&photo);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    for (int apple = 0; apple < 5; ++apple) {
        // The red falls from 190 to 142 and the green rises from 40 to 72 over the five apples.
        // Their centres are 90 apart and each is 150 wide, so they overlap, and every second one
        // sits 40 lower.
        painter.setBrush(QColor(190 - 12 * apple, 40 + 8 * apple, 35));
        painter.drawEllipse(QPointF(120 + 90 * apple, 210 + 40 * (apple % 2)), 75, 70);
    }
    // Painting has to be finished before the image is saved.
    painter.end();
    photo.save(path);
    return path;
}

} // namespace

QList<Picture> productFormPictures() {
    constexpr QSize tall{620, 1720};
    return {
        {"new-product", [] { return newProduct({}, "Red Apple 500g"); }, laptop, true},
        {"new-product-all",
         [] { return newProduct({}, "Red Apple 500g", &Texts::productMgmtAdvancedInformationLabel<>); },
         tall},
        {"new-product-required", [] { return newProduct(onlyRequired, "Red Apple 500g"); }},
        {"new-product-errors",
         [] { return newProduct({}, "", &Texts::productMgmtSaveProductButton<>); },
         {620, 1240}},
        {"new-service", [] { return newProduct({}, "Repair", &Texts::labelService<>); }, {620, 1240}},
        {"new-product-photo",
         [] {
             // Static, because the file may be asked for after this function has returned. The
             // answer is set before the dialog opens and its photo button is pressed.
             static PlatformStandIn platform;
             platform.choices = {{FileChoice::Result::Chosen, photoOfApples()}};
             return newProduct({}, "Red Apple 500g", &Texts::productPhotoAdd<>);
         }},
        {"product-fields", [] { return fieldSwitches({}); }, {1366, 1980}},
        {"product-fields-closed", [] { return fieldSwitches({.productMetadata = false}); }, laptop, true},
    };
}
