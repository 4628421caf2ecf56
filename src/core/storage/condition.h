#pragma once

#include "core/storage/record.h"

#include <QHash>

#include <span>

/// A condition that is put together from parts that must all hold, with the values of their placeholders.
class Condition {
public:
    template <class... Values>
    explicit Condition(const QString &part, const Values &...values) {
        add(part, values...);
    }

    template <class... Values>
    Condition &add(const QString &part, const Values &...values) {
        m_text += m_text.isEmpty() ? part : " AND " + part;
        (m_values.append(SqlValue(values)), ...);
        return *this;
    }

    /// The column holds one of the texts, however many they are.
    Condition &addIn(const QString &column, const QStringList &texts);

    enum class Wildcards { StandForThemselves, Work };

    /// One of the columns contains the text, whatever the case of A to Z. "%" and "_" may work as in LIKE.
    Condition &addSearch(const QStringList &columns, const QString &text,
                         Wildcards wildcards = Wildcards::StandForThemselves);

    /// At least one of the two holds.
    Condition &addEither(const Condition &one, const Condition &other);

    const QString &text() const { return m_text; }

    const SqlValues &values() const { return m_values; }

private:
    QString m_text;
    SqlValues m_values;
};

/// Which rows a list shows, in which order. Each list has its own tabs and keys to order by; a key that it
/// doesn't know gives the usual.
struct ListQuery {
    QString search;
    QString tab = "all";
    QString orderBy = "name";
    bool ascending = true;
    /// -1 means all.
    int limit = -1;
    int offset = 0;
};

/// SQL for the keys that callers name, so that their texts never become part of a statement.
struct KeyedSql {
    const char *key;
    const char *sql;
};

/// The last row of the table stands for every other key.
QString sqlFor(std::span<const KeyedSql> table, const QString &key);

/// The text with its wildcards standing for themselves, for `LIKE ? ESCAPE '\'`.
QString escapedForLike(QString text);

/// Finds what contains the text.
QString searchPattern(const QString &text);

/// The rows that meet the condition, in this order; a `limit` of -1 means all.
template <class Record>
QList<Record> readPage(Database &db, const Condition &condition, const QString &order, int limit = -1,
                       int offset = 0) {
    return readRecords<Record>(db.query(QString("SELECT * FROM %1 WHERE %2 ORDER BY %3 LIMIT ? OFFSET ?")
                                            .arg(recordTable<Record>.name, condition.text(), order),
                                        condition.values(), limit, offset));
}

/// The rows of another table that belong to each owner, in this order.
template <class Part>
QHash<QString, QList<Part>> readParts(Database &db, const QString &ownerColumn, QString Part::*owner,
                                      const QStringList &owners, const QString &order) {
    Condition ofThese("TRUE");
    ofThese.addIn(ownerColumn, owners);
    QHash<QString, QList<Part>> parts;
    for (Part &part : readPage<Part>(db, ofThese, order))
        parts[part.*owner].append(std::move(part));
    return parts;
}

template <class Record>
int countRows(Database &db, const Condition &condition) {
    return *db.value<int>(
        QString("SELECT COUNT(*) FROM %1 WHERE %2").arg(recordTable<Record>.name, condition.text()),
        condition.values());
}
