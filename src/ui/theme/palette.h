#pragma once

#include <QColor>
#include <QLinearGradient>

#include <array>

/// The meaning of a colour: blue for actions and selection, red for debts and deletion, amber for what is
/// pending, green for what is paid.
enum class Tone { Grey, Blue, Red, Green, Amber };

/// The colours of one tone: for text and icons, the background behind them, the border around them, and a
/// fill under white text.
struct ToneColors {
    QColor text;
    QColor tint;
    QColor line;
    QColor fill;
};

/// The colours of one brightness; docs/look.md says what each is for.
struct QvPalette {
    bool dark = false;

    QColor background;
    QColor surface;
    QColor stripe;
    QColor field;
    QColor quietFill;
    QColor hover;
    QColor thinLine;
    QColor controlLine;
    QColor outline;
    QColor text;
    QColor mutedText;
    QColor primary;
    QColor primaryHover;
    QColor onPrimary;
    QColor tint;
    QColor tintLine;
    QColor shadow;

    QColor ink;
    QColor inkLine;
    QColor inkHover;
    QColor inkChosen;
    QColor inkText;
    QColor inkEntry;
    QColor inkMuted;
    QColor inkPrimary;

    std::array<ToneColors, 5> tones;

    const ToneColors &operator[](Tone tone) const { return tones[size_t(tone)]; }
};

namespace BrenkTokens {

/// The palette in force. Read it while painting, never keep a colour of it.
const QvPalette &of();

/// The palette of one brightness, whatever is in force.
const QvPalette &palette(bool dark);

/// Dark table headers and the greeting: from the top left to the bottom right.
QLinearGradient inkGradient(const QRectF &area);

} // namespace BrenkTokens

/// A colour by its role: it is looked up when it is used, so what holds one follows the theme.
class Shade {
public:
    constexpr Shade(QColor QvPalette::*role = &QvPalette::text) : m_role(role) {}
    constexpr Shade(Tone tone) : m_tone(tone) {}

    QColor color() const { return m_role ? BrenkTokens::of().*m_role : BrenkTokens::of()[m_tone].text; }

private:
    QColor QvPalette::*m_role = nullptr;
    Tone m_tone = Tone::Grey;
};
