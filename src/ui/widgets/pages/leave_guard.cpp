/*
 * Puts a page's leave question and passes one answer back, even if the question drops its
 * callback. A shared flag marks the question as open from ask until Asking gives the answer.
 */
#include "ui/widgets/pages/leave_guard.h"

namespace {

/// Passes on exactly one answer: no, if it is destroyed without any.
struct Asking {
    std::shared_ptr<bool> asked;
    LeaveGuard::Answer answer;

    ~Asking() { give(false); }

    void give(bool mayLeave) {
        if (!answer)
            return;
        *asked = false;
        // Emptied before the call, so a second answer or the destructor finds nothing to pass on.
        std::exchange(answer, nullptr)(mayLeave);
    }
};

} // namespace

void LeaveGuard::set(QObject *owner, Question question) {
    m_owner = owner;
    m_question = std::move(question);
    // A new flag, so a late answer to the previous question can't close the next one.
    m_asked = std::make_shared<bool>(false);
}

void LeaveGuard::ask(Answer answer) {
    if (!m_owner || !m_question)
        return answer(true);
    if (*m_asked)
        return answer(false);
    *m_asked = true;
    const auto asking = std::make_shared<Asking>();
    asking->asked = m_asked;
    asking->answer = std::move(answer);
    m_question([asking](bool mayLeave) { asking->give(mayLeave); });
}
