#pragma once

#include <QString>

/// The codes with which the maker's support lets somebody set a new password: a signature over this
/// installation and a day. They are checked without a connection.
namespace ResetCodeVerifier {

/// Whole days since 1970 in UTC, wherever the computer stands.
qint64 utcDayBucket();

/// Belongs to the build; empty unless it was configured, and then no code is right.
QByteArray publicKey();

/// Right on the day it was made for and on the two days after it.
bool verifyResetCode(const QString &installationId, const QString &code, const QByteArray &key = publicKey(),
                     qint64 day = utcDayBucket());

} // namespace ResetCodeVerifier
