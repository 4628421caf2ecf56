/*
 * Holds one child view at a time and swaps it: opening a bill from the list builds a form, and the
 * form's callback builds a list again.
 */
#include "ui/purchases/bills/purchase_bill_management_screen.h"

#include "ui/purchases/bills/purchase_bill_form_screen.h"
#include "ui/purchases/bills/purchase_bill_list_view.h"

PurchaseBillManagementScreen::PurchaseBillManagementScreen(const User &user, LeaveGuard *leaving)
    : m_user(user), m_leaving(leaving) {
    (new QVBoxLayout(this))->setContentsMargins(0, 0, 0, 0);
    showList();
}

void PurchaseBillManagementScreen::showList() {
    showOnly(new PurchaseBillListView(m_user, [this](const std::optional<PurchaseBill> &bill) {
        auto *form = new PurchaseBillFormScreen(m_user.id, bill, [this] { showList(); });
        // Optional: without a guard the form still opens.
        if (m_leaving)
            m_leaving->set(form, [form](LeaveGuard::Answer answer) { form->askToLeave(answer); });
        showOnly(form);
    }));
}

void PurchaseBillManagementScreen::showOnly(QWidget *view) {
    QWidget *former = std::exchange(m_view, view);
    layout()->addWidget(view);
    setFocusProxy(view);
    // The constructor's call has no former view, so there is nothing to delete and no focus to
    // hand over.
    if (!former)
        return;
    // Deleted later, since this is called from the old view.
    former->hide();
    former->deleteLater();
    view->show();
    view->setFocus();
}
