#pragma once

#include "ui/dashboard/dashboard.h"

/// The greeting and the tiles at the top of every layout.

QWidget *greetingPanel(Dashboard &dashboard);
QWidget *quickActionTiles(const std::function<void(DashboardAction)> &onAction);
