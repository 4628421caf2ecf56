#pragma once

#include <QDateTime>

#include <optional>

namespace AppFormatters {

/// The company's pattern for dates in figures. The window uses the shared one, and only the window's thread
/// sets it; documents, which are drawn on other threads, name theirs.
QString datePattern();
void setDatePattern(const QString &pattern);

/// A date for display; "-" for none. `pattern` is one of QLocale's. Names of months and days follow
/// `language`, or the program's when it is empty; figures are always 0 to 9.
QString formatShortDate(const std::optional<QDateTime> &date, const QString &pattern = datePattern(),
                        const QString &language = {});

/// Patterns with the month's name, in the order of the program's language: a day with its year, and a month
/// with its year.
QString dayPattern();
QString monthPattern();

} // namespace AppFormatters

namespace StringLimit {

/// For narrow places: at most 15 characters, then "...".
QString limit(const QString &text);

} // namespace StringLimit
