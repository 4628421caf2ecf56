#include "support/run_tests.h"

#include "core/storage/disk/folders.h"
#include "core/storage/jobs/ask.h"
#include "core/storage/schema/schema.h"
#include "core/text/app_date.h"
#include "support/settle.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

/// Gives every test folders of its own and the real time, also when many run in one process.
class NewInstallation : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo &) override { Folders::setRoot(m_folder.emplace().path()); }

    void OnTestEnd(const testing::TestInfo &) override {
        changeFile(
            qApp,
            [](DatabaseHelper &helper) {
                helper.close();
                helper.setActiveFile("invoice_manager.db", Schema::placeholderCompanyName);
            },
            [] {}, {});
        settle();
        AppDate::setNow({});
    }

    std::optional<QTemporaryDir> m_folder;
};

} // namespace

int runTests(int &argc, char **argv, const std::function<std::unique_ptr<QApplication>()> &makeApplication) {
#ifndef Q_OS_WIN // There it would draw letters in another way than the program does.
    qputenv("QT_QPA_PLATFORM", "offscreen");
#endif
    testing::InitGoogleTest(&argc, argv);
    const std::unique_ptr<QApplication> app = makeApplication();
    NewInstallation installation;
    testing::TestEventListeners &listeners = testing::UnitTest::GetInstance()->listeners();
    listeners.Append(&installation);
    const int result = RUN_ALL_TESTS();
    listeners.Release(&installation);
    return result;
}
