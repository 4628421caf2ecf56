#pragma once

#include "core/records/user.h"
#include "ui/settings/customization_page.h"

#include <any>

class QStackedLayout;
class Rail;

enum class SettingsSection {
    Company,
    Invoices,
    Backup,
    Pdf,
    Products,
    Accessibility,
    Customize,
    Users,
    Companies,
    About,
};

/// The user's place in the settings. It outlives the hub, which is built again after a change of language.
struct SettingsPlace {
    SettingsSection section = SettingsSection::Company;
    CustomizationPage::Option option = CustomizationPage::Option::CustomFields;
    /// The unsaved form values of the section's page; empty when the section is opened.
    std::any typed = {};
};

/// All settings pages: the sections at the side, and the page of the chosen one. Users who aren't
/// administrators see only the information about the program.
class SettingsHub : public QWidget {
    Q_OBJECT

public:
    SettingsHub(const User &user, std::shared_ptr<SettingsPlace> place);

    /// In the order of the rail.
    static QStringList sectionLabels();

    const User &user() const { return m_user; }

    const std::shared_ptr<SettingsPlace> &place() const { return m_place; }

    void open(SettingsSection section, CustomizationPage::Option option = {});

    QSize minimumSizeHint() const override { return {0, 0}; }

Q_SIGNALS:
    /// Emitted when a page has added, renamed or deleted a company.
    void companiesChanged();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QWidget *buildRail();
    void showSection();

    const User m_user;
    const std::shared_ptr<SettingsPlace> m_place;
    QStackedLayout *m_host;
    Rail *m_rail = nullptr;
    QWidget *m_railColumn = nullptr;
    PageHeader *m_railTitle = nullptr;
};
