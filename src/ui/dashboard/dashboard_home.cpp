/*
 * Builds the dashboard page and keeps it current. Each load reads the figures through the loader,
 * stores them in m_dashboard, raises its loads counter and then settles the layout and the banner.
 * The greeting and the tiles are made once, the body is replaced only when another layout is
 * chosen, and the banner is made afresh whenever showBanner() gets past its first check. Actions
 * that also dismiss a banner go through dismissWith(), which writes to the database first and
 * changes the page only afterwards.
 */
#include "ui/dashboard/dashboard_home.h"

#include "core/accounts/user_administration.h"
#include "core/company/settings_service.h"
#include "ui/dashboard/dashboard_head.h"
#include "ui/dashboard/dashboard_layouts.h"
#include "ui/session/contact.h"
#include "ui/session/shortcuts.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/cards/discovery_banner.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/lists/header_actions.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"

namespace {

// The margins on both sides are added, so the content itself can still grow to 1600.
constexpr int widestPage = 1600 + 2 * Gap::cards;

// At the milestone "10" the support banner asks for a review; at others it asks for support. The
// same test picks the subject in runBannerAction(), so the text and the message agree.
bool asksForFeedback(const DashboardData &data) {
    return supportMilestone(data.figures.financials.count) == "10";
}

DiscoveryBanner::Content contentOf(Banner banner, const DashboardData &data) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (banner) {
    case Banner::purchases:
        return {"local_shipping", texts.dashboardPurchaseBannerTitle(),
                texts.dashboardPurchaseBannerSubtitle(), texts.dashboardPurchaseBannerAction()};
    case Banner::shortcuts:
        return {"keyboard", texts.dashboardShortcutsBannerTitle(), texts.dashboardShortcutsBannerSubtitle(),
                texts.dashboardViewAllAction(), Tone::Green};
    case Banner::layouts:
        return {"dashboard_customize", texts.dashboardLayoutBannerTitle(),
                texts.dashboardLayoutBannerSubtitle(), texts.actionGotIt()};
    // Its texts depend on the number of invoices, so they are put together below the switch.
    case Banner::support:
        break;
    }
    const QString title = texts.dashboardSupportBannerTitle(supportMilestone(data.figures.financials.count));
    if (asksForFeedback(data))
        return {"star_outline", title, texts.dashboardSupportBannerReviewSubtitle(),
                texts.dashboardReviewAction(), Tone::Amber};
    return {"celebration", title, texts.dashboardSupportBannerSupportSubtitle(),
            texts.dashboardSupportAction(), Tone::Amber};
}

void showShortcutsDialog(QWidget *page) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.dashboardKeyboardShortcutsTitle());
    dialog->setIcon("keyboard", Tone::Blue);
    dialog->setClosesOnPressBeside(true);
    dialog->content()->addLayout(AppShortcuts::table());
    dialog->addButton(Button::Kind::Outlined, texts.actionClose());
    dialog->open();
}

/// Deleted later, since this may be called by one of its own buttons.
void discard(QPointer<QWidget> &part) {
    // Null before the first part was built, and also if Qt has deleted the widget in the meantime.
    if (!part)
        return;
    // Hiding a widget with the focus inside would make Qt pass the focus on to some other control,
    // so the parent takes it first.
    if (part->isAncestorOf(QApplication::focusWidget()))
        part->parentWidget()->setFocus();
    // Deletion waits for the event loop; without hiding, the old part would show beside its
    // successor until then. The pointer is cleared at once, so the caller can store the new part
    // in it.
    part->hide();
    std::exchange(part, nullptr)->deleteLater();
}

} // namespace

DashboardHome::DashboardHome(const User &currentUser, const DashboardCallbacks &callbacks)
    : m_dashboard{currentUser, callbacks, {this, &m_guard, [this] { load(); }}}, m_rows(new QVBoxLayout) {
    auto *column = new QWidget;
    column->setMaximumWidth(widestPage);
    // From here on the column owns m_rows, which was created without a parent.
    column->setLayout(m_rows);
    m_rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    m_rows->setSpacing(Gap::controls);
    m_rows->addWidget(greetingPanel(m_dashboard));
    m_rows->addWidget(quickActionTiles(callbacks.onAction));
    auto *scroll = new ScrollArea(column);
    scroll->setAlignment(Qt::AlignHCenter);

    QVBoxLayout *page = rowsIn(this, 0);
    // The header lies outside the scroll area, so it stays in place while the rows move.
    page->addWidget(makeHeader());
    page->addWidget(new LoadedView(&m_loader, scroll, AppLocalizations::of().authSomethingWentWrong()), 1);

    // Changed documents need a new read. The purchases setting only affects which banner is due,
    // so the loaded data is enough for it.
    stateCells().documentChanges.follow(this, [this](int) { load(); });
    stateCells().enablePurchaseBillsAndSuppliersProvider.follow(this, [this](bool) { showBanner(); });
}

QWidget *DashboardHome::makeHeader() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *layouts = new MenuButton(Button::Kind::Icon, texts.dashboardLayoutTooltip(), "grid_view",
                                   [this] { return layoutEntries(); });
    layouts->setOnInk();

    // The dot is a child of the button but in no layout, so it is placed by hand. The size hint is
    // used because the button hasn't been laid out yet.
    m_newMark = new MarkView(Marks::dot(Tone::Red), layouts);
    // The dot covers a part of the button, and presses there must still open the menu.
    m_newMark->setAttribute(Qt::WA_TransparentForMouseEvents);
    m_newMark->setGeometry(layouts->sizeHint().width() - Gap::controls, Gap::tight, Gap::inner, Gap::inner);
    // Stays hidden until showBanner() knows from loaded data whether the news about layouts was
    // dismissed.
    m_newMark->hide();
    auto *header = new PageHeader(texts.dashboardOverviewTitle());
    header->add(layouts);
    auto *actions = new HeaderActions([this] { load(); });
    connect(&m_loader, &Loader::stateChanged, actions,
            [actions](Loader::State state) { actions->setBusy(state == Loader::State::Loading); });
    header->add(actions);
    return header;
}

// Titles and subtitles are pointers to text getters, called here on the current texts. The chosen
// layout shows a check in place of its own icon.
QList<ListEntry> DashboardHome::layoutEntries() {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<ListEntry> entries;
    for (const DashboardLayout &layout : dashboardLayouts())
        entries.append({.text = (texts.*layout.title)(),
                        .icon = layout.name == m_dashboard.data.layout ? "check" : layout.icon,
                        .line = (texts.*layout.subtitle)(),
                        .run = [this, name = layout.name] { chooseLayout(name); }});
    return entries;
}

void DashboardHome::load() {
    // The job gets a copy of the flag and nothing else of the page.
    m_loader.load(
        [isAdmin = m_dashboard.user.isAdmin()](Database &db) { return DashboardData::read(db, isAdmin); },
        [this](const DashboardData &data) {
            // The order matters: whoever reacts to the counter must find the new data,
            // showLayout() reads the layout name from it, and showBanner() does nothing until a
            // layout is set.
            m_dashboard.data = data;
            m_dashboard.loads.set(m_dashboard.loads.value() + 1);
            showLayout();
            showBanner();
        });
}

void DashboardHome::showLayout() {
    const QList<DashboardLayout> &layouts = dashboardLayouts();
    const auto named = std::ranges::find(layouts, m_dashboard.data.layout, &DashboardLayout::name);
    // A name that isn't in the list falls back to the first layout.
    const DashboardLayout *layout = named == layouts.end() ? &layouts.first() : &*named;
    // Comparing addresses is enough, since the list of layouts is static. A reload with the same
    // layout therefore keeps the body and its state, while the first call finds null and builds.
    if (std::exchange(m_layout, layout) == layout)
        return;
    discard(m_body);
    m_body = layout->build(m_dashboard);
    m_rows->addWidget(m_body, 1);
}

// Choosing a layout shows that the user has found the menu, so it also dismisses the layouts
// banner and thereby the red dot. The name is copied into both callbacks, which may outlive the
// reference.
void DashboardHome::chooseLayout(const QString &name) {
    dismissWith(
        Banner::layouts,
        [name](Database &db) { SettingsService::setSetting(db, SettingKey::dashboardLayout, name); },
        [this, name] {
            m_dashboard.data.layout = name;
            showLayout();
        });
}

void DashboardHome::showBanner() {
    // The purchases setting can change before the first load, when there is no data to choose a
    // banner from.
    if (!m_layout)
        return;
    const DashboardData &data = m_dashboard.data;
    // Independent of the banner on show: the dot remains while another banner comes first.
    m_newMark->setVisible(!data.dismissed.contains(Banner::layouts));
    discard(m_banner);
    const std::optional<Banner> banner =
        data.banner(m_dashboard.user.isAdmin(), stateCells().enablePurchaseBillsAndSuppliersProvider.value());
    if (!banner)
        return;
    auto *shown = new DiscoveryBanner(contentOf(*banner, data));
    connect(shown, &DiscoveryBanner::actionPressed, this, [this, banner] { runBannerAction(*banner); });
    connect(shown, &DiscoveryBanner::dismissed, this, [this, banner] { dismiss(*banner); });
    // Row 0 is above the greeting.
    m_rows->insertWidget(0, m_banner = shown);
}

void DashboardHome::runBannerAction(Banner banner) {
    switch (banner) {
    case Banner::purchases:
        // The right is checked against the database before the setting is written. The cell is set
        // only once both are stored.
        return dismissWith(
            banner,
            [actor = m_dashboard.user.id](Database &db) {
                UserAdministration::requireAdmin(db, actor);
                SettingsService::setSetting(db, SettingKey::enablePurchaseBillsAndSuppliers, true);
            },
            [] { stateCells().enablePurchaseBillsAndSuppliersProvider.set(true); });
    // Opening the shortcuts or the contact leaves the banner in place; it goes only when
    // dismissed.
    case Banner::shortcuts:
        return showShortcutsDialog(this);
    case Banner::layouts:
        return dismiss(banner);
    case Banner::support:
        return openContact(this, ContactChannel::support,
                           asksForFeedback(m_dashboard.data) ? "Feedback" : "");
    }
}

void DashboardHome::dismiss(Banner banner) {
    dismissWith(
        banner, [](Database &) {}, [] {});
}

void DashboardHome::dismissWith(Banner banner, std::function<void(Database &)> more,
                                std::function<void()> stored) {
    // The invoice count is taken now, so the dismissal is stored with the figure the banner was
    // based on.
    change(
        this,
        [banner, more = std::move(more), invoices = m_dashboard.data.figures.financials.count](Database &db) {
            more(db);
            storeDismissal(db, banner, invoices);
        },
        [this, banner, stored = std::move(stored)] {
            // Must come before stored(): setting the purchases cell there can run showBanner(),
            // which would otherwise offer the same banner again.
            m_dashboard.data.dismissed.append(banner);
            stored();
            showBanner();
        });
}
