#pragma once

#include "core/cash_desk/cash_entries.h"
#include "core/storage/condition.h"
#include "core/storage/paging.h"

/// Whole days; an end that is missing is open.
struct CashRange {
    std::optional<QDate> from;
    std::optional<QDate> to;

    bool operator==(const CashRange &) const = default;
};

struct CashPeriodTotals {
    double serviceIncome = 0;
    double expenses = 0;
};

/// Reads the ledger together with the payments of invoices, within one job. With an opening balance, nothing
/// from before its day counts in a balance; without one, no payment counts at all. The desk holds
/// the company's currency alone.
class CashBook {
public:
    explicit CashBook(Database &db);

    const std::optional<CashLedgerEntry> opening;

    std::optional<QDate> openingDay() const;

    /// The present ones, or those at the start of a day.
    CashBalances getBalances(std::optional<QDate> before = {}) const;
    /// What a period begins with: on the opening day, and without a first day, the opening amounts.
    CashBalances balancesAtStart(const CashRange &range) const;
    CashPeriodTotals getPeriodTotals(QDate from, QDate to) const;

    /// Newest first; an empty `type` stands for all.
    QList<CashLedgerEntry> getEntries(const CashRange &range, const QString &type,
                                      const Paging &paging) const;
    int countEntries(const CashRange &range, const QString &type) const;

private:
    struct Paid {
        CashBalances sums;
        int count = 0;
    };

    Paid paidIn(const CashRange &range) const;
    /// None when no payment is listed.
    std::optional<Condition> paymentsIn(const CashRange &range, const QString &type) const;

    Database &m_db;
    /// Those in the trash or in another currency. They are usually few, so leaving them out costs less than a
    /// join with all invoices.
    const QStringList m_uncountedInvoices;
    /// The present balances and the count of "all time" ask for the same.
    mutable std::optional<Paid> m_allPaid;
};
