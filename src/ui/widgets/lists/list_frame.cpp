/*
 * Builds the frame of a list page and turns each choice made on it into a load. Search, chips and
 * order go back to the first page through `loadFirstPage`, while the pager sets its own page; both
 * mark the rows as another list before they call the virtual `load`. Results come back through
 * `showPosition` and `showRowCount`, and the states of loader and guard through `showState`. The
 * optional parts find their place relative to the tools and the card, which the constructor has
 * already put into the layout.
 */
#include "ui/widgets/lists/list_frame.h"

#include "core/company/settings_service.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/menu.h"
#include "ui/widgets/overlays/sort_dialog.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"

namespace {

// The margins count as part of the width, so 1900 is left for the rows themselves.
constexpr int widestPage = 1900 + 2 * Gap::cards;
constexpr int narrowestSearch = 240;
constexpr int widestSearch = 480;
/// When fewer rows than this would be visible, the page scrolls instead of the table.
constexpr int leastRows = 4;

} // namespace

ListEntry choiceEntry(const QString &text, bool isChosen, std::function<void()> choose) {
    return {.text = text,
            .icon = isChosen ? "radio_button_checked" : "radio_button_unchecked",
            .run = std::move(choose)};
}

ListEntry tickEntry(const QString &text, bool isOn, std::function<void()> toggle) {
    return {.text = text, .icon = isOn ? "check_box" : "check_box_outline_blank", .run = std::move(toggle)};
}

// `refresh` is virtual and is reached through a lambda, so it is first called by a click or key,
// when the derived page is complete.
ListFrame::ListFrame(const ListPageOptions &options, TableView *table)
    : m_options(options),
      m_table(table),
      m_paging{0, options.pageSize},
      m_header(new PageHeader(options.title, options.line)),
      m_actions(new HeaderActions([this] { refresh(); })),
      m_rows(new QVBoxLayout),
      m_tools(new QWidget),
      m_pager(new Pager(options.pager, options.range)) {
    auto *content = new QWidget;
    content->setLayout(m_rows);
    content->setMaximumWidth(widestPage);
    QVBoxLayout *layout = rowsIn(this, 0);
    layout->addWidget(m_header);
    auto *scroll = new ScrollArea(content);
    scroll->setBarInMargin();
    layout->addWidget(scroll, 1);
    m_header->add(m_actions);
    m_rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    m_rows->setSpacing(Gap::controls);

    auto *tools = new FlowLayout;
    tools->setFillsLines();
    m_tools->setLayout(tools);
    m_rows->addWidget(m_tools);
    buildCard();
    // Holds for a page without a search; `addSearch` moves the focus to its field.
    setFocusProxy(m_table);
    connect(&m_guard, &ActionGuard::activeChanged, this, &ListFrame::showState);
    connect(&m_loader, &Loader::stateChanged, this, &ListFrame::showState);
}

void ListFrame::buildCard() {
    m_table->setScrolling();
    m_table->setMinimumHeight((leastRows + 1) * Height::row);
    m_view = new LoadedView(&m_loader, m_table, m_options.failedTitle);
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(m_view, 1);
    card->content()->addWidget(m_pager);
    m_pager->hide();
    m_rows->addWidget(m_card = card, 1);
    connect(m_pager, &Pager::chosen, this, [this](int page, int pageSize) {
        // The position and the mark must be set before `load`, which may finish with them in use.
        m_paging = {page, pageSize};
        m_isAnotherList = true;
        load();
    });
}

void ListFrame::loadFirstPage() {
    m_paging.page = 0;
    m_isAnotherList = true;
    load();
}

PageWork ListFrame::work() {
    return {this, &m_guard, [this] { load(); }};
}

PageWork ListFrame::refreshingWork() {
    return {this, &m_guard, [this] { refresh(); }};
}

void ListFrame::addTrash(std::function<void()> open) {
    m_actions->add({.text = AppLocalizations::of().invoiceMgmtTrashLabel(),
                    .icon = "delete_outline",
                    .red = true,
                    .run = std::move(open)});
}

void ListFrame::addBanner(QWidget *banner) {
    // A later banner stands above the earlier ones.
    m_rows->insertWidget(0, banner);
}

KeyFigureRow *ListFrame::addFigures() {
    m_figures = new KeyFigureRow;
    m_rows->insertWidget(m_rows->indexOf(m_tools), m_figures);
    return m_figures;
}

// Needs `addFigures` first, because `showFigures` uses the row without a check. The button starts
// with neither icon nor text and gets both from the call at the end.
void ListFrame::addFiguresSwitch(const Setting<bool> &setting) {
    m_figuresSwitch = addButton(Button::Kind::Icon, {}, {}, [this, setting] {
        // `isHidden` tells whether the row itself was hidden; `isVisible` would also be false
        // while a parent isn't shown.
        const bool shown = m_figures->isHidden();
        showFigures(shown);
        change(
            this, [=](Database &db) { SettingsService::setSetting(db, setting, shown); }, [] {});
    });
    // The stored choice isn't read here, so the figures start as shown until `showFigures` is
    // called with another value.
    showFigures(true);
}

void ListFrame::showFigures(bool shown) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The figures may be shown or hidden without a switch, so the rest is skipped when there is
    // none.
    m_figures->setVisible(shown);
    if (!m_figuresSwitch)
        return;
    m_figuresSwitch->setIcon(shown ? "visibility" : "visibility_off");
    m_figuresSwitch->setText(shown ? texts.customerMgmtHideStatCardsTooltip()
                                   : texts.customerMgmtShowStatCardsTooltip());
}

void ListFrame::addTool(QWidget *tool) {
    m_tools->layout()->addWidget(tool);
}

Button *ListFrame::addButton(Button::Kind kind, const QString &text, const QString &icon,
                             std::function<void()> run) {
    auto *button = new Button(kind, text, icon);
    connect(button, &QPushButton::clicked, this, std::move(run));
    addTool(button);
    return button;
}

Button *ListFrame::addMenu(const QString &text, const QString &icon, MenuButton::Entries entries) {
    auto *button = new MenuButton(Button::Kind::Outlined, text, icon, std::move(entries));
    addTool(button);
    return button;
}

// `orders` must not be empty, since the entry at `m_order` is read at once for the button's text.
// The entries are built on request, so that the radio mark follows the current order.
void ListFrame::addSortMenu(const QStringList &orders) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_sortMenu =
        addMenu(texts.customerMgmtSortWithLabel(orders[m_order]), "swap_vert", [this, orders, &texts] {
            QList<ListEntry> entries;
            for (int i = 0; i < orders.size(); ++i)
                entries.append(choiceEntry(orders[i], i == m_order, [=, this, &texts] {
                    // Set before loading, so that `load` finds the new order in `chosenOrder`.
                    m_order = i;
                    m_sortMenu->setText(texts.customerMgmtSortWithLabel(orders[i]));
                    loadFirstPage();
                }));
            return entries;
        });
    m_sortMenu->setToolTip(texts.invoiceMgmtSortLabel());
}

void ListFrame::addSortDialog(const QList<ListEntry> &orders) {
    addButton(Button::Kind::Outlined, AppLocalizations::of().invoiceMgmtSortLabel(), "swap_vert",
              [this, orders] {
                  chooseOrder(this, orders, m_order, [this](int chosen) {
                      m_order = chosen;
                      loadFirstPage();
                  });
              });
}

SearchField *ListFrame::addSearch(const QString &hint, int pauseMilliseconds) {
    m_search = new SearchField(hint, pauseMilliseconds);
    m_search->setMinimumWidth(narrowestSearch);
    m_search->setMaximumWidth(widestSearch);
    connect(m_search, &SearchField::searched, this, &ListFrame::loadFirstPage);
    connect(m_search, &SearchField::downPressed, this, [this] {
        // Down is passed on while rows are being read too, even if the table is hidden then. When
        // the table is hidden for another reason, as there are no rows to enter, the key does
        // nothing.
        if (m_table->isVisible() || m_loader.state() == Loader::State::Loading)
            m_table->enterFirstRow();
    });
    m_table->setTypedInto(m_search);
    setFocusProxy(m_search);
    addTool(m_search);
    return m_search;
}

QString ListFrame::searchText() const {
    // A page without a search gives an empty text, so `load` can ask in either case.
    return m_search ? m_search->text() : QString();
}

ChipRow *ListFrame::addChips(const QList<ChipRow::Entry> &entries) {
    auto *chips = new ChipRow(entries);
    connect(chips, &ChipRow::chosen, this, &ListFrame::loadFirstPage);
    // Goes directly below the tools, so a second row of chips would stand above the first.
    m_rows->insertWidget(m_rows->indexOf(m_tools) + 1, chips);
    return chips;
}

void ListFrame::addAboveTable(QWidget *widget) {
    // Goes directly above the card, so several widgets keep the order in which they are added.
    m_rows->insertWidget(m_rows->indexOf(m_card), widget);
}

void ListFrame::addFoot(QWidget *widget) {
    // This is the outer layout with the header and the scroll area, not `m_rows`.
    layout()->addWidget(widget);
}

void ListFrame::showPosition(const Paging &paging, int total) {
    // Takes over the position it is given, so that the page kept here and the one in the pager
    // can't differ.
    m_paging = paging;
    m_pager->setPosition({paging.page, paging.pageSize, total});
}

void ListFrame::showRowCount(int count) {
    m_pager->setVisible(count > 0 || m_options.range);
    m_view->setEmpty(count ? std::nullopt : std::optional(emptyText()));
    // The last row is gone: the next name is typed at once.
    if (!count && m_search && m_view->hasFocus()) {
        m_search->setFocus();
        // The old search text is selected, so typing replaces it.
        m_search->selectAll();
    }
}

void ListFrame::showState() {
    const Loader::State state = m_loader.state();
    // Derived from both sources at each signal, so the end of a write doesn't stop the ring while
    // the rows are still loading.
    m_actions->setBusy(m_guard.isActive() || state == Loader::State::Loading);
    if (state == Loader::State::Failed)
        m_pager->hide();
}

void ListFrame::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    // Acts only when the limit is crossed: with 1000, going from 1200 to 1000 changes nothing, and
    // 999 folds the actions. As `m_wide` starts as true, a page that opens wide gets no
    // `wideChanged`.
    if (const bool wide = width() >= m_options.wideFrom; wide != m_wide) {
        // Stored first, because `wideChanged` is there for code that asks `isWide`.
        m_wide = wide;
        m_actions->setFolded(!wide);
        wideChanged();
    }
}
