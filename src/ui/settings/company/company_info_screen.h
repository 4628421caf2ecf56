#pragma once

#include "core/company/company_details.h"
#include "ui/session/state/cell.h"
#include "ui/settings/settings_form.h"

class SettingControls;
class TextField;

/// The company's name, numbers, address, logo and accounts, and which of them documents print.
class CompanyInfoScreen : public SettingsForm {
public:
    /// `typed` holds the form's values, and is empty until they are loaded. A page that is built again
    /// continues with them. `onSaved` runs even if the user has left the page.
    CompanyInfoScreen(std::shared_ptr<std::optional<CompanyDetails>> typed, std::function<void()> onSaved);

private:
    CompanyDetails &details() const { return **m_typed; }

    QWidget *buildContent();
    QWidget *buildDetails();
    QWidget *buildLogo();
    QWidget *buildBusinessType();
    QWidget *buildPayments();
    TextField *textField(QString CompanyInfo::*text, const QString &icon, const QString &label, int limit,
                         bool (*allowed)(QChar) = nullptr);
    QWidget *withPrintSwitch(QWidget *field, SettingName printed, const QString &label);
    void save();

    const std::shared_ptr<std::optional<CompanyDetails>> m_typed;
    const std::function<void()> m_onSaved;
    Cell<bool> m_withIban;
    SettingControls *m_controls = nullptr;
    TextField *m_name = nullptr;
};
