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
    // Wall-clock time, since timers may stand still while the computer sleeps.
    using Clock = std::chrono::system_clock;

    bool isOver() const;
    void finish();

    const std::chrono::milliseconds m_limit;
    Clock::time_point m_lastPress;
    QTimer m_timer;
    std::function<void()> m_end;
};
