#pragma once

#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/overlays/app_error.h"

/// How the actions of a page run: one at a time, each as one job that writes everything or nothing. The page
/// loads again after a write; a failure becomes the red message.
struct PageWork {
    QWidget *page;
    ActionGuard *guard;
    std::function<void()> reload;

    /// Makes the error message from the reason of a failure.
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
                [token, work = *this](const Failure &failure) {
                    complain(work.page, failure, nullptr);
                    // The row that it was asked for is out of date.
                    if (failure.as<Refusal>())
                        work.reload();
                });
    }

    /// The answer comes as long as the page exists, whatever became of a dialog above it. A failure is told
    /// also after that.
    template <class Job, class Answer>
    void write(Job job, Answer answer, Describe describe = nullptr) const {
        if (const ActionGuard::Token token = guard->start())
            change(
                page->window(), std::move(job),
                [token, here = QPointer(page), reload = reload, answer = std::move(answer)](auto &&...value) {
                    if (!here)
                        return;
                    reload();
                    answer(std::forward<decltype(value)>(value)...);
                },
                [token, describe, window = page->window()](const Failure &failure) {
                    complain(window, failure, describe);
                });
    }

    /// For a write that only has a success message to show.
    template <class Job>
    void writeAndSay(Job job, const QString &done, Describe describe = nullptr) const {
        outlasting().write(
            std::move(job), [window = page->window(), done] { AppError::showSuccess(window, done); },
            describe);
    }

    /// The same for the window in place of the page, so that the result is shown even if the page has been
    /// closed. The callbacks must not use the page.
    PageWork outlasting() const;

private:
    static void complain(QWidget *context, const Failure &failure, Describe describe);
};
