#pragma once

#include "core/text/text_form.h"

#include <QDateTime>

/// Points in time are wall-clock times without a zone: a QDateTime in Qt::UTC that is never converted. Only
/// these functions read, write and ask for them.
namespace AppDate {

/// The only clock of the program.
QDateTime now();
/// From now on the clock stands still at `time`; an invalid time lets it go again.
void setNow(const QDateTime &time);

/// "yyyy-MM-dd"
QString dateKey(const QDateTime &time);
QString dateKey(QDate date);
/// The first and the last stored text of a day: texts compare like the moments that they name.
QString dateKeyStart(QDate date);
QString dateKeyStart(const QDateTime &time);
QString dateKeyEnd(QDate date);
QString dateKeyEnd(const QDateTime &time);

/// "dd/MM/yyyy", for files that other programs read. Pages show AppFormatters::formatShortDate.
QString format(const QDateTime &time);

/// The stored form, to the millisecond: "2026-04-15T09:30:00.000".
QString toText(const QDateTime &time);
/// None for a text that names no time.
std::optional<QDateTime> parse(const QString &text);

} // namespace AppDate

template <>
struct TextForm<QDateTime> {
    static QString write(const QDateTime &time) { return AppDate::toText(time); }
    static std::optional<QDateTime> read(const QString &text) { return AppDate::parse(text); }
};

/// Days are stored as date keys; a longer text counts by its day.
template <>
struct TextForm<QDate> {
    static QString write(QDate date) { return AppDate::dateKey(date); }
    static std::optional<QDate> read(const QString &text) {
        const std::optional<QDateTime> time = AppDate::parse(text);
        return time ? std::optional(time->date()) : std::nullopt;
    }
};
