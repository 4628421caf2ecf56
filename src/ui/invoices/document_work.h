#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"
#include "core/storage/action_guard.h"
#include "ui/widgets/overlays/app_error.h"

/// How the actions of a list of documents run: one at a time, each as one job that writes everything or
/// nothing. A failure becomes the red message.
struct DocumentWork {
    QWidget *page;
    User user;
    ActionGuard *guard;
    /// Has the list loaded again.
    std::function<void()> reload;

    /// The red message for the reason of a failure.
    using Describe = QString (*)(const QString &reason);

    template <class Job, class Answer>
    void read(Job job, Answer answer) const {
        if (const ActionGuard::Token token = guard->start())
            ask(
                page, std::move(job),
                [token, answer = std::move(answer)](auto &&...value) {
                    answer(std::forward<decltype(value)>(value)...);
                },
                complain(token));
    }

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

    /// Says why the action was refused; false when it wasn't.
    bool refused(DocumentRefusal refusal, DocumentAction action, const Invoice &document) const;

private:
    FailureHandler complain(const ActionGuard::Token &token, Describe describe = nullptr) const;
};

QString refusalText(DocumentRefusal refusal, DocumentAction action, const Invoice &document);
