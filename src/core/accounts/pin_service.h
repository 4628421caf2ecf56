#pragma once

#include "core/records/user.h"

enum class PinCheck { ok, wrong, locked };

/// The short number with which a user can sign in quickly. After five wrong ones in a row only the password
/// helps, after which the screen resets the failures.
namespace PinService {

bool isValidPin(const QString &pin);
/// One digit repeated, or digits in a row.
bool isTooSimple(const QString &pin);

bool hasPin(Database &db, const QString &userId);
/// Refuses what is not 4 to 6 digits.
void setPin(Database &db, const QString &userId, const QString &pin);
void clearPin(Database &db, const QString &userId);

/// Counts the try, so it belongs into a `change`.
PinCheck verify(Database &db, const QString &userId, const QString &pin);
int attemptsLeft(Database &db, const QString &userId);
bool isLocked(Database &db, const QString &userId);
void resetFailures(Database &db, const QString &userId);

QList<User> usersWithPin(Database &db);

} // namespace PinService
