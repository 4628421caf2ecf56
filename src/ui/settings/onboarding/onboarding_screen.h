#pragma once

#include "ui/settings/onboarding/onboarding_values.h"
#include "ui/settings/settings_form.h"

class SettingControls;

/// The current step and the typed values. They outlive the page, which is built again after a change of
/// language.
struct OnboardingPlace {
    OnboardingValues::Step step = OnboardingValues::Company;
    std::optional<OnboardingValues> values = {};
};

/// Leads the first administrator of a company through three steps, after which it can sell.
class OnboardingScreen : public SettingsForm {
public:
    OnboardingScreen(std::shared_ptr<OnboardingPlace> place, std::function<void()> onFinished);

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    QWidget *buildContent();
    QWidget *buildButtons();
    QWidget *companyStep(SettingControls &controls);
    QWidget *documentsStep(SettingControls &controls);
    QWidget *purchasesStep(SettingControls &controls);
    void showStep(int step);
    void goOn();
    void finish(bool withStep);

    const std::shared_ptr<OnboardingPlace> m_place;
    const std::function<void()> m_onFinished;
    SettingsColumn *m_column = nullptr;
    QWidget *m_step = nullptr;
    Button *m_back = nullptr;
    Button *m_next = nullptr;
};
