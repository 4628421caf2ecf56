/*
 * Checks how a choice of period turns into a first and a last day, how long periods are cut and
 * how numbers are written, with today passed in so that no period hangs on the real date.
 */
#include "core/reports/report_periods.h"
#include "core/reports/report_question.h"
#include "core/text/app_localizations.h"

namespace {

QString text(const Period &period) {
    return period.from.toString(Qt::ISODate) + ' ' + period.to.toString(Qt::ISODate);
}

TEST(ReportPeriodsTest, Presets) {
    using enum DatePreset;
    // Going back by months overflows instead of stopping at the month's end: three months before
    // 31 May would be 31 February, which becomes 3 March.
    const std::tuple<DatePreset, QDate, const char *> cases[] = {
        {last30, {2026, 3, 1}, "2026-01-30 2026-03-01"},   {last3m, {2026, 5, 31}, "2026-03-03 2026-05-31"},
        {last3m, {2027, 1, 15}, "2026-10-15 2027-01-15"},  {last6m, {2026, 5, 31}, "2025-12-01 2026-05-31"},
        {thisYear, {2026, 1, 1}, "2026-01-01 2026-01-01"}, {thisFY, {2027, 3, 31}, "2026-04-01 2027-03-31"},
        {thisFY, {2027, 4, 1}, "2027-04-01 2027-04-01"},   {lastFY, {2027, 3, 10}, "2025-04-01 2026-03-31"},
        {custom, {2026, 3, 1}, "2026-01-30 2026-03-01"}};
    for (const auto &[preset, today, period] : cases)
        EXPECT_EQ(text(periodOf(preset, {}, today)), period);
}

TEST(ReportPeriodsTest, AMonthEndsTodayAtTheLatest) {
    const auto month = [](int number) {
        return text(RangeChoice{DailyMode::monthYear, 2024, number}.period({2024, 3, 9}));
    };
    EXPECT_EQ(month(2), "2024-02-01 2024-02-29");
    EXPECT_EQ(month(3), "2024-03-01 2024-03-09");
    // A month still to come ends before it starts, so its period is empty.
    EXPECT_EQ(month(4), "2024-04-01 2024-03-09");
}

TEST(ReportPeriodsTest, LongOnesAreCut) {
    const auto kept = [](const PeriodLimit &limit, int days) {
        const QDate first(2025, 1, 1);
        return first.daysTo(limit.applyTo({first, first.addDays(days)}).to);
    };
    // Counted in days from first to last: 366 is kept, but 367 is cut to 365.
    EXPECT_EQ(QList({kept(yearLimit, 366), kept(yearLimit, 367), kept(monthLimit, 31), kept(monthLimit, 32)}),
              QList<qint64>({366, 365, 31, 31}));
}

TEST(ReportNumbersTest, ShortAndGrouped) {
    // The unit is chosen before rounding, so 9,999,999 stays in L and is written 100.0. A negative
    // number is grouped, not shortened.
    const std::pair<double, const char *> cases[] = {{12'345'678, "1.2Cr"}, {9'999'999, "100.0L"},
                                                     {100'000, "1.0L"},     {99'999, "100.0K"},
                                                     {999, "999"},          {-250'000, "-250,000"}};
    for (const auto &[number, shown] : cases)
        EXPECT_EQ(abbreviateNum(number), shown);
    for (const auto &[language, shown] :
         {std::pair("hi", "1,234,567"), {"es", "1.234.567"}, {"en", "1,234,567"}}) {
        AppLocalizations::use(lookupAppLocalizations(language));
        EXPECT_EQ(formatCount(1'234'567), shown);
    }
    EXPECT_EQ(formatMonthKey("later"), "later");
}

} // namespace
