/*
 * Shows the catalogue as a paged list with tabs, search, sort orders, key figures and actions on
 * each row. The constructor builds the controls and starts the first load. load() turns the state
 * of the controls into a query and returns rows plus, on request, an overview of settings, columns
 * and counts. That overview is copied into m_look, which the table columns, the column menu and
 * the expiry check read. m_wantsOverview links the two: refresh() sets it and showOverview()
 * clears it, so that changing tab normally reads rows only.
 */
#include "ui/products/product_management_screen.h"

#include "core/company/settings_service.h"
#include "core/records/product_type.h"
#include "core/text/app_localizations.h"
#include "ui/dialogs/exchange/record_exchange.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/products/product_actions.h"
#include "ui/session/setting_banner.h"
#include "ui/widgets/controls/chip.h"

namespace {

using Texts = AppLocalizations;
using Wording = QString (Texts::*)() const;

constexpr int actionsWidth = 116;

// Holds pointers to members instead of texts and numbers, so the table below can be constexpr
// while the wording and the count are looked up when they are needed.
struct Tab {
    const char *key;
    Wording label;
    int ProductListStats::*count;
    /// Only for tabs that are also in the filter menu.
    Wording filterLabel = nullptr;
};

// The keys are the values of the chips and are sent to the service as the query's tab. "all" and
// "expired" are also spelled out in showOverview(), and "all" in filterEntries(), so a changed key
// must change there too. The order here is the order of the chips.
constexpr Tab tabs[] = {
    {"all", &Texts::invoiceMgmtStatusAllLabel<>, &ProductListStats::all},
    {ProductType::product, &Texts::navProducts<>, &ProductListStats::products},
    {ProductType::service, &Texts::productMgmtServicesTabLabel<>, &ProductListStats::services},
    {"low", &Texts::productMgmtLowStockTabLabel<>, &ProductListStats::lowStock,
     &Texts::productMgmtLowStockLabel<>},
    {"out", &Texts::productMgmtOutOfStockTabLabel<>, &ProductListStats::outOfStock,
     &Texts::productMgmtOutOfStockLabel<>},
    {"expired", &Texts::productMgmtExpiredLabel<>, &ProductListStats::expired,
     &Texts::productMgmtExpiredLabel<>}};

struct Order {
    Wording label;
    const char *key;
    bool ascending;
};

// The position is what links a menu entry to its order: buildTools() passes the labels in this
// sequence and load() uses chosenOrder() as the index. Index 3, for example, sorts by "price"
// descending.
constexpr Order orders[] = {{&Texts::customerMgmtSortNameAZ<>, "name", true},
                            {&Texts::customerMgmtSortNameZA<>, "name", false},
                            {&Texts::productMgmtSortPriceLowHigh<>, "price", true},
                            {&Texts::productMgmtSortPriceHighLow<>, "price", false},
                            {&Texts::productMgmtSortStockLowHigh<>, "stock", true},
                            {&Texts::productMgmtSortStockHighLow<>, "stock", false}};

QString say(Wording wording) {
    return (Texts::of().*wording)();
}

// A setting that is not stored is read as an empty text. Both the overview and toggleColumn() read
// the columns through here, so they treat that case alike.
ProductListColumns storedColumns(Database &db) {
    return ProductListColumns(
        StoredSettings(db).text(SettingKey::productListColumnsConfig.key).value_or(QString()));
}

} // namespace

/// Data about the whole catalogue, independent of the search.
struct ProductManagementScreen::Overview {
    ProductSettings settings;
    ProductListColumns columns;
    bool showsFigures;
    ProductListStats stats;

    // Each member is read from the database in its initializer, so an Overview has to be made
    // where a Database is at hand, as in the read step of load().
    Overview(Database &db, bool isAdmin)
        : settings(ProductSettings::read(db, isAdmin)),
          columns(storedColumns(db)),
          showsFigures(SettingsService::getSetting(db, SettingKey::showProductStatsCards)),
          stats(ProductService::getProductListStats(db)) {}
};

struct ProductManagementScreen::Page : PageOfRows<DetailedProduct> {
    // Empty when only rows were asked for; the screen then keeps the settings and counts it
    // already has.
    std::optional<Overview> overview;
};

// The failed title is the load error message with an empty reason, trimmed of the space this may
// leave at its end. m_figures comes from a method of the base class, which is already constructed
// when the members are initialized.
ProductManagementScreen::ProductManagementScreen(const User &user, std::function<void()> openFieldSwitches)
    : ListPage(
          {.title = Texts::of().productMgmtTitle(),
           .line = Texts::of().productMgmtSubtitle(),
           .failedTitle = Texts::of().productMgmtLoadErrorMessage(QString()).trimmed(),
           .range = [](int first, int last,
                       int total) { return Texts::of().productMgmtShowingRangeLabel(first, last, total); }}),
      m_user(user),
      m_openFieldSwitches(std::move(openFieldSwitches)),
      m_figures(addFigures()) {
    buildHeader();
    if (user.isAdmin())
        buildBanner();
    buildTools();
    buildTable();
    // No counts are known yet, so the figures start with empty values instead of zeros that would
    // look like real counts.
    showCounts({});
    // Has to come after buildTools(), because the query reads m_tabs and the chosen order. Called
    // from the constructor, this resolves to the load() of this class.
    load();
}

// Actions that change the catalogue are given refreshingWork(), while the exports are given
// work().
void ProductManagementScreen::buildHeader() {
    using enum HeaderActions::Look;
    const Texts &texts = Texts::of();
    HeaderActions &actions = *headerActions();
    actions.add({.text = texts.actionImport(),
                 .icon = "upload",
                 .run = [this] { ProductExchange::importCsv(refreshingWork(), m_user); }},
                Named);
    actions.add({.text = texts.actionExport(),
                 .icon = "download",
                 .run = [this] { ProductExchange::exportCsv(work(), m_user); }},
                Named);
    // Users who are not admins get just the import and the CSV export.
    if (!m_user.isAdmin())
        return;
    // Collects the rows when it is run, not when the header is built. The PDF therefore holds the
    // rows the table has at that moment, whereas the CSV export is passed no rows.
    const auto exportPdf = [this] {
        QList<Product> shown;
        for (const DetailedProduct &row : table()->rows())
            shown.append(row.product);
        ProductExchange::exportPdf(work(), m_user, shown);
    };
    actions.add({.text = texts.customerMgmtExportPdfMenuLabel(), .icon = "picture_as_pdf", .run = exportPdf},
                InMenu);
    actions.add({.text = texts.productMgmtDeleteAllTitle(),
                 .icon = "delete_sweep",
                 .red = true,
                 .run = [this] { deleteAllProducts(refreshingWork(), m_user); }},
                InMenu);
}

void ProductManagementScreen::buildBanner() {
    const Texts &texts = Texts::of();
    auto *banner = new SettingBanner({.icon = "tune",
                                      .title = texts.productMgmtColumnsBannerTitle(),
                                      .text = texts.productMgmtColumnsBannerSubtitle(),
                                      .action = texts.productMgmtConfigureAction()},
                                     SettingKey::productColumnsBannerDismissed);
    // Goes through openFieldSwitches() and not straight to the callback, because that method also
    // notes that the screen must refresh when it is shown again.
    connect(banner, &DiscoveryBanner::actionPressed, this, &ProductManagementScreen::openFieldSwitches);
    addBanner(banner);
}

void ProductManagementScreen::buildTools() {
    const Texts &texts = Texts::of();
    addButton(Button::Kind::Filled, texts.productMgmtNewProductButton(), "add",
              [this] { openAddProductPanel(refreshingWork(), m_addsAnother); });
    addSearch(texts.productMgmtSearchHint());
    // The entries come from a function because they depend on the current tab and on which tabs
    // are hidden.
    addMenu(texts.invoiceMgmtFilterLabel(), "filter_list", [this] {
        return filterEntries();
    })->setToolTip(texts.productMgmtFilterByStockStatusTooltip());
    QStringList orderLabels;
    for (const Order &order : orders)
        orderLabels.append(say(order.label));
    addSortMenu(orderLabels);
    if (m_user.isAdmin())
        addButton(Button::Kind::Icon, texts.productMgmtCustomizeColumnsLabel(), "tune",
                  [this] { openFieldSwitches(); });
    addMenu(texts.productMgmtShowColumnsLabel(), "view_column", [this] { return columnEntries(); });
    addFiguresSwitch(SettingKey::showProductStatsCards);

    QList<ChipRow::Entry> entries;
    for (const Tab &tab : tabs)
        entries.append({say(tab.label), tab.key});
    m_tabs = addChips(entries);
}

// The columns get the address of m_look, not a copy, so a changed setting or column choice takes
// effect when the table is refreshed. Thumbnails may arrive after the rows have been drawn, which
// is why each arrival refreshes the table as well.
void ProductManagementScreen::buildTable() {
    auto *thumbs = new ProductThumbs(table(), Height::small);
    connect(thumbs, &ProductThumbs::arrived, table(), &TableView::refresh);
    table()->setColumns(productColumns(&m_look, thumbs));
    table()->setActions({.width = actionsWidth,
                         .buttons = [this](const DetailedProduct &row) { return actionsOf(row.product); }});
}

QList<RowAction> ProductManagementScreen::actionsOf(const Product &product) {
    const Texts &texts = Texts::of();
    // Makes the handler for one mode. The outer lambda is used only during this call and may
    // capture by reference; the inner one runs later, so it copies the id and the mode.
    const auto opens = [&](ProductDialog::Mode mode) {
        return [this, id = product.id, mode] {
            // Photos are stored at once, so the list is repainted even if the dialog is cancelled.
            openProduct(refreshingWork(), m_user, id, mode, [this] { table()->refresh(); });
        };
    };
    QList<RowAction> actions{{texts.actionView(), "visibility", opens(ProductDialog::Mode::View)},
                             {texts.actionEdit(), "edit", opens(ProductDialog::Mode::Edit)}};
    // The whole product is copied into the handler, since the row it came from may have been
    // replaced by the time of the press.
    if (m_user.isAdmin())
        actions.append({texts.actionDelete(), "delete",
                        [this, product] { deleteProduct(refreshingWork(), m_user, product); }, Tone::Red});
    return actions;
}

void ProductManagementScreen::load() {
    // The controls are read here, before the database step, which then works on copies and touches
    // no widget.
    const ListQuery query{.search = searchText(),
                          .tab = m_tabs->valueAs<QString>(),
                          .orderBy = orders[chosenOrder()].key,
                          .ascending = orders[chosenOrder()].ascending};
    loadPage(
        [query, withOverview = m_wantsOverview, isAdmin = m_user.isAdmin()](Database &db,
                                                                            const Paging &paging) {
            return Page{ProductService::getDetailedPage(db, query, paging),
                        withOverview ? std::optional(Overview(db, isAdmin)) : std::nullopt};
        },
        [this](const Page &page) {
            // Updated after each load, with or without an overview, because the columns read it
            // from m_look.
            m_look.firstRow = rowNumber(0);
            if (page.overview)
                showOverview(*page.overview);
        });
}

// The flag stays set until an overview has actually been shown. If this load fails, the next one
// asks for the overview again, even if it was started by a change of tab.
void ProductManagementScreen::refresh() {
    m_wantsOverview = true;
    load();
}

void ProductManagementScreen::showOverview(const Overview &overview) {
    // Cleared before anything else, because chooseTab() below can start another load, and that one
    // needs rows only.
    m_wantsOverview = false;
    m_look.settings = overview.settings;
    m_look.chosen = overview.columns;
    // The action is found by its text, so this must be the same wording that buildHeader() used.
    // Import is withdrawn while stock is locked.
    headerActions()->setOffered(Texts::of().actionImport(), !overview.settings.stockLocked);
    showFigures(overview.showsFigures);
    showCounts(overview.stats);
    // hasExpiry() reads m_look.settings, so the new settings must be in place by now. If the
    // expiry date has been switched off while its tab was chosen, the list moves to "all";
    // otherwise it would stay filtered by a tab that nobody can see.
    m_tabs->chip("expired")->setVisible(hasExpiry());
    if (!hasExpiry() && m_tabs->value() == "expired")
        chooseTab("all");
}

// Without stats the figures get empty values and the chips are left as they are. With stats, a low
// stock count of 3 appears both in the red figure and on the "low" chip, since both read the same
// member.
void ProductManagementScreen::showCounts(const std::optional<ProductListStats> &stats) {
    const Texts &texts = Texts::of();
    const auto count = [&](int ProductListStats::*member) {
        return stats ? QString::number(*stats.*member) : QString();
    };
    m_figures->setContents(
        {{"inventory_2", texts.productMgmtAllProductsLabel(), count(&ProductListStats::all),
          texts.productMgmtTotalItemsSubtitle()},
         {"widgets", texts.navProducts(), count(&ProductListStats::products),
          texts.productMgmtTangibleProductsSubtitle()},
         {"design_services", texts.productMgmtServicesTabLabel(), count(&ProductListStats::services),
          texts.productMgmtNonTangibleServicesSubtitle()},
         {.icon = "warning_amber",
          .label = texts.productMgmtLowStockTabLabel(),
          .value = count(&ProductListStats::lowStock),
          .line = texts.productMgmtNeedAttentionSubtitle(),
          .tone = Tone::Red}});
    if (stats)
        for (const Tab &tab : tabs)
            m_tabs->chip(tab.key)->setCount(*stats.*tab.count);
}

// The expiry date counts only if the group it belongs to is switched on as well.
bool ProductManagementScreen::hasExpiry() const {
    return m_look.settings.columns.productMetadata && m_look.settings.columns.metaExpiryDate;
}

NoticeText ProductManagementScreen::emptyText() const {
    const Texts &texts = Texts::of();
    return {.icon = "inventory_2",
            .title = texts.createInvoiceNoProductsFoundMessage(),
            .line = searchText().isEmpty() ? texts.productMgmtAddFirstProductSubtitle()
                                           : texts.customerMgmtTryAdjustingSearchSubtitle()};
}

// Offers the tabs that have a filter label as a menu, next to an entry for all stock levels. That
// entry is ticked when none of those tabs is current. With "low" chosen it leads to "all"; with
// the services tab chosen it is already ticked and picking it keeps that tab.
QList<ListEntry> ProductManagementScreen::filterEntries() {
    const QString current = m_tabs->valueAs<QString>();
    QList<ListEntry> entries;
    bool isFiltered = false;
    for (const Tab &tab : tabs) {
        // isHidden() tells whether the chip itself was hidden, whereas isVisible() would also be
        // false when a parent is not shown.
        if (!tab.filterLabel || m_tabs->chip(tab.key)->isHidden())
            continue;
        isFiltered = isFiltered || current == tab.key;
        entries.append(
            choiceEntry(say(tab.filterLabel), current == tab.key, [this, &tab] { chooseTab(tab.key); }));
    }
    // Added last and put in front, because isFiltered is known only after the loop.
    entries.prepend(choiceEntry(Texts::of().productMgmtAllStockLevelsLabel(), !isFiltered,
                                [this, tab = isFiltered ? "all" : current] { chooseTab(tab); }));
    return entries;
}

// The first entry is a disabled hint naming the most columns allowed. A field appears only if the
// settings offer it, and its tick is disabled when canToggle() forbids the change. The handlers
// keep references to the fields, so the list from ProductFields::all() must outlive the menu.
QList<ListEntry> ProductManagementScreen::columnEntries() {
    QList<ListEntry> entries{
        {.text = Texts::of().productMgmtShowColumnsMaxHint(ProductListColumns::most), .enabled = false}};
    for (const ProductField &field : ProductFields::all())
        if (field.isOffered(m_look.settings.columns))
            entries
                .emplaceBack(
                    tickEntry(say(field.label), m_look.shows(field), [this, &field] { toggleColumn(field); }))
                .enabled = m_look.chosen.canToggle(field, m_look.settings.columns);
    return entries;
}

// Starts at the first page, because the page now shown may not exist in a tab with fewer rows.
void ProductManagementScreen::chooseTab(const QString &tab) {
    m_tabs->setValue(tab);
    loadFirstPage();
}

void ProductManagementScreen::toggleColumn(const ProductField &field) {
    // Worked out before m_look changes, since the same value is applied twice: to the screen at
    // once and to the stored columns afterwards.
    const bool isChosen = !m_look.shows(field);
    m_look.chosen.choose(field, isChosen);
    table()->refresh();
    change(
        this,
        [&field, isChosen](Database &db) {
            // Reads the stored columns again and changes only this field, so that a choice stored
            // from elsewhere in the meantime is not overwritten by the columns this screen holds.
            ProductListColumns stored = storedColumns(db);
            stored.choose(field, isChosen);
            SettingsService::storeText(db, SettingKey::productListColumnsConfig.key, stored.toText());
        },
        [] {});
}

void ProductManagementScreen::openFieldSwitches() {
    if (!m_user.isAdmin())
        return;
    // Set before the callback, so that the note is in place however soon this screen is shown
    // again.
    m_isAtFieldSwitches = true;
    m_openFieldSwitches();
}

// A show event also comes when the screen first appears or returns from elsewhere. Only a return
// from the field switches refreshes, and the exchange resets the flag so that it does so once.
void ProductManagementScreen::showEvent(QShowEvent *event) {
    ListPage::showEvent(event);
    if (std::exchange(m_isAtFieldSwitches, false))
        refresh();
}
