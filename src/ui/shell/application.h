#pragma once

#include <QApplication>

/// What every window runs under, in the program as in its tests and page pictures: the theme, what mouse and
/// keyboard do on every page, and event handlers whose exceptions don't end it.
class Application : public QApplication {
public:
    Application(int &argc, char **argv);

    bool notify(QObject *receiver, QEvent *event) override;
};
