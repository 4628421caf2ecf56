/*
 * Works out a customer's age and the key and name under which their documents are grouped.
 */
#include "core/records/customer.h"

#include "core/text/app_date.h"

std::optional<int> Customer::ageOn(QDate day) const {
    const std::optional<int> counted = ageFromDob(dob, day);
    return counted ? counted : age;
}

std::optional<int> Customer::ageFromDob(const QString &dob, QDate day) {
    const std::optional<QDateTime> birth = AppDate::parse(dob);
    if (!birth)
        return std::nullopt;
    const QDate born = birth->date();
    // Pairs compare the month first, then the day. Born on 10 May 2000, a customer is 24 - 1 = 23
    // on 9 May 2024.
    const bool hadBirthday = std::pair(day.month(), day.day()) >= std::pair(born.month(), born.day());
    return day.year() - born.year() - (hadBirthday ? 0 : 1);
}

// Customers without an id share a key when their trimmed names match.
QString CustomerIdentity::key(const QString &customerId, const QString &customerName) {
    const QString id = customerId.trimmed();
    return id.isEmpty() ? displayName(customerName) : id;
}

QString CustomerIdentity::displayName(const QString &customerName) {
    const QString name = customerName.trimmed();
    return name.isEmpty() ? "Unknown" : name;
}
