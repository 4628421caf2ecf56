/*
 * Checks how work passes from a window to the database thread and back. ask, change and changeFile
 * queue a job, and its answer or failure comes back to the window's thread once settle() lets
 * events run. The tests hold that thread with a semaphore to fix the order of events, then look at
 * what was answered and what was stored. Loader adds that only the newest question counts, and
 * ActionGuard that one action runs at a time.
 */
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "support/settle.h"
#include "support/unexpected.h"

#include <QSemaphore>
#include <QThread>

namespace {

class AskTest : public testing::Test {
protected:
    AskTest() {
        changeFile(
            &window,
            [](DatabaseHelper &helper) {
                helper.switchToFile("test.db");
                // An earlier test may have left its table in test.db, so it is dropped to start
                // empty.
                helper.database().execute("DROP TABLE IF EXISTS notes; CREATE TABLE notes (text TEXT)");
            },
            [] {}, unexpected);
        settle();
    }

    // Waits for every job asked before it, since it is queued behind them. The -1 remains if no
    // answer comes, so that can't pass for an empty table.
    int rows() {
        int result = -1;
        ask(
            &window, [](Database &db) { return db.value<int>("SELECT count(*) FROM notes").value(); },
            [&](int count) { result = count; }, unexpected);
        settle();
        return result;
    }

    /// Keeps the database thread busy until the test has asked everything.
    void holdThread() {
        // Jobs asked after this one wait until the test releases the gate, so the test can settle
        // their order without relying on timing.
        changeFile(
            &window, [this](DatabaseHelper &) { gate.acquire(); }, [] {}, unexpected);
    }

    QObject window;
    // Starts at zero, so an acquire blocks until the other thread has released it.
    QSemaphore gate;
};

TEST_F(AskTest, AnswersOnTheWindowsThreadAfterTheCommit) {
    bool answered = false;
    change(
        &window,
        [](Database &db) {
            db.run("INSERT INTO notes VALUES (?)", QString("a"));
            return QThread::currentThread();
        },
        [&](QThread *worker) {
            answered = true;
            EXPECT_NE(worker, QThread::currentThread());
            // A second connection sees only what is committed, so finding the row proves that the
            // commit came before the answer.
            Database other(DatabaseJobs::helper().activeDbPath());
            EXPECT_EQ(other.value<int>("SELECT count(*) FROM notes"), 1);
        },
        unexpected);
    // The answer needs the window's event loop, which hasn't run yet, however fast the job was.
    EXPECT_FALSE(answered);
    settle();
    EXPECT_TRUE(answered);
}

TEST_F(AskTest, AFailureTellsItsReasonAndKeepsNothing) {
    QString text;
    bool told = false;
    change(
        &window,
        [](Database &db) {
            db.run("INSERT INTO notes VALUES ('a')");
            throw Refusal("Not today");
        },
        [] { ADD_FAILURE() << "answered"; },
        [&](const Failure &failure) {
            text = failure.text;
            told = failure.as<Refusal>() && !failure.as<DatabaseError>();
        });
    settle();
    EXPECT_EQ(text, "Not today");
    EXPECT_TRUE(told);
    EXPECT_EQ(rows(), 0);
}

TEST_F(AskTest, AClosedPageGetsNoAnswerButItsWorkIsDone) {
    auto page = std::make_unique<QObject>();
    auto token = std::make_shared<int>();
    // Watches the token that the callback holds. Once it has expired, the callback was destroyed
    // along with what it captured, although it was never called.
    const std::weak_ptr<int> held = token;
    change(
        page.get(), [](Database &db) { db.run("INSERT INTO notes VALUES ('a')"); },
        [token] { ADD_FAILURE() << "answered"; }, unexpected);
    token.reset();
    page.reset();
    settle();
    EXPECT_TRUE(held.expired());
    EXPECT_EQ(rows(), 1);
}

TEST_F(AskTest, AJobNeverReachesAnotherFile) {
    QSemaphore opened;
    const auto write = [this] {
        change(
            &window, [](Database &db) { db.run("INSERT INTO notes VALUES ('a')"); },
            [] { ADD_FAILURE() << "answered"; }, unexpected);
    };
    holdThread();
    changeFile(
        &window,
        [&opened](DatabaseHelper &helper) {
            helper.switchToFile("other.db");
            helper.database().execute("CREATE TABLE IF NOT EXISTS notes (text TEXT)");
            opened.release();
        },
        [] {}, unexpected);
    // Asked while test.db is open, but its turn comes only after the switch. It must be dropped
    // and not run against other.db.
    write();
    gate.release();
    // Blocks without running events, so the switch is done on the database thread while its answer
    // still waits to be delivered.
    opened.acquire();
    // The window hasn't heard of the other file yet.
    write();
    settle();
    EXPECT_EQ(rows(), 0);
}

TEST_F(AskTest, AFailedSwitchStaysInTheOldFile) {
    QString text;
    changeFile(
        &window, [](DatabaseHelper &helper) { helper.switchToFile("missing/folder.db"); },
        [] { ADD_FAILURE() << "switched"; }, [&](const Failure &failure) { text = failure.text; });
    settle();
    // The message names the file that couldn't be opened, while the helper and rows() below still
    // work on test.db.
    EXPECT_EQ(text, "folder.db: unable to open database file");
    EXPECT_EQ(DatabaseJobs::helper().activeDbFileName(), "test.db");
    EXPECT_EQ(rows(), 0);
}

TEST_F(AskTest, LoaderShowsOnlyTheNewestAnswer) {
    Loader loader;
    QList<int> shown;
    std::atomic_int run = 0;
    holdThread();
    // The held thread keeps all three questions waiting, so 1 and 2 are outdated before their turn
    // and are skipped without being run.
    for (int question : {1, 2, 3})
        loader.load(
            [question, &run](Database &) {
                ++run;
                return question;
            },
            [&](int answer) { shown.append(answer); });
    EXPECT_EQ(loader.state(), Loader::State::Loading);
    gate.release();
    settle();
    EXPECT_EQ(shown, QList<int>{3});
    EXPECT_EQ(run, 1) << "outdated questions that still wait aren't run";
}

TEST_F(AskTest, AReadThatNobodyWaitsForEndsAndLeavesNoTrace) {
    // The recursion adds the same row again and again and never ends by itself, so only an
    // interruption can stop it. The release tells the test that the read is about to start.
    const auto endless = [this](Database &db) {
        gate.release();
        return *db.value<int>("WITH RECURSIVE n(i) AS (VALUES (1) UNION ALL SELECT i FROM n) "
                              "SELECT count(*) FROM n");
    };
    auto loader = std::make_unique<Loader>();
    loader->load(endless, [](int) { ADD_FAILURE() << "answered"; });
    gate.acquire();
    // A newer question has to end the running one, or settle() would never return.
    loader->load([](Database &) {}, [] {});
    settle();
    EXPECT_EQ(loader->state(), Loader::State::Idle);

    loader->load(endless, [](int) { ADD_FAILURE() << "answered"; });
    gate.acquire();
    change(
        &window,
        [](Database &db) {
            db.run("WITH RECURSIVE n(i) AS (VALUES (1) UNION ALL SELECT i + 1 FROM n WHERE i < 5000) "
                   "INSERT INTO notes SELECT i FROM n");
        },
        [] {}, unexpected);
    // Destroying the loader ends its read while the write is already queued behind it. All 5,000
    // rows must arrive, so the interruption may hit the read alone.
    loader.reset();
    EXPECT_EQ(rows(), 5000);
}

TEST_F(AskTest, LoaderCanAskAgainAfterAFailure) {
    Loader loader;
    int answer = 0;
    // Atomic because the test changes it while the question reads it on the database thread.
    std::atomic_bool broken = true;
    loader.load(
        [&broken](Database &) {
            if (broken)
                throw Refusal("locked");
            return 7;
        },
        [&](int value) { answer = value; });
    settle();
    EXPECT_EQ(loader.state(), Loader::State::Failed);
    EXPECT_EQ(loader.failureText(), "locked");
    broken = false;
    // Puts the same question again without it being passed in anew.
    loader.retry();
    settle();
    EXPECT_EQ(loader.state(), Loader::State::Idle);
    EXPECT_EQ(answer, 7);
}

TEST(ActionGuard, LetsASecondActionStartWhenTheFirstHasEnded) {
    ActionGuard guard;
    QList<bool> states;
    QObject::connect(&guard, &ActionGuard::activeChanged, [&](bool active) { states.append(active); });
    ActionGuard::Token token = guard.start();
    // Copies of a token share one hold on the guard, so the action ends only when the last of them
    // is gone, for example the one inside a callback.
    ActionGuard::Token callback = token;
    ASSERT_TRUE(token);
    EXPECT_FALSE(guard.start());
    token.reset();
    EXPECT_FALSE(guard.start()) << "a callback still holds it";
    callback.reset();
    EXPECT_EQ(states, QList<bool>({true, false}));
    EXPECT_TRUE(guard.start());
}

} // namespace
