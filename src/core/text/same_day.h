#pragma once

#include <QDate>

/// The day with the same number so many months later; what that month lacks is counted on into the next.
inline QDate sameDayIn(QDate day, int months) {
    return QDate(day.year(), day.month(), 1).addMonths(months).addDays(day.day() - 1);
}
