/*
 * Paints a button as an icon above a centred caption, as a small button or as a larger tile with a
 * border. The size hint and the painting take icon size, font and line height from the same
 * choices, so a change to one has to be matched in the other or the content no longer fits.
 */
#include "ui/editor/caption_button.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

CaptionButton::CaptionButton(const QString &icon, const QString &caption, const QString &tooltip, Look look)
    : m_icon(icon), m_caption(caption), m_isTile(look == Look::Tile) {
    setAccessibleName(caption);
    setToolTip(tooltip);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

int CaptionButton::iconSide() const {
    return m_isTile ? IconSize::state : IconSize::frame;
}

const QFont &CaptionButton::font() const {
    return m_isTile ? Fonts::font(Text::Body, Weight::Bold) : Fonts::font(Text::Small);
}

// The least width is 120 for a tile and 64 for a small button; a caption that needs more, padding
// included, widens it.
QSize CaptionButton::sizeHint() const {
    const int padding = m_isTile ? Gap::cards : Gap::tight;
    const int least = m_isTile ? 120 : 64;
    return {std::max(least, Draw::textWidth(font(), m_caption) + 2 * (m_isTile ? Gap::inner : Gap::tight)),
            iconSide() + Gap::tight + Fonts::lineHeight(m_isTile ? Text::Body : Text::Small) + 2 * padding};
}

void CaptionButton::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    // A disabled button doesn't react to the pointer, so it keeps its transparent background.
    const bool active = isEnabled() && (underMouse() || isDown());
    QPainter painter(this);
    const QColor color = !isEnabled() ? colors.outline : m_isTile || active ? colors.text : colors.mutedText;
    const int corner = m_isTile ? Corner::card : Corner::small;
    Draw::box(painter, rect(), corner, active ? colors.hover : QColor(Qt::transparent),
              !m_isTile     ? QColor(Qt::transparent)
              : isEnabled() ? colors.controlLine
                            : colors.thinLine);
    if (hasFocus())
        Draw::focusRing(painter, rect(), corner);

    const int side = iconSide();
    const int line = Fonts::lineHeight(m_isTile ? Text::Body : Text::Small);
    // Centres icon, gap and caption as one block: if they take 60 of a height of 90, the icon
    // starts at 15.
    const int top = (height() - side - Gap::tight - line) / 2;
    Icons::paint(painter, m_icon, QRectF((width() - side) / 2.0, top, side, side),
                 m_isTile && isEnabled() ? colors.primary : color);
    Draw::text(painter, QRectF(0, top + side + Gap::tight, width(), line), m_caption, font(), color,
               Qt::AlignCenter);
}
