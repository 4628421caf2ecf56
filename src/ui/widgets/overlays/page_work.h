#pragma once

#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/overlays/app_error.h"

/// How the actions of a page run: one at a time, each as one job that writes everything or nothing. The page
/// loads again after a write; a failure becomes the red message.
struct PageWork {
    QWidget *page;
    ActionGuard *guard;
    std::function<void()> reload;

    /// The red message for the reason of a failure.
    using Describe = QString (*)(const QString &reason);

    template <class Job, class Answer>
    void read(Job job, Answer answer) const {
        readFor(page, std::move(job), std::move(answer));
    }

    /// For a dialog that may be closed before the answer comes.
    template <class Job, class Answer>
    void readFor(QWidget *asker, Job job, Answer answer) const {
        if (const ActionGuard::Token token = guard->start())
            ask(
                asker, std::move(job),
                [token, answer = std::move(answer)](auto &&...value) {
                    answer(std::forward<decltype(value)>(value)...);
                },
                complain(token, nullptr));
    }

    /// The answer comes as long as the page exists, whatever became of a dialog above it.
    template <class Job, class Answer>
    void write(Job job, Answer answer, Describe describe = nullptr) const {
        if (const ActionGuard::Token token = guard->start())
            change(
                page, std::move(job),
                [token, reload = reload, answer = std::move(answer)](auto &&...value) {
                    reload();
                    answer(std::forward<decltype(value)>(value)...);
                },
                complain(token, describe));
    }

private:
    FailureHandler complain(const ActionGuard::Token &token, Describe describe) const {
        return [token, describe, page = page](const Failure &failure) {
            AppError::show(page, describe ? describe(failure.text) : failure.text);
        };
    }
};
