#pragma once

class QString;
class QWidget;

/// What a dialog says. It wraps, also within the name of a file, which has no blanks.
QWidget *messageText(const QString &text);
