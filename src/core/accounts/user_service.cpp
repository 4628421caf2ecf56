/*
 * Runs the statements on the users table, each function on its own and with no state kept between
 * calls. Every path that stores a password sends it through `PasswordUtils::protect` and writes
 * hash and salt together, since `getUser` verifies against both. Nothing here asks who is acting,
 * so callers must have settled that before they write.
 */
#include "core/accounts/user_service.h"

#include "core/accounts/password_utils.h"

namespace UserService {

std::optional<User> getUser(Database &db, const QString &username, const QString &password) {
    std::optional<User> user = getUserByUsername(db, username);
    if (user && PasswordUtils::verify(password, user->password, user->salt))
        return user;
    return std::nullopt;
}

std::optional<User> getUserById(Database &db, const QString &id) {
    return readRecord<User>(db.query("SELECT * FROM users WHERE id = ?", id));
}

std::optional<User> getUserByUsername(Database &db, const QString &username) {
    return readRecord<User>(db.query("SELECT * FROM users WHERE username = ?", username));
}

bool isAdmin(Database &db, const QString &id) {
    return getUserById(db, id).value_or(User()).isAdmin();
}

QList<User> getAllUsers(Database &db) {
    return readRecords<User>(db.query("SELECT * FROM users ORDER BY rowid"));
}

void insertUser(Database &db, const User &user) {
    const auto [hash, salt] = PasswordUtils::protect(user.password);
    User stored = user;
    stored.password = hash;
    stored.salt = salt;
    insertRecord(db, stored);
}

// Password and salt in `user` are ignored, so a plain password held there can't end up in the
// table.
void updateUser(Database &db, const User &user) {
    db.run("UPDATE users SET username = ?, user_type = ? WHERE id = ?", user.username, user.userType,
           user.id);
}

void updatePassword(Database &db, const QString &id, const QString &password) {
    const auto [hash, salt] = PasswordUtils::protect(password);
    db.run("UPDATE users SET password = ?, salt = ?, password_changed = 1 WHERE id = ?", hash, salt, id);
}

bool deleteUserSafely(Database &db, const QString &id) {
    return db.run("DELETE FROM users WHERE id = ?", id) > 0;
}

std::optional<User> getUnclaimedAccount(Database &db) {
    return readRecord<User>(db.query("SELECT * FROM users WHERE id = 'user-001' AND password = ''"));
}

// The condition is part of the UPDATE itself, not a check before it: of two claims, the second
// finds a password already stored, changes no row and gets false.
bool claimAccount(Database &db, const QString &username, const QString &password) {
    const auto [hash, salt] = PasswordUtils::protect(password);
    return db.run("UPDATE users SET username = ?, user_type = 'admin', password = ?, salt = ?, "
                  "password_changed = 1 WHERE id = 'user-001' AND password = ''",
                  username, hash, salt) > 0;
}

} // namespace UserService
