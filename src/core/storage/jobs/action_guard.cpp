/*
 * Signals an action's start and, through the token's deleter, its end, unless the guard is gone by
 * then.
 */
#include "core/storage/jobs/action_guard.h"

ActionGuard::Token ActionGuard::start() {
    if (isActive())
        return nullptr;
    const QPointer<ActionGuard> guard(this);
    const Token token(this, [guard](void *) {
        if (guard)
            Q_EMIT guard->activeChanged(false);
    });
    m_token = token;
    Q_EMIT activeChanged(true);
    return token;
}
