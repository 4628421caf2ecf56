/*
 * Defines the program's colours and builds one full palette for each brightness. Two tables hold
 * the values: one for single roles, one for the tones. makePalette copies the matching column of
 * both, and of() picks the finished palette by asking the theme on every call. Switching the theme
 * therefore rebuilds nothing here, but a reference kept from before still points to the old
 * brightness.
 */
#include "ui/theme/palette.h"

#include "ui/theme/theme.h"

namespace {

// Pairs a palette member with its two values, so one loop can fill them all. A colour added to
// QvPalette needs a row in the table, or it stays an invalid QColor.
struct Token {
    QColor QvPalette::*color;
    QRgb light;
    QRgb dark;
};

// makePalette reads the tokens with their alpha, so a bare 0xFAFAFA would come out fully
// transparent. The shadow skips this helper because it carries an alpha of its own.
constexpr QRgb opaque(QRgb rgb) {
    return 0xFF000000 | rgb;
}

constexpr Token tokens[] = {
    {&QvPalette::background, opaque(0xFAFAFA), opaque(0x121316)},
    {&QvPalette::surface, opaque(0xFFFFFF), opaque(0x1E2024)},
    {&QvPalette::stripe, opaque(0xF8F9FB), opaque(0x22242A)},
    {&QvPalette::field, opaque(0xFFFFFF), opaque(0x17181B)},
    {&QvPalette::quietFill, opaque(0xF0F1F4), opaque(0x2A2D33)},
    {&QvPalette::hover, opaque(0xECEFF4), opaque(0x2E3138)},
    {&QvPalette::thinLine, opaque(0xD9DBE0), opaque(0x3A3D44)},
    {&QvPalette::controlLine, opaque(0x868A93), opaque(0x767A83)},
    {&QvPalette::outline, opaque(0x7F838C), opaque(0x7A7E87)},
    {&QvPalette::text, opaque(0x1B1C1F), opaque(0xECEDEF)},
    {&QvPalette::mutedText, opaque(0x55585F), opaque(0xA9ADB5)},
    {&QvPalette::primary, opaque(0x2457C5), opaque(0x8FB2FF)},
    {&QvPalette::primaryHover, opaque(0x1D48A6), opaque(0xA9C4FF)},
    {&QvPalette::onPrimary, opaque(0xFFFFFF), opaque(0x0B1B3D)},
    {&QvPalette::tint, opaque(0xEDF2FB), opaque(0x27303F)},
    {&QvPalette::tintLine, opaque(0xA9BEE9), opaque(0x4C5F87)},
    {&QvPalette::shadow, 0x2E121316, 0x80000000},
    {&QvPalette::ink, opaque(0x1B1C20), opaque(0x1B1C20)},
    {&QvPalette::inkLine, opaque(0x33353B), opaque(0x33353B)},
    {&QvPalette::inkHover, opaque(0x292B31), opaque(0x292B31)},
    {&QvPalette::inkChosen, opaque(0x33363D), opaque(0x33363D)},
    {&QvPalette::inkText, opaque(0xFFFFFF), opaque(0xFFFFFF)},
    {&QvPalette::inkEntry, opaque(0xD7D9DD), opaque(0xD7D9DD)},
    {&QvPalette::inkMuted, opaque(0xA9ADB5), opaque(0xA9ADB5)},
    {&QvPalette::inkPrimary, opaque(0x8FB2FF), opaque(0x8FB2FF)},
};

// The arrays hold text, tint and line, in that order; fill is the same in both brightnesses. No
// alpha is needed, as QColor's constructor from a QRgb ignores it.
struct ToneTokens {
    Tone tone;
    QRgb fill;
    std::array<QRgb, 3> light;
    std::array<QRgb, 3> dark;
};

constexpr ToneTokens toneTokens[] = {
    {Tone::Grey, 0x63666E, {0x55585F, 0xEFF0F2, 0xC1C2C5}, {0xA9ADB5, 0x2C2E33, 0x56595F}},
    {Tone::Red, 0xC9302A, {0xB3261E, 0xFBEDEC, 0xE9ACAA}, {0xFF8A84, 0x352B2E, 0x784B4A}},
    {Tone::Green, 0x1A7D4C, {0x1C7346, 0xE9F3EE, 0xA3CBB7}, {0x4FD08C, 0x23322E, 0x326750}},
    {Tone::Amber, 0xA86400, {0x8A5200, 0xF8F1E6, 0xDCC199}, {0xF0B04A, 0x332E28, 0x725A33}},
};

QvPalette makePalette(bool dark) {
    QvPalette palette{.dark = dark};
    for (const Token &token : tokens)
        palette.*token.color = QColor::fromRgba(dark ? token.dark : token.light);
    for (const ToneTokens &tone : toneTokens) {
        const auto &[text, tint, line] = dark ? tone.dark : tone.light;
        // Stored by the tone's enum value, so the order of the table's rows doesn't matter.
        palette.tones[size_t(tone.tone)] = {QColor(text), QColor(tint), QColor(line), QColor(tone.fill)};
    }
    // Blue has no row of its own: it reuses the primary colours, so this must come after the loop
    // that fills them.
    palette.tones[size_t(Tone::Blue)] = {palette.primary, palette.tint, palette.tintLine, palette.primary};
    return palette;
}

} // namespace

namespace BrenkTokens {

const QvPalette &palette(bool dark) {
    // Built on the first call and kept until the program ends. The bool is the index, so light
    // must come first.
    static const QvPalette both[] = {makePalette(false), makePalette(true)};
    return both[dark];
}

const QvPalette &of() {
    return palette(Theme::isDark());
}

// The colours run between the corners of this area, so pass the whole surface: painting it in
// parts would start the gradient again in each.
QLinearGradient inkGradient(const QRectF &area) {
    QLinearGradient gradient(area.topLeft(), area.bottomRight());
    gradient.setColorAt(0, 0x24262B);
    gradient.setColorAt(1, 0x121316);
    return gradient;
}

} // namespace BrenkTokens
