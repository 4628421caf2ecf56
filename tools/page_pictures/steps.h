#pragma once

#include "core/storage/jobs/ask.h"
#include "frame.h"
#include "support/rows.h"

/// The way to what a picture shows, as a user would go it.

/// Returns when it is done.
void onDatabase(std::function<void(DatabaseHelper &)> work);
/// The sample company, or a new one.
void openShop(bool filled);

/// Like `then`, when the window's pages have loaded.
QWidget *after(QWidget *window, std::function<void(QWidget &)> steps);
/// In the uppermost dialog, or on the page.
void press(const QWidget &window, const QString &text);
