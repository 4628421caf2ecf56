#include "core/text/app_date.h"

#include <atomic>

namespace {

std::atomic<qint64> standingStill = 0;

} // namespace

namespace AppDate {

QDateTime now() {
    if (const qint64 time = standingStill)
        return QDateTime::fromMSecsSinceEpoch(time, Qt::UTC);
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

QString dateKeyStart(const QDateTime &time) {
    return dateKey(time) + "T00:00:00.000";
}

QString dateKeyEnd(const QDateTime &time) {
    return dateKey(time) + "T23:59:59.999";
}

QString toText(const QDateTime &time) {
    return time.toString("yyyy-MM-ddTHH:mm:ss.zzz");
}

std::optional<QDateTime> parse(const QString &text) {
    const QDateTime time = QDateTime::fromString(text, Qt::ISODateWithMs);
    if (!time.isValid())
        return std::nullopt;
    return QDateTime(time.date(), time.time(), Qt::UTC);
}

} // namespace AppDate
