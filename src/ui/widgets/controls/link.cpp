/*
 * Measures and paints a text button with an optional icon in front. `sizeHint` and `paintEvent`
 * must use the same icon size, gap and font, or the text would no longer fit its area.
 */
#include "ui/widgets/controls/link.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

Link::Link(const QString &text, Look look, const QString &icon, Text size)
    : m_text(text), m_icon(icon), m_look(look), m_size(size) {
    // A doubled ampersand isn't taken for a shortcut: "R&D" is set as "R&&D", while `m_text` keeps
    // the plain form for measuring and painting.
    setText(QString(text).replace('&', "&&"));
    setCursor(Qt::PointingHandCursor);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
}

QSize Link::sizeHint() const {
    const int icon = m_icon.isEmpty() ? 0 : IconSize::text + Gap::tight;
    return {icon + Draw::textWidth(Fonts::font(m_size), m_text), Fonts::lineHeight(m_size) + 2 * Gap::tight};
}

QSize Link::minimumSizeHint() const {
    // A long link may shrink to this width, a short one keeps its own.
    return {std::min(sizeHint().width(), 2 * IconSize::state), sizeHint().height()};
}

void Link::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    QRectF area = rect();
    const QColor color = m_look == Look::Primary ? colors.primary : colors.mutedText;
    if (!m_icon.isEmpty()) {
        Icons::paint(painter, m_icon,
                     QRectF(area.left(), (height() - IconSize::text) / 2.0, IconSize::text, IconSize::text),
                     color);
        area.setLeft(area.left() + IconSize::text + Gap::tight);
    }
    QFont font = Fonts::font(m_size);
    font.setUnderline(m_look == Look::Underlined);
    Draw::text(painter, area, m_text, font, color);
    if (hasFocus())
        Draw::focusRing(painter, rect(), Corner::pill);
}
