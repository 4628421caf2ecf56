/*
 * Signs reset codes with a key pair made anew for each test and asks the verifier about them on a
 * fixed day. A code is the Base64 text of a signature over "installation:day" and doesn't carry
 * the day itself, so the verifier has to rebuild that text for the days it accepts.
 */
#include "core/accounts/reset_code_verifier.h"

#include <sodium.h>

namespace {

constexpr qint64 today = 20'783;
const QString installation = "1b4e28ba-2fa1-41d2-883f-0016d3cca427";

class ResetCodeVerifierTest : public testing::Test {
protected:
    // The key buffers are members with initialisers, so they have their full size before this body
    // writes into them.
    ResetCodeVerifierTest() { crypto_sign_keypair(bytes(publicKey), bytes(secretKey)); }

    static unsigned char *bytes(QByteArray &data) { return reinterpret_cast<unsigned char *>(data.data()); }

    QByteArray sign(const QString &text) {
        QByteArray message = text.toUtf8();
        QByteArray signature(crypto_sign_BYTES, '\0');
        crypto_sign_detached(bytes(signature), nullptr, bytes(message), size_t(message.size()),
                             bytes(secretKey));
        return signature;
    }

    QString codeFor(qint64 day) {
        return QString::fromLatin1(sign(installation + ':' + QString::number(day)).toBase64());
    }

    bool accepts(const QString &code) {
        return ResetCodeVerifier::verifyResetCode(installation, code, publicKey, today);
    }

    QByteArray publicKey{crypto_sign_PUBLICKEYBYTES, '\0'};
    QByteArray secretKey{crypto_sign_SECRETKEYBYTES, '\0'};
};

TEST_F(ResetCodeVerifierTest, ACodeIsGoodForThreeDaysOnItsComputer) {
    // With today at 20783, codes of days 20781 to 20783 pass; 20784 is still to come and 20780 is
    // too old.
    for (const auto &[age, good] : {std::pair(-1, false), {0, true}, {1, true}, {2, true}, {3, false}})
        EXPECT_EQ(accepts(codeFor(today - age)), good) << age;
    EXPECT_FALSE(ResetCodeVerifier::verifyResetCode("another computer", codeFor(today), publicKey, today));
    EXPECT_FALSE(ResetCodeVerifier::verifyResetCode(installation, codeFor(today), {}, today));
    EXPECT_FALSE(
        ResetCodeVerifier::verifyResetCode(installation, codeFor(today), QByteArray(32, '\0'), today));
}

TEST_F(ResetCodeVerifierTest, ACodeIsTakenInEitherAlphabetWithItsPadding) {
    const QString code = codeFor(today);
    EXPECT_TRUE(accepts("  " + code + "\n"));
    EXPECT_TRUE(accepts(QString(code).replace('+', '-').replace('/', '_')));
    // A signature of 64 bytes makes 88 characters ending in "==", so chopped(2) takes off just the
    // padding. The 63 bytes make 84 valid characters, but a byte is lacking. Space around a code
    // is ignored, space within it is not.
    const QString wrong[] = {{},
                             "==",
                             code.chopped(2),
                             code.left(40) + " " + code.mid(40),
                             code + code,
                             QString::fromLatin1(sign(installation).left(63).toBase64()),
                             "é" + code.mid(1)};
    for (const QString &text : wrong)
        EXPECT_FALSE(accepts(text)) << text.toStdString();
}

} // namespace
