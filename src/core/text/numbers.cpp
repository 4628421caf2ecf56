/*
 * Converts between numbers and plain texts and rounds decimals; toFixed goes through rounded
 * first, so that the printed figures follow its rule for halves.
 */
#include "core/text/numbers.h"

#include <QLocale>

#include <cmath>

namespace Numbers {

std::optional<double> parse(const QString &text) {
    bool ok = false;
    const double number = text.toDouble(&ok);
    // The conversion also accepts "inf" and "nan", which are no amounts.
    return ok && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

std::optional<qint64> parseWhole(const QString &text) {
    bool ok = false;
    const qint64 number = text.toLongLong(&ok);
    return ok ? std::optional(number) : std::nullopt;
}

QString toText(double number) {
    const QString text = QString::number(number, 'f', QLocale::FloatingPointShortest);
    return text.contains('.') ? text : text + ".0";
}

double rounded(double number, int decimals) {
    const double scale = std::pow(10, decimals);
    const double scaled = std::abs(number) * scale;
    // 5% of 20.10 is 1.005 on paper, but may lie a few last bits below it here.
    const double noise = std::min(scaled * 1e-15, 0.001);
    const double size = std::round(scaled + noise) / scale;
    return number < 0 && size > 0 ? -size : size;
}

QString toFixed(double number, int decimals) {
    return QString::number(rounded(number, decimals), 'f', decimals);
}

} // namespace Numbers
