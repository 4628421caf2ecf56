#pragma once

#include "core/text/text_form.h"

#include <QByteArray>
#include <QList>
#include <QString>

#include <SQLiteCpp/SQLiteCpp.h>
#include <sqlite3.h>

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <variant>

/// What SQLite refused, in its own words after the name of the file.
class DatabaseError : public std::runtime_error {
public:
    DatabaseError(const QString &fileName, const SQLite::Exception &cause);

    /// The file is no database, or holds something else than it should.
    bool isDamage() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR; }

    /// SQLite's primary result code, such as SQLITE_BUSY or SQLITE_FULL.
    int code;
};

/// A value whose type is only known at run time, for conditions that are put together.
using SqlValue = std::variant<std::nullptr_t, qint64, double, QString>;
using SqlValues = QList<SqlValue>;

class Database;

struct StatementDeleter {
    void operator()(sqlite3_stmt *statement) const { sqlite3_finalize(statement); }
};

using Statement = std::unique_ptr<sqlite3_stmt, StatementDeleter>;

/// One running statement, read row by row. It goes back to the database's cache
/// when it ends. (It calls SQLite itself, since SQLiteCpp makes a counted object for each cell.)
class Query {
public:
    Query(Query &&) noexcept = default;
    ~Query();

    /// Steps to the next row; false after the last one.
    bool next();
    /// Runs a statement that gives no rows; answers how many rows it changed.
    int run();

    int columnCount() const { return sqlite3_column_count(m_statement.get()); }

    const char *columnName(int column) const { return sqlite3_column_name(m_statement.get(), column); }

    bool isNull(int column) const { return sqlite3_column_type(m_statement.get(), column) == SQLITE_NULL; }

    /// The column's value; NULL gives `T()`, or none for a `std::optional`.
    template <class T>
    T get(int column) const {
        T value{};
        read(column, value);
        return value;
    }

    /// Reads the column into `value`, which NULL leaves as it is, like a text that can't be read. False when
    /// the column holds something else than such a value.
    template <class T>
    bool read(int column, T &value) const;
    template <class T>
    bool read(int column, std::optional<T> &value) const;

    /// The column as SQLite holds it, for copies of rows whose columns aren't known.
    SqlValue value(int column) const;

    /// For values whose number is only known at run time; the first index is 1.
    void bind(int index, const SqlValue &value);
    void bind(int index, const QString &value);

    void bind(int index, const char *value) { bind(index, QString::fromUtf8(value)); }

    void bind(int index, const QByteArray &value) = delete;

    void bind(int index, std::nullopt_t) { check(sqlite3_bind_null(m_statement.get(), index)); }

    template <class T>
    requires std::is_arithmetic_v<T>

    void bind(int index, T value) {
        if constexpr (std::is_floating_point_v<T>)
            check(sqlite3_bind_double(m_statement.get(), index, value));
        else
            check(sqlite3_bind_int64(m_statement.get(), index, value));
    }

    template <HasTextForm T>
    void bind(int index, const T &value) {
        bind(index, TextForm<T>::write(value));
    }

    template <class T>
    void bind(int index, const std::optional<T> &value) {
        if (value)
            bind(index, *value);
        else
            bind(index, std::nullopt);
    }

private:
    friend class Database;
    Query(Database &db, std::string sql, Statement statement);

    void check(int result) const;

    Database *m_db;
    std::string m_sql;
    Statement m_statement;
};

/// One open SQLite file. Statements are prepared once and kept; everything that belongs together is written
/// through `transaction`.
class Database {
public:
    enum class Mode { ReadWrite, ReadOnly };

    /// Opens the file, or makes it when it isn't there and may be written.
    explicit Database(const QString &path, Mode mode = Mode::ReadWrite);
    ~Database();
    Database(const Database &) = delete;
    Database &operator=(const Database &) = delete;

    const QString &path() const { return m_path; }

    /// Different for each opening of a file, so that what is remembered of its content can't outlive it.
    quint64 opening() const { return m_opening; }

    /// Binds the values in order and gives the running statement.
    template <class... Values>
    Query query(const char *sql, const Values &...values) {
        return bound(prepare(sql), values...);
    }

    template <class... Values>
    Query query(const QString &sql, const Values &...values) {
        return bound(prepare(sql.toStdString()), values...);
    }

    /// Runs a writing statement; answers how many rows it changed.
    template <class Sql, class... Values>
    int run(const Sql &sql, const Values &...values) {
        return query(sql, values...).run();
    }

    /// The first column of the first row, or none without a row or when it is NULL.
    template <class T, class Sql, class... Values>
    std::optional<T> value(const Sql &sql, const Values &...values) {
        Query rows = query(sql, values...);
        return rows.next() ? rows.template get<std::optional<T>>(0) : std::nullopt;
    }

    /// The first column of every row.
    template <class T, class Sql, class... Values>
    QList<T> values(const Sql &sql, const Values &...values) {
        Query rows = query(sql, values...);
        QList<T> result;
        while (rows.next())
            result.append(rows.template get<T>(0));
        return result;
    }

    /// Runs statements that are used once, such as those that make a table.
    void execute(const QString &sql);

    /// The only way to group writes. Begins a transaction when none is open, else joins the open one; an
    /// exception that leaves `work` rolls all of it back, whoever catches it further out.
    template <class Work>
    auto transaction(Work &&work) {
        Group group(*this, "BEGIN IMMEDIATE");
        return group.finishAfter(work);
    }

    /// Gives `work` one unchanging view of the file. A write in it fails and is undone.
    template <class Work>
    auto reading(Work &&work) {
        Group group(*this, "BEGIN");
        const int changesBefore = totalChanges();
        if constexpr (std::is_void_v<decltype(work())>) {
            work();
            refuseChangesSince(changesBefore);
            group.commit();
        } else {
            auto result = work();
            refuseChangesSince(changesBefore);
            group.commit();
            return result;
        }
    }

    sqlite3 *handle() { return m_connection->getHandle(); }

private:
    friend class Query;

    /// The open transaction, or a place in it.
    class Group {
    public:
        Group(Database &db, const char *begin);
        ~Group();
        void commit();

        template <class Work>
        auto finishAfter(Work &work) {
            if constexpr (std::is_void_v<decltype(work())>) {
                work();
                commit();
            } else {
                auto result = work();
                commit();
                return result;
            }
        }

    private:
        Database &m_db;
        const bool m_outermost;
        bool m_committed = false;
    };

    template <class... Values>
    Query bound(Query query, const Values &...values) {
        [[maybe_unused]] int index = 0;
        (bindOne(query, index, values), ...);
        return query;
    }

    template <class Value>
    static void bindOne(Query &query, int &index, const Value &value) {
        if constexpr (std::is_same_v<Value, SqlValues>) {
            for (const SqlValue &one : value)
                query.bind(++index, one);
        } else {
            query.bind(++index, value);
        }
    }

    /// Turns SQLite's exceptions into those that name the file.
    template <class Call>
    auto guarded(Call &&call) const -> decltype(call()) {
        try {
            return call();
        } catch (const SQLite::Exception &cause) {
            throw DatabaseError(m_path, cause);
        }
    }

    Query prepare(std::string sql);
    int totalChanges();
    void refuseChangesSince(int before);

    QString m_path;
    const quint64 m_opening;
    std::unique_ptr<SQLite::Database> m_connection;
    std::unordered_map<std::string, Statement> m_idle;
    bool m_inTransaction = false;
    bool m_broken = false;
};

template <class T>
bool Query::read(int column, T &value) const {
    sqlite3_stmt *row = m_statement.get();
    const int kind = sqlite3_column_type(row, column);
    if (kind == SQLITE_NULL)
        return true;
    if constexpr (HasTextForm<T>) {
        std::optional<T> known = TextForm<T>::read(get<QString>(column));
        if (known)
            value = std::move(*known);
        return known.has_value();
    } else if constexpr (std::is_same_v<T, QString>) {
        const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(row, column));
        value = QString::fromUtf8(text, sqlite3_column_bytes(row, column));
        return true;
    } else if constexpr (std::is_floating_point_v<T>) {
        value = sqlite3_column_double(row, column);
        return kind == SQLITE_INTEGER || kind == SQLITE_FLOAT;
    } else {
        const qint64 number = sqlite3_column_int64(row, column);
        value = std::is_same_v<T, bool> ? number != 0 : T(number);
        return kind == SQLITE_INTEGER;
    }
}

template <class T>
bool Query::read(int column, std::optional<T> &value) const {
    if (isNull(column))
        return true;
    if constexpr (HasTextForm<T>) {
        const QString text = get<QString>(column);
        value = TextForm<T>::read(text);
        return value || text.isEmpty();
    } else {
        return read(column, value.emplace());
    }
}
