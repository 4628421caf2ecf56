#include "support/floor.h"

#include <QFile>

#include <sqlite3.h>

#include <chrono>

namespace {

int noteStatement(unsigned, void *list, void *statement, void *) {
    char *sql = sqlite3_expanded_sql(static_cast<sqlite3_stmt *>(statement));
    static_cast<QStringList *>(list)->append(QString::fromUtf8(sql));
    sqlite3_free(sql);
    return 0;
}

void check(int result, sqlite3 *db) {
    if (result != SQLITE_OK)
        throw std::runtime_error(sqlite3_errmsg(db));
}

} // namespace

Floor floorOf(Database &db, const std::function<void()> &call) {
    Floor floor;
    floor.m_folder = std::make_shared<QTemporaryDir>();
    QFile::copy(db.path(), floor.m_folder->filePath("before.db"));
    sqlite3_trace_v2(db.handle(), SQLITE_TRACE_STMT, noteStatement, &floor.m_statements);
    call();
    sqlite3_trace_v2(db.handle(), 0, nullptr, nullptr);
    return floor;
}

double Floor::run() const {
    const QString path = m_folder->filePath("run.db");
    QFile::remove(path);
    QFile::copy(m_folder->filePath("before.db"), path);

    sqlite3 *db = nullptr;
    check(sqlite3_open(path.toUtf8(), &db), db);
    // The call has met a warm cache, so the floor does too.
    check(sqlite3_exec(db, "PRAGMA cache_size = -49152", nullptr, nullptr, nullptr), db);
    QList<sqlite3_stmt *> statements;
    for (const QString &sql : m_statements) {
        sqlite3_stmt *statement = nullptr;
        check(sqlite3_prepare_v2(db, sql.toUtf8(), -1, &statement, nullptr), db);
        statements.append(statement);
        if (sqlite3_stmt_readonly(statement) && sqlite3_column_count(statement) > 0)
            while (sqlite3_step(statement) == SQLITE_ROW) {
            }
        sqlite3_reset(statement);
    }

    const auto start = std::chrono::steady_clock::now();
    for (sqlite3_stmt *statement : statements) {
        while (sqlite3_step(statement) == SQLITE_ROW)
            for (int column = 0; column < sqlite3_column_count(statement); ++column)
                sqlite3_column_text(statement, column);
        sqlite3_reset(statement);
    }
    const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;

    for (sqlite3_stmt *statement : statements)
        sqlite3_finalize(statement);
    sqlite3_close(db);
    return spent.count();
}
