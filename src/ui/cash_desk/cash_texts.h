#pragma once

#include "core/cash_desk/cash_entries.h"
#include "core/text/app_localizations.h"
#include "ui/theme/palette.h"

#include <span>

/// How the cash desk names its entries and writes its amounts and dates.

struct CashEntryLook {
    enum class Dialog { Exchange, Movement, Adjustment, Opening, None };

    const char *type;
    QString (AppLocalizations::*wording)() const;
    Tone tone;
    const char *icon;
    Dialog dialog;

    QString label() const { return (AppLocalizations::of().*wording)(); }

    /// In the order of the filter and the buttons; the most usual one first.
    static std::span<const CashEntryLook> all();
    /// An unknown type looks like an adjustment.
    static const CashEntryLook &of(const QString &type);
};

/// Always grouped, with a sign before the symbol.
struct CashMoney {
    QString symbol;

    /// Negative amounts have a "−".
    QString amount(double value) const;
    /// Always has a sign; 0 has a "+".
    QString change(double value) const;
};

bool isNegative(double amount);

/// Days have two digits, so that they align in a column, unless the language begins with the year.
QString cashDayPattern();

QString dayText(QDate day);
QString momentText(const QDateTime &time);
QString accountLabel(const std::optional<QString> &account);

/// Joins the parts that aren't empty with bullets.
QString bulleted(const QList<std::optional<QString>> &parts);

/// The whole entry as one text.
QString summaryOf(const CashLedgerEntry &entry, const CashMoney &money);
