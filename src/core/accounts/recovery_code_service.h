#pragma once

#include "core/records/user.h"

/// The code with which a user who forgot the password gets a new one. It is shown once; a new code replaces
/// it.
namespace RecoveryCodeService {

/// "XXXX-XXXX-XXXX-XXXX"
QString generate();
/// The same for every way in which a code may be typed.
QString normalize(const QString &code);

QString createFor(Database &db, const QString &userId);
bool hasCode(Database &db, const QString &userId);
void clear(Database &db, const QString &userId);
/// The user whose code it is; the name counts without its case and blanks around it.
std::optional<User> verify(Database &db, const QString &username, const QString &code);

} // namespace RecoveryCodeService
