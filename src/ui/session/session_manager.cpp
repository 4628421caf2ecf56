#include "ui/session/session_manager.h"

SessionManager::SessionManager(std::chrono::milliseconds limit) : m_limit(limit) {
    m_timer.setSingleShot(true);
    m_timer.setTimerType(Qt::PreciseTimer);
    connect(&m_timer, &QTimer::timeout, this, [this] {
        if (isOver())
            finish();
        else
            m_timer.start(std::chrono::ceil<std::chrono::milliseconds>(
                m_limit - std::max(Clock::now() - m_lastPress, Clock::duration())));
    });
}

void SessionManager::start(std::function<void()> end) {
    m_end = std::move(end);
    m_lastPress = Clock::now();
    m_timer.start(m_limit);
    qApp->installEventFilter(this);
}

void SessionManager::dispose() {
    m_timer.stop();
    m_end = nullptr;
    qApp->removeEventFilter(this);
}

bool SessionManager::eventFilter(QObject *, QEvent *event) {
    if (event->type() != QEvent::MouseButtonPress && event->type() != QEvent::KeyPress)
        return false;
    if (isOver()) {
        finish();
        return true;
    }
    m_lastPress = Clock::now();
    m_timer.start(m_limit);
    return false;
}

bool SessionManager::isOver() const {
    return Clock::now() - m_lastPress >= m_limit;
}

void SessionManager::finish() {
    const std::function<void()> end = std::exchange(m_end, nullptr);
    dispose();
    if (end)
        end();
}
