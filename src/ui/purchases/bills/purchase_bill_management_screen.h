#pragma once

#include "core/records/user.h"

#include <QWidget>

class LeaveGuard;

/// Shows either the list of purchase bills or the form for one. The list is created anew after the form.
class PurchaseBillManagementScreen : public QWidget {
public:
    /// The form registers its question about unsaved changes with `leaving`.
    explicit PurchaseBillManagementScreen(const User &user, LeaveGuard *leaving = nullptr);

private:
    void showList();
    void showOnly(QWidget *view);

    const User m_user;
    LeaveGuard *const m_leaving;
    QWidget *m_view = nullptr;
};
