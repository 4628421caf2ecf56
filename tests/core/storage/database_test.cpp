/*
 * Checks the database wrapper against real SQLite: binding and reading values, nested statements
 * and transactions, and errors that name the file. The fixture gives each test a notes table, and
 * rows() then tells what was really kept. DatabaseError stands for a failure of SQLite, while
 * std::logic_error reports wrong use of the wrapper by the calling code.
 */
#include "core/storage/database.h"
#include "core/storage/failure.h"
#include "support/test_database.h"

#include <QFile>

#include <sqlite3.h>

namespace {

class DatabaseTest : public testing::Test {
protected:
    DatabaseTest() { db->execute("CREATE TABLE notes (id INTEGER PRIMARY KEY, text TEXT, amount REAL)"); }

    int rows() { return db->value<int>("SELECT count(*) FROM notes").value(); }

    void add(const QString &text) { db->run("INSERT INTO notes (text) VALUES (?)", text); }

    TestDatabase db;
};

TEST_F(DatabaseTest, ValuesComeBackAsTheyWereBound) {
    const QString awkward = QString::fromUtf8("O'Neil; \"x\" %1\nनमस्ते བོད་ 中文");
    // The id is beyond 32 bits, so it would come back changed if it passed through an int on the
    // way.
    db->run("INSERT INTO notes VALUES (?, ?, ?)", 9'000'000'000, awkward, 0.1);
    // A null QString is stored as an empty text, but an empty optional as NULL; the reads below
    // tell the two apart.
    db->run("INSERT INTO notes VALUES (?, ?, ?)", 1, QString(), std::optional<double>());

    EXPECT_EQ(db->values<QString>("SELECT text FROM notes ORDER BY id DESC"), QStringList({awkward, ""}));
    EXPECT_EQ(db->value<qint64>("SELECT id FROM notes WHERE amount = ?", 0.1), 9'000'000'000);

    Query query = db->query("SELECT amount, text FROM notes WHERE id = 1");
    ASSERT_TRUE(query.next());
    double amount = 7;
    query.read(0, amount);
    EXPECT_EQ(amount, 7) << "NULL leaves the value as it was";
    EXPECT_EQ(query.get<std::optional<double>>(0), std::nullopt);
    EXPECT_EQ(query.get<std::optional<QString>>(1), "");
}

TEST_F(DatabaseTest, TheSameStatementCanRunInsideItself) {
    add("a");
    add("b");
    int pairs = 0;
    const char *all = "SELECT id FROM notes";
    // Both loops use the same SQL text. If they shared one prepared statement, the inner loop
    // would reset the outer one and the count would not be 2 x 2.
    for (Query outer = db->query(all); outer.next();)
        for (Query inner = db->query(all); inner.next();)
            ++pairs;
    EXPECT_EQ(pairs, 4);
}

TEST_F(DatabaseTest, TransactionKeepsAllOrNothing) {
    EXPECT_THROW(db->transaction([&] {
        add("outer");
        db->transaction([&] { add("inner"); });
        throw Refusal("no");
    }),
                 Refusal);
    EXPECT_EQ(rows(), 0);

    // A failure caught halfway must not let the rest be stored.
    EXPECT_THROW(db->transaction([&] {
        add("outer");
        try {
            db->transaction([&] { db->run("INSERT INTO missing VALUES (1)"); });
        } catch (const DatabaseError &) {
        }
    }),
                 std::logic_error);
    EXPECT_EQ(rows(), 0);

    EXPECT_EQ(db->transaction([&] {
        add("kept");
        return 5;
    }),
              5);
    EXPECT_EQ(rows(), 1);
}

TEST_F(DatabaseTest, AWriteWhileReadingIsUndone) {
    EXPECT_THROW(db->reading([&] { add("stray"); }), std::logic_error);
    EXPECT_EQ(rows(), 0);
}

TEST_F(DatabaseTest, AFullDiskLeavesTheFileAsItWas) {
    add("before");
    // Stands in for a full disk: about 100,000 bytes are then asked of a file held to three pages.
    db->execute("PRAGMA max_page_count = 3");
    try {
        db->transaction([&] {
            for (int i = 0; i < 100; ++i)
                add(QString(1000, 'x'));
        });
        FAIL() << "the disk was not full";
    } catch (const DatabaseError &error) {
        EXPECT_EQ(error.code, SQLITE_FULL);
        EXPECT_STREQ(error.what(), "test.db: database or disk is full");
    }
    // With room again, the same connection must go on working, so the failed transaction can't
    // have been left open.
    db->execute("PRAGMA max_page_count = 1000");
    EXPECT_EQ(rows(), 1);
    add("after");
    EXPECT_EQ(rows(), 2);
}

TEST(DatabaseFile, RefusesWhatIsNoDatabase) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("letter.db");
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(QByteArray(4096, 'x'));
    file.close();
    try {
        Database db(path);
        FAIL() << "opened";
    } catch (const DatabaseError &error) {
        EXPECT_STREQ(error.what(), "letter.db: file is not a database");
    }
}

} // namespace
