#pragma once

#include "core/storage/failure.h"
#include "core/storage/jobs/database_helper.h"

#include <QPointer>

#include <atomic>
#include <functional>
#include <memory>

/// How the window talks to the database without ever waiting for it. A job runs on the database's own thread
/// and captures values only; its answer arrives on the window's thread, and only while the asker still
/// exists. A job whose file was replaced before its turn isn't run and has no answer.

using FailureHandler = std::function<void(const Failure &)>;

namespace DatabaseJobs {

enum class Access { Read, Write, File };

/// Lets an asker take a waiting job back.
using Outdated = std::shared_ptr<std::atomic_bool>;

/// What happens on the window's thread. Its functions are made and destroyed there, also when they never run.
struct Reply {
    QPointer<QObject> asker;
    std::function<void()> answer;
    FailureHandler failed;
    Access access = Access::Read;
};

void post(Access access, std::function<void(DatabaseHelper &)> work, Reply reply, Outdated outdated = {});

/// For work that needs no database and may run beside other work.
void postAside(std::function<void()> work, Reply reply);

/// True when no job waits or runs and every answer has arrived.
bool idle();

/// The `DatabaseHelper::generation` that the window was last told of.
int knownGeneration();

/// The helper that all jobs use, on their thread.
DatabaseHelper &helper();

/// Carries a job's result from the database thread to the window's.
template <class Value>
struct Result {
    std::optional<Value> value;

    template <class Job, class... Argument>
    void fill(Job &job, Argument &...argument) {
        value.emplace(job(argument...));
    }

    template <class Answer>
    void give(Answer &answer) {
        answer(std::move(*value));
    }
};

template <>
struct Result<void> {
    template <class Job, class... Argument>
    void fill(Job &job, Argument &...argument) {
        job(argument...);
    }

    template <class Answer>
    void give(Answer &answer) {
        answer();
    }
};

template <Access access, class Job, class Answer>
void postJob(QObject *asker, Job job, Answer answer, FailureHandler failed, Outdated outdated = {}) {
    using Argument = std::conditional_t<access == Access::File, DatabaseHelper, Database>;
    auto result = std::make_shared<Result<std::invoke_result_t<Job, Argument &>>>();
    auto work = [job = std::move(job), result](DatabaseHelper &helper) mutable {
        if constexpr (access == Access::File)
            result->fill(job, helper);
        else if constexpr (access == Access::Write)
            helper.database().transaction([&] { result->fill(job, helper.database()); });
        else
            helper.database().reading([&] { result->fill(job, helper.database()); });
    };
    auto give = [answer = std::move(answer), result]() mutable { result->give(answer); };
    post(access, std::move(work), {asker, std::move(give), std::move(failed)}, std::move(outdated));
}

} // namespace DatabaseJobs

/// Reads: `job` gets the open `Database &` with one unchanging view of it.
template <class Job, class Answer>
void ask(QObject *asker, Job job, Answer answer, FailureHandler failed) {
    DatabaseJobs::postJob<DatabaseJobs::Access::Read>(asker, std::move(job), std::move(answer),
                                                      std::move(failed));
}

/// Writes: the whole job is one transaction, and the answer comes after its commit.
template <class Job, class Answer>
void change(QObject *asker, Job job, Answer answer, FailureHandler failed) {
    DatabaseJobs::postJob<DatabaseJobs::Access::Write>(asker, std::move(job), std::move(answer),
                                                       std::move(failed));
}

/// Works on the file itself, such as switching the company: `job` gets the `DatabaseHelper &`, between two
/// other jobs and outside any transaction. It is run whatever file is open.
template <class Job, class Answer>
void changeFile(QObject *asker, Job job, Answer answer, FailureHandler failed) {
    DatabaseJobs::postJob<DatabaseJobs::Access::File>(asker, std::move(job), std::move(answer),
                                                      std::move(failed));
}

/// Does without the database and beside other work, such as drawing a document.
template <class Job, class Answer>
void inBackground(QObject *asker, Job job, Answer answer, FailureHandler failed) {
    auto result = std::make_shared<DatabaseJobs::Result<std::invoke_result_t<Job>>>();
    auto work = [job = std::move(job), result]() mutable { result->fill(job); };
    auto give = [answer = std::move(answer), result]() mutable { result->give(answer); };
    DatabaseJobs::postAside(std::move(work), {asker, std::move(give), std::move(failed)});
}
