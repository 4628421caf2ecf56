/*
 * Looks for objects that pile up while the program is used. Each test does the same thing twice
 * and compares the number of living objects per class after the first and the second time. The
 * fixture signs the owner in to a filled company, so that the lists have rows to open.
 */
#include "core/accounts/user_service.h"
#include "core/text/app_date.h"
#include "sample_company.h"
#include "support/program_test.h"
#include "ui/shell/main_pages.h"
#include "ui/widgets/pages/rail.h"

namespace {

/// How many there are of each class: every widget, and all that belongs to a window or the application.
std::map<std::string, int> livingObjects() {
    QObjectList objects = qApp->findChildren<QObject *>();
    // Windows are not children of the application object, so they are added with all they contain.
    // An object without a parent that is no widget is not found.
    for (QWidget *window : QApplication::topLevelWidgets())
        objects << window << window->findChildren<QObject *>();
    std::map<std::string, int> counts;
    for (const QObject *object : objects)
        ++counts[object->metaObject()->className()];
    return counts;
}

class LongUseTest : public ProgramTest {
protected:
    LongUseTest() {
        const User owner = inDatabase([](Database &db) {
            fillSampleCompany(db, {.documents = 40, .now = AppDate::now()});
            UserService::claimAccount(db, "owner", "tea at four");
            return UserService::getUserByUsername(db, "owner").value();
        });
        start();
        Session::instance().navigateAfterAuth(pages.currentWidget(), owner);
        finish();
        press("Later");
    }

    void go(MainPage::Number number) {
        mainWindow()->selectTab(number);
        finish();
        ASSERT_EQ(mainWindow()->page(), number);
    }

    void openAndClose(const QString &action) {
        act(action);
        ASSERT_TRUE(Overlay::top(&page)) << qPrintable(action);
        key(Qt::Key_Escape);
    }

    /// The first time may make what is kept for later.
    static void expectNothingLeftBy(const std::function<void()> &use) {
        use();
        // Not const, because operator[] below adds a zero for a class that was not there before.
        // Three labels after the first use and four after the second fail; three or fewer pass.
        auto afterOnce = livingObjects();
        use();
        for (const auto &[name, count] : livingObjects())
            EXPECT_LE(count, afterOnce[name]) << name;
    }
};

TEST_F(LongUseTest, PagesLeaveNothingBehind) {
    // Both rounds end on the same page, so the two counts are taken in the same state.
    expectNothingLeftBy([this] {
        for (const MainPage &one : mainPages())
            go(one.number);
    });
}

TEST_F(LongUseTest, NorDoTheSectionsOfAPage) {
    for (const auto number : {MainPage::Reports, MainPage::Settings}) {
        go(number);
        // Fetched once and clicked in both rounds, so the rail's buttons must outlive the change
        // of section.
        const auto sections = page.findChild<Rail *>()->findChildren<QAbstractButton *>();
        ASSERT_FALSE(sections.isEmpty());
        expectNothingLeftBy([&] {
            for (QAbstractButton *section : sections) {
                section->click();
                finish();
            }
        });
    }
}

TEST_F(LongUseTest, NorDoDialogs) {
    const std::pair<MainPage::Number, QStringList> lists[] = {
        {MainPage::Invoices, {"View", "Apply Payment", "PDF Preview"}},
        {MainPage::Customers, {"View", "Edit"}},
        {MainPage::Products, {"View", "Edit"}},
        {MainPage::PurchaseBills, {"View"}},
        {MainPage::Suppliers, {"View", "Edit"}}};
    for (const auto &[number, actions] : lists) {
        go(number);
        // Each action is measured by itself, so a failure belongs to one dialog.
        for (const QString &action : actions)
            expectNothingLeftBy([&] { openAndClose(action); });
    }
}

} // namespace
