#include "ui/purchases/bills/purchase_bill_management_screen.h"

#include "ui/purchases/bills/purchase_bill_form_screen.h"
#include "ui/purchases/bills/purchase_bill_list_view.h"

PurchaseBillManagementScreen::PurchaseBillManagementScreen(const User &user) : m_user(user) {
    (new QVBoxLayout(this))->setContentsMargins(0, 0, 0, 0);
    showList();
}

void PurchaseBillManagementScreen::showList() {
    showOnly(new PurchaseBillListView(m_user, [this](const std::optional<PurchaseBill> &bill) {
        showOnly(new PurchaseBillFormScreen(bill, [this] { showList(); }));
    }));
}

void PurchaseBillManagementScreen::showOnly(QWidget *view) {
    QWidget *former = std::exchange(m_view, view);
    layout()->addWidget(view);
    setFocusProxy(view);
    if (!former)
        return;
    // It is the one that asks for this.
    former->hide();
    former->deleteLater();
    view->show();
    view->setFocus();
}
