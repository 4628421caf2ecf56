/*
 * Follows a session from the start of the program to its end: accepting the terms, opening or
 * repairing the company's file, the wizard, signing in and out, idle time, changing the company
 * and closing the window. Most tests call start(), put a user into the session by
 * navigateAfterAuth() and judge by whether there is a main window and which buttons are shown.
 * Many change files or tables behind the program's back, so the order of closing, damaging and
 * starting again matters.
 */
#include "core/accounts/recovery_code_service.h"
#include "core/accounts/user_service.h"
#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/sales/document_saving.h"
#include "core/storage/disk/folders.h"
#include "documents/pdf_font_service.h"
#include "support/damaged_table.h"
#include "support/files.h"
#include "support/program_test.h"
#include "support/stored_records.h"
#include "ui/editor/model/editor_model.h"
#include "ui/session/company_change.h"
#include "ui/shell/main_pages.h"
#include "ui/shell/sidebar.h"

#include <QDir>
#include <QFile>

namespace {

class SessionFlowTest : public ProgramTest {
protected:
    void signIn() {
        start();
        inDatabase([](Database &db) { UserService::claimAccount(db, "owner", "old password"); });
        Session::instance().navigateAfterAuth(pages.currentWidget(), {.id = "user-001", .username = "asha"});
        settle();
        // The wizard comes only until it has been ended, so later calls on the same company may
        // not meet it.
        if (button("Skip"))
            press("Skip");
        ASSERT_TRUE(mainWindow());
    }
};

TEST_F(SessionFlowTest, TheTermsComeOnce) {
    // Acceptance of another version does not count, so the page must come and then store the
    // current one.
    Preferences::write("terms_accepted_version", "2025-01-01.1");
    start();
    press("I agree");
    EXPECT_EQ(Preferences::read("terms_accepted_version"), "2026-11-10.4");
    EXPECT_FALSE(button("I agree"));

    start();
    EXPECT_FALSE(button("I agree"));
}

TEST_F(SessionFlowTest, AFileThatCannotBeOpenedCanBePutRight) {
    const QString path = QDir(Folders::applicationSupport()).filePath("invoice_manager.db");
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    // These bytes are no SQLite header, so the file exists but cannot be opened as a database.
    file.write(QByteArray(5000, 'x'));
    file.close();

    start();
    Overlay *dialog = Overlay::top(&page);
    ASSERT_TRUE(dialog);
    // Without a database there is nothing to go on with, so Escape must leave the dialog open.
    QTest::keyClick(dialog, Qt::Key_Escape);
    EXPECT_EQ(Overlay::top(&page), dialog);

    // With the file out of the way, the retry creates a new one.
    ASSERT_TRUE(QFile::remove(path));
    press("Retry");
    EXPECT_FALSE(Overlay::top(&page));
    EXPECT_TRUE(QFile::exists(path));
}

TEST_F(SessionFlowTest, DamageThatLetsNobodySignInOffersTheBackups) {
    start();
    DatabaseHelper helper;
    // Made while the file is still sound; both rounds below restore from it. The helper is closed
    // afterwards so that it does not hold the file.
    const QString backup = BackupManager::createBackup(helper, "default", "Shop", BackupType::database).path;
    helper.close();
    for (const char *table : {"users", "company_info"}) {
        SCOPED_TRACE(table);
        // In the second round this also shows that the repair of the first one worked.
        start();
        EXPECT_FALSE(button("Restore Backup"));

        // The program has to let go of the file before it is damaged from outside.
        changeFile(
            &page, [](DatabaseHelper &open) { open.close(); }, [] {}, {});
        finish();
        damageTable(helper.activeDbPath(), table);
        start();
        finish();
        EXPECT_TRUE(button("Restore Backup"));

        // Puts the sound copy back directly, so that Retry finds a readable file and the next
        // table can be damaged.
        changeFile(
            &page, [backup](DatabaseHelper &open) { BackupManager::replaceDamagedFile(open, backup); }, [] {},
            {});
        press("Retry");
    }
}

TEST_F(SessionFlowTest, WhenTwoFilesAreDamagedTheBackupOfTheOtherCompanyLeadsOn) {
    const CompanyProfile active = CompanyRegistryService::createCompany("Shah & Sons");
    const CompanyProfile other = CompanyRegistryService::createCompany("Patel Traders");
    // The copy has to be taken before both files are overwritten. Only this company gets a backup,
    // so at first none is offered.
    writeFile(BackupFiles::ownFolder(other.id) + "/sound.invoicedb", readFile(other.path()));
    for (const CompanyProfile &company : {active, other})
        writeFile(company.path(), QByteArray(5000, 'x'));
    start();
    EXPECT_FALSE(button("Restore Backup"));
    fromMenu("Switch", other.name);
    fromMenu("Restore Backup", BackupManager::getBackupList(other.id).value(0).formattedTime());
    press("Confirm");
    EXPECT_EQ(page.windowTitle(), "Quorvanite — Patel Traders");
    EXPECT_TRUE(button("Create account"));
}

TEST_F(SessionFlowTest, AFailedImportIsToldBeforeAnythingIsEntered) {
    const QByteArray roaming = qgetenv("APPDATA");
    QTemporaryDir earlier;
    qputenv("APPDATA", earlier.path().toLocal8Bit());
    writeFile(earlier.filePath("dravik/pellaro/invoice_manager.db"), "");
    // A file stands where the folder for backups should be, so this part of the import has to
    // fail.
    writeFile(Folders::applicationSupport() + "/backups", "no folder");
    start();
    // Set back as soon as the start is over, since the environment is shared by all tests of the
    // process.
    qputenv("APPDATA", roaming);
    EXPECT_THAT(shown(), testing::HasSubstr("earlier program could not be taken over: backups: "));
    press("OK");
    EXPECT_TRUE(button("Create account"));
}

TEST_F(SessionFlowTest, TheDatabaseOfAnotherProgramIsLeftAsItIs) {
    const QString path = QDir(Folders::applicationSupport()).filePath("invoice_manager.db");
    // The temporary object is gone at the end of the statement, so the file is closed before the
    // program opens it.
    Database(path).execute("CREATE TABLE recipes (name)");
    start();
    EXPECT_TRUE(button("Retry"));
    // The foreign table must still be the only entry, which means that nothing was created in the
    // file.
    EXPECT_EQ(Database(path).values<QString>("SELECT name FROM sqlite_master"), QStringList{"recipes"});
}

TEST_F(SessionFlowTest, TheWizardComesUntilItHasBeenEnded) {
    start();
    inDatabase([](Database &db) { RecoveryCodeService::createFor(db, "user-001"); });
    // An ordinary user goes straight to the main window and does not use up the wizard. Signing
    // out after Continue leaves it unfinished, so it comes again; Skip ends it, and the last visit
    // reaches the main window.
    const std::pair<const char *, const char *> visits[] = {
        {"user", "Logout"}, {"admin", "Continue"}, {"admin", "Skip"}, {"admin", "Logout"}};
    for (const auto &[role, pressed] : visits) {
        Session::instance().navigateAfterAuth(pages.currentWidget(), {.id = "user-001", .userType = role});
        settle();
        // Either the wizard has the focus in its first field or there is a main window, never both
        // or neither.
        EXPECT_EQ(QApplication::focusWidget()->accessibleName() == "Company Name", !mainWindow());
        press(pressed);
        Session::instance().signOut();
        settle();
    }
}

TEST_F(SessionFlowTest, RightsThatWereTakenElsewhereEndWithTheNextPage) {
    start();
    const User owner = inDatabase([](Database &db) {
        UserService::claimAccount(db, "owner", "old password");
        RecoveryCodeService::createFor(db, "user-001");
        SettingsService::setSetting(db, SettingKey::onboardingCompleted, true);
        return *UserService::getUserById(db, "user-001");
    });
    Session::instance().navigateAfterAuth(pages.currentWidget(), owner);
    finish();
    ASSERT_TRUE(mainWindow());

    // The session still holds the user as an administrator. The change is noticed when the next
    // page is opened.
    inDatabase([](Database &db) { db.execute("UPDATE users SET user_type = 'user'"); });
    mainWindow()->selectTab(MainPage::Settings);
    finish();
    EXPECT_TRUE(button("Privacy Policy"));
    EXPECT_FALSE(button("Save"));

    inDatabase([](Database &db) { db.execute("DELETE FROM users"); });
    mainWindow()->selectTab(MainPage::Products);
    finish();
    EXPECT_FALSE(mainWindow());
}

TEST_F(SessionFlowTest, WhoWasDeletedElsewhereStoresNothingOnTheOpenPage) {
    signIn();
    mainWindow()->selectTab(MainPage::Editor);
    finish();
    // The document is complete, so the deleted user is the only reason left to refuse it.
    page.findChild<EditorModel *>()->edit([](EditorState &state) {
        state.form.customer.name = "Asha";
        state.form.items = {{.product = {.id = Product::newCustomId(), .name = "Tea", .price = 100}}};
    });
    run("DELETE FROM users");
    press("Create Invoice (Ctrl+S)");
    EXPECT_EQ(messages(), QStringList{"Error creating invoice: This user no longer exists."});

    Session::instance().signOut();
    finish();
    // Signing out must not store the document as a draft either.
    EXPECT_TRUE(inDatabase([](Database &db) { return allInvoices(db); }).isEmpty());
}

TEST_F(SessionFlowTest, AnIdleSignOutKeepsWhatWasTypedAsADraft) {
    signIn();
    const auto tea = [] {
        return InvoiceItem{.product = {.id = Product::newCustomId(), .name = "Tea", .price = 100}};
    };
    const auto store = [&](const QString &type, SaveStep step) {
        const Invoice document{
            .customer = {.name = "Asha"}, .items = {tea()}, .date = AppDate::now(), .type = type};
        return inDatabase(
            [=](Database &db) { return saveDocument(db, {.document = document, .step = step}); });
    };
    const Invoice draft = store("Invoice", SaveStep::Draft);
    const Invoice sale = store("Invoice", SaveStep::Finish);
    const Invoice quotation = store("Quotation", SaveStep::Finish);
    const auto typeLine = [&](EditorState &state) { state.form.items.append(tea()); };
    // The cases run in this order on one database, so each list of drafts includes what the
    // earlier cases left.
    const struct {
        std::function<void(DashboardScreen &)> open;
        std::function<void(EditorState &)> type;
        /// Customer and number of lines of each draft.
        QStringList drafts;
    } cases[] = {
        {[](auto &window) { window.selectTab(MainPage::Editor); }, [](EditorState &) {}, {"Asha 1"}},
        {[&](auto &window) { window.editInvoice(sale); }, typeLine, {"Asha 1"}},
        {[&](auto &window) { window.convertQuotationToInvoice(quotation); }, typeLine, {"Asha 1"}},
        {[&](auto &window) { window.editInvoice(draft); }, typeLine, {"Asha 2"}},
        {[](auto &window) { window.selectTab(MainPage::Editor); },
         [&](EditorState &state) {
             typeLine(state);
             state.form.invoiceDiscountType = InvoiceDiscountType::amount;
             state.form.invoiceDiscount = "500";
         },
         {"Asha 2", "Walk-in customer 1"}},
    };
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        one.open(*mainWindow());
        finish();
        page.findChild<EditorModel *>()->edit(one.type);
        // The clock jumps an hour ahead, and the next key must end the session instead of counting
        // as activity.
        platform.slept += std::chrono::hours(1);
        key(Qt::Key_Shift);
        EXPECT_FALSE(mainWindow());
        QStringList drafts;
        for (const Invoice &document : inDatabase([](Database &db) { return allInvoices(db); }))
            if (document.isDraft)
                drafts.append(document.customer.name + ' ' + QString::number(document.items.size()));
        drafts.sort();
        EXPECT_EQ(drafts, one.drafts);
        Session::instance().navigateAfterAuth(pages.currentWidget(), {.id = "user-001", .username = "asha"});
        finish();
    }
    // The draft, the sale and the quotation from the beginning, and the one new draft of the last
    // case.
    EXPECT_EQ(inDatabase([](Database &db) { return allInvoices(db); }).size(), 4);
}

TEST_F(SessionFlowTest, SigningOutLeavesNothingOpen) {
    signIn();
    auto *above = new QWidget;
    pages.push([above] { return above; });
    Session::instance().signOut();
    settle();
    EXPECT_FALSE(mainWindow());
    EXPECT_FALSE(pages.canGoBack());
    EXPECT_EQ(Session::instance().user(), User());
}

TEST_F(SessionFlowTest, AMessageStandsInTheMiddleOfItsPage) {
    signIn();
    MessageBars &bars = MessageBars::of(&page);
    bars.show({.text = "Saved"});
    const int sidebar = mainWindow()->findChild<Sidebar *>()->width();
    // The middle of the area beside the sidebar: with a sidebar of 200 and a page of 1000 it is
    // 600. The page pushed below covers the sidebar, which moves the middle to 500. The tolerance
    // of 1 is for rounding.
    EXPECT_NEAR(bars.geometry().center().x(), (sidebar + page.width()) / 2, 1);
    pages.push([] { return new QWidget; });
    finish();
    EXPECT_NEAR(bars.geometry().center().x(), page.width() / 2, 1);
}

TEST_F(SessionFlowTest, TheSystemEndsTheProgramOnlyWithoutUnsavedWork) {
    start();
    page.show();
    EXPECT_TRUE(page.mayEnd());
    EXPECT_TRUE(page.isVisible());

    LeaveGuard::Answer answer;
    // Keeps the answer function instead of calling it, so the question stays open until the test
    // decides.
    pages.setLeaveQuestion(pages.currentWidget(),
                           [&](LeaveGuard::Answer given) { answer = std::move(given); });
    EXPECT_FALSE(page.mayEnd());
    EXPECT_FALSE(page.mayEnd()) << "while the question is open";
    answer(false);
    EXPECT_TRUE(page.isVisible());
    // After a refusal the question is asked anew and hands over a fresh answer function, which the
    // next line uses.
    EXPECT_FALSE(page.mayEnd());
    answer(true);
    EXPECT_FALSE(page.isVisible());
}

// What fails here is the end of the process.
TEST(ProgramEndTest, WaitsForTheFontsThatAreBeingLoaded) {
    PdfFontService::warmUp();
}

TEST(IdleSessionTest, EndsOnTheSignInPageWhichSaysWhy) {
    Preferences::write("terms_accepted_version", "2026-11-10.4");
    PlatformStandIn platform;
    AppWindow window;
    // Builds its own window and flow because the idle limit is given here, at 50 milliseconds of
    // real time.
    SessionFlow flow(window.pages(), std::chrono::milliseconds(50));
    window.show();
    flow.start();
    settle();
    change(
        &window, [](Database &db) { UserService::claimAccount(db, "owner", "old password"); }, [] {}, {});
    Session::instance().navigateAfterAuth(window.pages().currentWidget(), {.id = "1", .username = "asha"});

    const auto saysWhy = [&] {
        // Exactly one label may carry the text, so a message shown twice fails as well.
        return std::ranges::count(window.findChildren<QLabel *>(), "Session expired due to inactivity.",
                                  &QLabel::text) == 1;
    };
    // Waits until the text appears; 30 seconds is only the upper limit for a slow machine.
    ASSERT_TRUE(QTest::qWaitFor(saysWhy, 30000));
    settle();
    EXPECT_EQ(Session::instance().user(), User());
    EXPECT_TRUE(findButton(window, "Login"));
}

TEST_F(SessionFlowTest, AnotherCompanyBringsItsOwnSettingsAndItsSignInPage) {
    signIn();
    const QString id = CompanyRegistryService::createCompany("Shah & Sons").id;
    askCompanyChange(pages.currentWidget(), id, "Shah & Sons");
    press("Switch");
    EXPECT_FALSE(mainWindow());
    EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), id);
    EXPECT_EQ(page.windowTitle(), "Quorvanite — Shah & Sons");
}

TEST_F(SessionFlowTest, AFailedChangeOfTheCompanyChangesNothing) {
    signIn();
    const CompanyProfile other = CompanyRegistryService::createCompany("Shah & Sons");
    // A folder with the name of the file makes opening it fail, while the company remains
    // registered.
    ASSERT_TRUE(QFile::remove(other.path()) && QDir().mkdir(other.path()));
    askCompanyChange(pages.currentWidget(), other.id, other.name);
    press("Switch");
    EXPECT_TRUE(mainWindow());
    EXPECT_TRUE(button("OK"));
    // The company that was open must stay the active one, or the next start would run into the
    // file that cannot be opened.
    EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), "default");
}

} // namespace
