#pragma once

#include <QPointer>

#include <functional>
#include <memory>

/// Asks whether a page may be left while it holds unsaved work. The open page sets its question, which ends
/// with it; no question means yes.
class LeaveGuard {
public:
    using Answer = std::function<void(bool mayLeave)>;
    /// Must call the answer exactly once; it may take its time, for instance to save.
    using Question = std::function<void(Answer)>;

    void set(QObject *owner, Question question);

    /// While a question is being answered, no second way out starts: the later `answer` is no.
    /// So is that of a question which ends without one.
    void ask(Answer answer);

private:
    QPointer<QObject> m_owner;
    Question m_question;
    /// Outlives the guard with the answer that is still to come.
    std::shared_ptr<bool> m_asked;
};
