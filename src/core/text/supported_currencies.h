#pragma once

#include <QList>
#include <QString>

/// A currency that a company can work in; the symbol stands before amounts.
struct CurrencyOption {
    QString code;
    QString symbol;
    QString name;

    bool operator==(const CurrencyOption &) const = default;
};

namespace SupportedCurrencies {

/// The Indian rupee first, then by code.
const QList<CurrencyOption> &all();

/// The Indian rupee for a code that isn't in the list.
const CurrencyOption &fromCode(const QString &code);

} // namespace SupportedCurrencies
