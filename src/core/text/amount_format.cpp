/*
 * Writes amounts with two decimals and commas in a grouping that callers name or take from one
 * shared style.
 */
#include "core/text/amount_format.h"

#include "core/text/numbers.h"

namespace {

AmountSeparator shared = AmountSeparator::none;

} // namespace

namespace AmountFormat {

AmountSeparator style() {
    return shared;
}

void setStyle(AmountSeparator style) {
    shared = style;
}

QString money(double amount) {
    return money(amount, shared);
}

QString money(double amount, AmountSeparator style) {
    QString text = Numbers::toFixed(amount, 2);
    if (style == AmountSeparator::none)
        return text;
    const int furtherGroups = style == AmountSeparator::indian ? 2 : 3;
    const qsizetype firstDigit = text.startsWith('-') ? 1 : 0;
    // Size minus 6 skips ".89" and three digits: 1234567.89 becomes 1234,567.89 and then, in the
    // indian style, 12,34,567.89. Stopping at firstDigit keeps a comma from following the sign, as
    // in -123.00.
    for (qsizetype place = text.size() - 6; place > firstDigit; place -= furtherGroups)
        text.insert(place, ',');
    return text;
}

QString withSymbol(const QString &symbol, double amount, SymbolGap gap, AmountSeparator style) {
    return symbol + (gap == SymbolGap::Blank ? " " : "") + money(amount, style);
}

QString moneyGrouped(double amount) {
    return money(amount, grouping());
}

AmountSeparator grouping(AmountSeparator style) {
    return style == AmountSeparator::none ? AmountSeparator::international : style;
}

} // namespace AmountFormat
