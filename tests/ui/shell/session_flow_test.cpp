#include "core/accounts/recovery_code_service.h"
#include "core/accounts/user_service.h"
#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/storage/disk/folders.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/jobs/ask.h"
#include "platform/platform_stand_in.h"
#include "support/buttons.h"
#include "support/settle.h"
#include "ui/session/company_change.h"
#include "ui/session/session.h"
#include "ui/shell/app_window.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/session_flow.h"
#include "ui/widgets/overlays/overlay.h"
#include "ui/widgets/pages/page_stack.h"

#include <QDir>
#include <QFile>
#include <QTest>

namespace {

class SessionFlowTest : public testing::Test {
protected:
    SessionFlowTest() {
        Preferences::write("terms_accepted_version", "2026-11-10.4");
        window.show();
    }

    QAbstractButton *button(const QString &text) const { return findButton(window, text); }

    void press(const QString &text) const {
        ASSERT_TRUE(button(text)) << qPrintable(text);
        button(text)->click();
        settle();
    }

    QWidget *page() const { return window.pages().currentWidget(); }
    DashboardScreen *mainWindow() const { return dynamic_cast<DashboardScreen *>(page()); }

    void signIn() {
        flow.start();
        settle();
        change(
            &window, [](Database &db) { UserService::claimAccount(db, "owner", "old password"); }, [] {}, {});
        Session::instance().navigateAfterAuth(page(), {.id = "1", .username = "asha"});
        settle();
        if (button("Skip"))
            press("Skip");
        ASSERT_TRUE(mainWindow());
    }

    PlatformStandIn platform;
    AppWindow window;
    SessionFlow flow{window.pages()};
};

TEST_F(SessionFlowTest, TheTermsComeOnce) {
    Preferences::write("terms_accepted_version", "2025-01-01.1");
    flow.start();
    settle();
    press("I agree");
    EXPECT_EQ(Preferences::read("terms_accepted_version"), "2026-11-10.4");
    EXPECT_FALSE(button("I agree"));

    flow.start();
    settle();
    EXPECT_FALSE(button("I agree"));
}

TEST_F(SessionFlowTest, AFileThatCannotBeOpenedCanBePutRight) {
    const QString path = QDir(Folders::applicationSupport()).filePath("invoice_manager.db");
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(QByteArray(5000, 'x'));
    file.close();

    flow.start();
    settle();
    Overlay *dialog = Overlay::top(&window);
    ASSERT_TRUE(dialog);
    QTest::keyClick(dialog, Qt::Key_Escape);
    EXPECT_EQ(Overlay::top(&window), dialog);

    ASSERT_TRUE(QFile::remove(path));
    press("Retry");
    EXPECT_FALSE(Overlay::top(&window));
    EXPECT_TRUE(QFile::exists(path));
}

TEST_F(SessionFlowTest, TheWizardComesUntilItHasBeenEnded) {
    window.activateWindow();
    flow.start();
    settle();
    change(
        &window, [](Database &db) { RecoveryCodeService::createFor(db, "user-001"); }, [] {}, {});
    const std::pair<const char *, const char *> visits[] = {
        {"user", "Logout"}, {"admin", "Continue"}, {"admin", "Skip"}, {"admin", "Logout"}};
    for (const auto &[role, pressed] : visits) {
        Session::instance().navigateAfterAuth(page(), {.id = "user-001", .userType = role});
        settle();
        EXPECT_EQ(QApplication::focusWidget()->accessibleName() == "Company Name", !mainWindow());
        press(pressed);
        Session::instance().signOut();
        settle();
    }
}

TEST_F(SessionFlowTest, SigningOutLeavesNothingOpen) {
    signIn();
    auto *above = new QWidget;
    window.pages().push([above] { return above; });
    Session::instance().signOut();
    settle();
    EXPECT_FALSE(mainWindow());
    EXPECT_FALSE(window.pages().canGoBack());
    EXPECT_EQ(Session::instance().user(), User());
}

TEST_F(SessionFlowTest, AnotherCompanyBringsItsOwnSettingsAndItsSignInPage) {
    signIn();
    const QString id = CompanyRegistryService::createCompany("Shah & Sons").id;
    askCompanyChange(page(), id, "Shah & Sons");
    press("Switch");
    EXPECT_FALSE(mainWindow());
    EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), id);
    EXPECT_EQ(window.windowTitle(), "Quorvanite — Shah & Sons");
}

TEST_F(SessionFlowTest, AFailedChangeOfTheCompanyChangesNothing) {
    signIn();
    const CompanyProfile other = CompanyRegistryService::createCompany("Shah & Sons");
    ASSERT_TRUE(QDir(Folders::applicationSupport()).mkdir(other.dbFileName));
    askCompanyChange(page(), other.id, other.name);
    press("Switch");
    EXPECT_TRUE(mainWindow());
    EXPECT_TRUE(button("OK"));
    EXPECT_EQ(CompanyRegistryService::getActiveCompanyId(), "default");
}

} // namespace
