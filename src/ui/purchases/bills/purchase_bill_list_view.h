#pragma once

#include "core/records/purchases.h"
#include "core/records/user.h"
#include "core/storage/condition.h"
#include "ui/widgets/lists/list_page.h"

/// The bills of suppliers: what is paid, partly paid and open.
class PurchaseBillListView : public ListPage<PurchaseBill> {
public:
    /// `openForm` gets std::nullopt for a new bill.
    PurchaseBillListView(const User &user, std::function<void(const std::optional<PurchaseBill> &)> openForm);

protected:
    void load() override;
    NoticeText emptyText() const override;
    void wideChanged() override;

private:
    QList<TableColumn<PurchaseBill>> columns();
    QList<RowAction> actionsOf(const PurchaseBill &bill);
    /// Calls `goOn` with the stored bill, or with the row's copy if it has been deleted.
    void withFresh(const PurchaseBill &bill, std::function<void(const PurchaseBill &)> goOn);
    void pay(const PurchaseBill &bill);

    void showFilterDialog();
    void showTrashDialog();

    const User m_user;
    const std::function<void(const std::optional<PurchaseBill> &)> m_openForm;
    ListQuery m_query;
    QString m_symbol = "₹";
    Button *m_filter;
};
