#pragma once

#include <QString>

#include <optional>

/// Numbers as texts, by the same rules in every language: digits 0 to 9 and a point.
namespace Numbers {

/// What a user typed or a file holds. None for anything but a finite number; blanks around it don't matter.
std::optional<double> parse(const QString &text);
std::optional<qint64> parseWhole(const QString &text);

/// The shortest text that reads back as the same number, with ".0" when it is whole: "2500000.0".
QString toText(double number);

/// To this many decimals, halves away from zero. Never "-0.00".
double rounded(double number, int decimals);
QString toFixed(double number, int decimals);

} // namespace Numbers
