#include "ui/session/setting_banner.h"

#include "core/company/settings_service.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

constexpr char yes[] = "1";

} // namespace

SettingBanner::SettingBanner(const Content &content, const Setting<QString> &dismissed)
    : DiscoveryBanner(content), m_dismissed(dismissed) {
    hide();
    connect(this, &DiscoveryBanner::dismissed, this, &SettingBanner::dismiss);
    // A tip that can't be read isn't worth a message.
    ask(
        this, [dismissed](Database &db) { return SettingsService::getSetting(db, dismissed); },
        [this](const QString &stored) { setVisible(stored != yes); }, {});
}

void SettingBanner::dismiss() {
    change(
        this, [setting = m_dismissed](Database &db) { SettingsService::setSetting(db, setting, yes); },
        [this] { hide(); });
}
