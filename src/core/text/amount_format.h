#pragma once

#include "core/text/stored_texts.h"

enum class AmountSeparator { none, international, indian };

template <>
inline constexpr StoredText<AmountSeparator> storedTexts<AmountSeparator>[] = {
    {AmountSeparator::none, "none"},
    {AmountSeparator::international, "international"},
    {AmountSeparator::indian, "indian"}};

/// What stands between the currency's symbol and the amount.
enum class SymbolGap { None, Blank };

/// Amounts of money with two decimals, in the company's grouping. Digits and signs are the same in every
/// language.
///
/// The window uses the shared style, and only the window's thread sets it. Documents, which are drawn on
/// other threads, name the style.
namespace AmountFormat {

AmountSeparator style();
void setStyle(AmountSeparator style);

QString money(double amount);
QString money(double amount, AmountSeparator style);

/// "₹ 12.00", or "₹12.00" without the gap.
QString withSymbol(const QString &symbol, double amount, SymbolGap gap = SymbolGap::Blank,
                   AmountSeparator style = AmountFormat::style());

/// Always grouped: by thousands when the company writes amounts without separators.
QString moneyGrouped(double amount);
/// The style that this is done in.
AmountSeparator grouping(AmountSeparator style = AmountFormat::style());

} // namespace AmountFormat
