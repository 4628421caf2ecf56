/*
 * Checks password hashing against one fixed result, then verification with a fresh salt and
 * without one.
 */
#include "core/accounts/password_utils.h"

#include <gtest/gtest.h>

namespace {

TEST(PasswordUtils, TheSaltsTextIsTheKey) {
    // A fixed result guards passwords already stored: another encoding of "ä" or another use of
    // the salt would change it.
    EXPECT_EQ(PasswordUtils::hashWithSalt("pässword", "c2FsdA=="),
              "6641a665e1885f578ec8a75f88291b5ee6f13b7d465c27dac178fb238e0adaea");
}

TEST(PasswordUtils, VerifiesWithTheSaltOfThatDay) {
    const QString salt = PasswordUtils::generateSalt();
    EXPECT_EQ(salt.size(), 44);
    const QString stored = PasswordUtils::hashWithSalt("1234", salt);
    EXPECT_TRUE(PasswordUtils::verify("1234", stored, salt));
    EXPECT_FALSE(PasswordUtils::verify("1235", stored, salt));
    EXPECT_FALSE(PasswordUtils::verify("1234", stored, PasswordUtils::generateSalt()));
    EXPECT_FALSE(PasswordUtils::verify("1234", stored, std::nullopt));
    // Without a salt, verify compares with the unsalted hash.
    EXPECT_TRUE(PasswordUtils::verify("1234", PasswordUtils::hash("1234"), std::nullopt));
    EXPECT_FALSE(PasswordUtils::verify("", "", std::nullopt));
}

} // namespace
