#pragma once

#include <QLabel>

/// A code or id in a monospaced font, which can be selected and copied.
class CodeText : public QLabel {
public:
    CodeText(const QString &code, int size);
};
