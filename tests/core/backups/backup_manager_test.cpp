/*
 * Makes backups of a small company as a database copy and as JSON, restores them, and compares
 * every cell before and after. Much of it concerns restores that must not happen or that fail
 * midway: the present data have to survive, no working files may remain, and a copy of what is
 * replaced must exist first. The rest covers file names, several windows on one file, and listing,
 * downloading and deleting backups. The clock is fixed in the fixture, so backups made in one test
 * share the same time.
 */
#include "core/backups/backup_manager.h"
#include "core/backups/legacy_data_migration.h"
#include "core/storage/disk/folders.h"
#include "core/storage/failure.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_date.h"
#include "support/damaged_table.h"
#include "support/files.h"

#include <QLockFile>
#include <QTemporaryDir>

#include <gmock/gmock.h>

using namespace BackupManager;
using testing::HasSubstr;

namespace {

class BackupTest : public testing::Test {
protected:
    // The rows hold what a careless export would lose: text outside ASCII, quotes, a line break, a
    // backslash, an empty name, a missing stock and a date that is just a year.
    BackupTest() {
        AppDate::setNow({{2026, 3, 5}, {14, 7, 9, 123}, Qt::UTC});
        db().run(
            "INSERT INTO products (id, name, price, stock) VALUES ('tea', ?, 12, 3), ('b', '', 0.1, NULL)",
            "चाय \"A\"\n\\");
        db().run("INSERT INTO cash_ledger (id, entry_type, date_time) VALUES ('old', 'expense', '2026')");
    }

    // Asks the helper each time instead of keeping a reference, because tests close the helper and
    // then go on with db().
    Database &db() { return helper.database(); }

    // createBackup reports success but its path is looked up in the list, so this also proves that
    // the new file is listed. An empty path means that none of this type was found.
    QString made(BackupType type, const QString &name = "Shop") {
        EXPECT_TRUE(createBackup(helper, "default", name, type).success);
        for (const BackupInfo &backup : getBackupList("default"))
            if (backup.type == type)
                return backup.path;
        return {};
    }

    QString file(const QString &name, const QByteArray &content) {
        writeFile(root.filePath(name), content);
        return root.filePath(name);
    }

    /// Opening it succeeds and reading it fails, as after its stick was pulled out.
    QString unreadable(const QString &name) {
        // On Linux this file starts at address zero, where nothing is mapped, so the first read
        // ends in an input/output error.
        EXPECT_TRUE(QFile::link("/proc/self/mem", root.filePath(name)));
        return root.filePath(name);
    }

    // The temporary Database is closed at the end of its statement, so the changes are in the file
    // before its path is returned.
    QString copyWith(const QString &name, const QString &sql) {
        Database(file(name, readFile(helper.activeDbPath()))).execute(sql);
        return root.filePath(name);
    }

    /// A copy in which one bit of an index has changed, as on a worn disk.
    QString copyWithFlippedBit() {
        QByteArray bytes = readFile(helper.activeDbPath());
        // Pages are numbered from 1, so a root page 3 with pages of 4096 bytes starts at byte
        // 8192.
        const qsizetype index =
            (db().value<int>("SELECT rootpage FROM sqlite_master WHERE name = 'idx_products_name'").value() -
             1) *
            db().value<int>("PRAGMA page_size").value();
        const qsizetype name = bytes.indexOf("चाय", index);
        // Makes sure that the text found lies in the index page and not further on, for instance
        // in the table.
        EXPECT_LT(name, index + db().value<int>("PRAGMA page_size").value());
        // The third byte of the first letter goes from 9A to 9B, which is another valid letter.
        // The page keeps its structure, and just a comparison of the index with its table reveals
        // the damage.
        bytes[name + 2] = char(bytes[name + 2] ^ 1);
        return file("index.invoicedb", bytes);
    }

    /// Every cell of every table of ours, with its type.
    QList<SqlValue> content() {
        QList<SqlValue> cells;
        for (const QString &table : db().values<QString>(
                 "SELECT name FROM sqlite_master WHERE type = 'table' AND name <> 'sqlite_sequence'"))
            for (Query rows = db().query("SELECT * FROM " + table); rows.next();)
                for (int column = 0; column < rows.columnCount(); ++column)
                    cells.append(rows.value(column));
        return cells;
    }

    QStringList ids(const QString &table) { return db().values<QString>("SELECT id FROM " + table); }

    QTemporaryDir root;
    DatabaseHelper helper;
};

TEST_F(BackupTest, AStartRemovesTheCopyOfAKilledRestoreButNotOfARunningOne) {
    const QDir folder(Folders::applicationSupport());
    // The leftovers include a journal and a half-written file with a random ending. All of them go
    // unless the restore they belong to still holds its lock.
    for (const char *name : {"killed.db.restoring", "killed.db.restoring-journal", "cut.db.restoring.aBcDeF",
                             "running.db.restoring"})
        writeFile(folder.filePath(name), "rows");
    // Holding this lock plays the part of a restore that is still running.
    QLockFile running(folder.filePath("running.db.restore-lock"));
    ASSERT_TRUE(running.lock());
    openCompanyAtStart(helper);
    // The filter ".restor" catches both the copies and the lock files.
    EXPECT_EQ(namesIn(folder.path()).filter(".restor"),
              QStringList({"running.db.restore-lock", "running.db.restoring"}));
    EXPECT_EQ(ids("products").size(), 2);
}

TEST_F(BackupTest, EitherKindBringsTheCompanyBack) {
    const QList<SqlValue> before = content();
    for (const BackupType type : {BackupType::database, BackupType::json}) {
        const QString path = made(type);
        // A restored file that took over this permission couldn't be written to, which is checked
        // below.
        QFile::setPermissions(path, QFile::ReadOwner);
        // Edits, additions, a deletion and a changed id, spread over several tables, so that a
        // restore which merely adds or overwrites rows would be caught.
        db().execute("UPDATE products SET price = 1; INSERT INTO customers (id) VALUES ('new'); "
                     "INSERT INTO product_metadata (product_id) VALUES ('tea'); "
                     "INSERT INTO cash_ledger_history VALUES ('new', 'old', 'edit', '{}', '', '', '2026'); "
                     "INSERT INTO invoice_number_log VALUES (1, '1', 'Invoice', 'edit', '1', '2', '', '', "
                     "'2026'); DELETE FROM settings; UPDATE cash_ledger SET id = 'new'");
        EXPECT_EQ(restoreBackup(helper, path).message, "Backup restored successfully");
        EXPECT_EQ(content(), before);
        EXPECT_TRUE(QFile::permissions(helper.activeDbPath()).testFlag(QFile::WriteOwner));
        // The copies used while restoring must be gone.
        EXPECT_EQ(namesIn(Folders::applicationSupport()),
                  QStringList({"backups", "invoice_manager.db", "invoice_manager.db-journal"}));
    }
}

TEST_F(BackupTest, TheJsonHasItsFormAndNoAccounts) {
    // A byte that isn't valid UTF-8 must not spoil the export.
    db().run("UPDATE products SET description = CAST(x'ff' AS TEXT)");
    const QString path = made(BackupType::json, "  My  Shop:\tMain/1 ");
    // Outer spaces go, the two inner ones become a single underscore, and colon, tab and slash are
    // dropped. The colons of the time become hyphens.
    EXPECT_EQ(QFileInfo(path).fileName(), "invoice_backup_My_ShopMain1_2026-03-05T14-07-09.123.json");
    const std::string text = readFile(path).toStdString();
    EXPECT_THAT(text,
                testing::StartsWith(R"({"customers":[],"products":[{"id":"tea","name":"चाय \"A\"\n\\",)"));
    // The price was inserted as 12 and is written as 12.0, which keeps it a fraction number, while
    // the stock stays whole.
    EXPECT_THAT(text, HasSubstr(R"("price":12.0,"stock":3,"hsncode":null)"));
    EXPECT_THAT(text, testing::EndsWith(
                          R"("app_name":"Quorvanite","backup_type":"json_export","record_count":19}})"));
    EXPECT_THAT(text, testing::Not(HasSubstr("user-001")));
}

TEST_F(BackupTest, EveryCompanyNameGivesAFile) {
    // Nothing of this name can be used, so "company" takes its place.
    EXPECT_THAT(made(BackupType::json, " <?> ").toStdString(), HasSubstr("invoice_backup_company_2026"));
    // The name has 800 bytes in UTF-8, and common file systems allow 255 for a file name, so it
    // has to be shortened.
    EXPECT_FALSE(made(BackupType::database, QString("दुकान 🛒").repeated(40)).isEmpty());
}

TEST_F(BackupTest, AJsonRestoreReplacesWhatTheBackupHoldsAndKeepsAccounts) {
    db().run("INSERT INTO settings VALUES ('onboarding_completed', 'true')");
    db().run("INSERT INTO product_metadata (product_id) VALUES ('tea')");
    // The lists of users and of the tables' own bookkeeping are passed over without being refused
    // as unknown. The items lack an id, once by omission and once as null.
    const QString path = file("a.json", R"({
        "users": [{"id": "intruder", "user_type": "admin"}], "sqlite_sequence": [{"name": "x"}],
        "android_metadata": [{"locale": "en"}], "_migration_log": [{"step": "x"}], "_metadata": {"a": [1]},
        "settings": [{"key": "onboarding_completed", "value": "false"}],
        "invoice_items": [{"invoice_id": "1"}, {"id": null, "restocked": true}],
        "cash_ledger": [{"id": "new", "entry_type": "deposit", "date_time": "2026"}]})");
    EXPECT_EQ(restoreBackup(helper, path).message, "Backup restored successfully");
    EXPECT_EQ(ids("users"), QStringList("user-001"));
    // The backup has no list of products either, yet the products are emptied, while
    // product_metadata without a list is kept.
    EXPECT_EQ(ids("products"), QStringList());
    EXPECT_EQ(ids("cash_ledger"), QStringList("new"));
    EXPECT_EQ(db().value<int>("SELECT count(*) FROM product_metadata"), 1) << "no list in the backup";
    // The present value of this setting wins over the "false" in the backup.
    EXPECT_EQ(db().values<QString>("SELECT value FROM settings"), QStringList("true"));
    // Both rows were given an id of 36 characters, the length of a UUID without braces.
    EXPECT_EQ(db().values<int>("SELECT length(id) FROM invoice_items"), QList({36, 36}));
}

TEST_F(BackupTest, ARefusedOrFailedRestoreChangesNothing) {
    const char *unsound = "Backup file is corrupted or invalid";
    const QByteArray whole = readFile(helper.activeDbPath());
    // The ending decides the kind, and ".JSON" in capitals isn't accepted. The disguised trigger
    // has its type in capitals, which a comparison with "trigger" would miss. The 300,000 brackets
    // must end in a message and not exhaust the stack. In "stuck" the low version makes the
    // upgrade run, which then fails on a password that is a blob. The column "id) --" would end
    // the SQL statement early if names from the file were used unchecked.
    const std::pair<QString, const char *> cases[] = {
        {root.filePath("gone.json"), "Backup file not found"},
#ifdef Q_OS_UNIX
        {unreadable("stick.invoicedb"), "stick.invoicedb: Input/output error"},
        {unreadable("stick.json"), "Input/output error"},
#endif
        {file("a.txt", R"({"products": []})"), unsound},
        {file("b.JSON", R"({"products": []})"), unsound},
        {file("empty.invoicedb", ""), unsound},
        {file("half.invoicedb", whole.left(whole.size() / 2)), unsound},
        {file("torn.invoicedb", QByteArray(whole).replace(8192, 8192, QByteArray(8192, 'x'))), unsound},
        {copyWithFlippedBit(), unsound},
        {copyWith("view.invoicedb", "CREATE VIEW totals AS SELECT 1"), unsound},
        {copyWith("trigger.invoicedb", "CREATE TRIGGER t AFTER INSERT ON invoices BEGIN SELECT 1; END"),
         unsound},
        {copyWith(
             "disguised.invoicedb",
             "CREATE TRIGGER t AFTER INSERT ON invoices BEGIN SELECT 1; END; PRAGMA writable_schema = ON; "
             "UPDATE sqlite_master SET type = 'TRIGGER' WHERE name = 't'"),
         unsound},
        {copyWith("foreign.invoicedb", "DROP TABLE invoices"), unsound},
        {copyWith("nobody.invoicedb", "DELETE FROM users"), unsound},
        {file("deep.json", R"({"customers": [], "_metadata": )" + QByteArray(300'000, '[') +
                               QByteArray(300'000, ']') + '}'),
         "too deeply"},
        {copyWith("newer.invoicedb", "PRAGMA user_version = 63"), "(database v63). Update"},
        {copyWith("stuck.invoicedb", "PRAGMA user_version = 1; UPDATE users SET password = x'00'"),
         "Restore failed: The password of a user is not a text."},
        {file("cut.json", R"({"products": [{"id": "a"}, {"id")"), unsound},
        {file("foreign.json", R"({"name": "a", "users": []})"), unsound},
        {file("list.json", R"([[{"id": 1}]])"), "Restore failed: The backup is no JSON object."},
        {file("v2.json", R"({"x": [], "products": [], "_metadata": {"version": "2.0"}})"),
         "Restore failed: Incompatible backup version: 2.0."},
        {file("table.json", R"({"products": [], "Users": [{"id": "x"}]})"), "(unknown Users)"},
        {file("none.json", R"({"products": [], "later": []})"), "(unknown later)"},
        {file("column.json", R"x({"products": [{"id": "a"}, {"id) --": 1}]})x"), "(unknown products.id) --)"},
        {file("shape.json", R"({"products": {"a": {"id": "a"}}})"), "something else than rows"},
        {file("rows.json", R"({"products": [1]})"), "something else than rows"},
        {file("late.json", R"({"products": [{"id": "a"}], "suppliers": [{"id": "s"}]})"), "NOT NULL"}};
    const QList<SqlValue> before = content();
    for (const auto &[path, message] : cases) {
        SCOPED_TRACE(qPrintable(path));
        const BackupResult result = restoreBackup(helper, path);
        EXPECT_FALSE(result.success);
        // Part of the message is enough, as some messages have a prefix or name the file.
        EXPECT_THAT(result.message.toStdString(), HasSubstr(message));
        EXPECT_EQ(content(), before);
        EXPECT_EQ(namesIn(Folders::applicationSupport()).filter("invoice_manager"),
                  QStringList({"invoice_manager.db", "invoice_manager.db-journal"}));
    }
    // The last case passes the checks and fails while its rows are inserted, so the present data
    // had been backed up by then. The others are refused before that step.
    EXPECT_EQ(getBackupList("default").size(), 1) << "only the last one was begun";
}

TEST_F(BackupTest, EveryRestoreCanBeUndone) {
    CompanyRegistryService::openActiveCompany(helper);
    // The automatic backup takes its name from the registry, so the company needs one that can be
    // recognised.
    CompanyRegistryService::renameCompany("default", "My Company");
    const QString folder = Folders::applicationSupport() + "/backups/default/";
    const QString older = made(BackupType::database, "My Company");
    const QByteArray olderBytes = readFile(older);
    db().run("INSERT INTO customers (id) VALUES ('new')");
    const QList<SqlValue> present = content();
    // Each round restores a wrong file, finds the backup that this added, and restores that one.
    // The folder is listed anew in each round because undoing is itself a restore and adds a file
    // too.
    for (const QString &wrong : {file("list.json", R"({"products": [{"id": 1, "name": "Pen"}]})"), older}) {
        const QStringList earlier = namesIn(folder);
        ASSERT_TRUE(restoreBackup(helper, wrong).success);
        EXPECT_EQ(ids("customers"), QStringList());
        QStringList added = namesIn(folder);
        added.removeIf([&](const QString &name) { return earlier.contains(name); });
        ASSERT_EQ(added.size(), 1);
        // The check stops after the seconds because the rest may differ: with the clock fixed, the
        // older backup already has this time in its name.
        EXPECT_TRUE(added[0].startsWith("invoice_backup_My_Company_2026-03-05T14-07-09."));
        ASSERT_TRUE(restoreBackup(helper, folder + added[0]).success);
        EXPECT_EQ(content(), present);
    }
    // A new backup made at the same moment mustn't overwrite the older one.
    EXPECT_EQ(readFile(older), olderBytes);
}

TEST_F(BackupTest, DamagedDataAreKeptBesideTheFileAndBecomeNoBackup) {
    CompanyRegistryService::openActiveCompany(helper);
    const QString good = made(BackupType::database);
    // The file is closed first, so that it is damaged while no connection of this helper holds it.
    helper.close();
    damageTable(helper.activeDbPath(), "products");
    const QByteArray damaged = readFile(helper.activeDbPath());

    ASSERT_TRUE(restoreBackup(helper, good).success);
    // The damaged data may not show up as something to restore from; they are kept under another
    // name beside the database, byte for byte.
    EXPECT_EQ(getBackupList("default").size(), 1);
    const QStringList kept = namesIn(Folders::applicationSupport()).filter("invoice_manager.db.damaged_");
    ASSERT_EQ(kept.size(), 1);
    // Compared as a bool, so a failure doesn't print the whole file.
    EXPECT_TRUE(readFile(Folders::applicationSupport() + '/' + kept[0]) == damaged);
}

TEST_F(BackupTest, WithoutSigningInOnlyADamagedFileIsReplaced) {
    const QString older = made(BackupType::database);
    db().run("INSERT INTO customers (id) VALUES ('new')");
    // The file is sound, so it is refused and the customer added after the backup remains.
    EXPECT_THROW(replaceDamagedFile(helper, older), Refusal);
    EXPECT_EQ(ids("customers"), QStringList("new"));

    helper.close();
    // With the table of users unreadable nobody could sign in, which is the case this function is
    // for.
    damageTable(helper.activeDbPath(), "users");
    replaceDamagedFile(helper, older);
    EXPECT_EQ(ids("users"), QStringList("user-001"));
}

TEST_F(BackupTest, NoRestoreBeginsUnlessThePresentDataAreKept) {
    // A file where the folder should be makes every backup fail, and with it the step that has to
    // come before a restore.
    writeFile(Folders::applicationSupport() + "/backups", "a file in the folder's place");
    const QList<SqlValue> before = content();
    for (const QString &path :
         {file("a.json", R"({"products": []})"), copyWith("a.invoicedb", "DELETE FROM products")}) {
        EXPECT_THAT(restoreBackup(helper, path).message.toStdString(), HasSubstr("Backup failed"));
        EXPECT_EQ(content(), before);
    }
}

TEST_F(BackupTest, ACopyHasTheLatestChangesWhateverAToolHasSet) {
    // In this mode recent changes stay in a separate file until they are merged, so copying the
    // main file alone would miss them. The mode is stored in the database and still holds after
    // the helper has closed and opened it again.
    db().execute("PRAGMA journal_mode = WAL");
    helper.close();
    db().run("DELETE FROM products");
    EXPECT_EQ(Database(made(BackupType::database)).value<int>("SELECT count(*) FROM products"), 0);
}

TEST_F(BackupTest, AnotherWindowNeverGoesOnWithAReplacedFile) {
    DatabaseHelper other;
    // Opens the file now, so the second window holds a connection to it when the restore replaces
    // it.
    other.database();
    const BackupResult result = restoreBackup(helper, made(BackupType::database));
    // A system may also refuse to replace a file that is open.
    const QString told =
        result.success ? createBackup(other, "default", "Shop", BackupType::json).message : result.message;
    EXPECT_THAT(told.toStdString(), HasSubstr(result.success ? "restart" : "open in another window"));
}

TEST_F(BackupTest, OnlyTheFirstCompanyListsTheOlderFolders) {
    const QString backups = Folders::applicationSupport() + "/backups/";
    // Just the first of these belongs in the list: the capital ending and the text file don't
    // count, and the last is another company's.
    for (const char *name : {"default/a.json", "default/x.JSON", "default/notes.txt", "other/b.json"})
        writeFile(backups + name, "own");
    // Has the same name as the company's own backup, which hides it: two entries are expected, not
    // three.
    writeFile(backups + "a.json", "older");
    writeFile(Folders::documents() + "/backups/c.invoicedb", "oldest");
    // Qt sets a file's time through an open file, hence Append, which leaves the content alone.
    QFile oldest(Folders::documents() + "/backups/c.invoicedb");
    ASSERT_TRUE(oldest.open(QIODevice::Append));
    oldest.setFileTime(QDateTime({2020, 1, 1}, {9, 30}), QFile::FileModificationTime);

    const QList<BackupInfo> list = getBackupList("default");
    ASSERT_EQ(list.size(), 2);
    EXPECT_EQ(list[0].path, backups + "default/a.json");
    EXPECT_EQ(AppDate::toText(list[1].modified), "2020-01-01T09:30:00.000");
    EXPECT_EQ(getBackupList("other").size(), 1);

    // A file of the same name among the downloads is replaced.
    writeFile(Folders::downloads() + "/a.json", "earlier");
    EXPECT_TRUE(downloadBackup(list[0].path).success);
    EXPECT_EQ(readFile(Folders::downloads() + "/a.json"), "own");
    EXPECT_TRUE(deleteBackup(list[0].path));
    // The second deletion finds no file and says so by returning false.
    EXPECT_FALSE(deleteBackup(list[0].path));
    EXPECT_EQ(downloadBackup(list[0].path).message, "Backup file not found");
}

// The unit is chosen by the bytes before rounding. One byte short of a megabyte is 1023.999 KB,
// which is shown as 1024.0KB and not as 1.0MB.
TEST(BackupInfo, SizesAreShortened) {
    for (const auto &[size, text] :
         {std::pair(1023, "1023B"), {1024, "1.0KB"}, {1048575, "1024.0KB"}, {1048576, "1.0MB"}})
        EXPECT_EQ(BackupInfo{.size = size}.formattedSize(), text);
}

} // namespace
