#pragma once

#include <QObject>
#include <QTimer>

#include <chrono>

/// The idle time-out: ends the session after some time without a mouse or key press in the program.
class SessionManager : public QObject {
    Q_OBJECT

public:
    explicit SessionManager(std::chrono::milliseconds limit);

    /// Calls `end` once when the time is over. A second call replaces the first.
    void start(std::function<void()> end);
    /// Safe when nothing runs.
    void dispose();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    std::chrono::milliseconds timeLeft() const;
    void finish();

    const std::chrono::milliseconds m_limit;
    /// As the computer's uptime, since timers may stand still while it sleeps.
    std::chrono::milliseconds m_lastPress{};
    QTimer m_timer;
    std::function<void()> m_end;
};
