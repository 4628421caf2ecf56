/*
 * Covers the stored side of accounts: names and passwords, claiming the first account, PINs with
 * their limit on attempts, and recovery codes. The fixture puts the user "u1", named Asha, into a
 * TestCompany database, and the tests change that row through the services or by SQL and then sign
 * in or verify again.
 */
#include "core/accounts/pin_service.h"
#include "core/accounts/recovery_code_service.h"
#include "core/accounts/user_service.h"
#include "core/storage/failure.h"
#include "support/test_company.h"

#include <QRegularExpression>

#include <gtest/gtest.h>

namespace {

class AccountsTest : public testing::Test {
protected:
    AccountsTest() { UserService::insertUser(db, {.id = "u1", .username = "Asha", .password = "tea"}); }

    // The column is put into the SQL text because a bound parameter can stand for a value but not
    // for a column name.
    QString stored(const char *column, const QString &id = "u1") {
        return db->value<QString>(QString("SELECT %1 FROM users WHERE id = ?").arg(column), id)
            .value_or("NULL");
    }

    TestCompany db;
};

TEST_F(AccountsTest, OnlyNameAndPasswordTogetherSignIn) {
    using namespace UserService;
    EXPECT_EQ(getUser(db, "Asha", "tea")->id, "u1");
    for (const auto &[name, password] :
         {std::pair("asha", "tea"), {"Asha ", "tea"}, {"Asha", "Tea"}, {"Asha", ""}, {"admin", ""}})
        EXPECT_FALSE(getUser(db, name, password)) << name << "/" << password;

    // Setting the same password again must give another hash, which shows that a new salt is
    // drawn.
    const QString firstHash = stored("password");
    updatePassword(db, "u1", "tea");
    EXPECT_NE(stored("password"), firstHash);
    // updateUser changes name and role but ignores the password it is given: "tea" still signs in.
    updateUser(db, {.id = "u1", .username = "Asha B", .password = "other", .userType = "admin"});
    EXPECT_TRUE(getUser(db, "Asha B", "tea")->isAdmin());

    EXPECT_THROW(insertUser(db, {.id = "u2", .username = "Asha B"}), DatabaseError);
    EXPECT_FALSE(deleteUserSafely(db, "u2"));
    EXPECT_TRUE(deleteUserSafely(db, "u1"));
    EXPECT_FALSE(getUserByUsername(db, "Asha B"));
}

TEST_F(AccountsTest, AnAccountWithoutASaltGetsOneWithItsNextPassword) {
    // Puts the account into the state without a salt, with a hash that "abc" matches. Setting
    // "abc" again then adds a salt of 44 characters.
    db->run("UPDATE users SET salt = NULL, password = "
            "'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad' WHERE id = 'u1'");
    EXPECT_TRUE(UserService::getUser(db, "Asha", "abc"));
    UserService::updatePassword(db, "u1", "abc");
    EXPECT_TRUE(UserService::getUser(db, "Asha", "abc"));
    EXPECT_EQ(stored("salt").size(), 44);
}

TEST_F(AccountsTest, TheFirstAccountIsClaimedOnce) {
    using namespace UserService;
    ASSERT_EQ(getUnclaimedAccount(db)->id, "user-001");
    EXPECT_TRUE(claimAccount(db, "Owner", "secret"));
    EXPECT_FALSE(claimAccount(db, "Thief", "mine"));
    EXPECT_FALSE(getUnclaimedAccount(db));
    const std::optional<User> owner = getUser(db, "Owner", "secret");
    ASSERT_TRUE(owner);
    EXPECT_TRUE(owner->isAdmin() && owner->passwordChanged);
}

TEST(PinRules, WhatMakesAPin) {
    // Four and six digits pass, three and seven don't, and digits must be ASCII. Simple means one
    // repeated digit or a run up or down in which 0 stands next to 9: 7890 and 0987 are runs, but
    // 8901 would need 0 to follow 9 and also come before 1. The empty text is simple yet invalid,
    // so the two answers are independent.
    const struct {
        const char *pin;
        bool valid;
        bool simple;
    } cases[] = {{"2580", true, false},     {"7777", true, true},    {"4567", true, true},
                 {"7890", true, true},      {"0987", true, true},    {"8901", true, false},
                 {"1098", true, false},     {"258025", true, false}, {"258", false, false},
                 {"2580259", false, false}, {" 2580", false, false}, {"2580\n", false, false},
                 {"25a0", false, false},    {"२५८०", false, false},  {"", false, true}};
    for (const auto &[pin, valid, simple] : cases) {
        EXPECT_EQ(PinService::isValidPin(pin), valid) << pin;
        EXPECT_EQ(PinService::isTooSimple(pin), simple) << pin;
    }
}

TEST_F(AccountsTest, FiveWrongPinsLockUntilThePasswordHelps) {
    using namespace PinService;
    // A user without a PIN gets "wrong", not an error.
    EXPECT_EQ(verify(db, "u1", "2580"), PinCheck::wrong);
    EXPECT_THROW(setPin(db, "u1", "25800000"), Refusal);
    EXPECT_FALSE(hasPin(db, "u1"));
    setPin(db, "u1", "2580");
    EXPECT_FALSE(stored("pin_hash").contains("2580"));
    EXPECT_EQ(attemptsLeft(db, "u1"), 5);

    // The right PIN sets the count back. After it four wrong ones leave one attempt and the fifth
    // locks; without the reset the fourth would have locked already. Once locked, even the right
    // PIN is turned away.
    EXPECT_EQ(verify(db, "u1", "1111"), PinCheck::wrong);
    EXPECT_EQ(verify(db, "u1", "2580"), PinCheck::ok);
    for (int attempt = 1; attempt < 5; ++attempt)
        EXPECT_EQ(verify(db, "u1", "1111"), PinCheck::wrong) << attempt;
    EXPECT_EQ(attemptsLeft(db, "u1"), 1);
    EXPECT_EQ(verify(db, "u1", "1111"), PinCheck::locked);
    EXPECT_EQ(verify(db, "u1", "2580"), PinCheck::locked);

    // Lifts the lock and keeps the PIN.
    resetFailures(db, "u1");
    EXPECT_EQ(verify(db, "u1", "2580"), PinCheck::ok);
    clearPin(db, "u1");
    EXPECT_TRUE(usersWithPin(db).isEmpty());
    EXPECT_EQ(verify(db, "who", "2580"), PinCheck::wrong);
    EXPECT_EQ(attemptsLeft(db, "who"), 0);
}

TEST_F(AccountsTest, APinThatCantBeCountedIsNotCompared) {
    PinService::setPin(db, "u1", "2580");
    // The trigger makes every update of a user fail, so a wrong attempt can't be counted. Both
    // PINs must then end in the same error, or guesses would cost nothing while the disk is full.
    db->execute("CREATE TRIGGER full BEFORE UPDATE ON users BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    for (const char *pin : {"1111", "2580"})
        EXPECT_THROW(PinService::verify(db, "u1", pin), DatabaseError) << pin;
}

TEST_F(AccountsTest, ARecoveryCodeMayBeTypedInManyWays) {
    using namespace RecoveryCodeService;
    EXPECT_EQ(normalize(" olIo-abcd\tEFGH—"), "0110ABCDEFGH—");
    EXPECT_FALSE(verify(db, "Asha", ""));
    // The second code replaces the first.
    const QString old = createFor(db, "u1");
    const QString code = createFor(db, "u1");
    // Four groups of four, without the letters I, L, O and U. That is why a typed "o" can stand
    // for zero.
    static const QRegularExpression shown("^([0-9A-HJKMNP-TV-Z]{4}-){3}[0-9A-HJKMNP-TV-Z]{4}$");
    EXPECT_TRUE(shown.match(code).hasMatch()) << code.toStdString();
    EXPECT_FALSE(verify(db, "Asha", old));
    EXPECT_EQ(verify(db, " ASHA ", QString(code).remove('-').toLower().replace('0', 'o'))->id, "u1");
    // U never occurs in a code, so this one is wrong whatever its first character was.
    EXPECT_FALSE(verify(db, "Asha", "U" + code.mid(1)));
    clear(db, "u1");
    EXPECT_FALSE(hasCode(db, "u1"));
    EXPECT_FALSE(verify(db, "Asha", code));
}

TEST_F(AccountsTest, NamesThatDifferOnlyInCaseRecoverEachWithItsCode) {
    // Recovery ignores the case of names, so "asha" fits both users. Stopping at the first match
    // would shut the other one out.
    UserService::insertUser(db, {.id = "u2", .username = "ASHA", .password = "x"});
    const QString first = RecoveryCodeService::createFor(db, "u1");
    const QString second = RecoveryCodeService::createFor(db, "u2");
    EXPECT_EQ(RecoveryCodeService::verify(db, "asha", first)->id, "u1");
    EXPECT_EQ(RecoveryCodeService::verify(db, "asha", second)->id, "u2");
}

} // namespace
