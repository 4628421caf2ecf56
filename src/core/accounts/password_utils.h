#pragma once

#include <QString>

#include <optional>

/// How every secret of the program is kept: passwords, PINs and recovery codes, each with its own salt.
namespace PasswordUtils {

struct StoredSecret {
    QString hash;
    QString salt;
};

/// What is kept of a secret, with a salt of its own.
StoredSecret protect(const QString &secret);

QString generateSalt();
QString hashWithSalt(const QString &password, const QString &salt);
/// The form without a salt, which old accounts still have.
QString hash(const QString &password);
/// Takes the same time whatever is wrong.
bool verify(const QString &password, const QString &storedHash, const std::optional<QString> &salt);

} // namespace PasswordUtils
