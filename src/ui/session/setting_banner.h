#pragma once

#include "core/company/setting_key.h"
#include "ui/widgets/cards/discovery_banner.h"

/// A tip that shows until the company's setting says that it was dismissed. Its close button stores that.
class SettingBanner : public DiscoveryBanner {
public:
    SettingBanner(const Content &content, const Setting<QString> &dismissed);

    /// Also for actions that make the tip superfluous.
    void dismiss();

private:
    const Setting<QString> m_dismissed;
};
