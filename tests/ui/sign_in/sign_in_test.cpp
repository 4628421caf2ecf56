/*
 * Walks through signing in as a user would, by labels, buttons and keys, from the first account to
 * the main window. The fixture prepares the database first and then starts the program, since the
 * pages shown depend on the accounts, PINs and companies found there. Some tests change the
 * database or start again midway to reach states that the pages alone don't lead to. Whether
 * someone got in is judged by the main window, and several tests sign out and in again to see what
 * was really kept.
 */
#include "core/accounts/recovery_code_service.h"
#include "core/accounts/user_service.h"
#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/storage/disk/folders.h"
#include "support/files.h"
#include "support/program_test.h"
#include "ui/session/state/state_cells.h"
#include "ui/sign_in/my_account_dialog.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace {

/// The whole way from the start, as a user goes it.
class SignInTest : public ProgramTest {
protected:
    // Onboarding counts as done, so that start() leads to signing in.
    SignInTest() {
        inDatabase(
            [](Database &db) { SettingsService::setSetting(db, SettingKey::onboardingCompleted, true); });
    }

    /// A company whose owner has signed in before.
    void startWithOwner(const char *pin = nullptr) {
        // Everything is stored before start(), so the first page already finds the owner. Without
        // a PIN the account has just its password and a recovery code, which is thrown away here;
        // a test that needs a code makes a new one.
        inDatabase([pin](Database &db) {
            UserService::claimAccount(db, "owner", "old password");
            RecoveryCodeService::createFor(db, "user-001");
            if (pin)
                PinService::setPin(db, "user-001", pin);
        });
        start();
    }

    // Doesn't check the outcome, so it serves for refused passwords as well.
    void login(const QString &username, const QString &password) {
        type("Username", username);
        type("Password", password);
        press("Login");
    }

    // Opens the list, moves one entry up or down and takes it with Enter. It returns without
    // waiting for the company to open, so the caller can look at the page in between and must
    // settle afterwards. A failed ASSERT leaves just this helper, not the test.
    void chooseCompany(Qt::Key direction) const {
        auto *picker = pages.currentWidget()->findChild<DropDown *>();
        ASSERT_TRUE(picker->isVisible());
        UserInput::click(picker);
        UserInput::press(page, direction);
        UserInput::press(page, Qt::Key_Enter);
    }

    // The keys go to whatever has the focus on the page. Enter is pressed after any number of
    // digits, also too few.
    void enterPin(const char *digits) {
        UserInput::type(page, digits);
        key(Qt::Key_Enter);
    }

    bool isSignedIn() const { return mainWindow(); }
};

TEST_F(SignInTest, TheOwnerOfANewCompanyMakesTheFirstAccount) {
    start();
    // It opens by itself, once.
    ASSERT_TRUE(button("Create account"));
    press("Back");
    EXPECT_FALSE(button("Create account"));
    press("Create your account");

    type("Username", "owner");
    type("Password", "long enough");
    type("Type the password again", "long enougj");
    press("Create account");
    EXPECT_TRUE(says("The two passwords don't match."));
    type("Type the password again", "long enough");
    press("Create account");

    // Going back must not lead away from the recovery code, which would be lost unsaved. Continue
    // stays disabled until the user confirms having saved it.
    pages.back();
    EXPECT_FALSE(button("Continue")->isEnabled());
    press("I've saved my recovery code");
    press("Continue");
    EXPECT_TRUE(isSignedIn());
    EXPECT_FALSE(pages.canGoBack());
    EXPECT_EQ(Session::instance().user().username, "owner");

    // Once there is an account, the way to make the first one is no longer offered.
    Session::instance().signOut();
    settle();
    EXPECT_FALSE(button("Create your account"));
}

TEST_F(SignInTest, OnlyTheRightPasswordOpensTheMainWindow) {
    startWithOwner();
    // The space at the end counts as part of the password, so this is a wrong one. Spaces around
    // the username are ignored, as the second try shows.
    login("owner", "old password ");
    EXPECT_FALSE(isSignedIn());
    EXPECT_EQ(field("Username")->text(), "owner");
    login(" owner ", "old password");
    EXPECT_TRUE(isSignedIn());
}

TEST_F(SignInTest, AnAccountThatMustChangeItsPasswordDoesSoFirst) {
    startWithOwner();
    // Puts the account into the state in which its password has to be replaced. The old one is
    // still right, but leads to the change and not to the main window, and going back doesn't get
    // around it.
    inDatabase([](Database &db) { db.run("UPDATE users SET password_changed = 0"); });
    login("owner", "old password");
    ASSERT_TRUE(says("Change Password Required"));
    pages.back();
    type("New Password (min 8 characters)", "new password");
    type("Confirm New Password", "new password");
    press("Change Password");
    EXPECT_TRUE(isSignedIn());

    // Signing in again shows that the new password has replaced the old one and that no further
    // change is asked for.
    Session::instance().signOut();
    settle();
    login("owner", "old password");
    EXPECT_FALSE(isSignedIn());
    login("owner", "new password");
    EXPECT_TRUE(isSignedIn());
}

TEST_F(SignInTest, APinSignsInUntilItIsLocked) {
    startWithOwner("2580");
    press("Sign in as owner with PIN");
    enterPin("1111");
    EXPECT_TRUE(says("Wrong PIN. 4 tries left."));
    // With the first try these make four wrong ones out of five, so one is left.
    for (int attempt = 0; attempt < 3; ++attempt)
        enterPin("1111");
    EXPECT_TRUE(says("Wrong PIN. 1 try left."));
    // Three digits are no PIN yet.
    enterPin("111");
    ASSERT_TRUE(button("1"));
    // Joins the three digits still standing there to 1111, the fifth wrong try, and the PIN is
    // locked. Had the three digits counted as a try, the keypad would have been gone one step
    // earlier.
    enterPin("1");
    press("Use password");

    press("Sign in as owner with PIN");
    EXPECT_FALSE(button("1"));
    press("Use password");
    // Signing in with the password lifts the lock, so the same PIN works again below.
    login("owner", "old password");
    ASSERT_TRUE(isSignedIn());

    Session::instance().signOut();
    settle();
    press("Sign in as owner with PIN");
    enterPin("2580");
    EXPECT_TRUE(isSignedIn());
}

TEST_F(SignInTest, AnotherCompanyBringsItsOwnPeople) {
    startWithOwner("2580");
    CompanyRegistryService::createCompany("Shah & Sons");
    // Starts again so that the sign-in page knows both companies.
    start();
    type("Username", "owner");
    type("Password", "old password");
    chooseCompany(Qt::Key_Down);
    // Nobody gets in with the first company's password while the second one opens.
    EXPECT_FALSE(button("Login")->isEnabled());
    settle();
    EXPECT_FALSE(isSignedIn());
    EXPECT_EQ(page.windowTitle(), "Quorvanite — Shah & Sons");
    EXPECT_FALSE(button("Sign in as owner with PIN"));
    // The second company has no account yet, so it opened the page for making one. Behind it the
    // sign-in page must have dropped the name typed for the first company.
    press("Back");
    EXPECT_EQ(field("Username")->text(), "");
    chooseCompany(Qt::Key_Up);
    finish();
    // Typed without clicking a field first, so the username must have the focus after the change
    // of company.
    UserInput::type(page, "owner");
    EXPECT_EQ(field("Username")->text(), "owner");
}

TEST_F(SignInTest, ACompanyThatCannotBeOpenedChangesNothing) {
    startWithOwner();
    const CompanyProfile other = CompanyRegistryService::createCompany("Shah & Sons");
    // A folder now lies where the database file was, so opening the company fails for certain.
    ASSERT_TRUE(QFile::remove(other.path()) && QDir().mkdir(other.path()));
    start();
    chooseCompany(Qt::Key_Down);
    settle();
    EXPECT_TRUE(button("Copy error"));
    // The choice falls back to the company that is still open, and its owner can sign in as
    // before.
    EXPECT_EQ(pages.currentWidget()->findChild<DropDown *>()->value(), "default");
    login("owner", "old password");
    EXPECT_TRUE(isSignedIn());
}

TEST_F(SignInTest, TheSignInPageSpeaksTheLanguageOfTheChosenCompany) {
    startWithOwner();
    // Goes into the first company alone; the second keeps its own setting. Leaving and coming back
    // must therefore bring Spanish with it.
    inDatabase([](Database &db) { SettingsService::setSetting(db, SettingKey::appLocale, "es"); });
    CompanyRegistryService::createCompany("Shah & Sons");
    start();
    chooseCompany(Qt::Key_Down);
    settle();
    press("Back");
    chooseCompany(Qt::Key_Up);
    settle();
    EXPECT_EQ(AppLocalizations::of().localeName, "es");
    login("owner", "old password");
    EXPECT_TRUE(isSignedIn());
    // This state outlives the test, so English is put back for the ones that follow.
    stateCells().localeProvider.set("en");
}

TEST_F(SignInTest, ARecoveryCodeLeadsBackIn) {
    startWithOwner();
    const QString code =
        inDatabase([](Database &db) { return RecoveryCodeService::createFor(db, "user-001"); });
    press("Forgot password?");
    // Alt and Left go back to the sign-in page; the button pressed next is found there.
    UserInput::press(page, Qt::Key_Left, Qt::AltModifier);
    press("Forgot password?");
    press("Use my recovery code");
    // Neither the capital letter here nor the small letters of the code below may matter.
    type("Username", "Owner");
    type("Recovery code", "ABCD");
    press("Check code");
    EXPECT_TRUE(says("That username and code don't match, or the code has expired."));
    type("Recovery code", code.toLower());
    press("Check code");
    pages.back();
    type("New password", "new password");
    type("Type the password again", "new password");
    press("Save new password");

    // The folder doesn't exist, so the file can't be written. A failed save must not count as
    // having kept the code; the second one, into a real folder, enables Continue.
    platform.choices = {{FileChoice::Result::Chosen, QDir::tempPath() + "/no such folder/code.txt"}};
    press("Save as file");
    EXPECT_FALSE(button("Continue")->isEnabled());
    const QTemporaryDir folder;
    platform.choices = {{FileChoice::Result::Chosen, folder.filePath("code.txt")}};
    press("Save as file");
    EXPECT_THAT(readFile(folder.filePath("code.txt")).toStdString(),
                testing::StartsWith("Quorvanite — Recovery code\n\n"));
    press("Continue");

    EXPECT_EQ(field("Username")->text(), "owner");
    EXPECT_TRUE(field("Password")->hasFocus());
    login("owner", "old password");
    EXPECT_FALSE(isSignedIn());
    login("owner", "new password");
    EXPECT_TRUE(isSignedIn());
}

TEST_F(SignInTest, MyAccountAsksForThePasswordOfToday) {
    startWithOwner();
    login("owner", "old password");
    // Changes the password behind the back of the running session. The dialog must therefore check
    // against the database and not against what was typed at sign-in.
    inDatabase([](Database &db) { UserService::updatePassword(db, "user-001", "new password"); });
    showMyAccountDialog(pages.currentWidget());
    settle();
    press("Set PIN");
    type("Password", "old password");
    press("Continue");
    EXPECT_FALSE(button("1"));
    type("Password", "new password");
    press("Continue");

    // Refused at the first entry, before it has to be repeated.
    enterPin("1234");
    EXPECT_TRUE(says("That PIN is too easy to guess. Avoid 1111 or 1234."));
    enterPin("2580");
    // Differs from the first entry, so both are dropped and the PIN has to be entered twice again.
    enterPin("2581");
    EXPECT_TRUE(says("The PINs didn't match. Please choose again."));
    enterPin("2580");
    enterPin("2580");
    EXPECT_TRUE(button("Remove"));
    inDatabase([](Database &db) { EXPECT_EQ(PinService::verify(db, "user-001", "2580"), PinCheck::ok); });
}

} // namespace
