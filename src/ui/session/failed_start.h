#pragma once

#include "core/storage/failure.h"

#include <functional>

class QWidget;

/// Says why the company's file couldn't be opened, and offers the ways on: to try again, to go to another
/// company, for a damaged or lost file to put one of its backups in its place, and for a lost one to begin
/// anew. Each of them ends in `startAgain`.
void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain);

/// For a start without the earlier program's data: says why, then goes on.
void tellFailedImport(QWidget *page, const QString &reason, std::function<void()> goOn);

/// For a switch that failed because the other company's file is lost or damaged: offers its backups, and a
/// new beginning for a lost one, which end in `switchAgain`. False, and nothing is shown, for any other
/// failure.
bool offerWaysToCompany(QWidget *page, const Failure &failure, std::function<void()> switchAgain);
