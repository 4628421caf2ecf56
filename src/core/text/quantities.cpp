/*
 * Rounds quantities to millionths, also before writing them, so that 0.1 + 0.2 reads "0.3".
 */
#include "core/text/quantities.h"

#include <QLocale>

#include <cmath>

double Quantities::rounded(double quantity) {
    constexpr double scale = 1e6;
    return std::round(quantity * scale) / scale;
}

QString Quantities::text(double quantity) {
    return QString::number(rounded(quantity), 'f', QLocale::FloatingPointShortest);
}
