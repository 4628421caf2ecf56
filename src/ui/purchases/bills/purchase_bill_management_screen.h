#pragma once

#include "core/records/user.h"

#include <QWidget>

/// The list of purchase bills or, in its place, the form for one. After the form the list begins anew.
class PurchaseBillManagementScreen : public QWidget {
public:
    explicit PurchaseBillManagementScreen(const User &user);

private:
    void showList();
    void showOnly(QWidget *view);

    const User m_user;
    QWidget *m_view = nullptr;
};
