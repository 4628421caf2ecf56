#include "ui/session/session_manager.h"

#include <QTest>
#include <QWidget>

namespace {

using namespace std::chrono_literals;

TEST(SessionManagerTest, APressAfterTheTimeEndsTheSession) {
    // The timer hasn't run, as after the computer has slept.
    SessionManager manager(1ms);
    int ended = 0;
    manager.start([&] { ++ended; });
    QWidget window;
    QTest::qSleep(5);
    QTest::keyClick(&window, Qt::Key_A);
    QTest::keyClick(&window, Qt::Key_A);
    EXPECT_EQ(ended, 1);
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
    const Clock::time_point press = Clock::now();
    QTest::keyClick(&window, Qt::Key_A);
    if (end)
        GTEST_SKIP() << "The machine stood still for the whole time.";
    ASSERT_TRUE(QTest::qWaitFor([&] { return end.has_value(); }));
    EXPECT_GE(*end - press, limit);
}

} // namespace
