/*
 * Shows the documents of one type as a paged table with search, order, a customer and, for
 * invoices, a filter. A new customer or filter is stored in m_choices and asks for the first page
 * again; load() adds the search text and the order and reads a page in a job with its own copy of
 * them. The result updates m_look, m_listed and m_numberAccess, from which the flags for the
 * buttons and menu of a row are derived. A document change reported by the shared state also leads
 * to load().
 */
#include "ui/invoices/invoice_management_screen.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "ui/invoices/actions/trash.h"
#include "ui/invoices/bulk_actions_bar.h"
#include "ui/invoices/exports/document_exports.h"
#include "ui/invoices/invoice_list_dialogs.h"
#include "ui/session/setting_banner.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int widestCustomer = 220;
constexpr int searchPause = 400;
constexpr char anyCustomer[] = "Customer";

// The label is a pointer to a member function, so the table can be constexpr while the text is
// fetched when the tools are built.
struct Order {
    InvoiceOrder by;
    bool ascending;
    const char *icon;
    QString (AppLocalizations::*label)() const;
};

// The position of an entry matters: buildTools fills the sort dialog in this sequence, and load()
// uses chosenOrder() as an index. Index 3, for example, gives InvoiceOrder::date with ascending
// true.
constexpr Order orders[] = {
    {InvoiceOrder::id, false, "fiber_new", &AppLocalizations::invoiceMgmtSortRecentlyAdded<>},
    {InvoiceOrder::id, true, "history", &AppLocalizations::invoiceMgmtSortOldestAdded<>},
    {InvoiceOrder::date, false, "calendar_today", &AppLocalizations::invoiceMgmtSortDateNewest<>},
    {InvoiceOrder::date, true, "calendar_today", &AppLocalizations::invoiceMgmtSortDateOldest<>},
    {InvoiceOrder::customerName, true, "sort_by_alpha", &AppLocalizations::invoiceMgmtSortCustomerAZ<>},
    {InvoiceOrder::customerName, false, "sort_by_alpha", &AppLocalizations::invoiceMgmtSortCustomerZA<>}};

} // namespace

InvoiceManagementScreen::InvoiceManagementScreen(const User &user, const QString &type,
                                                 const InvoiceListCallbacks &callbacks)
    : ListPage({.title = AppLocalizations::of().invoiceMgmtManagementTitle(
                    invoiceTypeLabel(AppLocalizations::of(), type)),
                .failedTitle = AppLocalizations::of().invoiceMgmtFailedToLoadMessage(QString()),
                .pager = Pager::Form::Buttons}),
      m_user(user),
      m_type(type),
      m_handlers{{work(), user}, callbacks, [this] { loadFirstPage(); }} {
    buildHeader();
    buildTools();
    table()->setTickBoxes([](const InvoiceRow &row) { return row.invoice.id; });
    // The columns get the address of m_look, so values that load() and wideChanged() put there
    // later can reach them without setting the columns again.
    table()->setColumns(invoiceColumns(this, m_type, &m_look));
    addFoot(new BulkActionsBar(m_handlers.work, m_type, table()));
    if (type == DocumentType::invoice)
        buildBanner();
    // Called here by hand so that m_look.wide and the actions of the table are set from the start.
    wideChanged();
    // Goes straight to load() instead of loadFirstPage(), as the user's choices have not changed.
    stateCells().documentChanges.follow(this, [this](int) { load(); });
}

void InvoiceManagementScreen::buildHeader() {
    const AppLocalizations &texts = AppLocalizations::of();
    headerActions()->add({.text = texts.invoiceMgmtDownloadByRangeTooltip(),
                          .icon = "download_for_offline",
                          .run = [this] { DocumentExports::askForPdfs(work(), m_type); }});
    // The date pattern is read when the button is pressed, not now, because it is only known after
    // a page has been loaded. The same holds for the trash and filter dialogs.
    headerActions()->add({.text = texts.invoiceMgmtExportAllCsvTooltip(),
                          .icon = "table_view",
                          .run = [this] { DocumentExports::askForCsv(work(), m_type, m_look.datePattern); }});
    if (m_user.isAdmin())
        addTrash([this] { showTrashDialog(m_handlers.work, m_look.datePattern); });
}

void InvoiceManagementScreen::buildTools() {
    const AppLocalizations &texts = AppLocalizations::of();
    addButton(Button::Kind::Filled, texts.invoiceMgmtNewDocumentButton(invoiceTypeLabel(texts, m_type)),
              "add", [this] { m_handlers.callbacks.onCreateDocument(m_type, false); });
    addSearch(texts.invoiceMgmtSearchHintMessage(), searchPause);

    m_customer = addButton(Button::Kind::Outlined, anyCustomer, "person", [this] {
        pickInvoiceCustomer(work(), m_type,
                            [this](const CustomerName &customer) { chooseCustomer(customer); });
    });
    m_customer->setWidest(widestCustomer);
    m_noCustomer =
        addButton(Button::Kind::Icon, texts.actionClear(), "close", [this] { chooseCustomer({}); });
    // Hidden until chooseCustomer gets a customer. Pressing it passes an empty optional, which
    // hides it again.
    m_noCustomer->hide();

    // Other types get no filter button, so m_filter may only be used by code that runs for
    // invoices.
    if (m_type == DocumentType::invoice) {
        m_filter = addButton(Button::Kind::Outlined, texts.invoiceMgmtFilterLabel(), "filter_list", [this] {
            showInvoiceFilter(this, m_choices.filter, m_look.datePattern,
                              [this](const InvoiceListFilter &filter) {
                                  // Must be stored before loadFirstPage(), since load() copies
                                  // m_choices into its job.
                                  m_choices.filter = filter;
                                  m_filter->setCount(activeFilterCount(filter));
                                  loadFirstPage();
                              });
        });
    }
    QList<ListEntry> entries;
    for (const Order &order : orders)
        entries.append({.text = (texts.*order.label)(), .icon = order.icon});
    addSortDialog(entries);
    m_status = Label::muted({});
    m_status->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    m_status->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    addTool(m_status);
}

void InvoiceManagementScreen::buildBanner() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *banner = new SettingBanner({.icon = "assignment_return",
                                      .title = texts.returnsBannerTitle(),
                                      .text = texts.returnsBannerSubtitle(),
                                      .action = texts.actionGotIt(),
                                      .tone = Tone::Amber},
                                     SettingKey::returnsBannerDismissed);
    connect(banner, &DiscoveryBanner::actionPressed, banner, [banner] { banner->dismiss(); });
    addAboveTable(banner);
}

void InvoiceManagementScreen::load() {
    // Search text and order are picked up here, so a load uses the current ones whatever triggered
    // it.
    m_choices.search = searchText();
    m_choices.orderBy = orders[chosenOrder()].by;
    m_choices.orderAscending = orders[chosenOrder()].ascending;
    // Type and choices are captured by value, so the reading job does not depend on members that
    // may change in the meantime.
    loadPage(
        [type = m_type, choices = m_choices](Database &db, const Paging &paging) {
            return readInvoiceListPage(db, type, choices, paging);
        },
        [this](const InvoiceListPage &page) {
            m_look.datePattern = page.datePattern;
            m_look.firstRow = rowNumber(0);
            // Has to be set before the loop, because flagsOf uses it to work out canChangeNumber.
            m_numberAccess = page.numberAccess;
            m_listed.clear();
            for (const InvoiceRow &row : page.rows)
                m_listed.append(flagsOf(row));
            // The page position counts from 0, so the first of 4 pages is shown as 1 and 4.
            m_status->setText(AppLocalizations::of().invoiceMgmtTotalPageStatusLabel(
                page.total, position().page + 1, position().pages()));
        });
}

NoticeText InvoiceManagementScreen::emptyText() const {
    const AppLocalizations &texts = AppLocalizations::of();
    // Uses the search text of the last load() rather than what the field holds now, so the message
    // names the search that was actually run.
    if (!m_choices.search.isEmpty())
        return {.icon = "search_off",
                .title = texts.invoiceMgmtNoResultsForQueryMessage(m_choices.search),
                .line = texts.invoiceMgmtTryAdjustingFiltersMessage()};
    const QString type = invoiceTypeLabel(texts, m_type);
    return {.icon = "search_off",
            .title =
                texts.invoiceMgmtNoFilteredTypeFoundMessage(invoiceTypePluralLabel(texts, m_type).toLower()),
            .line = texts.invoiceMgmtCreateFirstTypeMessage(type.toLower()),
            .button = texts.invoiceMgmtNewDocumentButton(type),
            .buttonIcon = "add",
            .buttonKind = Button::Kind::Outlined,
            .pressed = [this] { m_handlers.callbacks.onCreateDocument(m_type, false); }};
}

// m_look.wide is set first because flagsOf passes it on to the buttons. The actions are then
// replaced as a whole, since the width of their column depends on it too: 300 when wide, otherwise
// 56.
void InvoiceManagementScreen::wideChanged() {
    m_look.wide = isWide();
    // The handler keeps its own copy of the row, so it still means the same document after another
    // page has been loaded.
    const auto runner = [this](const InvoiceRow &row) {
        return [this, row](ListAction action) { return m_handlers.handler(action, row); };
    };
    table()->setActions(
        {.title = AppLocalizations::of().invoiceMgmtColActions(),
         .width = isWide() ? 300 : 56,
         .buttons =
             [=, this](const InvoiceRow &row) {
                 // The flags are worked out on each call, so they follow the latest number access.
                 // m_listed adds the flags of the whole page to those of this row.
                 return documentButtons(flagsOf(row), runner(row), m_listed);
             },
         .menu = [=, this](const InvoiceRow &row) { return documentMenu(flagsOf(row), runner(row)); }});
}

// An empty optional removes the choice and restores the button's general text. The list restarts
// at the first page, because the current page may not exist in a shorter list.
void InvoiceManagementScreen::chooseCustomer(const std::optional<CustomerName> &customer) {
    m_choices.customer = customer;
    m_customer->setText(customer ? customer->name : anyCustomer);
    m_customer->setChosen(customer.has_value());
    m_noCustomer->setVisible(customer.has_value());
    loadFirstPage();
}

// Reduces a row to the facts that decide its actions. A missing status counts as draft here, while
// the draft flag comes from isDraft alone. paid and hasPayments are separate: a row with payments
// whose state is not PaymentStatus::paid has only the second set.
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
