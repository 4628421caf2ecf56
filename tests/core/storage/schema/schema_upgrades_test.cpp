/*
 * Checks that openCompanyFile brings files of older versions up to the present tables without
 * losing rows. make writes an old script to path and closes it, openCompanyFile upgrades it, and
 * queries or shape compare the outcome with what is expected. Later tests claim another version
 * for a complete file, let an upgrade fail and kill the program halfway. In the last two, bytes
 * shows whether the file on disk has changed.
 */
#include "core/storage/schema/company_file.h"
#include "core/storage/schema/old_company_files.h"
#include "support/files.h"

#include <QFile>

#include <csignal>

namespace {

/// What a table or index consists of, whatever the order of the columns.
QStringList shape(Database &db) {
    // A column gives a line such as "settings key TEXT 0 - 1": table, column, type, not-null flag,
    // default and place in the primary key. Joining with NULL would make the whole line NULL,
    // hence the '-' for a column without a default. The sort takes the column order out of the
    // comparison, while an index counts with its SQL word for word.
    return db.values<QString>(
        "SELECT m.name || ' ' || p.name || ' ' || p.type || ' ' || p.\"notnull\" || ' ' || "
        "coalesce(p.dflt_value, '-') || ' ' || p.pk "
        "FROM sqlite_master m, pragma_table_info(m.name) p WHERE m.type = 'table' "
        "UNION ALL SELECT tbl_name || ' ' || sql FROM sqlite_master WHERE type = 'index' "
        "ORDER BY 1");
}

class SchemaUpgrades : public testing::Test {
protected:
    /// Writes an old file and closes it.
    void make(const OldCompanyFile &old) {
        // make runs several times on the same path, and its CREATE TABLE statements would fail on
        // tables left from the last round.
        QFile::remove(path);
        Database db(path);
        db.execute(old.sql);
        db.execute(QString("PRAGMA user_version = %1").arg(old.version));
    }

    QByteArray bytes() const { return readFile(path); }

    QTemporaryDir folder;
    const QString path = folder.filePath("company.db");
};

TEST_F(SchemaUpgrades, OldFilesEndLikeANewOne) {
    const QStringList expected = shape(*openCompanyFile(folder.filePath("new.db")));
    for (const OldCompanyFile &old : oldCompanyFiles) {
        SCOPED_TRACE(old.version);
        make(old);
        const auto db = openCompanyFile(path);
        EXPECT_EQ(shape(*db), expected);
        EXPECT_EQ(db->value<int>("PRAGMA user_version"), 62);
        EXPECT_EQ(db->value<QString>("PRAGMA integrity_check"), "ok");
    }
}

TEST_F(SchemaUpgrades, OldRowsKeepWhatTheySay) {
    struct Case {
        const char *sql;
        QStringList expected;
    };

    // The outer list runs in step with oldCompanyFiles. Many queries join several columns into one
    // text, so a NULL in one of them would make it all NULL. "Road 11" is the address "Road 1"
    // followed by shipping_same_as_billing, 1, and "10.57" is the price 10.5 before the stock 7.
    const QList<QList<Case>> cases = {
        {{"SELECT name || address || business_name || shipping_same_as_billing FROM customers",
          {"Søren \"O'Neil\"Road 11"}},
         {"SELECT name || price || stock || type || purchase_price FROM products", {"चाय10.57product0.0"}},
         {"SELECT notes || tax_rate || tax_mode || currency_symbol || is_draft FROM invoices",
          {"100%0.18global₹0"}},
         {"SELECT product_name || quantity || restocked FROM invoice_items WHERE length(id) = 32",
          {"चाय2.51"}},
         // The plain password became its hash, the hashed one stayed.
         {"SELECT password || password_changed FROM users ORDER BY id",
          {"2bb80d537b1da3e38bd30361aa855686bde0eacd7162fef6a25fe97bf527a25b0",
           "0123456789abcdef0123456789abcdef0123456789abcdef0123456789abcdef1"}},
         {"SELECT name || country || pan_number FROM company_info", {"Tea HouseIndia"}},
         {"SELECT key || '=' || value FROM settings ORDER BY key",
          {"credit_note_prefix=CN-", "currency=EUR", "debit_note_prefix=DN-"}}},
        {{"SELECT product_name || quantity || coalesce(unit_price || unit, '') FROM invoice_items ORDER BY "
          "rowid",
          {"Tea1.02.5kg", "Tea1.02.5kg", "Milk3.0"}},
         {"SELECT count(DISTINCT id) FROM invoice_items WHERE length(id) = 32", {"3"}},
         {"SELECT invoice_number FROM invoices", {"INV-7"}},
         {"SELECT value FROM settings WHERE key = 'onboarding_completed'", {"true"}}},
        {{"SELECT created_by FROM cash_ledger ORDER BY id", {"u1", "gone"}},
         {"SELECT value FROM settings ORDER BY key", {"GS-", "DN-"}}}};
    for (int i = 0; i < cases.size(); ++i) {
        make(oldCompanyFiles[i]);
        const auto db = openCompanyFile(path);
        for (const Case &one : cases[i])
            EXPECT_EQ(db->values<QString>(one.sql), one.expected) << one.sql;
    }
}

TEST_F(SchemaUpgrades, AFileMayHaveMoreThanItsVersionSays) {
    openCompanyFile(path)->run(
        "INSERT INTO invoice_items (id, description, line_metadata) VALUES ('i', 'd', 'm')");
    const QStringList expected = shape(*openCompanyFile(path));
    const auto reopenedAs = [&](int version) {
        // The temporary connection closes at the end of this statement, before the file is opened
        // again. The tables stay complete, so steps of the upgrade meet columns that are already
        // there.
        Database(path).execute(QString("DELETE FROM _migration_log; PRAGMA user_version = %1").arg(version));
        return openCompanyFile(path);
    };
    // 63 lies above the present version and must come back to 62 too.
    for (int version = 1; version < 64; ++version) {
        const auto db = reopenedAs(version);
        EXPECT_EQ(shape(*db), expected) << version;
        EXPECT_EQ(db->value<int>("PRAGMA user_version"), 62);
        EXPECT_EQ(db->value<QString>("SELECT description || line_metadata FROM invoice_items"), "dm")
            << version;
    }

    const QList<std::pair<int, QStringList>> logs = {
        {60, {"62 create_product_photos success"}},
        {56,
         {"57 rerun_performance_indexes success", "58 create_invoice_number_log success",
          "59 index_products_quick_code success", "62 create_product_photos success"}},
        {53,
         {"54 create_cash_ledger success", "54 add_low_stock_limit_to_products skipped",
          "54 add_created_at_to_cash_ledger skipped", "54 create_cash_ledger_history success"}},
        {23, {"22 add_pan_number_to_company_info skipped", "23 add_invoice_number_to_invoices skipped"}}};
    for (const auto &[version, expected] : logs) {
        const auto db = reopenedAs(version);
        // The limit is the length of the expected list, so this compares the beginning of the log.
        EXPECT_EQ(db->values<QString>("SELECT version || ' ' || step || ' ' || status FROM _migration_log "
                                      "ORDER BY id LIMIT ?",
                                      expected.size()),
                  expected);
    }
}

TEST_F(SchemaUpgrades, AFailedUpgradeChangesNothing) {
    make(oldCompanyFiles[1]);
    Database(path).execute("ALTER TABLE products RENAME TO elsewhere");
    const QByteArray before = bytes();
    // The second attempt must fail in the same way as the first, with the file still unchanged.
    for (int attempt = 0; attempt < 2; ++attempt) {
        try {
            openCompanyFile(path);
            ADD_FAILURE() << "opened";
        } catch (const DatabaseError &error) {
            EXPECT_STREQ(error.what(), "company.db: no such table: products");
        }
        EXPECT_TRUE(bytes() == before);
    }
    Database(path).execute("ALTER TABLE elsewhere RENAME TO products");
    EXPECT_EQ(openCompanyFile(path)->value<int>("SELECT count(*) FROM invoice_items"), 3);
}

// On Windows the child of such a test begins anew, with another folder.
#ifdef Q_OS_UNIX
/// Ends the program in the middle of the upgrade, after half of it has reached the file.
int dieWhenATableIsDropped(sqlite3 *db, char **, const void *) {
    const auto onStatement = [](unsigned, void *connection, void *, void *sql) {
        if (QByteArray(static_cast<const char *>(sql)).startsWith("DROP TABLE")) {
            // Writes the changed pages to the file although the transaction is still open; they
            // might otherwise wait in memory until the commit.
            sqlite3_db_cacheflush(static_cast<sqlite3 *>(connection));
            std::raise(SIGKILL);
        }
        return 0;
    };
    return sqlite3_trace_v2(db, SQLITE_TRACE_STMT, onStatement, db);
}

TEST_F(SchemaUpgrades, AProgramKilledInTheMiddleLeavesTheOldFile) {
    make(oldCompanyFiles[1]);
    const QByteArray before = bytes();
    // The block runs in a child process, so the extension is registered there and the later
    // openings in this process are not killed.
    EXPECT_EXIT(
        {
            sqlite3_auto_extension(reinterpret_cast<void (*)()>(dieWhenATableIsDropped));
            openCompanyFile(path);
        },
        testing::KilledBySignal(SIGKILL), "");
    EXPECT_FALSE(bytes() == before) << "nothing had reached the file";
    {
        // Opened with Database, since openCompanyFile would upgrade at once. SQLite rolls the
        // half-written pages back from the journal when it first reads the file.
        Database db(path);
        EXPECT_EQ(db.value<int>("PRAGMA user_version"), 36);
        EXPECT_EQ(db.value<int>("SELECT count(*) FROM invoice_items"), 3);
    }
    EXPECT_EQ(openCompanyFile(path)->value<int>("SELECT count(*) FROM invoice_items"), 3);
}
#endif

} // namespace
