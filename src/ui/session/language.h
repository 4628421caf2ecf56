#pragma once

#include <QString>

/// Whatever is built from now on speaks this language, or English when the program doesn't know it. Qt's own
/// words, such as the menu of a text field, follow where Qt has them.
void useLanguage(const QString &language);
