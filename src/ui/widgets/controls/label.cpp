/*
 * Paints plain text in a shade that is looked up at each painting, instead of leaving the drawing
 * to `QLabel`. The static functions build common kinds, and `elided` and `wrapped` return the
 * label itself so that calls can be chained. Eliding changes three things together: the least
 * width, the tooltip and the painting.
 */
#include "ui/widgets/controls/label.h"

#include "ui/theme/draw.h"

#include <QAccessible>
#include <QHelpEvent>
#include <QToolTip>

Label::Label(const QString &text, Text size, Weight weight, Shade shade) : QLabel(text), m_shade(shade) {
    setTextFormat(Qt::PlainText);
    setFont(Fonts::font(size, weight));
}

Label *Label::muted(const QString &text, Text size) {
    return new Label(text, size, Weight::Regular, &QvPalette::mutedText);
}

Label *Label::note(const QString &text) {
    return muted(text, Text::Small)->wrapped();
}

Label *Label::groupHeading(const QString &text) {
    return new Label(text.toUpper(), Text::Capitals, Weight::Bold, &QvPalette::mutedText);
}

void Label::setShade(Shade shade) {
    m_shade = shade;
    update();
}

void Label::announce() {
    QAccessibleEvent event(this, QAccessible::Alert);
    QAccessible::updateAccessibility(&event);
}

Label *Label::elided() {
    m_elided = true;
    return this;
}

Label *Label::wrapped() {
    setWordWrap(true);
    return this;
}

QSize Label::minimumSizeHint() const {
    const QSize size = QLabel::minimumSizeHint();
    // A layout may squeeze an elided label to about two letters and the ellipsis, but a shorter
    // text asks for no more than its own width.
    return m_elided ? QSize(std::min(size.width(), fontMetrics().horizontalAdvance("MM…")), size.height())
                    : size;
}

bool Label::event(QEvent *event) {
    if (event->type() != QEvent::ToolTip || !m_elided || !toolTip().isEmpty())
        return QLabel::event(event);
    // The answer depends on the current width, so it is worked out when the tooltip is asked for.
    // An empty string hides a tooltip still showing.
    const bool cut = Draw::textWidth(font(), text()) > contentsRect().width();
    QToolTip::showText(static_cast<QHelpEvent *>(event)->globalPos(), cut ? text() : QString(), this);
    return true;
}

void Label::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QColor color = isEnabled() ? m_shade.color() : BrenkTokens::of().mutedText;
    if (m_elided) {
        Draw::elided(painter, contentsRect(), text(), font(), color, alignment());
        return;
    }
    painter.setPen(color);
    painter.drawText(contentsRect(), int(alignment()) | (wordWrap() ? Qt::TextWordWrap : 0), text());
}
