/*
 * Declares the invoice settings screen, which keeps the values being edited, the two section
 * selectors and the card of the section on show.
 */
#pragma once

#include "ui/settings/setting_controls.h"
#include "ui/settings/settings_form.h"

class ChipRow;
class Rail;

/// The settings that shape new documents, in seven sections with one Save.
class InvoiceSettingsScreen : public SettingsForm {
public:
    explicit InvoiceSettingsScreen(std::function<void()> onOpenCustomization);

private:
    QWidget *buildContent();
    void showSection(int index);
    void save();

    const std::function<void()> m_onOpenCustomization;
    SettingTexts m_values;
    // Refers to `m_values` in its initializer, so it must stay declared after it.
    SettingControls m_controls{this, m_values};
    Rail *m_rail = nullptr;
    ChipRow *m_chips = nullptr;
    SettingsColumn *m_column = nullptr;
    QWidget *m_card = nullptr;
    int m_section = 0;
};
