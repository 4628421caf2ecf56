/*
 * Shows one settings section at a time, beside a rail for administrators. The table `sections`
 * gives each section its label, icon and page, and an index into it is also the index in the rail.
 * The choice is kept in the shared `m_place`: `open` changes it and `showSection` builds the page
 * from it, so a hub that is made with the same place starts at the same section.
 */
#include "ui/settings/settings_hub.h"

#include "ui/settings/accessibility_settings.h"
#include "ui/settings/app_information.h"
#include "ui/settings/appearance/pdf_settings_screen.h"
#include "ui/settings/backups/backup_management_screen.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/company/company_info_screen.h"
#include "ui/settings/invoices/invoice_settings_screen.h"
#include "ui/settings/product_columns_settings_screen.h"
#include "ui/settings/users/user_management_screen.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/pages/page_header.h"
#include "ui/widgets/pages/page_stack.h"
#include "ui/widgets/pages/rail.h"

#include <QStackedLayout>

namespace {

constexpr int railWidth = 168;
constexpr int iconsWidth = 64;

using Texts = AppLocalizations;
using enum SettingsSection;

struct Section {
    SettingsSection section;
    const char *icon;
    // A pointer to the text's method rather than the text, so that the label is looked up in the
    // language in use when it's needed.
    QString (Texts::*label)() const;
    // Gets the hub so that a page can open another section, read the place or announce a change of
    // companies.
    QWidget *(*build)(SettingsHub &hub);
};

QWidget *buildCompanyInfo(SettingsHub &hub) {
    using Typed = std::optional<CompanyDetails>;
    // Kept in the place and not in the page, so that a page built later from the same place gets
    // the same object. The cast below needs exactly the type that is put in here, or it throws.
    std::any &typed = hub.place()->typed;
    if (!typed.has_value())
        typed = std::make_shared<Typed>();
    // The pointer becomes null with the hub, so a callback that comes later does nothing.
    return new CompanyInfoScreen(std::any_cast<std::shared_ptr<Typed>>(typed), [stays = QPointer(&hub)] {
        if (stays)
            Q_EMIT stays->companiesChanged();
    });
}

/// In the order of `SettingsSection`.
const Section sections[] = {
    {Company, "storefront", &Texts::settingsNavCompanyInfoLabel<>, buildCompanyInfo},
    {Invoices, "receipt_long", &Texts::invoiceSettingsAppBarTitle<>,
     [](SettingsHub &hub) -> QWidget * {
         return new InvoiceSettingsScreen(
             [&hub] { hub.open(Customize, CustomizationPage::Option::CustomFields); });
     }},
    {Backup, "backup", &Texts::settingsNavBackupLabel<>,
     [](SettingsHub &) -> QWidget * { return new BackupManagementScreen; }},
    {Pdf, "picture_as_pdf", &Texts::pdfSettingsTitle<>,
     [](SettingsHub &hub) -> QWidget * {
         return new PdfSettingsScreen(
             [&hub] { hub.open(Customize, CustomizationPage::Option::PdfTemplate); });
     }},
    {Products, "inventory_2", &Texts::settingsNavProductDetailsLabel<>,
     [](SettingsHub &) -> QWidget * {
         // In the hub the page isn't on top of another one, so it needs no arrow.
         return new ProductColumnsSettingsScreen(ProductColumnsSettingsScreen::WayBack::None);
     }},
    {Accessibility, "accessibility_new", &Texts::settingsNavAccessibilityLabel<>,
     [](SettingsHub &) -> QWidget * { return new AccessibilitySettings; }},
    {Customize, "tune", &Texts::settingsNavCustomizeLabel<>,
     [](SettingsHub &hub) -> QWidget * { return new CustomizationPage(hub.place()->option); }},
    {Users, "people", &Texts::settingsNavUsersLabel<>, [](SettingsHub &) { return makeUsersPage(); }},
    {Companies, "business", &Texts::settingsNavCompaniesLabel<>,
     [](SettingsHub &hub) -> QWidget * {
         return new CompanyManagementScreen(CompanyManagementScreen::WayBack::None,
                                            [&hub] { Q_EMIT hub.companiesChanged(); });
     }},
    {About, "info_outline", &Texts::settingsNavSoftwareInfoLabel<>,
     [](SettingsHub &) -> QWidget * { return new AppInformation; }},
};

// A section that isn't in the table counts as the first one, so the result is always a valid
// index. `Products`, for example, gives 4.
int indexOf(SettingsSection section) {
    const auto found = std::ranges::find(sections, section, &Section::section);
    return found == std::end(sections) ? 0 : int(found - sections);
}

} // namespace

// The rail is built before the first page, since `showSection` marks the current entry in it.
// Without administrator rights there is no rail, which is why other methods test `m_rail`.
SettingsHub::SettingsHub(const User &user, std::shared_ptr<SettingsPlace> place)
    : m_user(user), m_place(std::move(place)), m_host(new QStackedLayout) {
    QHBoxLayout *columns = columnsIn(this, 0);
    if (user.isAdmin())
        columns->addWidget(buildRail());
    columns->addLayout(m_host, 1);
    showSection();
}

QStringList SettingsHub::sectionLabels() {
    QStringList labels;
    for (const Section &section : sections)
        labels.append((Texts::of().*section.label)());
    return labels;
}

QWidget *SettingsHub::buildRail() {
    QList<Rail::Entry> entries;
    for (const Section &section : sections)
        entries.append({(Texts::of().*section.label)(), section.icon});
    m_rail = new Rail(entries, Rail::Place::Outer);
    connect(m_rail, &Rail::chosen, this, [this](int index) {
        // Choosing the current section again must not call `open`, which would build the page anew
        // and replace the place along with what was typed.
        if (index != indexOf(m_place->section))
            open(sections[index].section);
    });
    // Focus given to the hub goes to the rail; `showSection` relies on this.
    setFocusProxy(m_rail);
    auto *column = new RailColumn(railWidth);
    column->rows()->addWidget(m_rail);
    m_railColumn = column;

    // Has no text yet, since `resizeEvent` sets it to suit the width.
    m_railTitle = new PageHeader({});
    // The title's own width is ignored, so that it can't keep the rail from shrinking to its
    // icons.
    m_railTitle->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    m_railTitle->setMuted();

    auto *side = new QWidget;
    QVBoxLayout *rows = rowsIn(side, 0);
    rows->addWidget(m_railTitle);
    rows->addWidget(column, 1);
    return side;
}

// Replaces the whole place, so `typed` is dropped as well. This has to happen before
// `showSection`, which reads the section from it, as the customization page does with the option.
void SettingsHub::open(SettingsSection section, CustomizationPage::Option option) {
    *m_place = {section, option};
    showSection();
}

void SettingsHub::showSection() {
    // Without administrator rights the result is `About`, whatever the place says.
    const int index = indexOf(m_user.isAdmin() ? m_place->section : About);
    QWidget *page = buildPage([this, index] { return sections[index].build(*this); });
    QWidget *old = m_host->currentWidget();
    // True only if the focus is inside the old page. After a choice in the rail it's false, and
    // the focus stays where it is.
    const bool hadFocus = old && old->isAncestorOf(QApplication::focusWidget());
    if (m_rail)
        m_rail->setCurrent(index);
    // Moves the focus out of the old page before that is hidden; otherwise Qt would pick the next
    // widget itself.
    if (hadFocus)
        setFocus();
    m_host->addWidget(page);
    m_host->setCurrentWidget(page);
    if (old) {
        // Leaving the layout doesn't end the page, which is still a child of the hub.
        m_host->removeWidget(old);
        old->hide();
        // Not deleted at once, since `open` may have been called by a handler of this very page,
        // as with the links to customization.
        old->deleteLater();
    }
}

// In a narrow window the rail shows only icons, since some pages have navigation of their own.
void SettingsHub::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    if (!m_rail)
        return;
    // The limit is 168 + 900 = 1068, so that the full rail always leaves a page its wide
    // arrangement. At 1068 the page has 900; at 1067 the rail shrinks to 64 and leaves 1003. The
    // rail's current width plays no part, so the two states can't alternate at one window width.
    const bool narrow = width() < railWidth + SettingsForm::wideFrom;
    m_rail->setShows(narrow ? Rail::Shows::Icons : Rail::Shows::Labels);
    m_railColumn->setFixedWidth(narrow ? iconsWidth : railWidth);
    m_railTitle->setTitle(narrow ? QString() : Texts::of().navSettings());
}
