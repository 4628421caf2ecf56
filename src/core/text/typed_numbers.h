#pragma once

#include <QString>

#include <optional>

/// What a person reads in the text of a number: "1,200", "₹ 1,20,000.50", "12 %", "१२.५", in French "12,50".
/// A text that can be read in two ways, or in none, is no number: 12,50 in English, 1,250 euros in French.
namespace TypedNumbers {

enum class Kind {
    Amount,
    Quantity, ///< Nobody groups the figures of 2,500 kg in French: it is two and a half.
    Rate      ///< As a quantity, and a per cent sign may follow.
};

enum class DecimalSign { Point, Comma };

/// In the language of the window.
DecimalSign decimalSign();

std::optional<double> read(const QString &text, Kind kind = Kind::Amount, DecimalSign sign = decimalSign());
/// None for a number with a fraction, too: "12.5", but not "12.00".
std::optional<qint64> readWhole(const QString &text, Kind kind = Kind::Quantity,
                                DecimalSign sign = decimalSign());

/// What is larger is a slip or a scanned bar code, and its sums would lose their paise.
inline constexpr double largest = 1e12;

/// For what is stored as it was typed, and not in whole paise: payments, or the price of one screw.
inline constexpr int mostDecimals = 6;

/// What a field takes of the numbers that can be read.
struct Limits {
    Kind kind = Kind::Amount;
    /// 0 for whole numbers.
    int decimals = 2;
    double least = 0;
    double most = largest;
    /// An empty text can't be taken either.
    bool isRequired = false;
    /// Why it must be a whole number, where that isn't plain.
    QString wholeOnly = {};
    /// "INV 19" is 19, but "c19" in the quantity of a line is the code of the next product.
    bool mayHaveLetters = true;
};

/// Why a text can't be taken, for whoever typed it. Empty for one that can.
QString problemOf(const QString &text, const Limits &limits);

/// The text with which the program fills a field: the shortest that is read as this number.
QString write(double number, DecimalSign sign = decimalSign());

} // namespace TypedNumbers
