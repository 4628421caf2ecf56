/*
 * Builds the top-level window around one PageStack and ties it to the theme, motion and language
 * settings. Closing takes two passes: closeEvent() refuses the first event and asks the pages, and
 * their agreement leads to leave(), which sets m_mayClose and closes again. A shutdown request
 * from the system puts the same question through mayEnd().
 */
#include "ui/shell/app_window.h"

#include "platform/platform.h"
#include "ui/session/language.h"
#include "ui/session/state/state_cells.h"
#include "ui/theme/brand.h"
#include "ui/theme/theme.h"
#include "ui/widgets/pages/page_stack.h"

#include <QCloseEvent>
#include <QScreen>
#include <QSessionManager>

namespace {

constexpr QSize usualSize(1366, 768);
/// Room for the window's title bar and borders, whose size is known only once the window is shown.
constexpr QMargins frameRoom(8, 40, 8, 8);

// Reads the mode afresh, so it serves both triggers: a changed setting and a platform that turns
// dark or light.
void applyTheme() {
    const ThemeMode mode = stateCells().themeModeProvider.value();
    Theme::setDark(mode == ThemeMode::dark || (mode == ThemeMode::system && Platform::instance().isDark()));
}

} // namespace

AppWindow::AppWindow() : m_pages(new PageStack) {
    setWindowTitle("Quorvanite");
    setWindowIcon(Brand::windowIcon());
    setMinimumSize(600, 400);
    resize(usualSize);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(m_pages);

    // The system asks before it shuts down or signs the user out.
    connect(qApp, &QGuiApplication::commitDataRequest, this, [this](QSessionManager &session) {
        if (mayEnd())
            return;
        // Else Qt drops keys and clicks until the system has told how it goes on.
        session.allowsInteraction();
        session.cancel();
    });
    stateCells().themeModeProvider.follow(this, [](ThemeMode) { applyTheme(); });
    connect(&Platform::instance(), &Platform::darkChanged, this, &applyTheme);
    stateCells().reduceMotionProvider.follow(this, &QvMotion::setReduced);
    stateCells().localeProvider.follow(this, [this](const QString &language) {
        // The language must be set before the pages are built again, or they would take the old
        // texts.
        useLanguage(language);
        m_pages->rebuild();
    });
}

void AppWindow::showOnScreen() {
    const QRect room = screen()->availableGeometry().marginsRemoved(frameRoom);
    // On a free area of 1366 x 768 the room is 1350 x 720, less than the usual size, so the window
    // is maximised.
    QRect place(QPoint(), usualSize.boundedTo(room.size()));
    place.moveCenter(room.center());
    setGeometry(place);
    if (place.size() == usualSize)
        show();
    else
        showMaximized();
    activateWindow();
}

void AppWindow::closeEvent(QCloseEvent *event) {
    event->setAccepted(m_mayClose);
    if (m_mayClose)
        return;
    m_pages->askToLeaveAll([this] { leave(); });
}

bool AppWindow::mayEnd() {
    bool free = false;
    const auto asking = std::make_shared<bool>(false);
    // The answer may come at once or after mayEnd() has returned. `asking` tells the two apart,
    // and a late answer doesn't touch `free`, which is gone by then.
    m_pages->askToLeaveAll([this, asking, &free] {
        if (*asking)
            leave();
        else
            free = true;
    });
    *asking = true;
    return free;
}

void AppWindow::leave() {
    m_mayClose = true;
    close();
}
