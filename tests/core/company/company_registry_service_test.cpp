/*
 * Follows companies through their life: registered at the first start, created, switched to,
 * renamed, deleted, and found again after damage. Three things have to agree here: the list and
 * active id kept in the preferences, the database files in the application folder, and the company
 * name stored inside each file. The tests disturb one of them and check that the others still lead
 * to the right company. A second DatabaseHelper stands for another window or the next start, as
 * both share the preferences and files.
 */
#include "core/company/company_details.h"
#include "core/company/company_info_service.h"
#include "core/company/company_registry_service.h"
#include "core/storage/disk/folders.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/failure.h"
#include "support/files.h"
#include "support/refusal.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace CompanyRegistryService;

namespace {

class CompanyRegistryTest : public testing::Test {
protected:
    static QString pathOf(const QString &fileName) {
        return QDir(Folders::applicationSupport()).filePath(fileName);
    }

    static QStringList files() {
        return QDir(Folders::applicationSupport()).entryList({"*.db"}, QDir::Files, QDir::Name);
    }

    QStringList names() {
        QStringList names;
        for (const CompanyProfile &profile : listCompanies(helper.database()))
            names.append(profile.name);
        return names;
    }

    // Changes the name inside the open database only, not in the list; a company must already be
    // open.
    void rename(const QString &name) {
        CompanyInfo info = *CompanyInfoService::getCompanyInfo(helper.database());
        info.name = name;
        EXPECT_TRUE(CompanyInfoService::updateCompanyInfo(helper.database(), info));
    }

    DatabaseHelper helper;
};

TEST_F(CompanyRegistryTest, TheFirstStartRegistersTheFirstCompany) {
    openActiveCompany(helper);
    EXPECT_EQ(getActiveCompanyId(), "default");
    EXPECT_EQ(names(), QStringList("My Company"));
    // The placeholder inside a new file isn't taken as a name, which is why the list says "My
    // Company" instead.
    EXPECT_EQ(CompanyInfoService::getCompanyInfo(helper.database())->name, "Your Company Name");

    rename("Tea & Co");
    EXPECT_EQ(getActiveCompanyName(helper.database()), "Tea & Co");
}

TEST_F(CompanyRegistryTest, AnOlderFileGivesTheFirstCompanyItsName) {
    {
        // The block closes this connection before the file is opened by others and later removed.
        Database old(pathOf("invoice_manager.db"));
        old.execute("CREATE TABLE company_info (id INTEGER PRIMARY KEY, name TEXT)");
        old.execute("CREATE TABLE settings (key TEXT PRIMARY KEY, value TEXT)");
        // Quotes, a percent sign, a semicolon, a line break and letters beyond ASCII all have to
        // survive being stored in the preferences.
        old.run("INSERT INTO company_info (name) VALUES (?)", "Ünal \"Çay\", 100%;\n茶");
        old.run("INSERT INTO settings VALUES ('installation_id', 'kept')");
    }
    EXPECT_EQ(getOrCreateInstallationId(), "kept");
    EXPECT_ANY_THROW(openActiveCompany(helper)); // it has no version that could be brought up to date
    // From here on the name and the id can only come from what was kept outside the file.
    QFile::remove(pathOf("invoice_manager.db"));
    EXPECT_EQ(names(), QStringList("Ünal \"Çay\", 100%;\n茶"));
    EXPECT_EQ(getOrCreateInstallationId(), "kept");
}

TEST_F(CompanyRegistryTest, AFileThatIsGoneOrEmptyIsLostWhenItsCompanyHasBackups) {
    const QString file = pathOf("invoice_manager.db");
    // The flag says whether a file there proves that this company had data. Another company's
    // folder doesn't, nor does a JSON file that is no backup.
    const std::pair<QString, bool> backups[] = {{pathOf("backups/default/a.invoicedb"), true},
                                                {pathOf("backups/default/a.json"), true},
                                                {Folders::documents() + "/backups/a.invoicedb", true},
                                                {Folders::documents() + "/backups/bookmarks.json", false},
                                                {pathOf("backups/another/a.invoicedb"), false}};
    for (const auto &[backup, lost] : backups) {
        SCOPED_TRACE(qPrintable(backup));
        writeFile(backup, "saved");
        for (const bool gone : {true, false}) {
            // The connection has to be closed first, since Windows doesn't delete a file that is
            // open.
            helper.close();
            QFile::remove(file);
            if (!gone)
                writeFile(file, "");
            if (lost) {
                EXPECT_THROW(openActiveCompany(helper), LostCompanyFile);
                EXPECT_THROW(switchToCompany(helper, "default"), LostCompanyFile);
                // The size is 0 for a missing file as well as for an empty one, so this shows in
                // both rounds that no new database was put in its place.
                EXPECT_EQ(QFileInfo(file).size(), 0);
                // Only this explicit consent lets the open below succeed with a new file.
                beginAnew(getRegisteredCompanies().first());
            }
            EXPECT_NO_THROW(openActiveCompany(helper));
        }
        // A backup left behind would influence the cases after it.
        QFile::remove(backup);
    }
}

TEST_F(CompanyRegistryTest, ACompanyFromItsCreationToItsEnd) {
    openActiveCompany(helper);
    const CompanyProfile second = createCompany(" Second ");
    EXPECT_EQ(names(), QStringList({"My Company", " Second "}));
    EXPECT_EQ(files(), QStringList({"invoice_manager.db", second.dbFileName}));

    switchToCompany(helper, second.id);
    EXPECT_EQ(CompanyInfoService::getCompanyInfo(helper.database())->name, " Second ");
    EXPECT_EQ(helper.activeDbPath(), pathOf(second.dbFileName));
    EXPECT_EQ(getActiveCompanyDbFileName(), second.dbFileName);
    // A blank name and the placeholder are both ignored, so " Second " is still listed below, with
    // its spaces.
    renameCompany(second.id, "  ");
    renameCompany(second.id, "Your Company Name");
    renameCompany("default", "First ");

    EXPECT_EQ(refusalOf([&] { deleteCompany(second.id); }), "Cannot delete the active company.");
    switchToCompany(helper, "default");
    EXPECT_EQ(names(), QStringList({"First ", " Second "}));
    // An unknown id is passed over without an error.
    deleteCompany("who");
    deleteCompany(second.id);
    EXPECT_EQ(files(), QStringList("invoice_manager.db"));
    // The company is already gone, yet the refusal is about the last one: that check comes before
    // the id is looked up.
    EXPECT_EQ(refusalOf([&] { deleteCompany(second.id); }), "Cannot delete the only remaining company.");
}

TEST_F(CompanyRegistryTest, SavedDetailsNameTheOpenCompanyWhileAnotherWindowHasSwitched) {
    openActiveCompany(helper);
    DatabaseHelper otherWindow;
    // This changes the active id in the shared preferences while the first helper keeps its own
    // file open.
    switchToCompany(otherWindow, createCompany("Second").id);

    // The name has to go to the company of the given database. Going by the active id would rename
    // "Second" instead.
    storeCompanyInfo(helper.database(), {.name = "First"});
    EXPECT_EQ(names(), QStringList({"First", "Second"}));
}

TEST_F(CompanyRegistryTest, ARestoredNameIsListedFromTheNextStartOn) {
    openActiveCompany(helper);
    renameCompany("default", "New");
    // As after restoring a backup, the file now carries another name than the list.
    rename("Old");
    helper.close();

    openActiveCompany(helper);
    // With the other company open, "Old" has to come from the list, which shows that the start
    // above has updated it.
    switchToCompany(helper, createCompany("Second").id);
    EXPECT_EQ(names(), QStringList({"Old", "Second"}));
}

TEST_F(CompanyRegistryTest, AFailedSwitchChangesNothing) {
    openActiveCompany(helper);
    const CompanyProfile broken = createCompany("Broken");
    QFile file(pathOf(broken.dbFileName));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    // This is no SQLite header, so the file exists but can't be opened as a database.
    file.write(QByteArray(5000, 'x'));
    file.close();

    const int generation = helper.generation();
    EXPECT_THROW(switchToCompany(helper, broken.id), DatabaseError);
    EXPECT_EQ(refusalOf([&] { switchToCompany(helper, "who"); }), "Unknown company id: who");
    EXPECT_EQ(getActiveCompanyId(), "default");
    EXPECT_EQ(helper.activeDbFileName(), "invoice_manager.db");
    // An unchanged generation means that the helper still has the same database open as before the
    // failed attempts.
    EXPECT_EQ(helper.generation(), generation);
}

TEST_F(CompanyRegistryTest, TheNextStartOpensTheSameCompany) {
    openActiveCompany(helper);
    switchToCompany(helper, createCompany("Second").id);
    DatabaseHelper next;
    openActiveCompany(next);
    EXPECT_EQ(next.activeDbFileName(), helper.activeDbFileName());
}

TEST_F(CompanyRegistryTest, ADamagedListIsLeftAloneUntilTheNextStart) {
    // The list is cut off, of the wrong type, lacking fields, or has an id or file name that would
    // lead out of the application folder.
    for (const char *text : {"[{", "{}", R"([{"id": "default"}])",
                             R"([{"id": "..", "dbFileName": "a.db", "createdAt": "2026-01-01"}])",
                             R"([{"id": "a", "dbFileName": "b/../../a.db", "createdAt": "2026-01-01"}])"}) {
        Preferences::write("company_registry", text);
        EXPECT_ANY_THROW(createCompany("New")) << text;
        // Adding a company must not overwrite a list that couldn't be read; only the opening below
        // replaces it.
        EXPECT_EQ(Preferences::read("company_registry"), text);
        openActiveCompany(helper);
        EXPECT_EQ(names(), QStringList("My Company")) << text;
    }
}

TEST_F(CompanyRegistryTest, WhateverDamageThePreferencesTakeTheNextStartFindsEveryCompany) {
    openActiveCompany(helper);
    switchToCompany(helper, createCompany("Second").id);
    createCompany("Third");
    const QByteArray sound = readFile(Preferences::path());

    const auto start = [&](const QByteArray &damaged) {
        writeFile(Preferences::path(), damaged);
        DatabaseHelper next;
        // An assertion inside a lambda leaves only the lambda, so the remaining kinds of damage
        // are still tried.
        ASSERT_NO_THROW(openActiveCompany(next)) << damaged.constData();
        QStringList listed;
        for (const CompanyProfile &profile : getRegisteredCompanies())
            listed.append(profile.dbFileName);
        // A rebuilt list may have another order, whereas files() is sorted by name.
        listed.sort();
        EXPECT_EQ(listed, files()) << damaged.constData();
        // Damage must not lead to an additional, empty company file either.
        EXPECT_EQ(files().size(), 3) << damaged.constData();
    };
    constexpr int step = 7;
    for (int place = 0; place < sound.size(); place += step) {
        // Keeps only the beginning, from an empty file upwards in steps of seven bytes.
        start(sound.first(place));
        QByteArray flipped = sound;
        // Flips one bit, a different one at each step: bit 0 at place 0, bit 1 at place 7, and bit
        // 0 again at place 56.
        flipped[place] = char(flipped[place] ^ (1 << (place / step % 8)));
        start(flipped);
    }
    const QByteArrayList lines = sound.split('\n');
    for (int gone = 0; gone < lines.size(); ++gone) {
        QByteArrayList others = lines;
        // Each line is missing once, with the others intact.
        others.removeAt(gone);
        start(others.join('\n'));
    }
}

TEST_F(CompanyRegistryTest, PreferencesThatCantBeOpenedAreAnError) {
    // A folder of this name can't be opened as a file. That must not pass for a first start, so no
    // database may be created.
    ASSERT_TRUE(QDir().mkpath(pathOf("preferences.ini")));
    EXPECT_ANY_THROW(openActiveCompany(helper));
    EXPECT_TRUE(files().isEmpty());
}

} // namespace
