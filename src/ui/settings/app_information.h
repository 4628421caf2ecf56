#pragma once

#include "ui/settings/settings_page.h"

/// Which program this is, who made it, and its legal texts.
class AppInformation : public SettingsPage {
public:
    AppInformation();
};
