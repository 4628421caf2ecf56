#include "core/reports/report_scope.h"

#include "core/text/app_date.h"

Condition ReportScope::documents(const QStringList &types) const {
    // The plus signs keep SQLite from the index of types: that of dates, or the table itself, is quicker.
    Condition condition("+deleted_at IS NULL AND is_draft = 0");
    condition.addIn("+type", types);
    if (currencyCode)
        condition.add("(currency_code = ? OR currency_code IS NULL)", *currencyCode);
    return addPeriod(condition, "date");
}

Condition ReportScope::counted(const QStringList &types) const {
    return documents(types).add("status IS NOT 'declined'");
}

Condition &ReportScope::addPeriod(Condition &condition, const QString &column) const {
    // Payments are stored without a time, and a bare day sorts before its first moment.
    return period ? condition.add(column + " BETWEEN ? AND ?", AppDate::dateKey(period->from),
                                  AppDate::dateKeyEnd(period->to))
                  : condition;
}
