/*
 * Checks what saveFile() leaves on disk and tells the user when a step fails. The fixture writes
 * an old file and offers its path as the user's choice, so each test can tell a replaced file from
 * an untouched one.
 */
#include "core/storage/disk/files.h"
#include "support/company_page.h"
#include "support/files.h"
#include "support/platform_stand_in.h"
#include "ui/session/save_file.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

class SaveFileTest : public CompanyPage {
protected:
    SaveFileTest() {
        Files::write(path, "old");
        platform.choices = {{FileChoice::Result::Chosen, path}};
    }

    QByteArray stored() const { return readFile(path); }

    PlatformStandIn platform;
    QTemporaryDir folder;
    // Built from folder, so it has to be declared after it.
    QString path = folder.filePath("list.csv");
};

TEST_F(SaveFileTest, AFileThatCantBeOpenedIsSavedAllTheSame) {
    platform.opens = false;
    saveFile(&page, {.opens = true}, [] { return QByteArray("new"); });
    finish();
    EXPECT_EQ(stored(), "new");
    EXPECT_EQ(messages(), QStringList{"Saved: " + path});
}

TEST_F(SaveFileTest, AFailureLeavesTheOldFile) {
    // The content throws before there is anything to write, so the old file stays, and the reason
    // reaches the message through failedMessage.
    saveFile(&page, {.failedMessage = [](const QString &reason) { return "Export: " + reason; }},
             []() -> QByteArray { throw std::runtime_error("no rows"); });
    finish();
    EXPECT_EQ(stored(), "old");
    EXPECT_EQ(messages(), QStringList{"Export: no rows"});
}

} // namespace
