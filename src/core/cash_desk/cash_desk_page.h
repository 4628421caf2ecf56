#pragma once

#include "core/cash_desk/cash_book.h"

enum class CashPeriod { today, month, all, custom };

/// What the user has chosen to see.
struct CashDeskChoice {
    CashPeriod period = CashPeriod::today;
    /// Of the custom period; open until one is picked.
    CashRange custom;
    /// Empty for all.
    QString type;

    /// No period but "all" reaches before the opening day, once that has come.
    CashRange range(std::optional<QDate> openingDay) const;
};

/// What only administrators see.
struct CashDeskFigures {
    CashBalances current;
    CashBalances atStart;
    CashBalances atEnd;
    CashPeriodTotals today;
    CashPeriodTotals month;
};

/// Everything that the cash desk shows, as it was at one moment.
struct CashDeskPage : PageOfRows<CashLedgerEntry> {
    QString currencySymbol;
    std::optional<CashLedgerEntry> opening;
    CashRange range;
    std::optional<CashDeskFigures> figures;

    static CashDeskPage read(Database &db, const CashDeskChoice &choice, const Paging &paging,
                             bool withFigures);

    std::optional<QDate> openingDay() const {
        return opening ? std::optional(opening->dateTime.date()) : std::nullopt;
    }
};
