/*
 * Drives the pages for companies, users and backups through their button and field labels, then
 * compares the open company's database, the session and the page on screen. The fixture claims an
 * owner account and starts at sign-in, and most tests then put a signed-in owner on the page they
 * need. Work on the database file is handed to changeFile or changeCompany and runs apart from the
 * window, so tests call finish() before they look at its result. Tests of lost files make a backup
 * first, harm the file, and follow the offer to restore it.
 */
#include "core/accounts/company_administration.h"
#include "core/accounts/user_service.h"
#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "core/storage/disk/folders.h"
#include "support/damaged_table.h"
#include "support/program_test.h"
#include "ui/session/company_change.h"
#include "ui/settings/backups/backup_management_screen.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/users/user_management_screen.h"
#include "ui/sign_in/login_screen.h"
#include "ui/widgets/fields/choices/drop_down.h"

#include <QSemaphore>

namespace {

/// An installation with one company, at its sign-in page.
class AdministrationTest : public ProgramTest {
protected:
    AdministrationTest() {
        inDatabase([](Database &db) { UserService::claimAccount(db, "owner", "owner's"); });
        start();
    }

    void openAsOwner(PageStack::Builder builder) {
        // The session is filled in by hand and no sign-in runs, so a test can begin directly on an
        // administrator's page.
        Session::instance().setUser({.id = "user-001", .username = "owner", .userType = "admin"});
        pages.replaceAll(std::move(builder));
        finish();
    }

    void openCompanies() {
        openAsOwner([] { return new CompanyManagementScreen(CompanyManagementScreen::WayBack::None); });
    }

    // A refused name leaves the panel open with the other fields filled, so a caller can correct
    // the name alone and press Create again.
    void createCompany(const QString &name) {
        press("+ New Company");
        type("Company Name", name);
        type("Username *", "bela");
        type("Password *", "x");
        press("Create");
    }

    using Loss = std::function<void(const QString &path)>;

    static void removeFile(const QString &path) { QFile::remove(path); }

    // The file stays in place but a longer one loses everything past 50,000 bytes, which is a
    // different case from a file that is missing.
    static void ruinFile(const QString &path) { QFile::resize(path, 50'000); }

    // The order matters: the backup needs the intact file, and the helper is closed before lose()
    // touches it, so the harm is not done under an open connection.
    void loseFileAfterBackup(const Loss &lose = removeFile, BackupType type = BackupType::database) {
        changeFile(
            &page,
            [=](DatabaseHelper &helper) {
                BackupManager::createBackup(helper, "default", "Shop", type);
                helper.close();
                lose(helper.activeDbPath());
            },
            [] {}, {});
    }

    // The menu entry is found by the formatted time of the first backup in the list, so with
    // several backups that one is restored.
    void restoreOfferedBackup() {
        fromMenu("Restore Backup", BackupManager::getBackupList("default").first().formattedTime());
        press("Confirm");
    }

    // Both halves are needed: the sign-in page could be showing while the session still holds a
    // user.
    bool isAtSignIn() const {
        return dynamic_cast<LoginScreen *>(pages.currentWidget()) && Session::instance().user() == User();
    }

    // Reads whichever company is open, so the names also tell which file that is. Ordering by
    // rowid lists the accounts as they were added.
    QStringList usernames() {
        return inDatabase(
            [](Database &db) { return db.values<QString>("SELECT username FROM users ORDER BY rowid"); });
    }
};

TEST_F(AdministrationTest, ANewCompanyEndsTheSession) {
    CompanyRegistryService::renameCompany("default", "First");
    openCompanies();
    // "first " differs from the existing "First" by case and a trailing blank alone, and must
    // still count as taken.
    createCompany("first ");
    EXPECT_FALSE(isAtSignIn());
    type("Company Name", "Second");
    press("Create");
    EXPECT_TRUE(isAtSignIn());
    // The new company's sole account is "bela"; finding "owner" here would mean the old file is
    // still open.
    EXPECT_EQ(usernames(), QStringList("bela"));
}

TEST_F(AdministrationTest, BeforeSigningInThePageStaysAndOnlySwitches) {
    press("Manage companies");
    createCompany("Second");
    // Without a session the page may create and switch but offers no renaming, and it stays open
    // after the creation.
    EXPECT_FALSE(findButton(page, "Rename"));
    EXPECT_EQ(page.windowTitle(), "Quorvanite — Second");
    press("Switch");
    EXPECT_TRUE(findButton(page, "+ New Company"));
    EXPECT_EQ(usernames(), QStringList("owner"));
}

TEST_F(AdministrationTest, ADeletionEndsTheSessionAlsoWhenThePageIsGone) {
    CompanyRegistryService::createCompany("Second");
    CompanyRegistryService::renameCompany("default", "First ");
    openCompanies();
    press("Delete This Company");
    QLineEdit *name = Overlay::top(&page)->findChild<QLineEdit *>();
    // The typed name is compared with case but without outer blanks: "first" keeps Delete
    // disabled, while " First" matches the stored "First ".
    name->setText("first");
    EXPECT_FALSE(findButton(page, "Delete")->isEnabled());
    name->setText(" First");
    findButton(page, "Delete")->click();
    // The page that asked is gone before the work has finished, so the end of the session must not
    // hang on its callbacks.
    pages.replaceAll([] { return new QWidget; });
    finish();
    EXPECT_TRUE(Session::instance().user() == User());
    EXPECT_FALSE(QFile::exists(Folders::applicationSupport() + "/invoice_manager.db"));
}

TEST_F(AdministrationTest, AFailureAfterTheSwitchIsToldOnTheSignInPage) {
    const QString other = CompanyRegistryService::createCompany("Second").id;
    openCompanies();
    changeCompany(
        pages.currentWidget(),
        [other](DatabaseHelper &helper) {
            // The switch has taken effect when the exception comes, so the old session no longer
            // fits the open file. The session must end, the page's own failure handler must not
            // run, and the text has to show up after sign-out.
            CompanyRegistryService::switchToCompany(helper, other);
            throw Refusal("The file is held");
        },
        [](const Failure &) { ADD_FAILURE(); });
    finish();
    EXPECT_TRUE(Session::instance().user() == User());
    EXPECT_EQ(messages(), QStringList("The file is held"));
}

TEST_F(AdministrationTest, ColleaguesComeAndGo) {
    openAsOwner(makeUsersPage);
    for (const char *name : {" uma ", "vik"}) {
        press("Add User");
        type("Username *", name);
        type("Password *", "secret");
        // The first press comes before a role is chosen and must leave the panel open; the second,
        // with "user" picked, stores the account. " uma " is stored without its blanks.
        press("Save User");
        Overlay::top(&page)->findChild<DropDown *>()->setValue("user");
        press("Save User");
    }
    EXPECT_EQ(usernames(), QStringList({"owner", "uma", "vik"}));

    act("Edit");
    type("Username *", "boss");
    press("Save Changes");
    // The signed-in user renamed their own account, so the session has to take over the new name
    // as well.
    EXPECT_EQ(Session::instance().user().username, "boss");

    page.findChild<TableView *>()->togglePage();
    fromMenu("Bulk Actions", "Delete selected");
    // The result is dropped on purpose: messages read here don't turn up in the exact comparison
    // after the deletion.
    messages();
    press("Delete");
    // Of the three accounts two go, because the signed-in one is spared even when the whole page
    // is selected.
    EXPECT_EQ(messages(), QStringList("2 users deleted"));
    EXPECT_EQ(usernames(), QStringList("boss"));
}

TEST_F(AdministrationTest, APressBesideThePanelKeepsWhatWasTyped) {
    openAsOwner(makeUsersPage);
    press("Add User");
    type("Username *", "uma");
    // The point lies in the overlay but outside its panel. Such a press closes the panel and keeps
    // the draft, whereas Cancel further down discards it.
    QTest::mouseClick(Overlay::top(&page), Qt::LeftButton, {}, {5, 200});
    press("Add User");
    EXPECT_EQ(field("Username *")->text(), "uma");
    press("Cancel");
    press("Add User");
    EXPECT_EQ(field("Username *")->text(), "");
}

TEST_F(AdministrationTest, AnImportAsksFirstAndThenOnlyEndsTheProgram) {
    openAsOwner([] { return new BackupManagementScreen; });
    press("Export JSON");
    press("OK");
    ASSERT_EQ(page.findChild<TableView *>()->rowCount(), 1);
    // This row is added after the export, so the backup lacks it. A count of 1 means no import
    // ran, and 0 means the backup replaced the data.
    inDatabase([](Database &db) { db.run("INSERT INTO customers (id) VALUES ('later')"); });
    const auto customers = [](Database &db) { return db.values<QString>("SELECT id FROM customers").size(); };

    platform.choices = {{FileChoice::Result::Chosen, BackupManager::getBackupList("default").first().path}};
    press("Import Backup");
    press("Cancel");
    EXPECT_EQ(inDatabase(customers), 1);

    press("Import Backup");
    findButton(page, "Confirm")->click();
    pages.replaceAll([] { return new QWidget; });
    finish();
    EXPECT_EQ(inDatabase(customers), 0);
    EXPECT_TRUE(findButton(page, "Close App Now"));
}

TEST_F(AdministrationTest, ARestoreNeverLandsInTheCompanyThatWasOpenedMeanwhile) {
    openAsOwner([] { return new BackupManagementScreen; });
    press("Create DB Backup");
    press("OK");
    act("Restore");
    QSemaphore confirmed;
    QSemaphore opened;
    // This work holds up the file until Confirm has been clicked, then opens "Second". The restore
    // confirmed for the first company therefore gets its turn when another company is already
    // open.
    changeFile(
        &page,
        [&](DatabaseHelper &helper) {
            confirmed.acquire();
            CompanyAdministration::createCompany(helper, {"Second", "bela", "x"});
            opened.release();
        },
        [] {}, {});
    findButton(page, "Confirm")->click();
    confirmed.release();
    opened.acquire();
    // The window has not yet handled the news of the switch, because no events ran since
    // opened.acquire(). A request made now must not reach its success callback.
    changeFile(&page, adminOfOpenCompany(), [] { ADD_FAILURE() << "asked before the window knew"; }, {});
    finish();
    // The backup contains "owner", so "bela" alone proves that it was not written over the new
    // company.
    EXPECT_EQ(usernames(), QStringList("bela"));
}

TEST_F(AdministrationTest, WhoIsNoAdministratorAnyMoreIsToldWhatFailedAndDeletesNoBackup) {
    openAsOwner([] { return new BackupManagementScreen; });
    press("Export JSON");
    press("OK");
    // The session still says administrator while the database no longer knows the account, so each
    // action has to be checked against the database.
    inDatabase([](Database &db) { db.run("DELETE FROM users"); });
    // A failing ASSERT_TRUE returns from this lambda alone; the test itself goes on with its next
    // step.
    const auto expectTold = [this](const QString &start) {
        finish();
        ASSERT_TRUE(Overlay::top(&page));
        EXPECT_TRUE(std::ranges::any_of(Overlay::top(&page)->findChildren<QLabel *>(),
                                        [&](const QLabel *label) { return label->text().startsWith(start); }))
            << qPrintable(start);
        press("OK");
    };
    press("Export JSON");
    expectTold("Failed to create backup: ");
    act("Download");
    expectTold("Failed to download backup: ");
    act("Delete");
    press("Confirm");
    expectTold("Failed to delete backup: ");
    // The one backup is from the first export: the second export added none and the refused
    // deletion took none away.
    EXPECT_EQ(BackupManager::getBackupList("default").size(), 1);
}

TEST_F(AdministrationTest, ARuinedFileGivesWayToItsBackupAtTheStart) {
    CompanyRegistryService::createCompany("Second");
    loseFileAfterBackup(ruinFile);
    start();
    EXPECT_TRUE(findButton(page, "Switch"));
    restoreOfferedBackup();
    EXPECT_TRUE(isAtSignIn());
    EXPECT_EQ(usernames(), QStringList("owner"));
    EXPECT_EQ(BackupManager::getBackupList("default").size(), 1) << "what is ruined is no backup";
}

TEST_F(AdministrationTest, ALostFileIsRestoredOrBegunAnewOnlyWhenTheUserSaysSo) {
    loseFileAfterBackup();
    start();
    // The file is still missing, so Retry must come back to the same offer, from which the restore
    // then works.
    press("Retry");
    restoreOfferedBackup();
    EXPECT_TRUE(isAtSignIn());
    EXPECT_EQ(usernames(), QStringList("owner"));

    loseFileAfterBackup();
    start();
    press("Begin Anew");
    press("Confirm");
    EXPECT_FALSE(findButton(page, "Retry"));
    EXPECT_FALSE(usernames().contains("owner"));
    // One backup from each of the two losses: beginning anew deletes neither of them.
    EXPECT_EQ(BackupManager::getBackupList("default").size(), 2);
}

TEST_F(AdministrationTest, ABackupWithoutAccountsServesToo) {
    for (const Loss &lose : {Loss(removeFile), Loss(ruinFile)}) {
        // In the second round the customer is already there from the restore, hence OR IGNORE.
        inDatabase([](Database &db) { db.run("INSERT OR IGNORE INTO customers (id) VALUES ('asha')"); });
        loseFileAfterBackup(lose, BackupType::json);
        start();
        restoreOfferedBackup();
        EXPECT_EQ(inDatabase([](Database &db) { return db.values<QString>("SELECT id FROM customers"); }),
                  QStringList("asha"));
        // A JSON backup brings the customers back but no accounts, so the restored company must
        // have an account waiting to be claimed.
        EXPECT_TRUE(
            inDatabase([](Database &db) { return UserService::getUnclaimedAccount(db).has_value(); }));
    }
}

TEST_F(AdministrationTest, ASwitchToACompanyWhoseFileIsLostOrDamagedOffersItsBackups) {
    const QString second = CompanyRegistryService::createCompany("Second").id;
    const auto damageUsers = [](const QString &path) { damageTable(path, "users"); };
    for (const Loss &lose : {Loss(removeFile), Loss(ruinFile), Loss(damageUsers)}) {
        loseFileAfterBackup(lose);
        // Leaving a company whose file is harmed must work. The way back then fails and "second"
        // stays active, until the restore makes "default" the active company again.
        changeToCompany(pages.currentWidget(), second);
        finish();
        changeToCompany(pages.currentWidget(), "default");
        finish();
        EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), second);
        restoreOfferedBackup();
        EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), "default");
        EXPECT_EQ(usernames(), QStringList("owner"));
    }
}

} // namespace
