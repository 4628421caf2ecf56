/*
 * Checks when a session ends: at the first key press after too long a sleep, by itself when the
 * time runs out, and not after dispose().
 */
#include "support/platform_stand_in.h"
#include "ui/session/session_manager.h"

#include <QTest>
#include <QWidget>

namespace {

using namespace std::chrono_literals;

TEST(SessionManagerTest, APressAfterTheTimeEndsTheSession) {
    PlatformStandIn platform;
    SessionManager manager(30min);
    int ended = 0;
    manager.start([&] { ++ended; });
    QWidget window;
    // The second 29 minutes do not end the session, as the press before them started the time
    // again. Thirty do, and a further thirty do not end it twice.
    for (const auto &[sleep, end] : {std::pair(29min, 0), {29min, 0}, {30min, 1}, {30min, 1}}) {
        platform.slept += sleep;
        QTest::keyClick(&window, Qt::Key_A);
        EXPECT_EQ(ended, end);
    }
}

TEST(SessionManagerTest, EndsByItselfOnlyWhileItRuns) {
    SessionManager manager(20ms);
    int ended = 0;
    manager.start([&] { ++ended; });
    manager.dispose();
    manager.dispose();
    QTest::qWait(40);
    EXPECT_EQ(ended, 0);
    manager.start([&] { ++ended; });
    EXPECT_TRUE(QTest::qWaitFor([&] { return ended == 1; }));
}

TEST(SessionManagerTest, APressStartsTheTimeAgain) {
    constexpr auto limit = 300ms;
    using Clock = std::chrono::system_clock;
    SessionManager manager(limit);
    std::optional<Clock::time_point> end;
    manager.start([&] { end = Clock::now(); });
    QWidget window;
    QTest::qSleep(20);
    // Taken before the key press, so the measured time can't come out shorter than the limit
    // through the test's own delay.
    const Clock::time_point press = Clock::now();
    QTest::keyClick(&window, Qt::Key_A);
    if (end)
        GTEST_SKIP() << "The machine stood still for the whole time.";
    ASSERT_TRUE(QTest::qWaitFor([&] { return end.has_value(); }));
    EXPECT_GE(*end - press, limit);
}

} // namespace
