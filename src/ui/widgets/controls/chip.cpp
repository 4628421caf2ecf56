/*
 * Paints a checkable chip whose label is the plain text or, with a count, a localized text made of
 * both. setText() and setCount() both end in composing m_shown, which is what gets measured,
 * painted and read out.
 */
#include "ui/widgets/controls/chip.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"

Chip::Chip(const QString &text, std::optional<qint64> count) : m_text(text) {
    setCheckable(true);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setCount(count);
}

void Chip::setText(const QString &text) {
    m_text = text;
    // Composes the label again with the count kept from before.
    setCount(m_count);
}

void Chip::setCount(std::optional<qint64> count) {
    m_count = count;
    // A count of 0 is still shown; only a missing one leaves the text alone.
    m_shown = count ? AppLocalizations::of().listTabWithCountLabel(m_text, *count) : m_text;
    setAccessibleName(m_shown);
    updateGeometry();
    update();
}

QSize Chip::sizeHint() const {
    // Measured in bold even while the text is regular, so checking a chip doesn't shift its
    // neighbours.
    return {Draw::textWidth(Fonts::font(Text::Body, Weight::Bold), m_shown) + 2 * Gap::controls,
            std::max<int>(Height::small, Fonts::lineHeight(Text::Body) + 2 * Gap::tight)};
}

void Chip::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    // A disabled chip doesn't show that it is checked.
    const bool on = isChecked() && isEnabled();
    const bool hovered = isEnabled() && underMouse();
    QPainter painter(this);
    Draw::box(painter, rect(), Corner::small,
              on        ? colors.tint
              : hovered ? colors.hover
                        : colors.surface,
              isEnabled() ? colors.controlLine : colors.thinLine);
    if (hasFocus())
        Draw::focusRing(painter, rect(), Corner::small);
    Draw::text(painter, rect(), m_shown, Fonts::font(Text::Body, on ? Weight::Bold : Weight::Regular),
               !isEnabled() ? colors.outline
               : on         ? colors.primary
                            : colors.text,
               Qt::AlignCenter);
}
