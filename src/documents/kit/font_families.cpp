/*
 * Holds one ordered list of font families and hands out a reference to it.
 */
#include "documents/kit/font_families.h"

namespace Kit {

const QStringList &fontFamilies() {
    // Built at the first call and shared by all later ones, so callers get a reference to the same
    // list. The order is the precedence: a letter that both DejaVu Sans and Inter have is drawn
    // with DejaVu Sans, so moving a name can change the look of papers.
    static const QStringList families{"DejaVu Sans",
                                      "Noto Sans Symbols2",
                                      "Inter",
                                      "Noto Sans Arabic",
                                      "LKLUG",
                                      "Noto Sans Bengali",
                                      "Noto Sans Malayalam",
                                      "Noto Sans Devanagari",
                                      "Noto Sans Gujarati",
                                      "Noto Sans Tamil",
                                      "Noto Sans Kannada",
                                      "Noto Sans Telugu",
                                      "Noto Sans Thai",
                                      "Noto Sans Khmer",
                                      "Noto Sans Georgian",
                                      "Noto Sans Armenian",
                                      "Noto Sans Myanmar",
                                      "Noto Serif Tibetan"};
    return families;
}

} // namespace Kit
