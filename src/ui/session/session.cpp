#include "ui/session/session.h"

#include "core/accounts/user_service.h"
#include "core/storage/jobs/ask.h"
#include "ui/widgets/pages/page_stack.h"

Session &Session::instance() {
    static Session session;
    return session;
}

void Session::setUser(const User &user) {
    if (m_user == user)
        return;
    m_user = user;
    Q_EMIT userChanged(user);
}

void Session::refreshUser() {
    ask(
        this, [id = m_user.id](Database &db) { return UserService::getUserById(db, id); },
        [this, id = m_user.id](const std::optional<User> &user) {
            if (id.isEmpty() || id != m_user.id)
                return;
            if (user)
                setUser(*user);
            else
                signOut();
        },
        [](const Failure &failure) { qWarning("The user could not be read: %s", qPrintable(failure.text)); });
}

void Session::navigateAfterAuth(QWidget *page, const User &user) {
    if (PageStack::of(page).shows(page))
        Q_EMIT signedIn(page, user);
}
