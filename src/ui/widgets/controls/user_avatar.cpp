/*
 * Makes a Mark that draws a user's initial on a faintly tinted circle. Name and radius are settled
 * when the mark is made and copied into its paint function; the theme is asked at each painting.
 * No colour is stored: it is worked out from the name.
 */
#include "ui/widgets/controls/user_avatar.h"

#include "ui/theme/draw.h"

#include <QTextBoundaryFinder>

#include <numeric>

namespace {

/// The circle's colour, and the letter's in each theme, where it must be readable on it.
struct Shades {
    QRgb circle;
    QRgb letter;
    QRgb letterInDark;
};

constexpr Shades shades[] = {
    {0xC8231C, 0xB3201A, 0xFF9A95}, {0x9A5530, 0x8A4C2B, 0xE3A886}, {0x8A6A12, 0x755A0F, 0xDDB95C},
    {0x55702A, 0x4C6426, 0xA9C67C}, {0x7A3B5E, 0x7A3B5E, 0xDDA3C2}, {0x55585F, 0x55585F, 0xB9BCC3},
};

// Adds up the UTF-16 units of the lower-case name, so "Al" and "al" share a colour: 97 + 108 =
// 205, and 205 % 6 = 1 picks the second row.
const Shades &shadesOf(const QString &username) {
    const QString name = username.toLower();
    const int sum = std::accumulate(name.begin(), name.end(), 0,
                                    [](int sum, QChar unit) { return sum + unit.unicode(); });
    return shades[size_t(sum) % std::size(shades)];
}

} // namespace

QString Marks::firstLetter(const QString &text) {
    if (text.isEmpty())
        return "?";
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    return text.left(finder.toNextBoundary()).toUpper();
}

Mark Marks::userAvatar(const QString &username, int radius) {
    return {.text = username,
            .size = QSizeF(2 * radius, 2 * radius),
            .paint = [letter = firstLetter(username), shades = shadesOf(username),
                      radius](QPainter &painter, const QRectF &area, bool) {
                // QColor takes a QRgb as opaque, so the missing alpha byte in the table does no
                // harm.
                QColor fill(shades.circle);
                fill.setAlphaF(0.18F);
                Draw::box(painter, area, radius, fill);
                QFont font = Fonts::font(Text::Title, Weight::Bold);
                font.setPixelSize(qRound(0.8 * radius));
                const bool dark = BrenkTokens::of().dark;
                Draw::text(painter, area, letter, font, QColor(dark ? shades.letterInDark : shades.letter),
                           Qt::AlignCenter);
            }};
}
