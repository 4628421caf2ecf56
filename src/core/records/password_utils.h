#pragma once

#include <QString>

#include <optional>

/// How every secret of the program is kept: passwords, PINs and recovery codes, each with its own salt.
namespace PasswordUtils {

QString generateSalt();
QString hashWithSalt(const QString &password, const QString &salt);
/// The form without a salt, which old accounts still have.
QString hash(const QString &password);
bool verify(const QString &password, const QString &storedHash, const std::optional<QString> &salt);

} // namespace PasswordUtils
