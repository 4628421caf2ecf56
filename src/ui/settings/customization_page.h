#pragma once

#include "ui/settings/settings_page.h"

/// What the program's maker can build for one company, and the way to ask for it.
class CustomizationPage : public SettingsPage {
public:
    enum class Option { CustomFields, PdfTemplate };

    explicit CustomizationPage(Option selected);
};
