#pragma once

#include "ui/settings/settings_page.h"

/// Which parts of the program a company uses, who may use them, and how the program behaves.
class AccessibilitySettings : public SettingsPage {
public:
    AccessibilitySettings();

private:
    void addNumberAccess(QVBoxLayout *rows);
};
