/*
 * Shows a card for each company, and below them a button to make another. load() reads the
 * companies and the open one's id, keeps the list in m_companies and has showCompanies() replace
 * the cards. A rename leads back to load(), while switching and deleting are handed to the company
 * change functions and the dialogs. What a card offers depends on whether its company is open, who
 * is signed in and how many companies there are.
 */
#include "ui/settings/companies/company_management_screen.h"

#include "ui/session/company_change.h"
#include "ui/session/session.h"
#include "ui/session/state/company_state.h"
#include "ui/settings/companies/company_dialogs.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"

namespace {

// Describes one button of a card. If `shown` is false the button isn't made at all; if `enabled`
// is false it is there but can't be pressed.
struct CardControl {
    Button::Kind kind;
    QString icon;
    QString text;
    bool shown;
    std::function<void()> run;
    bool enabled = true;
    std::optional<Tone> tone = {};
};

} // namespace

CompanyManagementScreen::CompanyManagementScreen(WayBack wayBack, std::function<void()> renamed)
    : SettingsPage(AppLocalizations::of().companyMgmtTitle()), m_renamed(std::move(renamed)) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (wayBack == WayBack::Arrow)
        header()->addBackArrow();
    auto *create = new Button(Button::Kind::Outlined, texts.companyMgmtNewCompanyButton());
    // The list is read at the click, so the dialog checks names against what load() found last.
    connect(create, &Button::clicked, this, [this] { showNewCompanyDialog(this, m_companies); });
    auto *column = new SettingsColumn;
    m_cards->setSpacing(Gap::controls);
    column->rows()->addLayout(m_cards);
    column->rows()->addWidget(create);
    body()->addWidget(new LoadedView(&m_loader, column, texts.authSomethingWentWrong()), 1);
    load();
}

void CompanyManagementScreen::load() {
    // Both are read in one job, so the open id is looked up together with the list that it is
    // compared with.
    m_loader.load(
        [](Database &db) {
            return std::pair(CompanyRegistryService::listCompanies(db),
                             CompanyRegistryService::getOpenCompanyId(db));
        },
        [this](const auto &found) {
            // The list must be in place before showCompanies(), since that and card() read it from
            // the member.
            m_companies = found.first;
            showCompanies(found.second);
            refreshWindowTitle(this);
        });
}

void CompanyManagementScreen::showCompanies(const QString &openId) {
    // A layout item doesn't own its widget, so each card is deleted separately. takeAt() returns
    // null once the layout is empty, which ends the loop.
    while (const std::unique_ptr<QLayoutItem> item{m_cards->takeAt(0)})
        delete item->widget();
    for (const CompanyProfile &company : std::as_const(m_companies))
        m_cards->addWidget(card(company, company.id == openId));
}

QWidget *CompanyManagementScreen::card(const CompanyProfile &company, bool open) {
    const AppLocalizations &texts = AppLocalizations::of();
    const User &user = Session::instance().user();
    // With a single company, its delete button is shown disabled and its text says why; from two
    // on it can be pressed.
    const bool alone = m_companies.size() < 2;
    // The page reads its own list again before it tells the owner, who may have given no callback.
    const auto renamed = [this] {
        load();
        if (m_renamed)
            m_renamed();
    };
    // Without a signed-in user the id is empty and the change starts directly; otherwise
    // askCompanyChange() comes first.
    const auto switchTo = [this, company, signedIn = !user.id.isEmpty()] {
        signedIn ? askCompanyChange(this, company.id, company.name) : changeToCompany(this, company.id);
    };
    // An administrator gets rename and delete on the open company, other users get no button
    // there. A company that isn't open has just the switch button, whoever looks at it.
    const CardControl controls[] = {
        {Button::Kind::Icon, "edit", texts.companyMgmtRenameTooltip(), open && user.isAdmin(),
         [this, company, renamed] { showRenameCompanyDialog(this, company.name, renamed); }},
        {Button::Kind::Text, {}, texts.companyMgmtSwitchButton(), !open, switchTo},
        {Button::Kind::Icon, "delete",
         alone ? texts.companyMgmtOnlyCompanyTooltip() : texts.companyMgmtDeleteButton(),
         open && user.isAdmin(), [this, company] { showDeleteCompanyDialog(this, company.name); }, !alone,
         Tone::Red}};

    auto *names = new QVBoxLayout;
    names->setSpacing(Gap::tight);
    names->addWidget((new Label(company.name, Text::Control, Weight::Bold))->elided());
    if (open)
        names->addWidget(new MarkView(Marks::pill(texts.companyMgmtActiveBadge(), Tone::Green)), 0,
                         Qt::AlignLeft);
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::controls);
    row->addWidget(new MarkView(Marks::iconCircle("storefront", open ? Tone::Green : Tone::Grey)));
    row->addLayout(names, 1);
    for (const CardControl &control : controls) {
        if (!control.shown)
            continue;
        auto *button = new Button(control.kind, control.text, control.icon);
        button->setEnabled(control.enabled);
        if (control.tone)
            button->setTone(*control.tone);
        // The connection copies `run`, so it stays usable after this local table is gone.
        connect(button, &Button::clicked, this, control.run);
        row->addWidget(button);
    }
    auto *card = new SectionCard({}, Gap::controls);
    if (open)
        card->setTone(Tone::Green);
    card->content()->addLayout(row);
    return card;
}
