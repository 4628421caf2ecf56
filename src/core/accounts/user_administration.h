#pragma once

#include "core/records/user.h"

/// Who may change which account. Every change is judged by the accounts as they are stored at that moment, so
/// a company always keeps an administrator. `actorId` is who is signed in; a no is a `Refusal`.
namespace UserAdministration {

struct Wish {
    enum class Kind { add, edit, changePassword, remove };

    Kind kind;
    /// Empty for a new user.
    QString userId = {};
    QString username = {};
    bool admin = false;
};

/// Why not, or nothing.
QString reasonAgainst(const QList<User> &stored, const QString &actorId, const Wish &wish);

void requireAdmin(Database &db, const QString &actorId);

/// Without an id it is a new user, whose password stands in the place of the hash. Of others only name and
/// role are written.
void saveUser(Database &db, const QString &actorId, User user);

/// `current` is the user's password, or that of the administrator who acts.
void changePassword(Database &db, const QString &actorId, const QString &userId, const QString &current,
                    const QString &password);

/// Who is gone already counts as deleted.
void deleteUsers(Database &db, const QString &actorId, const QStringList &ids);

} // namespace UserAdministration
