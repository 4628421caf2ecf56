#pragma once

#include "core/storage/jobs/ask.h"

class QWidget;

/// Runs `work`, which opens the file of another company, for the whole window: what follows doesn't depend on
/// the page that asked. Once another file is open, whoever was signed in is led to its sign-in page, with the
/// red message if `work` failed afterwards; before a sign-in the open pages are built again. `failed` is
/// told, while `asker` exists, of a failure that left the former company open.
void changeCompany(QWidget *asker, std::function<void(DatabaseHelper &)> work, FailureHandler failed);

/// For the first line of a `changeFile`, which runs whatever file is open by then. It refuses unless that is
/// still the company that is open now, and whoever is signed in now is its administrator.
std::function<void(DatabaseHelper &)> adminOfOpenCompany();

/// Only switches. A failure is told in a dialog.
void changeToCompany(QWidget *asker, const QString &id);

/// Asks, then switches.
void askCompanyChange(QWidget *asker, const QString &id, const QString &name);
