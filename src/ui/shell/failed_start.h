#pragma once

#include "core/storage/failure.h"

#include <functional>

class QWidget;

/// Says why the company's file couldn't be opened, and offers the ways on: to try again, to go to another
/// company and, for a damaged file, to put one of its backups in its place. Each of them ends in
/// `startAgain`.
void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain);
