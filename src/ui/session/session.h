#pragma once

#include "core/records/user.h"

#include <QObject>
#include <QPointer>
#include <QWidget>

/// Who is signed in, and the ways in and out that several pages offer. The window says where they lead.
class Session : public QObject {
    Q_OBJECT

public:
    static Session &instance();

    const User &user() const { return m_user; }
    void setUser(const User &user);
    /// Whoever stores a change to the signed-in user has it read again. One who is gone is signed out.
    void refreshUser();

    /// After a sign-in, the first account and a new password; nothing happens when `page` is no longer shown.
    void navigateAfterAuth(QWidget *page, const User &user);
    void signOut() { Q_EMIT signedOut(); }
    /// The session doesn't end by itself any more.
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
