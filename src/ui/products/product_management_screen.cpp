#include "ui/products/product_management_screen.h"

#include "core/accounts/user_administration.h"
#include "core/company/settings_service.h"
#include "core/products/product_edit.h"
#include "ui/dialogs/exchange/record_exchange.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/session/setting_banner.h"
#include "ui/widgets/controls/chip.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/overlays/side_panel.h"

namespace {

using Texts = AppLocalizations;
using Wording = QString (Texts::*)() const;

constexpr int actionsWidth = 116;

struct Tab {
    const char *key;
    Wording label;
    int ProductListStats::*count;
    /// Of those that the filter menu offers too.
    Wording filterLabel = nullptr;
};

constexpr Tab tabs[] = {{"all", &Texts::invoiceMgmtStatusAllLabel<>, &ProductListStats::all},
                        {"product", &Texts::navProducts<>, &ProductListStats::products},
                        {"service", &Texts::productMgmtServicesTabLabel<>, &ProductListStats::services},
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

constexpr Order orders[] = {{&Texts::customerMgmtSortNameAZ<>, "name", true},
                            {&Texts::customerMgmtSortNameZA<>, "name", false},
                            {&Texts::productMgmtSortPriceLowHigh<>, "price", true},
                            {&Texts::productMgmtSortPriceHighLow<>, "price", false},
                            {&Texts::productMgmtSortStockLowHigh<>, "stock", true},
                            {&Texts::productMgmtSortStockHighLow<>, "stock", false}};

QString say(Wording wording) {
    return (Texts::of().*wording)();
}

QString choiceIcon(bool isChosen) {
    return isChosen ? "radio_button_checked" : "radio_button_unchecked";
}

ProductListColumns storedColumns(Database &db) {
    return ProductListColumns(
        StoredSettings(db).text(SettingKey::productListColumnsConfig.key).value_or(QString()));
}

} // namespace

/// What belongs to the whole catalogue, whatever the search says.
struct ProductManagementScreen::Overview {
    ProductSettings settings;
    ProductListColumns columns;
    bool showsFigures;
    ProductListStats stats;

    Overview(Database &db, bool isAdmin)
        : settings(ProductSettings::read(db, isAdmin)),
          columns(storedColumns(db)),
          showsFigures(SettingsService::getSetting(db, SettingKey::showProductStatsCards)),
          stats(ProductService::getProductListStats(db)) {}
};

struct ProductManagementScreen::Page : PageOfRows<DetailedProduct> {
    std::optional<Overview> overview;
};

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
    showCounts({});
    load();
}

void ProductManagementScreen::buildHeader() {
    using enum HeaderActions::Look;
    const Texts &texts = Texts::of();
    HeaderActions &actions = *headerActions();
    actions.add({.text = texts.actionImport(),
                 .icon = "upload",
                 .run = [this] { ProductExchange::importCsv(catalogueWork(), m_user); }},
                Named);
    actions.add({.text = texts.actionExport(),
                 .icon = "download",
                 .run = [this] { ProductExchange::exportCsv(work(), m_user); }},
                Named);
    if (!m_user.isAdmin())
        return;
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
                 .run = [this] { deleteAll(); }},
                InMenu);
}

void ProductManagementScreen::buildBanner() {
    const Texts &texts = Texts::of();
    auto *banner = new SettingBanner({.icon = "tune",
                                      .title = texts.productMgmtColumnsBannerTitle(),
                                      .text = texts.productMgmtColumnsBannerSubtitle(),
                                      .action = texts.productMgmtConfigureAction()},
                                     SettingKey::productColumnsBannerDismissed);
    connect(banner, &DiscoveryBanner::actionPressed, this, &ProductManagementScreen::openFieldSwitches);
    addBanner(banner);
}

void ProductManagementScreen::buildTools() {
    const Texts &texts = Texts::of();
    addButton(Button::Kind::Filled, texts.productMgmtNewProductButton(), "add", [this] { openAddPanel(); });
    addSearch(texts.productMgmtSearchHint());
    addMenu(texts.invoiceMgmtFilterLabel(), "filter_list", [this] {
        return filterEntries();
    })->setToolTip(texts.productMgmtFilterByStockStatusTooltip());
    m_sort = addMenu(texts.customerMgmtSortWithLabel(say(orders[m_order].label)), "swap_vert",
                     [this] { return sortEntries(); });
    m_sort->setToolTip(texts.invoiceMgmtSortLabel());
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

void ProductManagementScreen::buildTable() {
    auto *thumbs = new ProductThumbs(table(), Height::small);
    connect(thumbs, &ProductThumbs::arrived, table(), &TableView::refresh);
    table()->setColumns(productColumns(&m_look, thumbs));
    table()->setActions({.width = actionsWidth, .buttons = [this](const DetailedProduct &row) {
                             const Texts &texts = Texts::of();
                             const Product &product = row.product;
                             const auto opens = [&](ProductDialog::Mode mode) {
                                 return [this, id = product.id, mode] { openProduct(id, mode); };
                             };
                             QList<RowAction> actions{
                                 {texts.actionView(), "visibility", opens(ProductDialog::Mode::View)},
                                 {texts.actionEdit(), "edit", opens(ProductDialog::Mode::Edit)}};
                             if (m_user.isAdmin())
                                 actions.append({texts.actionDelete(), "delete",
                                                 [this, product] { deleteProduct(product); }, Tone::Red});
                             return actions;
                         }});
}

void ProductManagementScreen::load() {
    const ListQuery query{.search = searchText(),
                          .tab = m_tabs->valueAs<QString>(),
                          .orderBy = orders[m_order].key,
                          .ascending = orders[m_order].ascending};
    loadPage(
        [query, withOverview = m_wantsOverview, isAdmin = m_user.isAdmin()](Database &db,
                                                                            const Paging &paging) {
            return Page{ProductService::getDetailedPage(db, query, paging),
                        withOverview ? std::optional(Overview(db, isAdmin)) : std::nullopt};
        },
        [this](const Page &page) {
            m_look.firstRow = rowNumber(0);
            if (page.overview)
                showOverview(*page.overview);
        });
}

void ProductManagementScreen::refresh() {
    m_wantsOverview = true;
    load();
}

void ProductManagementScreen::showOverview(const Overview &overview) {
    m_wantsOverview = false;
    m_look.settings = overview.settings;
    m_look.chosen = overview.columns;
    headerActions()->setOffered(Texts::of().actionImport(), !overview.settings.stockLocked);
    showFigures(overview.showsFigures);
    showCounts(overview.stats);
    m_tabs->chip("expired")->setVisible(hasExpiry());
    if (!hasExpiry() && m_tabs->value() == "expired")
        chooseTab("all");
}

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

QList<ListEntry> ProductManagementScreen::filterEntries() {
    const QString current = m_tabs->valueAs<QString>();
    QList<ListEntry> entries;
    bool isFiltered = false;
    for (const Tab &tab : tabs) {
        if (!tab.filterLabel || m_tabs->chip(tab.key)->isHidden())
            continue;
        isFiltered = isFiltered || current == tab.key;
        entries.append({.text = say(tab.filterLabel),
                        .icon = choiceIcon(current == tab.key),
                        .run = [this, &tab] { chooseTab(tab.key); }});
    }
    entries.prepend({.text = Texts::of().productMgmtAllStockLevelsLabel(),
                     .icon = choiceIcon(!isFiltered),
                     .run = [this, tab = isFiltered ? "all" : current] { chooseTab(tab); }});
    return entries;
}

QList<ListEntry> ProductManagementScreen::sortEntries() {
    QList<ListEntry> entries;
    for (int i = 0; i < std::ssize(orders); ++i)
        entries.append({.text = say(orders[i].label), .icon = choiceIcon(i == m_order), .run = [this, i] {
                            chooseOrder(i);
                        }});
    return entries;
}

QList<ListEntry> ProductManagementScreen::columnEntries() {
    QList<ListEntry> entries{
        {.text = Texts::of().productMgmtShowColumnsMaxHint(ProductListColumns::most), .enabled = false}};
    for (const ProductField &field : ProductFields::all())
        if (field.isOffered(m_look.settings.columns))
            entries.append({.text = say(field.label),
                            .icon = m_look.shows(field) ? "check_box" : "check_box_outline_blank",
                            .enabled = m_look.chosen.canToggle(field, m_look.settings.columns),
                            .run = [this, &field] { toggleColumn(field); }});
    return entries;
}

void ProductManagementScreen::chooseTab(const QString &tab) {
    m_tabs->setValue(tab);
    loadFirstPage();
}

void ProductManagementScreen::chooseOrder(int index) {
    m_order = index;
    m_sort->setText(Texts::of().customerMgmtSortWithLabel(say(orders[index].label)));
    loadFirstPage();
}

void ProductManagementScreen::toggleColumn(const ProductField &field) {
    const bool isChosen = !m_look.shows(field);
    m_look.chosen.choose(field, isChosen);
    table()->refresh();
    change(
        this,
        [&field, isChosen](Database &db) {
            ProductListColumns stored = storedColumns(db);
            stored.choose(field, isChosen);
            SettingsService::storeText(db, SettingKey::productListColumnsConfig.key, stored.toText());
        },
        [] {});
}

PageWork ProductManagementScreen::catalogueWork() {
    PageWork withCounts = work();
    withCounts.reload = [this] { refresh(); };
    return withCounts;
}

void ProductManagementScreen::openFieldSwitches() {
    if (!m_user.isAdmin())
        return;
    m_isAtFieldSwitches = true;
    m_openFieldSwitches();
}

void ProductManagementScreen::showEvent(QShowEvent *event) {
    ListPage::showEvent(event);
    if (std::exchange(m_isAtFieldSwitches, false))
        refresh();
}

void ProductManagementScreen::openAddPanel() {
    const Texts &texts = Texts::of();
    auto *panel = new SidePanel(this, {});
    auto *form = new ProductForm({});
    panel->content()->addWidget(new Label(texts.productMgmtEnterProductDetailsSubtitle(), Text::Body,
                                          Weight::Regular, &QvPalette::mutedText));
    addNewProductForm(panel, form, [=, this, &texts](const Product &) {
        AppError::showSuccess(this, texts.productMgmtAddedMessage());
        refresh();
        if (m_addsAnother)
            form->reset();
        else
            panel->close();
    });
    auto *another = new CheckBox(texts.customerMgmtAddAnotherLabel(), {}, m_addsAnother);
    connect(another, &QCheckBox::toggled, this, [this](bool on) { m_addsAnother = on; });
    panel->addAboveButtons(another);
    // The product is stored also when the panel doesn't wait for that.
    connect(panel, &Overlay::closed, form, [this, form] {
        if (form->isSaving())
            refresh();
    });
    panel->open();
    form->setFocus();
}

void ProductManagementScreen::openProduct(const QString &id, ProductDialog::Mode mode) {
    work().read([id](Database &db) { return ProductService::getDetailedProduct(db, id); },
                [this, mode](const std::optional<DetailedProduct> &stored) {
                    if (!stored) {
                        AppError::show(this, productGoneText);
                        return refresh();
                    }
                    std::function<void()> remove;
                    if (m_user.isAdmin())
                        remove = [this, product = stored->product] { deleteProduct(product); };
                    auto *dialog = new ProductDialog(this, *stored, mode, remove);
                    connect(dialog, &ProductDialog::changed, this, &ProductManagementScreen::refresh);
                    // A photo is stored at once, however the dialog ends.
                    connect(dialog, &Overlay::closed, table(), &TableView::refresh);
                    dialog->open();
                });
}

void ProductManagementScreen::deleteProduct(const Product &product) {
    if (!m_user.isAdmin())
        return;
    const Texts &texts = Texts::of();
    const auto remove = [id = product.id, userId = m_user.id](Database &db) {
        UserAdministration::requireAdmin(db, userId);
        ProductService::deleteProduct(db, id);
    };
    AppError::confirm(this,
                      {.title = texts.customerMgmtConfirmDeleteTitle(),
                       .message = texts.customerMgmtDeleteConfirmBody(product.name),
                       .confirmLabel = texts.actionDelete(),
                       .cancelLabel = texts.actionCancel()},
                      [this, remove, &texts] {
                          catalogueWork().write(remove, [this, &texts] {
                              AppError::showSuccess(this, texts.productMgmtDeletedMessage());
                          });
                      });
}

void ProductManagementScreen::deleteAll() {
    if (!m_user.isAdmin())
        return;
    const Texts &texts = Texts::of();
    const auto remove = [this, &texts] {
        catalogueWork().write(
            [userId = m_user.id](Database &db) {
                UserAdministration::requireAdmin(db, userId);
                ProductService::deleteAllProducts(db);
            },
            [this, &texts] { AppError::showSuccess(this, texts.productMgmtAllDeletedMessage()); },
            [](const QString &reason) { return Texts::of().productMgmtDeleteAllErrorMessage(reason); });
    };
    work().read(&ProductService::getTotalProductCount, [this, remove, &texts](int count) {
        if (count == 0)
            return AppError::showSuccess(this, texts.productMgmtNoProductsToDeleteMessage());
        AppError::confirm(this,
                          {.title = texts.productMgmtDeleteAllTitle(),
                           .message = texts.productMgmtDeleteAllBody(count),
                           .confirmLabel = texts.customerMgmtDeleteAllButton(),
                           .cancelLabel = texts.actionCancel()},
                          remove);
    });
}
