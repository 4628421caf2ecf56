#pragma once

#include "ui/dashboard/dashboard.h"

/// The parts of all layouts but the default one: short amounts, and a card for each list. Empty lists are
/// hidden.
namespace DashboardCards {

/// Five key figures in a row. `invoicesLabel` is the label of the number of invoices.
QWidget *keyFigureRow(Dashboard &dashboard, const QString &invoicesLabel);
/// Six key figures in two columns.
QWidget *keyFigureGrid(Dashboard &dashboard);

QWidget *revenueBars(Dashboard &dashboard);
QWidget *revenueRing(Dashboard &dashboard);

QWidget *recentDocuments(Dashboard &dashboard, int limit);
QWidget *dueSoon(Dashboard &dashboard);
QWidget *overdue(Dashboard &dashboard);
QWidget *outOfStock(Dashboard &dashboard);
QWidget *lowStock(Dashboard &dashboard);
QWidget *topProducts(Dashboard &dashboard);
QWidget *topCustomers(Dashboard &dashboard);
QWidget *quickActions(Dashboard &dashboard);

} // namespace DashboardCards
