/*
 * Keeps times as plain wall-clock figures: now() supplies them, the formatting functions write
 * them as text and parse() reads them back. The QDateTime is labelled UTC but stands for local
 * time, so no zone shifts the hour. setNow() puts a fixed time in the atomic, which now() asks
 * first.
 */
#include "core/text/app_date.h"

#include <atomic>

namespace {

// Milliseconds since the epoch; 0 lets the real clock run.
std::atomic<qint64> standingStill = 0;

} // namespace

namespace AppDate {

QDateTime now() {
    if (const qint64 time = standingStill)
        return QDateTime::fromMSecsSinceEpoch(time, Qt::UTC);
    // Carries the local figures over unconverted: 09:30 on the wall stays 09:30.
    const QDateTime local = QDateTime::currentDateTime();
    return QDateTime(local.date(), local.time(), Qt::UTC);
}

void setNow(const QDateTime &time) {
    standingStill = time.isValid() ? time.toMSecsSinceEpoch() : 0;
}

QString dateKey(QDate date) {
    return date.toString(Qt::ISODate);
}

QString dateKey(const QDateTime &time) {
    return dateKey(time.date());
}

QString dateKeyStart(QDate date) {
    return dateKey(date) + "T00:00:00.000";
}

QString dateKeyStart(const QDateTime &time) {
    return dateKeyStart(time.date());
}

QString dateKeyEnd(QDate date) {
    return dateKey(date) + "T23:59:59.999";
}

QString dateKeyEnd(const QDateTime &time) {
    return dateKeyEnd(time.date());
}

QString format(const QDateTime &time) {
    return time.toString("dd/MM/yyyy");
}

QString toText(const QDateTime &time) {
    return time.toString("yyyy-MM-ddTHH:mm:ss.zzz");
}

std::optional<QDateTime> parse(const QString &text) {
    // Read as one, date and time would be a moment in this machine's zone, which skips an hour in spring.
    const QStringView view(text);
    const QDate date = QDate::fromString(view.left(10), Qt::ISODate);
    QTime time(0, 0);
    // A bare date counts as midnight.
    if (view.size() > 10) {
        // Neither a zone nor digits beyond the millisecond count.
        const QStringView clock = view.mid(11, 12);
        const auto isZone = [](QChar letter) { return letter == 'Z' || letter == '+' || letter == '-'; };
        const auto end = std::ranges::find_if(clock, isZone);
        // The zone is cut off, not applied: 09:30:00Z gives 09:30:00. A separator other than T or
        // a blank leaves the time invalid, so the result is none.
        time = view[10] == 'T' || view[10] == ' '
                   ? QTime::fromString(clock.left(end - clock.begin()), Qt::ISODateWithMs)
                   : QTime();
    }
    return date.isValid() && time.isValid() ? std::optional(QDateTime(date, time, Qt::UTC)) : std::nullopt;
}

} // namespace AppDate
