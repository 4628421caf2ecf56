#pragma once

#include "core/storage/failure.h"

#include <functional>

class QWidget;

/// Says why the company's file couldn't be opened and offers what can be done: retry, open another company,
/// restore a backup (damaged or missing file) or start with an empty file (missing file). Each choice ends in
/// `startAgain`.
void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain);

/// Says why the earlier program's data couldn't be imported, then calls `goOn`.
void tellFailedImport(QWidget *page, const QString &reason, std::function<void()> goOn);

/// After a switch that failed because the other company's file is missing or damaged: offers its backups, and
/// an empty file in place of a missing one. Each choice ends in `switchAgain`. Returns false and shows
/// nothing for any other failure.
bool offerWaysToCompany(QWidget *page, const Failure &failure, std::function<void()> switchAgain);
