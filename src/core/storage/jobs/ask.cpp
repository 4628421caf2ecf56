#include "core/storage/jobs/ask.h"

#include "core/storage/jobs/in_turn.h"
#include "core/storage/jobs/write_condition.h"

#include <QCoreApplication>
#include <QHash>
#include <QThread>
#include <QThreadPool>

namespace {

/// The jobs in order, and the replies that wait for them. The replies never leave the window's thread.
class Jobs {
public:
    Jobs() {
        m_thread.setMaxThreadCount(1);
        m_thread.setExpiryTimeout(-1);
        m_device.setMaxThreadCount(1);
        m_device.setExpiryTimeout(-1);
        // Jobs that were asked for are still finished when the program ends.
        qAddPostRoutine([] { instance().end(); });
    }

    static Jobs &instance() {
        static Jobs jobs;
        return jobs;
    }

    int add(DatabaseJobs::Reply reply) {
        const int id = ++m_lastId;
        m_replies.insert(id, std::move(reply));
        return id;
    }

    void start(std::function<void()> work) { m_thread.start(std::move(work)); }

    void startAside(std::function<void()> work) { m_others.start(std::move(work)); }

    void startInTurn(std::function<void()> work) {
        m_device.start([this, work = std::move(work)] {
            m_deviceThread = QThread::currentThread();
            work();
        });
    }

    /// Runs the work on the calling thread; its reply is told how it went.
    void finish(int id, const std::function<void()> &work) {
        try {
            work();
            deliver(id, [](DatabaseJobs::Reply &reply) { reply.answer(); });
        } catch (...) {
            const Failure failure(std::current_exception());
            deliver(id, [failure](DatabaseJobs::Reply &reply) {
                if (reply.failed)
                    reply.failed(failure);
            });
        }
    }

    /// Called on a job's thread; what it brings is handed over by the window's event loop.
    void deliver(int id, std::function<void(DatabaseJobs::Reply &)> give) {
        QMetaObject::invokeMethod(
            qApp,
            [this, id, give = std::move(give), generation = helper.generation()] {
                DatabaseJobs::Reply reply = m_replies.take(id);
                if (reply.access == DatabaseJobs::Access::File)
                    knownGeneration = generation;
                if (give && reply.asker)
                    give(reply);
            },
            Qt::QueuedConnection);
    }

    bool idle() const { return m_replies.isEmpty(); }

    DatabaseHelper helper;
    /// Of the window's thread: each job takes its copy along.
    std::function<void(Database &)> writeCondition;
    /// Of the window's thread, too.
    int knownGeneration = 0;

private:
    void end() {
        m_thread.waitForDone();
        m_others.waitForDone();
        helper.close();
        endWorkInTurn();
        m_replies.clear();
    }

    /// A device that is stuck doesn't keep the program alive behind its closed window.
    void endWorkInTurn() {
        constexpr int lastWaitMilliseconds = 5000;
        if (m_device.waitForDone(lastWaitMilliseconds))
            return;
        qWarning("A device doesn't answer; what waits for it is given up.");
        m_device.clear();
        if (QThread *thread = m_deviceThread)
            thread->requestInterruption();
        m_device.waitForDone();
    }

    QThreadPool m_thread;
    QThreadPool m_others;
    QThreadPool m_device;
    std::atomic<QThread *> m_deviceThread = nullptr;
    QHash<int, DatabaseJobs::Reply> m_replies;
    int m_lastId = 0;
};

/// While it lives, a running statement fails as soon as its job is outdated.
class Interruption {
public:
    Interruption(Database &db, std::atomic_bool &outdated) : m_db(db) {
        constexpr int stepsBetweenLooks = 1000;
        sqlite3_progress_handler(
            m_db.handle(), stepsBetweenLooks,
            [](void *flag) { return int(static_cast<std::atomic_bool *>(flag)->load()); }, &outdated);
    }

    ~Interruption() { sqlite3_progress_handler(m_db.handle(), 0, nullptr, nullptr); }

    Q_DISABLE_COPY_MOVE(Interruption)

private:
    Database &m_db;
};

/// The transaction begins and ends out here, where nothing interrupts it.
void readUntilOutdated(DatabaseHelper &helper, const std::function<void(DatabaseHelper &)> &work,
                       std::atomic_bool &outdated) {
    helper.database().reading([&] {
        const Interruption interruption(helper.database(), outdated);
        work(helper);
    });
}

} // namespace

namespace DatabaseJobs {

void post(Access access, std::function<void(DatabaseHelper &)> work, Reply reply, Outdated outdated) {
    Jobs &jobs = Jobs::instance();
    Q_ASSERT(QThread::currentThread() == qApp->thread());
    reply.access = access;
    const int id = jobs.add(std::move(reply));
    const int generation = jobs.knownGeneration;
    if (access == Access::Write && jobs.writeCondition)
        work = [condition = jobs.writeCondition, write = std::move(work)](DatabaseHelper &helper) {
            helper.database().transaction([&] {
                condition(helper.database());
                write(helper);
            });
        };
    jobs.start([access, work = std::move(work), outdated = std::move(outdated), id, generation, &jobs] {
        const bool otherFile = access != Access::File && jobs.helper.generation() != generation;
        if (otherFile || (outdated && *outdated)) {
            jobs.deliver(id, nullptr);
            return;
        }
        jobs.finish(id, [&] {
            if (access == Access::Read && outdated)
                readUntilOutdated(jobs.helper, work, *outdated);
            else
                work(jobs.helper);
        });
    });
}

void postAside(std::function<void()> work, Reply reply) {
    Jobs &jobs = Jobs::instance();
    const int id = jobs.add(std::move(reply));
    jobs.startAside([work = std::move(work), id, &jobs] { jobs.finish(id, work); });
}

bool idle() {
    return Jobs::instance().idle();
}

int knownGeneration() {
    return Jobs::instance().knownGeneration;
}

DatabaseHelper &helper() {
    return Jobs::instance().helper;
}

} // namespace DatabaseJobs

void setWriteCondition(std::function<void(Database &)> condition) {
    Jobs::instance().writeCondition = std::move(condition);
}

void inTurn(QObject *asker, std::function<void()> work, FailureHandler failed) {
    Jobs &jobs = Jobs::instance();
    const int id = jobs.add({asker, [] {}, std::move(failed)});
    jobs.startInTurn([work = std::move(work), id, &jobs] { jobs.finish(id, work); });
}
