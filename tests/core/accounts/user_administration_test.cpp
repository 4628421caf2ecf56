/*
 * Checks who may add, edit and delete users and change passwords. The first test asks
 * reasonAgainst about plain lists of users, without a database, and expects an empty text where
 * nothing stands against the wish. The others run the actions on stored accounts, where a refusal
 * or a failing statement must leave the data as they were.
 */
#include "core/accounts/user_administration.h"
#include "core/accounts/user_service.h"
#include "support/shop.h"

#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace UserAdministration;
using Kind = Wish::Kind;

namespace {

TEST(UserAdministration, WhoMayChangeWhat) {
    const QList<User> one{{"a", "asha", {}, "admin"}, {"u", "uma", {}, "user"}};
    // "Admin" with a capital still counts as an administrator, as the cases with actor "b" show.
    const QList<User> two = one + QList<User>{{"b", "bela", {}, "Admin"}};
    const char *onlyAdmins = "Only an administrator can do this.";
    // The order of the checks shows where several reasons apply. Actor "b" is missing from the
    // list "one", yet taking the role from "asha" is answered with the only-admin reason.
    // Usernames clash on an exact match, so "Uma" may stand beside "uma". Editing a vanished user
    // is refused, while deleting one is not.
    const struct {
        QList<User> stored;
        const char *actor;
        Wish wish;
        const char *reason;
    } cases[] = {
        {one, "a", {Kind::add, {}, "Uma"}, ""},
        {one, "a", {Kind::add, {}, "uma"}, "That username is already taken"},
        {one, "a", {Kind::edit, "u", "asha"}, "That username is already taken"},
        {one, "a", {Kind::edit, "u", "uma", true}, ""},
        {one, "a", {Kind::edit, "gone", "new"}, "This user no longer exists."},
        {two, "a", {Kind::edit, "a", "asha", false}, "You can't change your own role"},
        {two, "a", {Kind::edit, "b", "bela", false}, ""},
        {two, "a", {Kind::remove, "a"}, "You can't delete your own account"},
        {two, "b", {Kind::remove, "a"}, ""},
        {one, "a", {Kind::remove, "gone"}, ""},
        {one, "b", {Kind::remove, "a"}, onlyAdmins},
        {one, "b", {Kind::edit, "a", "asha", false}, "You can't change the role of the only admin"},
        {one, "u", {Kind::edit, "u", "uma", true}, "You can't change your own role"},
        {one, "u", {Kind::edit, "u", "umaben"}, ""},
        {one, "u", {Kind::changePassword, "u"}, ""},
        {one, "u", {Kind::changePassword, "a"}, onlyAdmins},
        {one, "u", {Kind::add, "u", "new", true}, onlyAdmins},
    };
    for (const auto &[stored, actor, wish, reason] : cases)
        EXPECT_EQ(reasonAgainst(stored, actor, wish).toStdString(), reason)
            << actor << ' ' << int(wish.kind) << ' ' << qPrintable(wish.userId);
}

class Colleagues : public testing::Test {
protected:
    Colleagues() {
        // Claiming gives user-001 its name and password, which the tests need when the owner acts.
        UserService::claimAccount(db, "owner", "owner's");
        for (const char *name : {"uma", "vik"})
            saveUser(db, owner, {.username = name, .password = "secret"});
    }

    QString idOf(const char *name) { return UserService::getUserByUsername(db, name)->id; }

    const QString owner = "user-001";
    TestCompany db;
};

TEST_F(Colleagues, AForgottenPasswordIsReplacedWithTheAdministratorsOwn) {
    EXPECT_TRUE(idOf("uma").contains(QRegularExpression(R"(^\[#[0-9a-f]{5}\]$)")));
    // For someone else's account an administrator may enter either that user's current password or
    // his own. A user changing his own password can't use the administrator's.
    EXPECT_EQ(refusalOf([&] { changePassword(db, owner, idOf("uma"), "guess", "second"); }),
              "Current password is incorrect");
    changePassword(db, owner, idOf("uma"), "secret", "second");
    changePassword(db, owner, idOf("uma"), "owner's", "third");
    EXPECT_TRUE(UserService::getUser(db, "uma", "third"));
    EXPECT_NE(refusalOf([&] { changePassword(db, idOf("uma"), idOf("uma"), "owner's", "mine"); }), "");
}

TEST_F(Colleagues, SeveralGoTogetherOrNotAtAll) {
    // FAIL raises an error but keeps rows already deleted by the statement, and IGNORE skips the
    // row without an error. So the deletion must both roll back and notice that a row stayed.
    for (const char *raise : {"FAIL, 'full'", "IGNORE"}) {
        db->execute(QString("CREATE TRIGGER stays BEFORE DELETE ON users WHEN old.username = 'vik' "
                            "BEGIN SELECT RAISE(%1); END")
                        .arg(raise));
        EXPECT_ANY_THROW(deleteUsers(db, owner, {idOf("uma"), idOf("vik")}));
        EXPECT_EQ(UserService::getAllUsers(db).size(), 3);
        db->execute("DROP TRIGGER stays");
    }
    // An id that no longer exists doesn't hold up the others.
    deleteUsers(db, owner, {idOf("uma"), "gone", idOf("vik")});
    EXPECT_EQ(UserService::getAllUsers(db).size(), 1);
}

} // namespace
