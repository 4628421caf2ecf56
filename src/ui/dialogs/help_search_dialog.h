#pragma once

#include "core/text/help_search.h"

class QWidget;

/// The questions, then the settings, as they are shipped with the program.
QList<HelpEntry> helpEntries();

/// Searches the help while the user types. It needs neither a company nor a signed-in user.
void showHelpSearchDialog(QWidget *asker);
