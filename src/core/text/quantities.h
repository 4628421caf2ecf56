#pragma once

#include <QString>

/// How much there is of something: "3" or "2.5".
namespace Quantities {

/// To six decimals: adding and subtracting leaves last bits that nobody entered, such as 0.30000000000000004.
double rounded(double quantity);

/// The shortest text, without decimals when it is whole.
QString text(double quantity);

} // namespace Quantities
