#pragma once

#include "core/text/help_search.h"

class QWidget;

/// The questions, then the settings, as they are shipped with the program.
QList<HelpEntry> helpEntries();

/// Answers while one types. It needs neither a company nor a user.
void showHelpSearchDialog(QWidget *asker);
