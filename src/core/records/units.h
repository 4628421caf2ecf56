#pragma once

#include <array>

/// The units that products and invoice lines can be sold in. Any other text is a unit of the shop's own.
inline constexpr std::array units{"pcs",  "nos",  "kg",   "gm",  "qtl", "ton",   "ltr",   "ml",
                                  "mtr",  "cm",   "ft",   "box", "ctn", "pack",  "bag",   "btl",
                                  "can",  "drum", "tube", "bdl", "tab", "strip", "dozen", "set",
                                  "pair", "roll", "sqft", "sqm", "unit"};
