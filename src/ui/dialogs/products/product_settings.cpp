/*
 * Gathers the settings that a product form needs for one user, with the columns already reduced to
 * those the user may see.
 */
#include "ui/dialogs/products/product_settings.h"

#include "core/company/settings_service.h"

ProductSettings ProductSettings::read(Database &db, bool isAdmin) {
    using namespace SettingsService;
    const ProductColumnsConfig columns = getSetting(db, SettingKey::productColumnsConfig);
    ProductSettings settings{.columns = columns.seenBy(isAdmin),
                             .stockLocked = columns.isStockLocked(isAdmin),
                             .businessType = getSetting(db, SettingKey::businessType),
                             .currencySymbol = getCurrency(db).symbol,
                             .datePattern = toStoredText(getSetting(db, SettingKey::dateFormat))};
    // A rate of 18 becomes "18", while 12.5 is passed over and the rate of an empty draft stays.
    if (const double rate = getSetting(db, SettingKey::defaultTaxRate); rate == std::floor(rate))
        settings.taxRate = QString::number(rate);
    return settings;
}
