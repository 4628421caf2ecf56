#pragma once

#include "core/storage/record.h"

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

    const QString &text() const { return m_text; }

    const SqlValues &values() const { return m_values; }

private:
    QString m_text;
    SqlValues m_values;
};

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

template <class Record>
int countRows(Database &db, const Condition &condition) {
    return *db.value<int>(
        QString("SELECT COUNT(*) FROM %1 WHERE %2").arg(recordTable<Record>.name, condition.text()),
        condition.values());
}
