#include "core/reports/report_scope.h"

#include "core/sales/document_is.h"
#include "core/text/app_date.h"

Condition ReportScope::documents(const QStringList &types) const {
    // The plus signs keep SQLite from the index of types: that of dates, or the table itself, is quicker.
    // The types are the program's own texts, and comparing with each is quicker than looking into a list.
    Condition condition("+deleted_at IS NULL AND (+type = '" + types.join("' OR +type = '") +
                        "') AND is_draft = 0");
    return addPeriod(addCurrency(condition), "date");
}

Condition ReportScope::counted(const QStringList &types) const {
    return documents(types).add(DocumentIs::notVoid);
}

DayRange ReportScope::dayRange() const {
    // Payments are stored as a day without a time. As text, that sorts before the first second of the same
    // day.
    return period ? DayRange{AppDate::dateKey(period->from), AppDate::dateKeyEnd(period->to)} : DayRange();
}

Condition &ReportScope::addCurrency(Condition &condition) const {
    return currencyCode ? condition.add("(currency_code = ? OR currency_code IS NULL)", *currencyCode)
                        : condition;
}

Condition &ReportScope::addPeriod(Condition &condition, const QString &column) const {
    const auto [first, last] = dayRange();
    return last ? condition.add(column + " BETWEEN ? AND ?", first, *last) : condition;
}
