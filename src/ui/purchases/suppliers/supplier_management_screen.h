#pragma once

#include "core/records/purchases.h"
#include "core/records/user.h"
#include "ui/widgets/lists/list_page.h"

class MarkView;

struct SupplierRow {
    Supplier supplier;
    /// What the shop still owes.
    double balance = 0;
};

/// The list of suppliers, with what the shop owes them.
class SupplierManagementScreen : public ListPage<SupplierRow> {
public:
    explicit SupplierManagementScreen(const User &user);

protected:
    void load() override;
    NoticeText emptyText() const override;

private:
    QList<RowAction> actionsOf(const SupplierRow &row);
    void confirmSoftDelete(const Supplier &supplier);
    void showTrashDialog();

    const User m_user;
    MarkView *m_total;
};
