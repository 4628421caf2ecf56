#include "ui/widgets/pages/leave_guard.h"

void LeaveGuard::set(QObject *owner, Question question) {
    m_owner = owner;
    m_question = std::move(question);
    m_asked = std::make_shared<bool>(false);
}

void LeaveGuard::clear(QObject *owner) {
    if (m_owner == owner)
        set(nullptr, nullptr);
}

void LeaveGuard::ask(Answer answer) {
    if (!m_owner || !m_question)
        return answer(true);
    if (*m_asked)
        return;
    *m_asked = true;
    m_question([asked = m_asked, answer = std::move(answer)](bool mayLeave) {
        *asked = false;
        answer(mayLeave);
    });
}
