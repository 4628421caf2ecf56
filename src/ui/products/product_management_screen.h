#pragma once

#include "core/products/product_service.h"
#include "core/records/user.h"
#include "ui/products/product_columns.h"
#include "ui/widgets/lists/list_page.h"

/// The catalogue of products and services.
class ProductManagementScreen : public ListPage<DetailedProduct> {
    Q_OBJECT

public:
    /// `openFieldSwitches` opens the settings page of the product fields on top of this one.
    ProductManagementScreen(const User &user, std::function<void()> openFieldSwitches);

protected:
    void load() override;
    /// Also reloads the settings and the counts.
    void refresh() override;
    NoticeText emptyText() const override;
    void showEvent(QShowEvent *event) override;

private:
    struct Overview;
    struct Page;

    void buildHeader();
    void buildBanner();
    void buildTools();
    void buildTable();
    QList<RowAction> actionsOf(const Product &product);
    void showOverview(const Overview &overview);
    void showCounts(const std::optional<ProductListStats> &stats);
    bool hasExpiry() const;

    QList<ListEntry> filterEntries();
    QList<ListEntry> columnEntries();
    void chooseTab(const QString &tab);
    void toggleColumn(const ProductField &field);

    void openFieldSwitches();

    const User m_user;
    const std::function<void()> m_openFieldSwitches;
    ProductListLook m_look;
    /// Whether the next load must also read the settings and counts.
    bool m_wantsOverview = true;
    bool m_isAtFieldSwitches = false;
    bool m_addsAnother = false;
    KeyFigureRow *m_figures;
    ChipRow *m_tabs;
};
