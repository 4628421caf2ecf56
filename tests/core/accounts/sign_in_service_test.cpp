/*
 * Follows an account from the first sign-in screen onwards: rules for password and username, the
 * first administrator, resetting and changing a password, and when a recovery code is offered. The
 * service tests share a TestCompany database and check results by signing in through UserService,
 * so a returned success alone isn't enough. The last tests cover the text and the name of the file
 * in which a recovery code is kept.
 */
#include "core/accounts/account_rules.h"
#include "core/accounts/recovery_code_file.h"
#include "core/accounts/recovery_code_service.h"
#include "core/accounts/sign_in_service.h"
#include "core/accounts/user_service.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/failure.h"
#include "support/test_company.h"

namespace {

class SignInServiceTest : public testing::Test {
protected:
    bool signsIn(const char *name, const char *password) {
        return UserService::getUser(db, name, password).has_value();
    }

    TestCompany db;
};

TEST(PasswordRulesTest, TheFirstThingWrongIsTold) {
    // Trimming the username is the default, which the second set of rules turns off.
    const PasswordRules trimming{.tooShort = "short", .isUsername = "name", .dontMatch = "differ"};
    PasswordRules exact = trimming;
    exact.trimsUsername = false;
    const struct {
        const char *password;
        const char *confirmation;
        const char *username;
        const char *issue;
        const char *exactIssue;
    } cases[] = {
        {"1234567", "other", "1234567", "short", "short"},
        {"SHOPOWNER", "other", " shopowner ", "name", "differ"},
        {"shopowner ", "shopowner ", "shopowner", "", ""},
        {"shopowner ", "shopowner ", "shopowner ", "", "name"},
        {"Tea at 4", "tea at 4", "asha", "differ", "differ"},
        {"Tea at 4", "Tea at 4", "asha", "", ""},
        {"        ", "        ", "asha", "", ""},
    };
    // Length is judged first, then likeness to the username, then the confirmation. "SHOPOWNER"
    // equals " shopowner " once case and outer spaces are ignored, giving "name"; with the spaces
    // kept it gets as far as "differ". The password itself isn't trimmed, so "shopowner " passes
    // beside "shopowner" under both rules.
    for (const auto &[password, confirmation, username, issue, exactIssue] : cases) {
        EXPECT_EQ(passwordIssue(trimming, password, confirmation, username), issue) << password;
        EXPECT_EQ(passwordIssue(exact, password, confirmation, username), exactIssue) << password;
    }
}

TEST(UsernameTest, OnlyPlainLettersDigitsAndAFewSigns) {
    // The shortest and longest lengths allowed, 3 and 32.
    for (const char *name : {"abc", "A.b_c@d-9", "12345678901234567890123456789012"})
        EXPECT_TRUE(isValidUsername(name)) << name;
    // Lengths 2 and 33 fail, as do letters and digits outside ASCII. The trailing line break is
    // here because "$" in a regular expression would let it through.
    for (const char *name :
         {"", "ab", "123456789012345678901234567890123", "a b c", "José", "अशा१", "abc\n", "a/b"})
        EXPECT_FALSE(isValidUsername(name)) << name;
}

TEST_F(SignInServiceTest, TheFirstAccountIsMadeWholeAndOnce) {
    // An ordinary user doesn't count: an administrator is still needed.
    UserService::insertUser(db, {.id = "u2", .username = "Ravi", .password = "tea"});
    EXPECT_TRUE(SignInService::getChoices(db).needsFirstAccount);
    // The exact name is taken. The failed attempt must leave the first account still to be made.
    EXPECT_THROW(SignInService::createFirstAccount(db, "Ravi", "long enough"), Refusal);
    EXPECT_TRUE(SignInService::getChoices(db).needsFirstAccount);

    const SignInService::AccountWithCode owner = SignInService::createFirstAccount(db, "ravi", "long enough");
    EXPECT_TRUE(owner.user.isAdmin() && owner.user.passwordChanged);
    EXPECT_TRUE(signsIn("ravi", "long enough"));
    // "Ravi" and "ravi" now both exist, and the code has to lead to the administrator.
    EXPECT_EQ(RecoveryCodeService::verify(db, "ravi", owner.recoveryCode)->id, owner.user.id);
    EXPECT_FALSE(SignInService::getChoices(db).needsFirstAccount);

    // A second call may neither add an account nor replace the code handed out before.
    EXPECT_THROW(SignInService::createFirstAccount(db, "thief", "long enough"), Refusal);
    EXPECT_FALSE(signsIn("thief", "long enough"));
    EXPECT_TRUE(RecoveryCodeService::verify(db, "ravi", owner.recoveryCode));
}

TEST_F(SignInServiceTest, ARecoveryCodeSetsOnePassword) {
    const QString first = SignInService::createFirstAccount(db, "owner", "old password").recoveryCode;
    SignInService::ResetProof proof{.username = "OWNER", .code = first};
    // Checking a code doesn't use it up; the reset below succeeds with the same proof.
    ASSERT_TRUE(SignInService::verifyReset(db, proof));
    const auto reset = SignInService::resetPassword(db, proof, "new password");
    ASSERT_TRUE(reset);
    EXPECT_TRUE(signsIn("owner", "new password"));
    EXPECT_FALSE(signsIn("owner", "old password"));

    // The code was spent by the first reset, so this one fails and the password stays. The reset
    // returned a new code, which is the one that counts from here.
    EXPECT_FALSE(SignInService::resetPassword(db, proof, "third password"));
    EXPECT_TRUE(signsIn("owner", "new password"));
    proof.code = reset->recoveryCode;
    EXPECT_TRUE(SignInService::verifyReset(db, proof));
}

TEST_F(SignInServiceTest, AChangedPasswordCountsAtOnce) {
    const User owner = SignInService::createFirstAccount(db, "owner", "old password").user;
    SignInService::changePassword(db, owner.id, "new password");
    EXPECT_TRUE(SignInService::confirmPassword(db, owner.id, "new password"));
    EXPECT_FALSE(SignInService::confirmPassword(db, owner.id, "old password"));
    EXPECT_FALSE(SignInService::confirmPassword(db, "who", ""));
}

TEST_F(SignInServiceTest, ADeclinedRecoveryCodeIsOfferedAgainAfterTwoWeeks) {
    const QDateTime today(QDate(2026, 11, 2), QTime(9, 30), Qt::UTC);
    AppDate::setNow(today);
    const User owner = SignInService::createFirstAccount(db, "owner", "long enough").user;
    // Creating the account already gave it a code, so there is nothing to offer until that code is
    // cleared.
    EXPECT_FALSE(SignInService::offerRecoveryCode(db, owner));
    RecoveryCodeService::clear(db, owner.id);
    // Same id, but the role passed in is "user", and offers go to administrators.
    EXPECT_FALSE(SignInService::offerRecoveryCode(db, {.id = owner.id, .userType = "user"}));
    EXPECT_TRUE(SignInService::offerRecoveryCode(db, owner));

    SignInService::declineRecoveryCode(db, owner.id);
    EXPECT_FALSE(RecoveryCodeService::hasCode(db, owner.id));
    // Declined on 2 November at 9:30, the offer stays away until 9:29:59 on the 16th and is back
    // at 9:30.
    AppDate::setNow(today.addDays(14).addSecs(-1));
    EXPECT_FALSE(SignInService::offerRecoveryCode(db, owner));
    AppDate::setNow(today.addDays(14));
    EXPECT_TRUE(SignInService::offerRecoveryCode(db, owner));
}

TEST(RecoveryCodeFileTest, SaysWhoseCodeItIs) {
    EXPECT_EQ(RecoveryCodeFile::text("ABCD-EFGH-JKMN-PQRS", "owner", "Green Leaf Traders"),
              "Quorvanite — Recovery code\n\nGreen Leaf Traders\nUsername: owner\n"
              "Recovery code: ABCD-EFGH-JKMN-PQRS\n\nKeep this file private. On the sign-in screen choose "
              "\"Forgot password?\" and enter this code to set a new password. Each code works once; a new "
              "one is shown after use.\n");
    // Without a company name its line and the blank line after it are left out.
    EXPECT_TRUE(RecoveryCodeFile::text("ABCD", "owner", {}).contains("code\n\nUsername"));
}

TEST(RecoveryCodeFileTest, ItsNameStaysInTheFolder) {
    EXPECT_EQ(RecoveryCodeFile::suggestedName("asha.p@shop"), "Quorvanite-recovery-code-asha.p@shop.txt");
    // Slash, backslash, colon and line break each become "-". The dots may stay, since without a
    // separator they can't lead to another folder.
    EXPECT_EQ(RecoveryCodeFile::suggestedName("../a\\b:c\n"), "Quorvanite-recovery-code-..-a-b-c-.txt");
}

} // namespace
