/*
 * Checks, cleans, suggests and searches the short codes of products. suggest() shapes a code with
 * typed() and tries it with isTaken(); match() gives a filter and an SQL rank for a query on
 * products.
 */
#include "core/products/product_quick_code.h"

#include <QRegularExpression>

namespace {

// ASCII only, unlike QChar::isLetter(), so formatIssue() refuses an accented letter and typed()
// drops it.
bool isAllowed(QChar sign) {
    return (sign >= 'A' && sign <= 'Z') || (sign >= 'a' && sign <= 'z') || (sign >= '0' && sign <= '9') ||
           sign == '-';
}

} // namespace

namespace ProductQuickCode {

std::optional<Issue> formatIssue(const QString &code) {
    const QString trimmed = code.trimmed();
    if (trimmed.size() > maxLength)
        return Issue::tooLong;
    // all_of is true for an empty text, so having no code is no issue.
    return std::ranges::all_of(trimmed, isAllowed) ? std::nullopt : std::optional(Issue::invalid);
}

QString typed(const QString &text) {
    QString kept;
    std::ranges::copy_if(text, std::back_inserter(kept), isAllowed);
    return kept.toUpper();
}

bool isTaken(Database &db, const QString &code, const QString &excludedId) {
    const QString trimmed = code.trimmed();
    return !trimmed.isEmpty() &&
           db.value<int>("SELECT 1 FROM products WHERE quick_code = ? COLLATE NOCASE AND id <> ? LIMIT 1",
                         trimmed, excludedId)
               .has_value();
}

QString suggest(Database &db, const QString &name, const QString &excludedId) {
    // The figure that a word begins with, or its first letter: "Red Apple 500g" gives RA500.
    static const QRegularExpression beginning("(?<!\\S)([0-9]+|\\S)");
    QString base;
    for (auto words = beginning.globalMatch(name); words.hasNext();)
        base += words.next().captured();
    // A dash that stands as a word goes: "Soap - Large" gives SL. Eight signs leave room for a
    // number of up to four digits within maxLength.
    base = typed(base).remove('-').left(8);
    if (base.isEmpty())
        base = "P";
    QString code = base;
    // If RA500 is taken, RA5002 is tried next, then RA5003.
    for (int number = 2; isTaken(db, code, excludedId); ++number)
        code = base + QString::number(number);
    return code;
}

Match match(const QString &search) {
    const QString text = search.trimmed();
    const QString beginning = escapedForLike(text) + "%";
    Condition filter("TRUE");
    filter.addSearch({"quick_code", "name", "alias_name", "hsncode", "description"}, text);
    // 0 is the same code, 1 a code that begins with the text, 2 such a name, 3 the rest. The three
    // values stand in the order of the placeholders.
    return {filter,
            "CASE WHEN lower(COALESCE(quick_code, '')) = lower(?) THEN 0 "
            "WHEN COALESCE(quick_code, '') LIKE ? ESCAPE '\\' THEN 1 "
            "WHEN name LIKE ? ESCAPE '\\' THEN 2 ELSE 3 END",
            {text, beginning, beginning}};
}

} // namespace ProductQuickCode
