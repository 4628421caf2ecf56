#pragma once

#include "core/records/user.h"

#include <QObject>
#include <QPointer>
#include <QWidget>

/// The signed-in user, and the signals by which pages sign in and out. `SessionFlow` decides what opens then.
class Session : public QObject {
    Q_OBJECT

public:
    static Session &instance();

    const User &user() const { return m_user; }
    void setUser(const User &user);
    /// Reads the signed-in user again, after a change to them was stored. Signs out if they are gone.
    void refreshUser();

    /// After a sign-in, the first account or a new password. Does nothing if `page` was left meanwhile.
    void navigateAfterAuth(QWidget *page, const User &user);
    void signOut() { Q_EMIT signedOut(); }
    /// Switches off the idle time-out.
    void stopWatch() { Q_EMIT watchStopped(); }
    /// Another company's file has been opened: its sign-in page follows.
    void returnToLoginAfterCompanyChange() { Q_EMIT companyChanged(); }

Q_SIGNALS:
    void userChanged(const User &user);
    void signedIn(QWidget *page, const User &user);
    void signedOut();
    void watchStopped();
    void companyChanged();

private:
    using QObject::QObject;

    User m_user;
};
