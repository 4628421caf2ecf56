#include "core/accounts/password_utils.h"

#include <QCryptographicHash>
#include <QMessageAuthenticationCode>
#include <QRandomGenerator>

#include <sodium.h>

PasswordUtils::StoredSecret PasswordUtils::protect(const QString &secret) {
    const QString salt = generateSalt();
    return {hashWithSalt(secret, salt), salt};
}

QString PasswordUtils::generateSalt() {
    quint32 bytes[8];
    QRandomGenerator::system()->fillRange(bytes);
    const QByteArray salt(reinterpret_cast<const char *>(bytes), sizeof bytes);
    return QString::fromLatin1(salt.toBase64(QByteArray::Base64UrlEncoding));
}

QString PasswordUtils::hashWithSalt(const QString &password, const QString &salt) {
    // The key is the salt's text itself, not the bytes that it encodes.
    const QByteArray digest =
        QMessageAuthenticationCode::hash(password.toUtf8(), salt.toUtf8(), QCryptographicHash::Sha256);
    return QString::fromLatin1(digest.toHex());
}

QString PasswordUtils::hash(const QString &password) {
    return QString::fromLatin1(
        QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Sha256).toHex());
}

bool PasswordUtils::verify(const QString &password, const QString &storedHash,
                           const std::optional<QString> &salt) {
    const QByteArray given = (salt ? hashWithSalt(password, *salt) : hash(password)).toUtf8();
    const QByteArray stored = storedHash.toUtf8();
    return given.size() == stored.size() && sodium_memcmp(given.data(), stored.data(), given.size()) == 0;
}
