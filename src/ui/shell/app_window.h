#pragma once

#include <QWidget>

class PageStack;

/// The program's one window. It follows theme and language, and asks every page before it closes.
class AppWindow : public QWidget {
    Q_OBJECT

public:
    AppWindow();

    PageStack &pages() const { return *m_pages; }

    /// Centred in the free part of the screen; maximised on a small one.
    void showOnScreen();

    /// True when no page has anything to ask. Otherwise the question is open now, and the window closes once
    /// every page agrees.
    bool mayEnd();

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    void leave();

    PageStack *m_pages;
    bool m_mayClose = false;
};
