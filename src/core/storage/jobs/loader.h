#pragma once

#include "core/storage/jobs/ask.h"

/// Asks for what one list or tab shows. The newest question wins: answers to older ones are dropped, and one
/// that still waits isn't run at all. A failure can be asked again.
class Loader : public QObject {
    Q_OBJECT

public:
    enum class State { Idle, Loading, Failed };
    using QObject::QObject;
    ~Loader() override;

    /// `job` reads, as in `ask`.
    template <class Job, class Answer>
    void load(Job job, Answer answer) {
        m_question = [this, job = std::move(job), answer = std::move(answer)] {
            const DatabaseJobs::Outdated outdated = begin();
            DatabaseJobs::postJob<DatabaseJobs::Access::Read>(
                this, job,
                [this, outdated, answer](auto &&...value) {
                    if (*outdated)
                        return;
                    setState(State::Idle);
                    answer(std::forward<decltype(value)>(value)...);
                },
                [this, outdated](const Failure &failure) {
                    if (*outdated)
                        return;
                    m_failureText = failure.text;
                    setState(State::Failed);
                },
                outdated);
        };
        m_question();
    }

    /// Asks the last question again.
    void retry();

    State state() const { return m_state; }

    const QString &failureText() const { return m_failureText; }

Q_SIGNALS:
    void stateChanged(Loader::State state);

private:
    DatabaseJobs::Outdated begin();
    void setState(State state);

    std::function<void()> m_question;
    DatabaseJobs::Outdated m_outdated;
    State m_state = State::Idle;
    QString m_failureText;
};
