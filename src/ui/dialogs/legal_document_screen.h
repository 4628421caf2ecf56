#pragma once

#include <QWidget>

/// A text that is shipped with the program, as a page of its own.
class LegalDocumentScreen : public QWidget {
public:
    /// `file` is the name of a file in the program's assets.
    static void open(QWidget *from, const QString &file, const QString &title);

private:
    LegalDocumentScreen(const QString &file, const QString &title);
};

/// The text alone, scrolling; links open in the browser.
QWidget *legalText(const QString &file);
