#pragma once

#include <QFont>

/// The text sizes of the program: 20, 16, 14, 13, 12 and 11.
enum class Text {
    Title,    ///< page titles and the grand total, always bold
    Heading,  ///< sections, dialog titles, item names, key figures, always bold
    Control,  ///< fields, buttons, menus, messages
    Body,     ///< tables, sidebar, running text
    Small,    ///< help lines, second lines
    Smallest, ///< field labels, pills
    Capitals, ///< card headings and plain table headers: bold, set wide; write the text in capitals
};

enum class Weight { Regular, Bold };

namespace Fonts {

/// Registers the fonts that stand beside the program.
void install();

const QFont &font(Text size, Weight weight = Weight::Regular);

/// The height that one line of this size needs: more where the interface language has taller letters.
int lineHeight(Text size);

} // namespace Fonts
