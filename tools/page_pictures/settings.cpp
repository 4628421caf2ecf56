#include "frame.h"
#include "pictures.h"
#include "ui/session/session.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/main_pages.h"

namespace {

QWidget *settingsOn(SettingsSection section, const QString &userType = "admin") {
    Session::instance().setUser({.id = "1", .username = "Asha Patel", .userType = userType});
    return windowWith([section] {
        return new DashboardScreen(std::make_shared<int>(MainPage::Settings),
                                   std::make_shared<SettingsPlace>(SettingsPlace{section}));
    });
}

} // namespace

const QList<Picture> &settingsPictures() {
    using enum SettingsSection;
    static const QList<Picture> all{
        {.name = "settings-products", .build = [] { return settingsOn(Products); }},
        {.name = "settings-accessibility",
         .build = [] { return settingsOn(Accessibility); },
         .alsoSmall = true},
        {.name = "settings-customize", .build = [] { return settingsOn(Customize); }, .alsoSmall = true},
        {.name = "settings-about", .build = [] { return settingsOn(About); }},
        {.name = "settings-ordinary-user",
         .build = [] { return settingsOn(Company, "user"); },
         .alsoSmall = true},
    };
    return all;
}
