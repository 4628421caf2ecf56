#pragma once

#include <QString>

/// Sets the language of everything built from now on; English if the program doesn't have it. Qt's own texts,
/// such as a text field's context menu, follow where Qt has a translation.
void useLanguage(const QString &language);
