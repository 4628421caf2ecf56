/*
 * Tests how openCompanyFile makes a company file and what it does when it cannot. A new file is
 * checked by its table count, version and first rows. The other tests start from a file the
 * fixture has already made, then damage it, lock it or fill the disk, and expect a DatabaseError
 * with an exact text. Once the obstacle is gone, the same path must open again.
 */
#include "support/full_disk.h"
#include "support/test_company.h"

#include <QFile>

#ifdef Q_OS_UNIX
#include <unistd.h>
#endif

namespace {

TEST(NewCompanyFile, HasItsTablesAndFirstRows) {
    TestCompany company;
    EXPECT_EQ(company->value<int>("SELECT count(*) FROM sqlite_master WHERE type = 'table' "
                                  "AND name NOT LIKE 'sqlite_%'"),
              21);
    EXPECT_EQ(company->value<int>("SELECT count(*) FROM sqlite_master WHERE name LIKE 'idx_%'"), 33);
    EXPECT_EQ(company->value<int>("PRAGMA user_version"), 62);
    EXPECT_EQ(company->values<QString>("SELECT name || '|' || pan_number || '|' || country || '|' || id "
                                       "FROM company_info"),
              QStringList("Your Company Name||India|1"));
    EXPECT_EQ(company->values<QString>("SELECT key || '=' || value FROM settings ORDER BY rowid"),
              QStringList({"invoice_template=classic", "currency=INR", "credit_note_prefix=CN-",
                           "debit_note_prefix=DN-"}));
    EXPECT_EQ(company->values<QString>("SELECT password FROM users WHERE username = 'admin' "
                                       "AND salt IS NULL AND password_changed = 0"),
              QStringList(""));
}

class BrokenCompanyFile : public testing::Test {
protected:
    BrokenCompanyFile() { openCompanyFile(path); }

    void expectRefusal(const char *text) const {
        try {
            openCompanyFile(path);
            ADD_FAILURE() << "opened";
        } catch (const DatabaseError &error) {
            EXPECT_STREQ(error.what(), text);
        }
    }

    QTemporaryDir folder;
    const QString path = folder.filePath("company.db");
    QFile file{path};
};

TEST_F(BrokenCompanyFile, DamageIsToldAndLeftAlone) {
    // Unbuffered, so that the writes below reach the file before openCompanyFile reads it through
    // a handle of its own.
    ASSERT_TRUE(file.open(QIODevice::ReadWrite | QIODevice::Unbuffered));
    const QByteArray whole = file.readAll();
    QByteArray damaged = whole;
    // The first 100 bytes are SQLite's file header. They stay whole, so the file still looks like
    // a database and the damage lies behind them.
    damaged.replace(100, 3000, QByteArray(3000, 'x'));
    file.seek(0);
    file.write(damaged);
    expectRefusal("company.db: database disk image is malformed");
    file.seek(0);
    EXPECT_TRUE(file.readAll() == damaged);
    file.seek(0);
    file.write(whole);
    EXPECT_NO_THROW(openCompanyFile(path));
}

// Windows has no such ways to take a process's rights or room.
#ifdef Q_OS_UNIX
TEST_F(BrokenCompanyFile, AFileThatCannotBeWrittenIsNotOpened) {
    // The superuser may write everything, so the test goes on as somebody else.
    const uid_t user = geteuid();
    // A temporary folder is open to its owner alone, so the other user needs rights to reach the
    // file in it.
    QFile::setPermissions(folder.path(), QFile::Permissions(0x7777));
    file.setPermissions(QFile::Permissions(0x4444));
    ASSERT_EQ(seteuid(user == 0 ? 65534 : user), 0);
    expectRefusal("company.db: attempt to write a readonly database");
    // The user must change back first, since only a file's owner or the superuser may set its
    // permissions.
    ASSERT_EQ(seteuid(user), 0);
    file.setPermissions(QFile::Permissions(0x6666));
    EXPECT_NO_THROW(openCompanyFile(path));
}

TEST_F(BrokenCompanyFile, ANewFileThatFindsNoRoomIsMadeNextTime) {
    file.remove();
    {
        // The limit ends with this block, so the next opening finds room again.
        const FullDisk disk(50'000);
        expectRefusal("company.db: disk I/O error");
    }
    EXPECT_EQ(openCompanyFile(path)->value<int>("SELECT count(*) FROM company_info"), 1);
}
#endif

} // namespace
