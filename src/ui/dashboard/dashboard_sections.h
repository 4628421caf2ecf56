#pragma once

#include "ui/dashboard/dashboard.h"

/// The parts of the default layout: full amounts, and a card for each entry. Empty lists are hidden.
namespace DashboardSections {

QWidget *keyFigures(Dashboard &dashboard);
QWidget *dueSoon(Dashboard &dashboard);
QWidget *outOfStock(Dashboard &dashboard);
QWidget *lowStock(Dashboard &dashboard);
QWidget *overdue(Dashboard &dashboard);
QWidget *recentDocuments(Dashboard &dashboard);

} // namespace DashboardSections
