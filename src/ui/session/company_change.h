#pragma once

#include "core/storage/jobs/ask.h"

class QWidget;

/// Runs `work`, which opens another company's file. It completes even if the asking page is closed. Then a
/// signed-in user is led to the new company's sign-in page; before a sign-in the open pages are built again.
/// A failure after the new file was opened is shown in a message bar. After an earlier one the former company
/// is still open, and `failed` is called while `asker` exists.
void changeCompany(QWidget *asker, std::function<void(DatabaseHelper &)> work, FailureHandler failed);

/// The check to call first in a job for `changeFile`, since another company may be open by the time it runs.
/// It refuses unless the company is still the one open now, and the user signed in now is its administrator.
std::function<void(DatabaseHelper &)> adminOfOpenCompany();

/// Switches without asking. A failure is shown in a dialog.
void changeToCompany(QWidget *asker, const QString &id);

/// Asks, then switches.
void askCompanyChange(QWidget *asker, const QString &id, const QString &name);
