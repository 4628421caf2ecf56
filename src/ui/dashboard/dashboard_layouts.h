#pragma once

#include "core/text/app_localizations.h"
#include "ui/dashboard/dashboard.h"

/// An arrangement of the parts below the greeting and the tiles.
struct DashboardLayout {
    /// The name under which the choice is stored.
    const char *name;
    const char *icon;
    QString (AppLocalizations::*title)() const;
    QString (AppLocalizations::*subtitle)() const;
    QWidget *(*build)(Dashboard &dashboard);
};

/// The default one first.
const QList<DashboardLayout> &dashboardLayouts();
