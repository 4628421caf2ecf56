#pragma once

#include "core/company/company_registry_service.h"
#include "core/storage/jobs/loader.h"
#include "ui/settings/settings_page.h"

/// The companies of this installation. Everybody makes new ones and switches, also before signing in; an
/// administrator renames and deletes the open one.
class CompanyManagementScreen : public SettingsPage {
public:
    enum class WayBack { Arrow, None };

    /// `renamed` is called so that other places can update the company's name.
    explicit CompanyManagementScreen(WayBack wayBack, std::function<void()> renamed = {});

private:
    void load();
    void showCompanies(const QString &openId);
    QWidget *card(const CompanyProfile &company, bool open);

    const std::function<void()> m_renamed;
    Loader m_loader;
    QList<CompanyProfile> m_companies;
    QVBoxLayout *const m_cards = new QVBoxLayout;
};
