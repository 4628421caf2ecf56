/*
 * Builds SQL conditions as text with placeholders, and beside it the values in the same order,
 * because binding goes by position alone.
 */
#include "core/storage/condition.h"

#include "core/storage/json.h"

Condition &Condition::addIn(const QString &column, const QStringList &texts) {
    Json list = Json::array();
    for (const QString &text : texts)
        list.push_back(text.toStdString());
    // The whole list is one bound value, so the statement's text is the same for any number of
    // texts; an empty list matches no row.
    return add(column + " IN (SELECT value FROM json_each(?))", JsonForm::toText(list));
}

Condition &Condition::addSearch(const QStringList &columns, const QString &text, Wildcards wildcards) {
    const bool work = wildcards == Wildcards::Work;
    const QString pattern = searchPattern(work ? QString(text).replace("\\", "\\\\") : escapedForLike(text));
    // Names from chats and web pages have no-break blanks and invisible signs between their words. Only what
    // matches with anything there is looked at closely, which takes no time in long lists.
    const QString anyBlank = QString(pattern).replace(' ', '%');
    QStringList alternatives;
    for (const QString &column : columns) {
        alternatives.append(column + " LIKE ? ESCAPE '\\'");
        m_values.append(anyBlank);
        if (anyBlank == pattern)
            continue;
        // For "a b" the first LIKE gets "%a%b%" and this one "%a b%", so each column then takes
        // two values instead of one.
        alternatives.last() += " AND plain(" + column + ") LIKE ? ESCAPE '\\'";
        m_values.append(pattern);
    }
    return add("(" + alternatives.join(" OR ") + ")");
}

Condition &Condition::addEither(const Condition &one, const Condition &other) {
    m_values += one.m_values + other.m_values;
    return add("(" + one.m_text + " OR " + other.m_text + ")");
}

QString sqlFor(std::span<const KeyedSql> table, const QString &key) {
    for (const KeyedSql &row : table)
        if (key == row.key)
            return row.sql;
    // A table needs at least one row, since back() of an empty span is undefined.
    return table.back().sql;
}

QString escapedForLike(QString text) {
    // The backslash goes first, or those added for "%" and "_" would be doubled: "5%" must become
    // "5\%".
    return text.replace("\\", "\\\\").replace("%", "\\%").replace("_", "\\_");
}

QString searchPattern(const QString &text) {
    return "%" + text + "%";
}
