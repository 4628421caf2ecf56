#pragma once

#include "core/records/user.h"

#include <QWidget>

class LeaveGuard;

/// The list of purchase bills or, in its place, the form for one. After the form the list begins anew.
class PurchaseBillManagementScreen : public QWidget {
public:
    /// The form sets its question in `leaving`.
    explicit PurchaseBillManagementScreen(const User &user, LeaveGuard *leaving = nullptr);

private:
    void showList();
    void showOnly(QWidget *view);

    const User m_user;
    LeaveGuard *const m_leaving;
    QWidget *m_view = nullptr;
};
