#pragma once

#include <QLabel>

/// A code or an id in letters of one width, which can be selected and copied.
class CodeText : public QLabel {
public:
    CodeText(const QString &code, int size);
};
