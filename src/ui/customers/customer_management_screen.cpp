/*
 * Lists the customers page by page with key figures, segments, search, sorting and outstanding
 * amounts, and offers actions for a row or the whole list. question() collects the choices from
 * the controls, and load() reads the matching page in a database job, together with the overview
 * and the balances where they are out of date and needed. showOverview() and showBalances() store
 * the answers and clear the flags that asked for them. Balances that the list itself doesn't
 * depend on follow in a second job. Menus, cells and row actions read the shared m_overview and
 * m_balances.
 */
#include "ui/customers/customer_management_screen.h"

#include "ui/customers/apply_customer_payment_dialog.h"
#include "ui/customers/customer_actions.h"
#include "ui/dialogs/exchange/record_exchange.h"
#include "ui/widgets/controls/chip.h"
#include "ui/widgets/fields/search_field.h"

namespace {

constexpr int rowHeight = 52;
constexpr int actionWidth = 36;

struct Sort {
    QString label;
    CustomerOrder order;
    bool ascending;
};

// The position in this list links the menu to the query: buildTools() adds the labels in this
// order, and question() uses the chosen index to look up the entry.
QList<Sort> sorts() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {{texts.customerMgmtSortNameAZ(), CustomerOrder::name, true},
            {texts.customerMgmtSortNameZA(), CustomerOrder::name, false},
            {texts.customerMgmtSortIdOldest(), CustomerOrder::id, true},
            {texts.customerMgmtSortIdNewest(), CustomerOrder::id, false},
            {texts.customerMgmtSortOutstandingHighLow(), CustomerOrder::outstanding, false},
            {texts.customerMgmtSortOutstandingLowHigh(), CustomerOrder::outstanding, true}};
}

struct Segment {
    CustomerSegment segment;
    QString label;
    /// Unset for the segment that needs the amounts, which are loaded later.
    std::optional<int> count;
};

// The constructor calls this before an overview is read and uses only the labels and segments;
// showOverview() calls it again for the counts. The customers without tax are the remainder: of 50
// customers with 20 registered, 30 are left.
QList<Segment> segmentsOf(const CustomerOverview &overview) {
    const AppLocalizations &texts = AppLocalizations::of();
    const CustomerListStats &stats = overview.stats;
    const QString tax = taxWordOf(overview);
    using enum CustomerSegment;
    return {{all, texts.invoiceMgmtStatusAllLabel(), stats.all},
            {businesses, texts.customerMgmtBusinessesLabel(), stats.businesses},
            {individuals, texts.customerMgmtIndividualsLabel(), stats.individuals},
            {taxRegistered, texts.customerMgmtTaxRegisteredLabel(tax), stats.taxRegistered},
            {withOutstanding, texts.customerMgmtWithOutstandingLabel(), std::nullopt},
            {withoutTax, texts.customerMgmtWithoutTaxLabel(tax), stats.all - stats.taxRegistered}};
}

// Needs only the counts of the overview, so the figures don't wait for the amounts.
QList<KeyFigure::Content> figuresOf(const CustomerOverview &overview) {
    const AppLocalizations &texts = AppLocalizations::of();
    const CustomerListStats &stats = overview.stats;
    const QString tax = taxWordOf(overview);
    return {{"groups", texts.customerMgmtTotalCustomersLabel(), QString::number(stats.all),
             texts.customerMgmtAllCustomersSubtitle()},
            {"apartment", texts.customerMgmtBusinessesLabel(), QString::number(stats.businesses),
             texts.customerMgmtRegisteredBusinessesSubtitle()},
            {"person", texts.customerMgmtIndividualsLabel(), QString::number(stats.individuals),
             texts.customerMgmtIndividualCustomersSubtitle()},
            {"receipt", texts.customerMgmtTaxRegisteredLabel(tax), QString::number(stats.taxRegistered),
             texts.customerMgmtWithTaxNumberSubtitle(tax)}};
}

/// The rows of a page, and the other data if it was out of date.
struct Answer : PageOfRows<Customer> {
    // An empty optional means that this part wasn't read, and the screen keeps what it has.
    std::optional<CustomerOverview> overview;
    std::optional<CustomerBalances> balances;
};

ListPageOptions pageOptions() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.title = texts.customerMgmtTitle(),
            .line = texts.customerMgmtSubtitle(),
            .failedTitle = texts.customerMgmtLoadErrorMessage(QString()),
            .range = [&texts](int first, int last, int total) {
                return texts.customerMgmtShowingRangeLabel(first, last, total);
            }};
}

} // namespace

CustomerManagementScreen::CustomerManagementScreen(const User &user, ViewStatement viewStatement)
    : ListPage(pageOptions()),
      m_user(user),
      m_viewStatement(std::move(viewStatement)),
      m_cards(addFigures()) {
    buildHeader();
    buildTools();
    // Each chip carries its segment as a number, which question() turns back into a
    // CustomerSegment.
    QList<ChipRow::Entry> chips;
    for (const Segment &segment : segmentsOf(m_overview))
        chips.append({segment.label, int(segment.segment)});
    m_segments = addChips(chips);
    table()->setRowHeight(rowHeight);
    // The width follows the number of actions: an administrator with a statement view has 5, which
    // makes 5 * 36 = 180 plus the gap, while another user without one has 3 and gets 108 plus the
    // gap.
    table()->setActions({.title = AppLocalizations::of().customerMgmtColActions(),
                         .width = int(actionsOf({}).size()) * actionWidth + Gap::inner,
                         .buttons = [this](const Customer &customer) { return actionsOf(customer); }});
    // Amounts loaded on their own can fail while the rows are already there, so this only shows a
    // message. If they were flagged as old they stay so, and the next page that loads tries again.
    connect(&m_balancesLoader, &Loader::stateChanged, this, [this](Loader::State state) {
        if (state == Loader::State::Failed)
            AppError::show(
                this, AppLocalizations::of().customerMgmtLoadErrorMessage(m_balancesLoader.failureText()));
    });
    // Comes last, since load() calls question(), which needs the sort menu, the search field and
    // the chips.
    load();
}

void CustomerManagementScreen::buildHeader() {
    using enum HeaderActions::Look;
    const AppLocalizations &texts = AppLocalizations::of();
    // Works in two steps. The outer function runs on the click and copies the question and the
    // currency from the controls; the inner one runs in the database job and uses only these
    // copies. It takes no paging, so an export covers the whole matching list and not just the
    // visible page.
    const auto listed = [this]() -> CustomerExchange::Listed {
        return [asked = question(), currency = m_overview.currency.chosen](Database &db) {
            // Reads the amounts only if the segment or order depends on them, and otherwise passes
            // an empty set to the list.
            const CustomerAmounts amounts =
                asked.needsAmounts()
                    ? CustomerBalances::read(db, CurrencyChoice::read(db, currency).chosen).amounts
                    : CustomerAmounts();
            return CustomerService::getCustomersByIds(db, CustomerList::ids(db, asked, amounts));
        };
    };
    // Importing and deleting change the customers and go through refreshingWork(), while the
    // exports only read and use work().
    HeaderActions &actions = *headerActions();
    actions.add({.text = texts.actionImport(),
                 .icon = "upload",
                 .run = [this] { CustomerExchange::importCsv(refreshingWork()); }},
                Named);
    actions.add({.text = texts.actionExport(),
                 .icon = "download",
                 .run = [=, this] { CustomerExchange::exportCsv(work(), listed()); }},
                Named);
    // Whatever is added below this line is for administrators only.
    if (!m_user.isAdmin())
        return;
    actions.add({.text = texts.customerMgmtExportPdfMenuLabel(),
                 .icon = "picture_as_pdf",
                 .run = [=, this] { CustomerExchange::exportPdf(work(), m_user, listed()); }},
                InMenu);
    actions.add({.text = texts.customerMgmtDeleteAllTitle(),
                 .icon = "delete_sweep",
                 .red = true,
                 .run = [this] { CustomerExchange::confirmDeleteAll(refreshingWork(), m_user); }},
                InMenu);
}

void CustomerManagementScreen::buildTools() {
    const AppLocalizations &texts = AppLocalizations::of();
    addButton(Button::Kind::Filled, texts.customerMgmtNewCustomerButton(), "add",
              [this] { (new AddCustomerPanel(refreshingWork(), m_overview, m_kept))->open(); });
    m_searchField = addSearch(texts.customerMgmtSearchHint(taxWordOf(m_overview)));
    addMenu(texts.invoiceMgmtFilterLabel(), "filter_list", [this] { return filterEntries(); });
    m_currencyMenu = addMenu({}, "currency_exchange", [this] { return currencyEntries(); });
    m_currencyMenu->setToolTip("Outstanding currency");
    // Stays hidden until showOverview() knows whether there is more than one currency to choose
    // from.
    m_currencyMenu->hide();
    QStringList orders;
    for (const Sort &sort : sorts())
        orders.append(sort.label);
    addSortMenu(orders);
    addMenu(texts.customerMgmtColumnsLabel(), "view_column", [this] { return columnEntries(); });
    addFiguresSwitch(SettingKey::showCustomerStatsCards);
}

// The menu and the chips share one value, so a choice here also moves the chip. The first entry
// drops only a tax filter: with businesses chosen it keeps businesses, and with taxRegistered it
// goes back to all. It is also ticked for withOutstanding, where choosing it leads to all.
QList<ListEntry> CustomerManagementScreen::filterEntries() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString tax = taxWordOf(m_overview);
    using enum CustomerSegment;
    const CustomerSegment now = question().segment;
    const auto entry = [&](const QString &text, CustomerSegment segment, bool isChosen) {
        return choiceEntry(text, isChosen, [this, segment] {
            m_segments->setValue(int(segment));
            loadFirstPage();
        });
    };
    return {entry(texts.customerMgmtAllTaxStatusesLabel(tax),
                  now == businesses || now == individuals ? now : all,
                  now != taxRegistered && now != withoutTax),
            entry(texts.customerMgmtTaxRegisteredLowerLabel(tax), taxRegistered, now == taxRegistered),
            entry(texts.customerMgmtWithoutTaxLabel(tax), withoutTax, now == withoutTax)};
}

QList<ListEntry> CustomerManagementScreen::currencyEntries() {
    QList<ListEntry> entries;
    // The chosen code changes only when the balances have arrived, so until then the menu still
    // marks the currency of the amounts on display.
    for (const QString &code : m_overview.currency.codes)
        entries.append(choiceEntry(code, code == m_overview.currency.chosen,
                                   [this, code] { loadBalances(code, true); }));
    return entries;
}

QList<ListEntry> CustomerManagementScreen::columnEntries() {
    QList<ListEntry> entries;
    for (int i = 0; i < m_columns.size(); ++i)
        if (!m_columns[i].name.isEmpty())
            entries.append(tickEntry(m_columns[i].name, !m_hiddenColumns.contains(i), [this, i] {
                // remove() returns false if the column wasn't hidden, so this one test switches in
                // both directions. The refresh then asks each column's `shown` function again.
                if (!m_hiddenColumns.remove(i))
                    m_hiddenColumns.insert(i);
                table()->refresh();
            }));
    return entries;
}

// The constructor also calls this with an empty customer to count the buttons. Which actions exist
// may therefore depend on the user and on m_viewStatement, but not on the customer, or the column
// would have the wrong width for some rows.
QList<RowAction> CustomerManagementScreen::actionsOf(const Customer &customer) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The actions keep their own copy of the customer, but read m_overview through the screen when
    // clicked, so they use the currency chosen at that time.
    QList<RowAction> actions{
        {texts.actionView(), "visibility", [=, this] { viewCustomer(this, m_overview, customer); }}};
    if (m_viewStatement)
        actions.append({texts.customerMgmtViewStatementTooltip(), "receipt_long",
                        [=, this] { m_viewStatement(customer); }});
    actions.append(
        {"Receive Payment", "payments", [=, this] {
             (new ApplyCustomerPaymentDialog(refreshingWork(), customer, m_overview.currency.chosen))->open();
         }});
    actions.append(
        {texts.actionEdit(), "edit", [=, this] { editCustomer(refreshingWork(), m_overview, customer); }});
    if (m_user.isAdmin())
        actions.append({texts.actionDelete(), "delete",
                        [=, this] { deleteCustomer(refreshingWork(), m_user, customer); }, Tone::Red});
    return actions;
}

CustomerQuestion CustomerManagementScreen::question() const {
    const Sort sort = sorts()[chosenOrder()];
    return {CustomerSegment(m_segments->valueAs<int>()), searchText(), sort.order, sort.ascending};
}

void CustomerManagementScreen::refresh() {
    // Both flags are set before loading, because load() copies them into its job. Calling
    // loadFirstPage() alone, as the filter does, reuses the overview and amounts already there.
    m_overviewIsOld = m_balancesAreOld = true;
    loadFirstPage();
}

// The amounts need a pass over all documents, so the rows are shown first unless the list itself depends on
// amounts.
void CustomerManagementScreen::load() {
    // Everything the job needs is copied here, since it must not touch widgets or members of the
    // screen while it runs.
    const auto read = [asked = question(), currency = m_overview.currency.chosen,
                       known = m_balances ? m_balances->amounts : CustomerAmounts(),
                       overviewIsOld = m_overviewIsOld,
                       balancesAreOld = m_balancesAreOld](Database &db, const Paging &paging) {
        std::optional<CustomerOverview> overview;
        if (overviewIsOld)
            overview = CustomerOverview::read(db, currency);
        std::optional<CustomerBalances> balances;
        // The currency of a newly read overview goes first, so that the amounts match the one that
        // showOverview() is about to show.
        if (balancesAreOld && asked.needsAmounts())
            balances = CustomerBalances::read(db, overview ? overview->currency.chosen : currency);
        // If the list depends on amounts that were flagged as old, they have just been read.
        // `known` can thus be outdated only for a question that doesn't use it.
        return Answer{CustomerList::page(db, asked, balances ? balances->amounts : known, paging), overview,
                      balances};
    };
    loadPage(read, [this](const Answer &answer) {
        // The overview goes first: it sets up the columns that showBalances() refreshes, and the
        // currency of the balances has the last word in the caption.
        if (answer.overview)
            showOverview(*answer.overview);
        if (answer.balances)
            showBalances(*answer.balances);
        // Balances that came with the answer have cleared the flag by now, so this runs only if
        // the list could do without them. A load that is still running isn't started a second
        // time.
        if (m_balancesAreOld && m_balancesLoader.state() != Loader::State::Loading)
            loadBalances(m_overview.currency.chosen, false);
    });
}

// Another currency can change both the order and the members of the list, so choosing one leads
// back to the first page. Without `leadsToFirstPage` the rows stay where they are and only their
// amounts are filled in.
void CustomerManagementScreen::loadBalances(const QString &currency, bool leadsToFirstPage) {
    m_balancesLoader.load([currency](Database &db) { return CustomerBalances::read(db, currency); },
                          [this, leadsToFirstPage](const CustomerBalances &balances) {
                              showBalances(balances);
                              if (leadsToFirstPage)
                                  loadFirstPage();
                          });
}

void CustomerManagementScreen::showOverview(const CustomerOverview &overview) {
    m_overview = overview;
    // From here on, paging, searching and sorting no longer read the overview, until refresh()
    // sets the flag again.
    m_overviewIsOld = false;
    m_cards->setContents(figuresOf(overview));
    showFigures(overview.showsFigures);
    // Shown together with the first rows: if it appeared later, it would move them while the user is about to
    // click.
    m_currencyMenu->setVisible(overview.currency.codes.size() > 1);
    showCurrency(overview.currency.chosen);
    m_searchField->setHint(AppLocalizations::of().customerMgmtSearchHint(taxWordOf(overview)));
    // The labels are set again because the tax word may differ from the one used at construction.
    // The segment without a count is skipped; its label has no tax word, and showBalances() sets
    // its number.
    for (const Segment &segment : segmentsOf(overview))
        if (segment.count) {
            m_segments->chip(int(segment.segment))->setText(segment.label);
            m_segments->chip(int(segment.segment))->setCount(segment.count);
        }

    // The columns get the address of m_balances and not its value, so they can be built before the
    // amounts exist and needn't be replaced when these arrive.
    m_columns = customerColumns(
        taxWordOf(overview), [this](int row) { return rowNumber(row); }, &m_balances);
    QList<TableColumn<Customer>> columns;
    // Hidden columns stay in the list and are only reported as not shown. Their indexes therefore
    // remain valid, and the user's choice outlasts the rebuilding of the columns.
    for (int i = 0; i < m_columns.size(); ++i)
        columns.emplaceBack(m_columns[i].column).shown = [this, i] { return !m_hiddenColumns.contains(i); };
    table()->setColumns(columns);
}

void CustomerManagementScreen::showBalances(const CustomerBalances &balances) {
    m_balances = balances;
    m_balancesAreOld = false;
    m_segments->chip(int(CustomerSegment::withOutstanding))->setCount(balances.owing);
    showCurrency(balances.currency);
    // Makes the cells anew from m_balances without reading the rows again.
    table()->refresh();
}

// Keeps the chosen currency in m_overview, where the next load, the exports and the payment dialog
// pick it up. The caption and this value must change together.
void CustomerManagementScreen::showCurrency(const QString &code) {
    m_overview.currency.chosen = code;
    m_currencyMenu->setText("Currency: " + code);
}

NoticeText CustomerManagementScreen::emptyText() const {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.icon = "person_off",
            .title = texts.createInvoiceNoCustomersFoundMessage(),
            .line = searchText().isEmpty() ? texts.customerMgmtAddFirstCustomerSubtitle()
                                           : texts.customerMgmtTryAdjustingSearchSubtitle()};
}
