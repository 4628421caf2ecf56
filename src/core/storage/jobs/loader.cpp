#include "core/storage/jobs/loader.h"

Loader::~Loader() {
    if (m_outdated)
        *m_outdated = true;
}

void Loader::retry() {
    // The question may be replaced by an answer that asks the next one.
    if (const auto question = m_question)
        question();
}

DatabaseJobs::Outdated Loader::begin() {
    if (m_outdated)
        *m_outdated = true;
    m_outdated = std::make_shared<std::atomic_bool>(false);
    setState(State::Loading);
    return m_outdated;
}

void Loader::setState(State state) {
    m_state = state;
    Q_EMIT stateChanged(state);
}
