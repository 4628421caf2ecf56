#pragma once

#include "core/storage/failure.h"

#include <functional>

class QWidget;

/// Says why the company's file couldn't be opened, and offers the ways on: to try again, to go to another
/// company, for a damaged or lost file to put one of its backups in its place, and for a lost one to begin
/// anew. Each of them ends in `startAgain`.
void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain);

/// For a switch that failed because the other company's file is lost: offers its backups and a new beginning,
/// which end in `switchAgain`. False, and nothing is shown, for any other failure.
bool offerWaysToLostCompany(QWidget *page, const Failure &failure, std::function<void()> switchAgain);
