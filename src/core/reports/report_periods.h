#pragma once

#include "core/reports/report_scope.h"

/// The ways to choose the days of a report.

enum class DatePreset { last30, last3m, last6m, thisYear, thisFY, lastFY, custom };

/// A financial year begins on 1 April. A custom period that wasn't chosen yet is the last 30 days.
Period periodOf(DatePreset preset, const std::optional<Period> &custom, QDate today);

enum class DailyMode { today, last30, monthYear, custom };

/// The days of a report that doesn't follow the page's period.
struct RangeChoice {
    DailyMode mode = DailyMode::today;
    int year = 0;
    int month = 0;
    std::optional<Period> custom;

    /// A month ends today at the latest, so one that is still to come holds no day.
    Period period(QDate today) const;
};

/// How many days the last day of a chosen period may lie after its first, and how many a longer one keeps.
struct PeriodLimit {
    int longest;
    int cutTo;

    Period applyTo(const Period &chosen) const;
};

inline constexpr PeriodLimit yearLimit{366, 365};
inline constexpr PeriodLimit monthLimit{31, 31};
