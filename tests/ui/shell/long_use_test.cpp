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
        QTest::keyClick(Overlay::top(&page), Qt::Key_Escape);
        finish();
    }

    void openEverything() {
        for (const MainPage &one : mainPages()) {
            go(one.number);
            if (const Rail *rail = page.findChild<Rail *>())
                for (QAbstractButton *section : rail->findChildren<QAbstractButton *>()) {
                    section->click();
                    finish();
                }
        }
        for (const auto list : {MainPage::Customers, MainPage::Products, MainPage::Suppliers}) {
            go(list);
            openAndClose("View");
            openAndClose("Edit");
        }
        go(MainPage::Invoices);
        for (const char *action : {"View", "Apply Payment", "PDF Preview"})
            openAndClose(action);
    }
};

TEST_F(LongUseTest, PagesAndDialogsLeaveNothingBehind) {
    openEverything();
    auto afterOnce = livingObjects();
    openEverything();
    for (const auto &[name, count] : livingObjects())
        EXPECT_LE(count, afterOnce[name]) << name;
}

} // namespace
