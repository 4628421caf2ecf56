#include "core/storage/ask.h"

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
            [this, id, give = std::move(give)] {
                DatabaseJobs::Reply reply = m_replies.take(id);
                if (give && reply.asker)
                    give(reply);
            },
            Qt::QueuedConnection);
    }

    bool idle() const { return m_replies.isEmpty(); }

    DatabaseHelper helper;

private:
    void end() {
        m_thread.waitForDone();
        m_others.waitForDone();
        helper.close();
        m_replies.clear();
    }

    QThreadPool m_thread;
    QThreadPool m_others;
    QHash<int, DatabaseJobs::Reply> m_replies;
    int m_lastId = 0;
};

} // namespace

namespace DatabaseJobs {

void post(Access access, std::function<void(DatabaseHelper &)> work, Reply reply, Outdated outdated) {
    Jobs &jobs = Jobs::instance();
    Q_ASSERT(QThread::currentThread() == qApp->thread());
    const int id = jobs.add(std::move(reply));
    const int generation = jobs.helper.generation();
    jobs.start([access, work = std::move(work), outdated = std::move(outdated), id, generation, &jobs] {
        const bool otherFile = access != Access::File && jobs.helper.generation() != generation;
        if (otherFile || (outdated && *outdated)) {
            jobs.deliver(id, nullptr);
            return;
        }
        jobs.finish(id, [&] { work(jobs.helper); });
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

DatabaseHelper &helper() {
    return Jobs::instance().helper;
}

} // namespace DatabaseJobs
