#pragma once

#include "core/company/setting_texts.h"
#include "core/records/company_info.h"

/// What the first run asks for, step by step. It starts with the stored values.
struct OnboardingValues {
    enum Step { Company, Documents, Purchases, stepCount };

    /// Empty if the file still has the placeholder for the company's name.
    QString companyName;
    QString country;
    std::array<SettingTexts, stepCount> settings;

    static OnboardingValues read(Database &db);
    /// Stores only the values of this step, but also clears the placeholder address of a new file.
    void store(Database &db, Step step) const;
};

/// Marks the first run as done. Amounts are then written as is usual for the currency, unless the company has
/// chosen otherwise. The placeholder address doesn't stay, whichever steps were skipped.
void completeOnboarding(Database &db);
