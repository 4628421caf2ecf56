#pragma once

#include "core/text/stored_texts.h"

enum class AmountSeparator { none, international, indian };

template <>
inline constexpr StoredText<AmountSeparator> storedTexts<AmountSeparator>[] = {
    {AmountSeparator::none, "none"},
    {AmountSeparator::international, "international"},
    {AmountSeparator::indian, "indian"}};

/// Amounts of money with two decimals, in the company's grouping and without the currency. Digits and signs
/// are the same in every language.
///
/// The window uses the shared style, and only the window's thread sets it. Documents, which are drawn on
/// other threads, name the style.
namespace AmountFormat {

AmountSeparator style();
void setStyle(AmountSeparator style);

QString money(double amount);
QString money(double amount, AmountSeparator style);

/// Always grouped: by thousands when the company writes amounts without separators.
QString moneyGrouped(double amount);
QString moneyGrouped(double amount, AmountSeparator style);

} // namespace AmountFormat
