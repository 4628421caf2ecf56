/*
 * Runs the takeover of an old data folder on real files below a temporary root. The fixture fills
 * the old folder with two companies and a hidden backup. Tests then either call the copy phase and
 * the finalizing step themselves, in that order, or let start() do the whole opening with a fresh
 * helper. What counts is the returned status, the companies listed afterwards and which files
 * remain: the old folder may go only once its data has arrived in the target and been opened.
 */
#include "core/accounts/user_service.h"
#include "core/backups/legacy_data_migration.h"
#include "core/company/company_registry_service.h"
#include "core/storage/schema/company_file.h"
#include "support/files.h"

#include <QTemporaryDir>

using enum MigrationStatus;

namespace {

const QString secondFile = "invoice_manager_0f8fad5b-d9cb-469f-a165-70867728950e.db";

class LegacyDataTest : public testing::Test {
protected:
    // APPDATA has to point into the temporary root before forCurrentPlatform() is asked, since the
    // old folder is expected below it.
    LegacyDataTest() {
        qputenv("APPDATA", root.filePath("roaming").toLocal8Bit());
        migration = LegacyDataMigration::forCurrentPlatform();
        old.setPath(migration.legacyDirs.first());
        target.setPath(migration.targetDir);
        writeFile(old.filePath("backups/.hidden"), "secret");
        openCompanyFile(old.filePath("invoice_manager.db"), "First");
        openCompanyFile(old.filePath(secondFile), "Second");
    }

    ~LegacyDataTest() override { qputenv("APPDATA", roaming); }

    /// The names of the companies afterwards.
    static QStringList start() {
        DatabaseHelper helper;
        openCompanyAtStart(helper);
        QStringList names;
        for (const CompanyProfile &company : CompanyRegistryService::listCompanies(helper.database()))
            names.append(company.name);
        return names;
    }

    QString zip() const {
        return QDir(target.filePath("backups")).entryInfoList({"*.zip"}).value(0).filePath();
    }

    // Runs the finalizing step and expects it to decline: the status stays at copied, the old file
    // remains, and the last entry of the log ends with the reason.
    void expectKept(const char *reason) {
        EXPECT_EQ(migration.finalizeAfterSuccessfulOpen(), copied);
        EXPECT_TRUE(old.exists("invoice_manager.db"));
        EXPECT_TRUE(readFile(target.filePath("migration.log")).trimmed().endsWith(reason)) << reason;
    }

    // Member initializers run before the constructor body, so this still catches the value from
    // before the body replaces it; the destructor puts it back.
    const QByteArray roaming = qgetenv("APPDATA");
    const QStringList both{"First", "Second"};
    QTemporaryDir root;
    LegacyDataMigration migration;
    QDir old;
    QDir target;
};

TEST_F(LegacyDataTest, AllCompaniesComeAlongAndOnlyTheOldFolderGoes) {
    writeFile(root.filePath("elsewhere/mine.txt"), "mine");
    // With an error code the call doesn't throw where links can't be created; the test then simply
    // runs without one.
    std::error_code withoutLinks;
    std::filesystem::create_directory_symlink(QDir(root.filePath("elsewhere")).filesystemPath(),
                                              old.filesystemPath() / "link", withoutLinks);
    EXPECT_EQ(start(), both);
    EXPECT_EQ(migration.status(), done);
    EXPECT_EQ(readFile(target.filePath("backups/.hidden")), "secret");
    // Each item is a name, an equals sign and the content. The link is absent, so the zip neither
    // stores nor follows it.
    EXPECT_EQ(zipContent(zip()),
              QStringList({"backups/=", "backups/.hidden=secret", "invoice_manager.db=SQLite",
                           "invoice_manager.db-journal=", secondFile + "=SQLite", secondFile + "-journal="}));
    EXPECT_EQ(namesIn(root.filePath("roaming")), QStringList());
    // Deleting the old folder has to remove the link itself, not the files it leads to.
    EXPECT_EQ(readFile(root.filePath("elsewhere/mine.txt")), "mine");
    EXPECT_EQ(start(), both);
}

TEST_F(LegacyDataTest, TheOldFolderHasNoSayInOurPreferences) {
    writeFile(old.filePath("preferences.ini"), "company_registry=nonsense");
    EXPECT_EQ(start(), both);
}

TEST_F(LegacyDataTest, WithoutAnOldFolderNothingIsWritten) {
    old.removeRecursively();
    // A database one level further down doesn't make the folder an old data folder.
    writeFile(old.filePath("below/invoice_manager.db"), "");
    EXPECT_EQ(migration.runCopyPhase(), none);
    EXPECT_EQ(migration.finalizeAfterSuccessfulOpen(), none);
    EXPECT_EQ(namesIn(target.path()), QStringList());
}

TEST_F(LegacyDataTest, OwnDataIsNeverMixedWithIt) {
    openCompanyFile(target.filePath("invoice_manager.db"), "Own");
    EXPECT_EQ(start(), QStringList("Own"));
    EXPECT_EQ(migration.status(), skipped);
    EXPECT_TRUE(old.exists(secondFile));
}

TEST_F(LegacyDataTest, ACopyThatWasCutOffIsFinished) {
    writeFile(target.filePath(secondFile + ".importing"), "half");
    // One file has arrived whole and the other only half, under its temporary name. The finished
    // file must not be taken for the user's own data, which would end in skipped.
    QFile::copy(old.filePath("invoice_manager.db"), target.filePath("invoice_manager.db"));
    EXPECT_EQ(start(), both);
    EXPECT_EQ(migration.status(), done);
    EXPECT_FALSE(target.exists(secondFile + ".importing"));
}

TEST_F(LegacyDataTest, AFailedCopyLeavesNothingAndDeletesNothing) {
    writeFile(old.filePath("z/last"), "");
    // A plain file where the copy needs a folder makes it fail, each time at a different folder.
    // The databases and the zip must be gone again in both cases.
    for (const char *inTheWay : {"backups", "z"}) {
        target.removeRecursively();
        writeFile(target.filePath(inTheWay), "no folder");
        EXPECT_EQ(migration.runCopyPhase(), failed);
        EXPECT_EQ(target.entryList({"invoice_manager*"}), QStringList());
        EXPECT_TRUE(zip().isEmpty());
        EXPECT_EQ(migration.finalizeAfterSuccessfulOpen(), failed);
        EXPECT_TRUE(old.exists(secondFile));
    }
}

TEST_F(LegacyDataTest, AFailedCopyIsTriedAgainUntilSomethingHasBeenEntered) {
    // The order matters: the round with an entry keeps the old folder, while the other one ends in
    // its deletion and would leave nothing to migrate.
    for (const bool entered : {true, false}) {
        SCOPED_TRACE(entered);
        target.removeRecursively();
        writeFile(target.filePath("backups"), "no folder");
        DatabaseHelper helper;
        EXPECT_TRUE(openCompanyAtStart(helper).contains("backups"));
        // Claiming the account alone doesn't count as entered data, as the second round shows: it
        // does this too and still gets both companies.
        UserService::claimAccount(helper.database(), "asha", "password");
        if (entered)
            helper.database().run("INSERT INTO customers (id) VALUES ('ravi')");
        helper.close();

        QFile::remove(target.filePath("backups"));
        EXPECT_EQ(start(), entered ? QStringList("My Company") : both);
        EXPECT_EQ(migration.status(), entered ? skipped : done);
        EXPECT_EQ(old.exists(secondFile), entered);
    }
}

TEST_F(LegacyDataTest, AFileWithTriggersIsNotTakenOver) {
    Database(old.filePath(secondFile))
        .execute("CREATE TRIGGER t AFTER INSERT ON invoices BEGIN DELETE FROM invoices; END");
    // One unacceptable file stops the whole takeover, so "First" isn't listed either.
    EXPECT_EQ(start(), QStringList("My Company"));
    EXPECT_EQ(migration.status(), failed);
    EXPECT_TRUE(old.exists(secondFile));
}

TEST_F(LegacyDataTest, TheOldFolderStaysWhileAnythingSpeaksForIt) {
    ASSERT_EQ(migration.runCopyPhase(), copied);

    const QString packed = zip();
    QFile::rename(packed, packed + ".away");
    expectKept("backup zip missing.");
    QFile::rename(packed + ".away", packed);

    // Taking the list away makes the folder an unknown one; it is put back before the next case,
    // so that each refusal has a single cause.
    const QStringList candidates = std::exchange(migration.legacyDirs, {});
    expectKept("not a legacy dir.");
    migration.legacyDirs = candidates;

    QFile worked(old.filePath(secondFile));
    ASSERT_TRUE(worked.open(QIODevice::Append));
    // Nothing is written, only the time is moved. A minute ahead is clearly later than the copy,
    // even on a file system with coarse times.
    worked.setFileTime(QDateTime::currentDateTime().addSecs(60), QFile::FileModificationTime);
    expectKept("is younger than the copy.");
    EXPECT_EQ(start(), both);
    EXPECT_EQ(start(), both);
}

TEST_F(LegacyDataTest, ADeletionThatWasCutOffIsFinished) {
    ASSERT_EQ(migration.runCopyPhase(), copied);
    // The copy is complete, so the missing file must not count as a loss: both names come from the
    // target and the rest of the old folder is removed.
    old.remove("invoice_manager.db");
    EXPECT_EQ(start(), both);
    EXPECT_FALSE(old.exists());
}

TEST_F(LegacyDataTest, ALostListOfCompaniesIsMadeAgain) {
    start();
    target.remove("preferences.ini");
    // The list is rebuilt from the files present, but this empty one must not turn up as a third
    // company.
    writeFile(target.filePath("invoice_manager_copy.db"), "");
    EXPECT_EQ(start(), both);
}

} // namespace
