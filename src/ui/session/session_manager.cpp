#include "ui/session/session_manager.h"

#include "platform/platform.h"

SessionManager::SessionManager(std::chrono::milliseconds limit) : m_limit(limit) {
    m_timer.setSingleShot(true);
    m_timer.setTimerType(Qt::PreciseTimer);
    connect(&m_timer, &QTimer::timeout, this, [this] {
        if (const std::chrono::milliseconds left = timeLeft(); left.count() > 0)
            m_timer.start(left);
        else
            finish();
    });
}

void SessionManager::start(std::function<void()> end) {
    m_end = std::move(end);
    m_lastPress = Platform::instance().uptime();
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
    if (timeLeft().count() <= 0) {
        finish();
        return true;
    }
    m_lastPress = Platform::instance().uptime();
    m_timer.start(m_limit);
    return false;
}

std::chrono::milliseconds SessionManager::timeLeft() const {
    return m_lastPress + m_limit - Platform::instance().uptime();
}

void SessionManager::finish() {
    const std::function<void()> end = std::exchange(m_end, nullptr);
    dispose();
    if (end)
        end();
}
