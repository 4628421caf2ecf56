#pragma once

#include <QApplication>

/// The QApplication of the program, its tests and its page pictures. It installs the theme and `WindowInput`,
/// and an exception in an event handler doesn't end the program.
class Application : public QApplication {
public:
    Application(int &argc, char **argv);

    bool notify(QObject *receiver, QEvent *event) override;
};
