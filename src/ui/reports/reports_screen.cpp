/*
 * Runs the reports page: a rail with the tabs, the currency and the period at the side, and the
 * chosen tab next to it. All choices live in one state object that the tabs hold by reference. A
 * changed currency or period is written there first, then every built tab is marked stale and only
 * the current one loads. Tabs are built when first opened, and not before the settings and rights
 * have been read. A tab that finds these changed asks the page, through a callback in the state,
 * to read them again.
 */
#include "ui/reports/reports_screen.h"

#include "core/reports/queries/statements.h"
#include "core/text/app_date.h"
#include "ui/reports/radio_list.h"
#include "ui/reports/range_selector.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/lists/header_actions.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"
#include "ui/widgets/pages/rail.h"

#include <QStackedLayout>

namespace {

constexpr int railWidth = 208;
constexpr int narrowRailWidth = 136;
// A page 719 wide gets the narrow rail, one of 720 the wide one.
constexpr int wideFrom = 720;

/// Which choices at the side of the page a tab uses.
enum class Follows { Both, Currency, Nothing };

struct TabEntry {
    QString label;
    const char *icon;
    Follows follows;
    // Called when the tab is first opened; the page keeps the result and uses it again.
    ReportTab *(*build)(ReportsState &state);
};

/// In the order of `ReportsScreen::Tab`.
QList<TabEntry> tabEntries() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {{texts.reportsNavRevenueLabel(), "bar_chart", Follows::Both, revenueTab},
            {texts.reportsNavReceivablesLabel(), "account_balance_wallet", Follows::Both, receivablesTab},
            {texts.reportsNavTaxLabel(), "receipt_long", Follows::Both, taxTab},
            {texts.navCustomers(), "people", Follows::Both, customersTab},
            {texts.navProducts(), "inventory_2", Follows::Both, productsTab},
            {texts.navQuotations(), "request_quote", Follows::Both, quotationsTab},
            {texts.reportsNavInvoiceStatusLabel(), "list_alt", Follows::Currency, invoiceStatusTab},
            {texts.reportsNavDailyReportLabel(), "calendar_today", Follows::Currency, dailyTab},
            {texts.reportsNavInventoryLabel(), "store", Follows::Nothing, inventoryTab}};
}

/// In the order of `DatePreset`.
QStringList presetLabels() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {texts.reportsPresetLast30DaysLabel(),  texts.reportsPresetLast3MonthsLabel(),
            texts.reportsPresetLast6MonthsLabel(), texts.reportsPresetThisYearLabel(),
            texts.reportsPresetThisFYLabel(),      texts.reportsPresetLastFYLabel(),
            texts.commonCustomEllipsisLabel()};
}

QWidget *section(const QString &heading, QWidget *choices, QWidget *below = nullptr) {
    auto *section = new QWidget;
    auto *rows = new QVBoxLayout(section);
    rows->setContentsMargins(0, Gap::tight, 0, 0);
    rows->setSpacing(Gap::tight);
    Label *title = Label::groupHeading(heading);
    title->setContentsMargins(Gap::controls, 0, 0, 0);
    rows->addWidget(title);
    rows->addWidget(choices);
    if (below)
        rows->addWidget(below);
    return section;
}

/// Whether the customer has statements, but only in other currencies.
bool isBilledOnlyInOthers(Database &db, const QString &customerKey, const QString &currencyCode) {
    // No code stands for all currencies. A customer with statements only in USD gives true when
    // the chosen currency is EUR. The wider query runs only if the first finds nothing.
    const auto hasStatement = [&](const std::optional<QString> &code) {
        const ReportScope scope{.currencyCode = code};
        return !ReportService::getCustomerStatements(db, customerKey, scope, AppDate::now().date()).isEmpty();
    };
    return !hasStatement(currencyCode) && hasStatement(std::nullopt);
}

} // namespace

ReportsScreen::ReportsScreen(const User &user, const QString &initialCustomerKey) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_state.userId = user.id;
    // Holds until the stored settings arrive, so that the rail doesn't offer the inventory tab to
    // users who aren't admins in the meantime.
    m_state.settings.costsHidden = !user.isAdmin();
    m_state.readSettings = [this] { readSettings(); };
    if (!initialCustomerKey.isEmpty()) {
        m_tab = Customers;
        m_state.statementCustomerKey = initialCustomerKey;
    }
    // The day and filter are set before the tab opens, because loading reads them from the state.
    // A status tab that already exists must be marked stale or it would keep its old figures; one
    // not built yet loads anyway.
    m_state.openDay = [this](QDate day) {
        m_state.statusDay = day;
        m_state.statusFilter = InvoiceFilter::all;
        if (ReportTab *status = m_tabs.value(InvoiceStatus))
            status->invalidate();
        chooseTab(InvoiceStatus);
    };

    auto *header = new PageHeader(texts.navReports());
    m_actions = new HeaderActions([this] {
        // Refreshing also drops the day that was opened from another tab. Reading the settings
        // then reloads the figures.
        m_state.statusDay.reset();
        readSettings();
    });
    header->add(m_actions);

    auto *tabs = new QWidget;
    m_stack = new QStackedLayout(tabs);
    auto *body = new QHBoxLayout;
    body->addWidget(m_railColumn = buildRail());
    body->addWidget(new LoadedView(&m_settings, tabs, texts.authSomethingWentWrong()), 1);
    QVBoxLayout *layout = rowsIn(this, 0);
    layout->addWidget(header);
    layout->addLayout(body, 1);

    // Fills the rail from the starting state, so that it is usable before the settings have been
    // read.
    showChoices();
    setFocusProxy(m_rail);
    readSettings();
}

QWidget *ReportsScreen::buildRail() {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<Rail::Entry> entries;
    for (const TabEntry &tab : tabEntries())
        entries.append({tab.label, tab.icon});
    m_rail = new Rail(entries);
    m_rail->setCompact();
    // The first label is empty because it names the currency from the settings; showChoices()
    // fills it in and keeps it current.
    m_currencies = new RadioList({QString(), texts.reportsAllCurrenciesLabel()});
    m_presets = new RadioList(presetLabels());
    m_customDays = Label::muted({}, Text::Small)->wrapped();
    m_customDays->setContentsMargins(Gap::controls, 0, 0, Gap::inner);
    m_currencySection = section(texts.reportsCurrencySectionLabel(), m_currencies);
    m_periodSection = section(texts.reportsPeriodSectionLabel(), m_presets, m_customDays);
    connect(m_rail, &Rail::chosen, this, [this](int tab) {
        if (tab != m_tab)
            chooseTab(Tab(tab));
    });
    connect(m_currencies, &RadioList::pressed, this, [this](int index) { chooseCurrencies(index == 1); });
    // The row number is used as the enum value, so the labels must keep the order of the presets.
    connect(m_presets, &RadioList::pressed, this, [this](int index) { choosePreset(DatePreset(index)); });

    auto *column = new RailColumn(railWidth);
    for (QWidget *part : {static_cast<QWidget *>(m_rail), m_currencySection, m_periodSection})
        column->rows()->addWidget(part);
    return column;
}

void ReportsScreen::resizeEvent(QResizeEvent *) {
    m_railColumn->setFixedWidth(width() < wideFrom ? narrowRailWidth : railWidth);
}

void ReportsScreen::readSettings() {
    struct Answer {
        ReportSettings settings;
        bool onlyInOthers;
    };
    // Only until the first tab is built: the customer the page was opened for may need all
    // currencies to have anything to show. Later reads leave the currency choice to the user.
    const std::optional<QString> openedFor = m_tabs.isEmpty() ? m_state.statementCustomerKey : std::nullopt;
    m_settings.load(
        [userId = m_state.userId, openedFor](Database &db) {
            const ReportSettings settings = ReportSettings::read(db, userId);
            return Answer{settings,
                          openedFor && isBilledOnlyInOthers(db, *openedFor, settings.currency.code)};
        },
        [this](const Answer &answer) {
            m_state.settings = answer.settings;
            // Can only switch all currencies on, so a choice the user has already made isn't
            // undone.
            m_state.allCurrencies |= answer.onlyInOthers;
            // Must come before the reload, which would otherwise open the inventory tab for a user
            // who may not see costs.
            if (answer.settings.costsHidden && m_tab == Inventory)
                m_tab = Revenue;
            reload();
        });
}

void ReportsScreen::chooseTab(Tab tab) {
    m_tab = tab;
    openTab();
}

// A fixed preset reloads only if it differs from the current one. Custom always asks for the days,
// even if it is already selected, so that they can be changed. The state is written only once a
// period is chosen, so Cancel leaves the old preset in force.
void ReportsScreen::choosePreset(DatePreset preset) {
    if (preset != DatePreset::custom) {
        if (std::exchange(m_state.preset, preset) != preset)
            reload();
        return;
    }
    const AppLocalizations &texts = AppLocalizations::of();
    pickPeriod(this,
               {.start = periodOf(preset, m_state.custom, AppDate::now().date()),
                .limit = yearLimit,
                .help = texts.reportsSelectDateRangeMaxYearHelpText(),
                .whenCut = texts.reportsMaxRangeOneYearMessage(),
                .datePattern = m_state.settings.datePattern},
               [this](const Period &period) {
                   m_state.preset = DatePreset::custom;
                   m_state.custom = period;
                   reload();
               });
}

void ReportsScreen::chooseCurrencies(bool all) {
    if (std::exchange(m_state.allCurrencies, all) == all)
        return;
    // The statement currency was picked under the previous choice, so it is dropped before the
    // tabs load again.
    m_state.statementCurrency.reset();
    reload();
}

// Sets the whole rail from the state and the current tab, so it can be called after any change.
// Sections the tab doesn't use are hidden, but their choices stay in the state for the other tabs.
void ReportsScreen::showChoices() {
    const Follows follows = tabEntries()[m_tab].follows;
    m_rail->setCurrent(m_tab);
    m_rail->setEntryVisible(Inventory, !m_state.settings.costsHidden);
    m_currencySection->setVisible(follows != Follows::Nothing);
    m_currencies->setLabel(
        0, AppLocalizations::of().reportsCurrentSelectedCurrencyLabel(m_state.settings.currency.name));
    m_currencies->setCurrent(m_state.allCurrencies ? 1 : 0);
    m_periodSection->setVisible(follows == Follows::Both);
    m_presets->setCurrent(int(m_state.preset));
    m_customDays->setVisible(m_state.preset == DatePreset::custom);
    // The condition is the custom period; the format is only set up for it. The text is kept even
    // while another preset hides it.
    if (const ReportFormat format{.datePattern = m_state.settings.datePattern}; m_state.custom)
        m_customDays->setText(format.day(m_state.custom->from) + " –\n" + format.day(m_state.custom->to));
}

// The other tabs load only when they are opened, so one change doesn't start up to nine loads.
void ReportsScreen::reload() {
    for (ReportTab *tab : m_tabs)
        tab->invalidate();
    openTab();
}

// While the settings load, only the rail changes. Their arrival calls reload(), which comes back
// here for the tab chosen by then. Returning before the map is touched also keeps it empty, which
// readSettings() takes as the sign that no tab was built yet.
void ReportsScreen::openTab() {
    showChoices();
    // No tab loads before the user's rights are known.
    if (m_settings.state() != Loader::State::Idle)
        return;
    // A reference into the map, so that assigning the new tab below also stores it.
    ReportTab *&tab = m_tabs[m_tab];
    if (!tab) {
        tab = tabEntries()[m_tab].build(m_state);
        m_stack->addWidget(tab);
        connect(&tab->loader(), &Loader::stateChanged, this, &ReportsScreen::showBusy);
    }
    m_stack->setCurrentWidget(tab);
    tab->open();
    // Needed besides the signal: switching to a tab that is already loaded changes no loader
    // state, and the button would keep showing the previous tab's.
    showBusy();
}

void ReportsScreen::showBusy() {
    // Looks up without inserting. The index operator would add a null tab, which reload() would
    // then call. Signals from tabs in the background also end up here, but only the current one
    // counts.
    ReportTab *tab = m_tabs.value(m_tab);
    m_actions->setBusy(tab && tab->loader().state() == Loader::State::Loading);
}
