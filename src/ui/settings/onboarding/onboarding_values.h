#pragma once

#include "core/company/setting_texts.h"
#include "core/records/company_info.h"

/// What a new company is asked for, step by step. It starts as what is stored.
struct OnboardingValues {
    enum Step { Company, Documents, Purchases, stepCount };

    /// Empty in place of the name that a new company's file starts with.
    QString companyName;
    QString country;
    std::array<SettingTexts, stepCount> settings;

    static OnboardingValues read(Database &db);
    /// Changes nothing that the step doesn't show, but for the made-up address of a new file.
    void store(Database &db, Step step) const;
};

/// Nobody is led through the steps again. The company writes amounts as its currency suggests, unless it has
/// chosen before.
void completeOnboarding(Database &db);
