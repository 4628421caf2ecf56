#pragma once

#include "ui/settings/settings_page.h"

/// Shows what the program's maker can build for a company, and how to ask for it.
class CustomizationPage : public SettingsPage {
public:
    enum class Option { CustomFields, PdfTemplate };

    explicit CustomizationPage(Option selected);
};
