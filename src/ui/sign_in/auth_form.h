#pragma once

#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/ask.h"
#include "ui/sign_in/auth_layout.h"

class HintBox;
class TextField;

/// Base of the forms around signing in: a message, fields, and a button that shows a progress ring while its
/// job runs. Enter moves to the next field, and in the last one presses the button.
class AuthForm : public QWidget {
public:
    /// `submit` checks what was typed and then calls `change` or `ask`.
    AuthForm(const QString &button, std::function<void()> submit);

    void add(TextField *field);

    /// Focuses `wrong`; without it the first empty field, or else the first password.
    void setError(const QString &text, TextField *wrong = nullptr);
    /// Replaces the text "Something went wrong".
    void setFailureText(const QString &text) { m_failureText = text; }

    /// Like the global functions `change` and `ask`. A refusal is shown with its own text.
    template <class Job, class Answer>
    void change(Job job, Answer answer) {
        run([&](auto given, const FailureHandler &failed) { ::change(this, std::move(job), given, failed); },
            std::move(answer));
    }

    template <class Job, class Answer>
    void ask(Job job, Answer answer) {
        run([&](auto given, const FailureHandler &failed) { ::ask(this, std::move(job), given, failed); },
            std::move(answer));
    }

private:
    template <class Post, class Answer>
    void run(Post post, Answer answer) {
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        setError({});
        post([token, answer = std::move(answer)](
                 auto &&...value) { answer(std::forward<decltype(value)>(value)...); },
             [this, token](const Failure &failure) { showFailure(failure); });
    }

    void showFailure(const Failure &failure);

    QString m_failureText;
    ActionGuard m_guard;
    HintBox *m_message;
    QVBoxLayout *m_fields;
    Button *m_button;
    QPointer<TextField> m_last;
};
