#include "core/accounts/reset_code_verifier.h"

#include <QDateTime>

#include <sodium.h>

namespace {

constexpr int daysOfValidity = 3;

/// Empty for what is no signature. Both Base64 alphabets are in use; the padding must be there.
QByteArray signatureOf(const QString &code) {
    const QByteArray text = code.trimmed().toUtf8().replace('-', '+').replace('_', '/');
    QByteArray signature(crypto_sign_BYTES, '\0');
    size_t size = 0;
    const int result = sodium_base642bin(reinterpret_cast<unsigned char *>(signature.data()),
                                         size_t(signature.size()), text.constData(), size_t(text.size()),
                                         nullptr, &size, nullptr, sodium_base64_VARIANT_ORIGINAL);
    return result == 0 && size == crypto_sign_BYTES ? signature : QByteArray();
}

bool isSigned(const QByteArray &message, const QByteArray &signature, const QByteArray &key) {
    const auto bytes = [](const QByteArray &data) {
        return reinterpret_cast<const unsigned char *>(data.constData());
    };
    return crypto_sign_verify_detached(bytes(signature), bytes(message),
                                       static_cast<unsigned long long>(message.size()), bytes(key)) == 0;
}

} // namespace

namespace ResetCodeVerifier {

qint64 utcDayBucket() {
    return QDateTime::currentMSecsSinceEpoch() / 86'400'000;
}

QByteArray publicKey() {
    return QByteArray::fromHex(QUORVANITE_SUPPORT_KEY);
}

bool verifyResetCode(const QString &installationId, const QString &code, const QByteArray &key, qint64 day) {
    const QByteArray signature = signatureOf(code);
    if (signature.isEmpty() || key.size() != crypto_sign_PUBLICKEYBYTES)
        return false;
    for (qint64 signedDay = day; signedDay > day - daysOfValidity; --signedDay)
        if (isSigned((installationId + ':' + QString::number(signedDay)).toUtf8(), signature, key))
            return true;
    return false;
}

} // namespace ResetCodeVerifier
