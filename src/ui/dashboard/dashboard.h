#pragma once

#include "core/records/user.h"
#include "ui/dashboard/dashboard_data.h"
#include "ui/session/state/cell.h"
#include "ui/widgets/overlays/page_work.h"

/// Where the tiles and the card of quick actions lead.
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

/// What the dashboard asks of the window that holds it.
struct DashboardCallbacks {
    std::function<void(const Invoice &document)> onEditInvoice;
    std::function<void(const Invoice &document, const QString &type)> onCloneInvoice;
    std::function<void(DashboardAction action)> onAction;
    std::function<bool()> reportsLocked;
};

/// What the parts of a layout show and act on. They are made once and follow each load, so that a list keeps
/// its place and a chart glides to its new figures.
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

/// Also for a part that has no place yet, which showing would turn into a window of its own.
inline void showWhen(QWidget *part, bool shown) {
    if (part->parentWidget() || !shown)
        part->setVisible(shown);
}
