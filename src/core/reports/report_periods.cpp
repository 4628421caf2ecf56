/*
 * Turns a choice of period into its first and last day, both included, counted from the today that
 * the caller passes. RangeChoice::period borrows the last 30 days from periodOf, and PeriodLimit
 * can then shorten a result.
 */
#include "core/reports/report_periods.h"

#include "core/text/same_day.h"

Period periodOf(DatePreset preset, const std::optional<Period> &custom, QDate today) {
    // Before April the year that began last April still runs: February 2025 gives 1 April 2024,
    // and May 2025 gives 1 April 2025.
    const QDate financialYear(today.year() - (today.month() < 4 ? 1 : 0), 4, 1);
    const Period last30{today.addDays(-30), today};
    switch (preset) {
    case DatePreset::last3m:
        return {sameDayIn(today, -3), today};
    case DatePreset::last6m:
        return {sameDayIn(today, -6), today};
    case DatePreset::thisYear:
        return {{today.year(), 1, 1}, today};
    case DatePreset::thisFY:
        return {financialYear, today};
    case DatePreset::lastFY:
        // Ends the day before the current one begins, so in May 2025 it runs from 1 April 2024 to
        // 31 March 2025.
        return {financialYear.addYears(-1), financialYear.addDays(-1)};
    case DatePreset::custom:
        return custom.value_or(last30);
    case DatePreset::last30:
        break;
    }
    return last30;
}

Period RangeChoice::period(QDate today) const {
    // Used only for monthYear; the other modes may leave year and month at 0.
    const QDate first(year, month, 1);
    switch (mode) {
    case DailyMode::last30:
        return periodOf(DatePreset::last30, {}, today);
    case DailyMode::monthYear:
        return {first, std::min(first.addMonths(1).addDays(-1), today)};
    case DailyMode::custom:
        return custom.value_or(Period{today, today});
    case DailyMode::today:
        break;
    }
    return {today, today};
}

Period PeriodLimit::applyTo(const Period &chosen) const {
    // Cuts the end and keeps the start. Under yearLimit a distance of 366 days stays, while 400
    // becomes 365.
    return chosen.from.daysTo(chosen.to) <= longest ? chosen
                                                    : Period{chosen.from, chosen.from.addDays(cutTo)};
}
