#pragma once

#include <QPointer>

#include <functional>
#include <memory>

/// Asks whether a page may be left while it holds unsaved work. The open page sets the question, which is
/// dropped when `owner` is deleted. Without a question the answer is yes.
class LeaveGuard {
public:
    using Answer = std::function<void(bool mayLeave)>;
    /// Must call the answer exactly once; it may take its time, for instance to save.
    using Question = std::function<void(Answer)>;

    void set(QObject *owner, Question question);

    /// The answer is no while an earlier question is still open, and when the question is dropped without an
    /// answer.
    void ask(Answer answer);

private:
    QPointer<QObject> m_owner;
    Question m_question;
    /// True while a question is open. Shared with its callback, which may outlive the guard.
    std::shared_ptr<bool> m_asked;
};
