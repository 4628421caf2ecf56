#include "core/storage/database.h"

#include "core/storage/disk/long_path.h"
#include "core/text/plain_text.h"

#include <QFileInfo>

#include <atomic>

namespace {

// A virus scanner or a second window of the program may hold the file for a moment.
constexpr int lockWaitMs = 5000;
constexpr int pageCacheKiB = 48 * 1024;
constexpr size_t keptStatements = 300;

std::atomic<quint64> openings = 0;

std::string describe(const QString &fileName, const SQLite::Exception &cause) {
    return QFileInfo(fileName).fileName().toStdString() + ": " + cause.what();
}

/// `plain(text)` in SQL is `plainText(text)`.
void plain(sqlite3_context *context, int, sqlite3_value **arguments) {
    const auto *text = reinterpret_cast<const char *>(sqlite3_value_text(arguments[0]));
    if (!text)
        return;
    const QByteArray result = plainText(QString::fromUtf8(text, sqlite3_value_bytes(arguments[0]))).toUtf8();
    sqlite3_result_text(context, result.constData(), int(result.size()), SQLITE_TRANSIENT);
}

} // namespace

DatabaseError::DatabaseError(const QString &fileName, const SQLite::Exception &cause)
    : std::runtime_error(describe(fileName, cause)), code(cause.getErrorCode() & 0xff) {}

Query::Query(Database &db, std::string sql, Statement statement)
    : m_db(&db), m_sql(std::move(sql)), m_statement(std::move(statement)) {}

Query::~Query() {
    if (!m_statement)
        return;
    // The error of a failed step is reported by the step; resetting only repeats it.
    sqlite3_reset(m_statement.get());
    sqlite3_clear_bindings(m_statement.get());
    if (m_db->m_idle.size() >= keptStatements)
        m_db->m_idle.clear();
    m_db->m_idle.try_emplace(std::move(m_sql), std::move(m_statement));
}

void Query::check(int result) const {
    if (result != SQLITE_OK)
        throw DatabaseError(m_db->m_path, SQLite::Exception(m_db->handle(), result));
}

bool Query::next() {
    const int result = sqlite3_step(m_statement.get());
    if (result == SQLITE_ROW)
        return true;
    check(result == SQLITE_DONE ? SQLITE_OK : result);
    return false;
}

int Query::run() {
    while (next()) {
    }
    return sqlite3_changes(m_db->handle());
}

SqlValue Query::value(int column) const {
    switch (sqlite3_column_type(m_statement.get(), column)) {
    case SQLITE_NULL:
        return nullptr;
    case SQLITE_INTEGER:
        return get<qint64>(column);
    case SQLITE_FLOAT:
        return get<double>(column);
    default:
        return get<QString>(column);
    }
}

void Query::bind(int index, const QString &value) {
    // A null QString is an empty text; only a missing optional is NULL.
    const QByteArray text = value.toUtf8();
    check(sqlite3_bind_text64(m_statement.get(), index, text.constData(), text.size(), SQLITE_TRANSIENT,
                              SQLITE_UTF8));
}

void Query::bind(int index, const SqlValue &value) {
    if (const auto *number = std::get_if<qint64>(&value))
        bind(index, *number);
    else if (const auto *real = std::get_if<double>(&value))
        bind(index, *real);
    else if (const auto *text = std::get_if<QString>(&value))
        bind(index, *text);
    else
        bind(index, std::nullopt);
}

Database::Database(const QString &path, Mode mode) : m_path(path), m_opening(++openings) {
    // One thread uses a connection at a time, and SQLite's own lock would be taken for every value read.
    const int flags =
        SQLite::OPEN_NOMUTEX |
        (mode == Mode::ReadOnly ? SQLite::OPEN_READONLY : SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE);
    guarded([&] {
        m_connection =
            std::make_unique<SQLite::Database>(pathForLibrary(path).constData(), flags, lockWaitMs);
        m_connection->exec("PRAGMA cache_size = -" + std::to_string(pageCacheKiB));
        m_connection->createFunction("plain", 1, true, nullptr, plain);
        // What is stored survives a power cut, whichever default the library was built with.
        m_connection->exec("PRAGMA synchronous = FULL");
        // SQLite opens anything; only reading tells whether this is a database.
        m_connection->execAndGet("SELECT count(*) FROM sqlite_master");
        // It also opens a file that can't be written, and would refuse every change from then on.
        if (mode == Mode::ReadWrite && sqlite3_db_readonly(handle(), "main"))
            throw SQLite::Exception(sqlite3_errstr(SQLITE_READONLY), SQLITE_READONLY);
    });
}

Database::~Database() {
    m_idle.clear();
}

void Database::execute(const QString &sql) {
    guarded([&] { m_connection->exec(sql.toStdString()); });
}

Query Database::prepare(std::string sql) {
    if (auto known = m_idle.extract(sql))
        return Query(*this, std::move(sql), std::move(known.mapped()));
    sqlite3_stmt *statement = nullptr;
    const int result = sqlite3_prepare_v2(handle(), sql.c_str(), int(sql.size()) + 1, &statement, nullptr);
    Query query(*this, std::move(sql), Statement(statement));
    query.check(result);
    return query;
}

int Database::totalChanges() {
    return m_connection->getTotalChanges();
}

void Database::refuseChangesSince(int before) {
    if (totalChanges() != before)
        throw std::logic_error("A reading job has written to the database.");
}

Database::Group::Group(Database &db, const char *begin) : m_db(db), m_outermost(!db.m_inTransaction) {
    if (!m_outermost)
        return;
    m_db.run(begin);
    m_db.m_inTransaction = true;
    m_db.m_broken = false;
}

Database::Group::~Group() {
    if (m_committed)
        return;
    m_db.m_broken = true;
    if (!m_outermost)
        return;
    m_db.m_inTransaction = false;
    // After some failures, a full disk among them, SQLite has rolled back by itself.
    if (!sqlite3_get_autocommit(m_db.handle()))
        sqlite3_exec(m_db.handle(), "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::Group::commit() {
    if (m_outermost) {
        if (m_db.m_broken)
            throw std::logic_error("A part of this transaction has failed; nothing of it may be kept.");
        m_db.run("COMMIT");
        m_db.m_inTransaction = false;
    }
    m_committed = true;
}
