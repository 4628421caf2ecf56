#include "ui/editor/caption_button.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

CaptionButton::CaptionButton(const QString &icon, const QString &caption, const QString &tooltip,
                             std::optional<Tone> tone)
    : m_icon(icon), m_caption(caption), m_tone(tone) {
    setAccessibleName(caption);
    setToolTip(tooltip);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

int CaptionButton::iconSide() const {
    return m_tone ? IconSize::state : IconSize::frame;
}

const QFont &CaptionButton::font() const {
    return m_tone ? Fonts::font(Text::Body, Weight::Bold) : Fonts::font(Text::Small);
}

QSize CaptionButton::sizeHint() const {
    const int padding = m_tone ? Gap::cards : Gap::tight;
    const int least = m_tone ? 120 : 64;
    return {std::max(least, Draw::textWidth(font(), m_caption) + 2 * (m_tone ? Gap::inner : Gap::tight)),
            iconSide() + Gap::tight + Fonts::lineHeight(m_tone ? Text::Body : Text::Small) + 2 * padding};
}

void CaptionButton::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const bool active = isEnabled() && (underMouse() || isDown());
    QPainter painter(this);
    QColor color = m_tone ? colors[*m_tone].text : active ? colors.text : colors.mutedText;
    if (!isEnabled())
        color = colors.outline;
    if (m_tone && isEnabled())
        Draw::box(painter, rect(), Corner::card, active ? colors.hover : colors[*m_tone].tint,
                  colors[*m_tone].line);
    else if (m_tone || active)
        Draw::box(painter, rect(), m_tone ? Corner::card : Corner::small,
                  m_tone ? colors.quietFill : colors.hover);
    if (hasFocus())
        Draw::focusRing(painter, rect(), m_tone ? Corner::card : Corner::small);

    const int side = iconSide();
    const int line = Fonts::lineHeight(m_tone ? Text::Body : Text::Small);
    const int top = (height() - side - Gap::tight - line) / 2;
    Icons::paint(painter, m_icon, QRectF((width() - side) / 2.0, top, side, side), color);
    Draw::text(painter, QRectF(0, top + side + Gap::tight, width(), line), m_caption, font(), color,
               Qt::AlignCenter);
}
