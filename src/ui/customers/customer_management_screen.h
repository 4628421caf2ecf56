/*
 * Declares a customer list page that keeps two results apart: the overview and the balances in one
 * currency. Each has its own flag for being out of date, and the balances have a Loader of their
 * own beside the page's load().
 */
#pragma once

#include "core/records/user.h"
#include "ui/customers/add_customer_panel.h"
#include "ui/customers/customer_columns.h"
#include "ui/widgets/lists/list_page.h"

/// The list of the company's customers, with what each of them still owes.
class CustomerManagementScreen : public ListPage<Customer> {
    Q_OBJECT

public:
    using ViewStatement = std::function<void(const Customer &)>;

    /// Without `viewStatement` the rows have no button for it.
    explicit CustomerManagementScreen(const User &user, ViewStatement viewStatement = {});

private:
    void buildHeader();
    void buildTools();
    QList<ListEntry> filterEntries();
    QList<ListEntry> currencyEntries();
    QList<ListEntry> columnEntries();
    QList<RowAction> actionsOf(const Customer &customer);

    void load() override;
    void refresh() override;
    NoticeText emptyText() const override;
    CustomerQuestion question() const;

    void loadBalances(const QString &currency, bool leadsToFirstPage);
    void showOverview(const CustomerOverview &overview);
    void showBalances(const CustomerBalances &balances);
    void showCurrency(const QString &code);

    // A copy, so an open screen keeps the user it was created with.
    const User m_user;
    const ViewStatement m_viewStatement;
    CustomerOverview m_overview;
    // Empty until balances are stored here, which differs from balances of zero.
    std::optional<CustomerBalances> m_balances;
    // Both flags start as true, since a new screen has read nothing yet.
    bool m_overviewIsOld = true;
    bool m_balancesAreOld = true;
    Loader m_balancesLoader;
    QList<CustomerColumn> m_columns;
    QSet<int> m_hiddenColumns;
    // Shared, so a holder of a copy can outlive the screen.
    const std::shared_ptr<AddCustomerPanel::Kept> m_kept = std::make_shared<AddCustomerPanel::Kept>();

    KeyFigureRow *m_cards;
    SearchField *m_searchField;
    Button *m_currencyMenu;
    ChipRow *m_segments;
};
