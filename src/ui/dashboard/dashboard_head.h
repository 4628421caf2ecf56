#pragma once

#include "ui/dashboard/dashboard.h"

/// What every layout begins with.

QWidget *greetingPanel(const QString &username);
QWidget *quickActionTiles(const std::function<void(DashboardAction)> &onAction);
