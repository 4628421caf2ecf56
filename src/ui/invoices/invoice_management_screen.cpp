#include "ui/invoices/invoice_management_screen.h"

#include "core/company/settings_service.h"
#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/storage/loader.h"
#include "ui/invoices/bulk_actions_bar.h"
#include "ui/invoices/invoice_list_dialogs.h"
#include "ui/invoices/trash.h"
#include "ui/session/state_cells.h"
#include "ui/widgets/cards/discovery_banner.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/menu.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"

namespace {

constexpr int widePage = 1000;
constexpr int widestCard = 1900;
constexpr int widestSearch = 480;
constexpr int widestCustomer = 220;
constexpr int searchPause = 400;
constexpr int busyDelay = 150;

} // namespace

InvoiceManagementScreen::InvoiceManagementScreen(const User &user, const QString &type,
                                                 const InvoiceListCallbacks &callbacks)
    : m_user(user),
      m_type(type),
      m_handlers{{this, user, &m_guard, [this] { load(); }}, callbacks, [this] { loadFirstPage(); }},
      m_loader(new Loader(this)),
      m_header(new PageHeader(AppLocalizations::of().invoiceMgmtManagementTitle(type))),
      m_rows(new QVBoxLayout) {
    auto *content = new QWidget;
    content->setLayout(m_rows);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(m_header);
    layout->addWidget(new ScrollArea(content), 1);
    m_rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    m_rows->setSpacing(Gap::controls);
    buildHeader();
    buildTools();
    buildTable();
    if (type == DocumentType::invoice)
        buildBanner();
    showCustomer();
    setWide(true);
    setFocusProxy(m_table);
    stateCells().documentChanges.follow(this, [this](int) { load(); });
}

void InvoiceManagementScreen::buildHeader() {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<ListEntry> entries;
    if (m_user.isAdmin())
        entries.append(
            {.text = texts.invoiceMgmtTrashLabel(), .icon = "delete_outline", .red = true, .run = [this] {
                 showTrashDialog(m_handlers.work, m_look.datePattern);
             }});
    entries.append({.text = texts.actionRefresh(), .icon = "refresh", .run = [this] { loadFirstPage(); }});
    for (const ListEntry &entry : entries) {
        auto *button = new Button(Button::Kind::Icon, entry.text, entry.icon);
        connect(button, &QPushButton::clicked, this, entry.run);
        m_headerButtons.append(button);
        m_header->add(button);
    }
    m_headerMenu = new MenuButton(Button::Kind::Icon, texts.invoiceMgmtMoreActionsTooltip(), "more_vert",
                                  [entries] { return entries; });
    m_header->add(m_headerMenu);

    // Most actions are done before anybody could see a ring.
    m_busyPause.setSingleShot(true);
    m_busyPause.setInterval(busyDelay);
    const auto showBusy = [this](bool busy) {
        m_headerButtons.last()->setBusy(busy);
        m_headerMenu->setBusy(busy);
    };
    connect(&m_busyPause, &QTimer::timeout, this, [showBusy] { showBusy(true); });
    connect(&m_guard, &ActionGuard::activeChanged, this, [this, showBusy](bool active) {
        if (active)
            return m_busyPause.start();
        m_busyPause.stop();
        showBusy(false);
    });
}

void InvoiceManagementScreen::buildTools() {
    const AppLocalizations &texts = AppLocalizations::of();
    const auto button = [this](Button::Kind kind, const QString &text, const char *icon, auto action) {
        auto *made = new Button(kind, text, icon);
        connect(made, &QPushButton::clicked, this, action);
        return made;
    };
    m_new = button(Button::Kind::Filled, texts.invoiceMgmtNewDocumentButton(invoiceTypeLabel(texts, m_type)),
                   "add", [this] { m_handlers.callbacks.onCreateDocument(m_type, false); });

    m_search = new SearchField(texts.invoiceMgmtSearchHintMessage(), searchPause);
    connect(m_search, &TextField::textChanged, this, [this](const QString &text) {
        m_choices.search = text;
        m_choices.page = 0;
    });
    connect(m_search, &SearchField::searched, this, &InvoiceManagementScreen::load);

    m_customer = button(Button::Kind::Outlined, "Customer", "person", [this] {
        pickInvoiceCustomer(this, m_type, [this](const CustomerName &customer) {
            m_choices.customer = customer;
            showCustomer();
            loadFirstPage();
        });
    });
    m_customer->setMaximumWidth(widestCustomer);
    m_noCustomer = button(Button::Kind::Icon, texts.actionClear(), "close", [this] {
        m_choices.customer.reset();
        showCustomer();
        loadFirstPage();
    });

    if (m_type == DocumentType::invoice) {
        m_filter = button(Button::Kind::Outlined, texts.invoiceMgmtFilterLabel(), "filter_list", [this] {
            showInvoiceFilter(this, m_choices.filter, m_look.datePattern,
                              [this](const InvoiceListFilter &filter) {
                                  m_choices.filter = filter;
                                  m_filter->setCount(activeFilterCount(filter));
                                  loadFirstPage();
                              });
        });
    }
    m_sort = button(Button::Kind::Outlined, texts.invoiceMgmtSortLabel(), "swap_vert", [this] {
        showInvoiceSort(this, m_choices.orderBy, m_choices.orderAscending,
                        [this](InvoiceOrder orderBy, bool ascending) {
                            m_choices.orderBy = orderBy;
                            m_choices.orderAscending = ascending;
                            loadFirstPage();
                        });
    });
    m_status = new Label({}, Text::Body, Weight::Regular, &QvPalette::mutedText);

    for (int i = 0; i < 3; ++i) {
        m_toolLines.append(new QHBoxLayout);
        m_toolLines.last()->setSpacing(Gap::controls);
        m_rows->addLayout(m_toolLines.last());
    }
}

void InvoiceManagementScreen::buildTable() {
    m_table = new Table<InvoiceRow>;
    m_table->setScrolling();
    m_table->setTickBoxes([](const InvoiceRow &row) { return row.invoice.id; });
    m_table->setColumns(invoiceColumns(this, m_type, &m_look));
    m_pager = new Pager(Pager::Form::Buttons);
    connect(m_pager, &Pager::chosen, this, [this](int page, int pageSize) {
        m_choices.page = page;
        m_choices.pageSize = pageSize;
        load();
    });
    auto *card = SectionCard::withoutPadding();
    card->setMaximumWidth(widestCard);
    card->content()->addWidget(m_table, 1);
    card->content()->addWidget(m_pager);
    m_view = new LoadedView(m_loader, card, AppLocalizations::of().invoiceMgmtFailedToLoadMessage(QString()));
    m_rows->addWidget(new BulkActionsBar(m_handlers.work, m_type, m_table));
    m_rows->addWidget(m_view, 1);
}

void InvoiceManagementScreen::buildBanner() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *banner = new DiscoveryBanner({.icon = "assignment_return",
                                        .title = texts.returnsBannerTitle(),
                                        .text = texts.returnsBannerSubtitle(),
                                        .action = texts.actionGotIt(),
                                        .tone = Tone::Amber});
    banner->setMaximumWidth(widestCard);
    banner->hide();
    m_rows->insertWidget(m_rows->indexOf(m_view), banner);
    const auto dismiss = [this, banner] {
        change(
            this,
            [](Database &db) { SettingsService::setSetting(db, SettingKey::returnsBannerDismissed, "1"); },
            [banner] { banner->hide(); });
    };
    connect(banner, &DiscoveryBanner::actionPressed, this, dismiss);
    connect(banner, &DiscoveryBanner::dismissed, this, dismiss);
    ask(
        this,
        [](Database &db) { return SettingsService::getSetting(db, SettingKey::returnsBannerDismissed); },
        [banner](const QString &dismissed) { banner->setVisible(dismissed != "1"); });
}

void InvoiceManagementScreen::load() {
    m_table->setTicked({});
    m_loader->load(
        [type = m_type, choices = m_choices](Database &db) { return readInvoiceListPage(db, type, choices); },
        [this](const InvoiceListPage &page) { show(page); });
}

void InvoiceManagementScreen::loadFirstPage() {
    m_choices.page = 0;
    load();
}

void InvoiceManagementScreen::show(const InvoiceListPage &page) {
    m_look.datePattern = page.datePattern;
    m_look.firstRow = m_choices.page * m_choices.pageSize + 1;
    m_numberAccess = page.numberAccess;
    const QDate today = AppDate::now().date();
    QList<InvoiceRow> rows;
    for (const Invoice &invoice : page.invoices)
        rows.append(InvoiceRow(invoice, page.notes.value(invoice.id), today));
    m_table->setRows(rows);
    const Pager::Position position{m_choices.page, m_choices.pageSize, page.total};
    m_pager->setPosition(position);
    m_status->setText(AppLocalizations::of().invoiceMgmtTotalPageStatusLabel(page.total, position.page + 1,
                                                                             position.pages()));
    m_view->setEmpty(rows.isEmpty() ? std::optional(emptyText()) : std::nullopt);
}

NoticeText InvoiceManagementScreen::emptyText() const {
    const AppLocalizations &texts = AppLocalizations::of();
    if (!m_choices.search.isEmpty())
        return {.icon = "search_off",
                .title = texts.invoiceMgmtNoResultsForQueryMessage(m_choices.search),
                .line = texts.invoiceMgmtTryAdjustingFiltersMessage()};
    const QString type = m_type.toLower();
    return {.icon = "search_off",
            .title = texts.invoiceMgmtNoFilteredTypeFoundMessage(type + 's'),
            .line = texts.invoiceMgmtCreateFirstTypeMessage(type),
            .button = texts.invoiceMgmtNewDocumentButton(invoiceTypeLabel(texts, m_type)),
            .buttonIcon = "add",
            .pressed = [this] { m_handlers.callbacks.onCreateDocument(m_type, false); }};
}

void InvoiceManagementScreen::setWide(bool wide) {
    m_look.wide = wide;
    m_headerMenu->setVisible(!wide);
    for (Button *button : m_headerButtons)
        button->setVisible(wide);
    const QList<QList<QWidget *>> lines =
        wide
            ? QList<QList<QWidget *>>{{m_new, m_search, m_customer, m_noCustomer, m_filter, m_sort, m_status}}
            : QList<QList<QWidget *>>{
                  {m_new}, {m_search}, {m_customer, m_noCustomer, m_filter, m_sort, m_status}};
    for (QHBoxLayout *line : m_toolLines)
        while (QLayoutItem *item = line->takeAt(0))
            delete item;
    m_search->setMaximumWidth(wide ? widestSearch : QWIDGETSIZE_MAX);
    for (int i = 0; i < lines.size(); ++i)
        for (QWidget *tool : lines[i]) {
            if (tool == m_status)
                m_toolLines[i]->addStretch(1);
            if (tool)
                m_toolLines[i]->addWidget(tool, tool == m_search ? 100 : 0);
        }
    if (!wide)
        m_toolLines[0]->addStretch(1);

    const auto runner = [this](const InvoiceRow &row) {
        return [this, row](ListAction action) { return m_handlers.handler(action, row); };
    };
    m_table->setActions(
        {.title = AppLocalizations::of().invoiceMgmtColActions(),
         .width = wide ? 300 : 56,
         .buttons = [=, this](const InvoiceRow &row) { return documentButtons(flagsOf(row), runner(row)); },
         .menu = [=, this](const InvoiceRow &row) { return documentMenu(flagsOf(row), runner(row)); }});
}

void InvoiceManagementScreen::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    if ((width() >= widePage) != m_look.wide)
        setWide(width() >= widePage);
}

void InvoiceManagementScreen::showCustomer() {
    m_customer->setText(m_choices.customer ? m_choices.customer->name : QString("Customer"));
    m_customer->setChosen(m_choices.customer.has_value());
    m_noCustomer->setVisible(m_choices.customer.has_value());
}

DocumentFlags InvoiceManagementScreen::flagsOf(const InvoiceRow &row) const {
    return {.type = m_type,
            .status = row.invoice.status.value_or(DocumentStatus::draft),
            .draft = row.invoice.isDraft,
            .isVoid = row.isVoid,
            .paid = row.payment == PaymentStatus::paid,
            .hasPayments = !row.invoice.payments.isEmpty(),
            .outstanding = row.outstanding > 0,
            .admin = m_user.isAdmin(),
            .returnsEnabled = stateCells().returnsEnabledProvider.value(),
            .canChangeNumber = InvoiceNumberService::canChangeExisting(m_user, m_numberAccess),
            .wide = m_look.wide};
}
