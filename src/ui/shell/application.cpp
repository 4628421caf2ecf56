/*
 * Sets up the application object and catches what event handlers throw: notify() logs the
 * exception and reports the event as not handled, so that the event loop goes on.
 */
#include "ui/shell/application.h"

#include "ui/theme/theme.h"
#include "ui/widgets/overlays/window_input.h"

Application::Application(int &argc, char **argv) : QApplication(argc, argv) {
    setApplicationName("Quorvanite");
    Theme::install();
    WindowInput::install();
}

bool Application::notify(QObject *receiver, QEvent *event) {
    try {
        return QApplication::notify(receiver, event);
    } catch (const std::exception &error) {
        qCritical("An event handler failed: %s", error.what());
    } catch (...) {
        qCritical("An event handler failed.");
    }
    return false;
}
