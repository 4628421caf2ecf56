#pragma once

#include "core/storage/condition.h"

#include <QDate>

/// From the first day to the last, both included.
struct Period {
    QDate from;
    QDate to;

    bool operator==(const Period &) const = default;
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
    /// Adds that the column's day or time lies in the period.
    Condition &addPeriod(Condition &condition, const QString &column) const;
};
