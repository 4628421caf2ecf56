#pragma once

#include "core/records/user.h"
#include "ui/dashboard/dashboard_data.h"
#include "ui/session/state/cell.h"
#include "ui/widgets/overlays/page_work.h"

/// The targets of the tiles and of the card with quick actions.
enum class DashboardAction {
    quickBill,
    newInvoice,
    newQuotation,
    newReceipt,
    invoices,
    customers,
    products,
    reports
};

/// Callbacks of the dashboard to the main window.
struct DashboardCallbacks {
    std::function<void(const Invoice &document)> onEditInvoice;
    std::function<void(const Invoice &document, const QString &type)> onCloneInvoice;
    std::function<void(DashboardAction action)> onAction;
    std::function<bool()> reportsLocked;
};

/// The data and callbacks of a layout's parts. These are created once and updated after each load, so that
/// lists keep their position and charts can animate.
struct Dashboard {
    const User user;
    const DashboardCallbacks callbacks;
    const PageWork work;
    DashboardData data = {};
    Cell<int> loads{};

    /// Calls `show` now and after each load, while `part` exists.
    void follow(QObject *part, std::function<void()> show) {
        loads.follow(part, [show = std::move(show)](int) { show(); });
    }
};

/// Like setVisible(), but never shows a part without a parent, which would open as a window.
inline void showWhen(QWidget *part, bool shown) {
    // Qt would give the focus of a hidden part to the next list, and scroll there.
    if (!shown && part->isAncestorOf(part->window()->focusWidget()))
        part->parentWidget()->setFocus();
    if (part->parentWidget() || !shown)
        part->setVisible(shown);
}
