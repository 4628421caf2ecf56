#pragma once

#include "core/storage/condition.h"

#include <QDate>

/// From the first day to the last, both included.
struct Period {
    QDate from;
    QDate to;

    bool operator==(const Period &) const = default;
};

/// The stored texts between which the dates of a period lie.
struct DayRange {
    QString first;
    /// None for all time.
    std::optional<QString> last;

    bool holds(const QString &date) const { return date >= first && (!last || date <= *last); }
};

/// Which documents a figure is about.
struct ReportScope {
    /// None for all time.
    std::optional<Period> period;
    /// None adds up all currencies as they are. A document without a code counts in every currency.
    std::optional<QString> currencyCode;

    /// The final documents of the scope that aren't in the trash.
    Condition documents(const QStringList &types) const;
    /// Those of them that count: void ones don't.
    Condition counted(const QStringList &types) const;
    DayRange dayRange() const;
    Condition &addCurrency(Condition &condition) const;
    /// Adds that the column's day or time lies in the period.
    Condition &addPeriod(Condition &condition, const QString &column) const;
};
