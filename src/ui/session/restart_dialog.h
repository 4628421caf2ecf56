#pragma once

#include <QString>

class QWidget;

/// For a change that takes effect only after a restart. The only button ends the program; nothing else closes
/// the dialog, and the idle time-out is off from then on.
void showRestartRequiredDialog(QWidget *context, const QString &title, const QString &body);
