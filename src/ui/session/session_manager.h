#pragma once

#include <QObject>
#include <QTimer>

#include <chrono>

/// Ends the session of a user who has gone away: some time without a press of the mouse or of a key
/// anywhere in the program.
class SessionManager : public QObject {
    Q_OBJECT

public:
    explicit SessionManager(std::chrono::milliseconds limit);

    /// Calls `end` once when the time is over. Starting again keeps one watch.
    void start(std::function<void()> end);
    /// Safe when nothing runs.
    void dispose();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    // The computer may sleep, which no timer notices.
    using Clock = std::chrono::system_clock;

    bool isOver() const;
    void finish();

    const std::chrono::milliseconds m_limit;
    Clock::time_point m_lastPress;
    QTimer m_timer;
    std::function<void()> m_end;
};
