#pragma once

#include "core/records/user.h"

/// The accounts of the company. Who may change or delete whom is for `UserAdministration` to say.
namespace UserService {

/// None when the name is unknown or the password is wrong; which of them it is, nobody learns. Names count
/// letter by letter.
std::optional<User> getUser(Database &db, const QString &username, const QString &password);
std::optional<User> getUserById(Database &db, const QString &id);
std::optional<User> getUserByUsername(Database &db, const QString &username);
/// As the account is stored now; false for one that is gone.
bool isAdmin(Database &db, const QString &id);
QList<User> getAllUsers(Database &db);

/// The user comes with the new password itself in the place of its hash.
void insertUser(Database &db, const User &user);
/// Writes name and type only.
void updateUser(Database &db, const User &user);
void updatePassword(Database &db, const QString &id, const QString &password);
/// Answers whether the user is gone by this call.
bool deleteUserSafely(Database &db, const QString &id);

/// The account that a new company begins with, as long as it has no password. Nobody can sign in with it.
std::optional<User> getUnclaimedAccount(Database &db);
/// Makes that account the first administrator's. False when somebody has claimed it before.
bool claimAccount(Database &db, const QString &username, const QString &password);

} // namespace UserService
