#pragma once

#include "ui/settings/setting_controls.h"
#include "ui/settings/settings_form.h"

class ThemeColorCard;

/// Paper, template, colour and text sizes of documents, beside a drawing that follows every change.
class PdfSettingsScreen : public SettingsForm {
public:
    explicit PdfSettingsScreen(std::function<void()> onOpenCustomization);

private:
    QWidget *buildContent();
    QWidget *buildHeading();
    QWidget *buildPreview();
    void addButtons();
    void save();

    const std::function<void()> m_onOpenCustomization;
    SettingTexts m_saved;
    SettingTexts m_previewed;
    SettingControls m_controls{this, m_previewed};
    ThemeColorCard *m_color = nullptr;
};
