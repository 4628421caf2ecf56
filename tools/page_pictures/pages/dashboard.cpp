/*
 * Builds the pictures of the home page in four layouts, each in a wide and a narrow window with
 * sample data and once more for a company without it. The layout setting and the changed rows are
 * written before the main window is created, since it starts on the dashboard at once.
 */
#include "core/company/settings_service.h"
#include "core/text/app_date.h"
#include "steps.h"

namespace {

auto dashboard(const char *layout, bool filled) {
    return [=] {
        if (filled)
            fillShop();
        onDatabase([=](Database &db) {
            SettingsService::setSetting(db, SettingKey::dashboardLayout, QString(layout));
            // The first matching branch counts: rows 1 and 2 get no stock, rows 3 and 4 get 3, and
            // later ones get 50. Without sample data there may be no rows to change, which is no
            // error.
            db.run(
                "UPDATE products SET stock = CASE WHEN rowid <= 2 THEN 0 WHEN rowid <= 4 THEN 3 ELSE 50 END");
            // Makes up to three invoices without a payment due now, taking the highest ids first.
            db.run("UPDATE invoices SET due_date = ? WHERE id IN (SELECT id FROM invoices WHERE type = "
                   "'Invoice' "
                   "AND id NOT IN (SELECT invoice_id FROM invoice_payments) ORDER BY id DESC LIMIT 3)",
                   AppDate::now());
        });
        return mainWindowOn(MainPage::Dashboard);
    };
}

} // namespace

QList<Picture> dashboardPictures() {
    constexpr QSize wide(1600, 1800);
    constexpr QSize narrow(900, 2400);
    return {{"home-default", dashboard("default", true), wide, true},
            {"home-default-narrow", dashboard("default", true), narrow},
            {"home-default-new", dashboard("default", false)},
            {"home-classic", dashboard("classic", true), wide, true},
            {"home-classic-narrow", dashboard("classic", true), narrow},
            {"home-classic-new", dashboard("classic", false), {1600, 1200}},
            {"home-bento", dashboard("bento", true), wide},
            {"home-bento-narrow", dashboard("bento", true), narrow},
            {"home-bento-new", dashboard("bento", false), {900, 1600}},
            {"home-simple", dashboard("simple", true), wide},
            {"home-simple-narrow", dashboard("simple", true), narrow},
            {"home-simple-new", dashboard("simple", false)}};
}
