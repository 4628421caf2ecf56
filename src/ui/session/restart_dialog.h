#pragma once

#include <QString>

class QWidget;

/// What was done holds only after a new start. The one button ends the program, and nothing else closes the
/// dialog: not even the end of the session.
void showRestartRequiredDialog(QWidget *context, const QString &title, const QString &body);
