#pragma once

#include "ui/dashboard/dashboard.h"

/// The parts of the default layout: amounts in full, and a card for each entry. A list without entries is
/// hidden.
namespace DashboardSections {

QWidget *keyFigures(Dashboard &dashboard);
QWidget *dueSoon(Dashboard &dashboard);
QWidget *outOfStock(Dashboard &dashboard);
QWidget *lowStock(Dashboard &dashboard);
QWidget *overdue(Dashboard &dashboard);
QWidget *recentDocuments(Dashboard &dashboard);

} // namespace DashboardSections
