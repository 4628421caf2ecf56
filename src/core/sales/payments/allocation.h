#pragma once

#include <QStringList>

#include <optional>

/// One received sum over several open invoices. The lists have one entry for each invoice, oldest first.
namespace Allocation {

/// A balance in whole cents, as it is shown and paid. Their sum settles every invoice.
double payable(double balance);

/// The smallest balance is filled first, and of equal ones the oldest. What is left over goes nowhere.
QList<double> spread(double received, const QList<double> &balances);

/// What was typed for one invoice: 0 for an empty field, none for what is no amount.
std::optional<double> amountOf(const QString &typed);

struct Problem {
    enum class Kind { noAmount, aboveBalance, nothingToPay };

    Kind kind;
    /// The first invoice that has it.
    int invoice = 0;

    bool operator==(const Problem &) const = default;
};

/// Why nothing may be paid yet.
std::optional<Problem> check(const QStringList &typed, const QList<double> &balances);

} // namespace Allocation
