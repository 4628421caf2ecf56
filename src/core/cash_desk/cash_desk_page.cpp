/*
 * Turns the user's choice into a range of days and reads the page through one CashBook. The
 * opening day has to be known first, because it limits the range. The list, the count and the
 * balances at start and end then use that same range.
 */
#include "core/cash_desk/cash_desk_page.h"

#include "core/company/settings_service.h"

namespace {

QDate firstOfMonth(QDate day) {
    return day.addDays(1 - day.day());
}

} // namespace

CashRange CashDeskChoice::range(std::optional<QDate> openingDay) const {
    if (period == CashPeriod::all)
        return {};
    const QDate today = AppDate::now().date();
    CashRange days{period == CashPeriod::today ? today : firstOfMonth(today), today};
    if (period == CashPeriod::custom && custom.from)
        days = custom;
    if (openingDay > today)
        return days;
    // Both ends are raised, so that they stay in order: with the opening on 10 March, 1 to 5 March
    // becomes the 10th alone.
    return {std::max(days.from, openingDay), std::max(days.to, openingDay)};
}

CashDeskPage CashDeskPage::read(Database &db, const CashDeskChoice &choice, const Paging &paging,
                                bool withFigures) {
    const CashBook book(db);
    const CashRange range = choice.range(book.openingDay());
    CashDeskPage page{{book.getEntries(range, choice.type, paging), book.countEntries(range, choice.type)},
                      SettingsService::getCurrency(db).symbol,
                      book.opening,
                      range};
    if (!withFigures)
        return page;
    const QDate today = AppDate::now().date();
    const CashBalances current = book.getBalances();
    // The balance at the end of a day is that at the start of the next. The totals of today and of
    // the month don't depend on the chosen range.
    page.figures = {.current = current,
                    .atStart = book.balancesAtStart(range),
                    .atEnd = range.to ? book.balancesAtStart({range.to->addDays(1)}) : current,
                    .today = book.getPeriodTotals(today, today),
                    .month = book.getPeriodTotals(firstOfMonth(today), today)};
    return page;
}
