/*
 * Holds the painting that controls share: boxes, shadows, rings and single lines of text. The text
 * functions all end in drawLine, which shortens, paints and reports to the watcher, if one is set.
 * Boxes, focus rings and shadows all go through box. The shape functions save and restore the
 * painter, but drawing text leaves its font and pen changed.
 */
#include "ui/theme/draw.h"

#include <QTextLayout>

#include <cmath>

namespace {

Draw::TextWatcher s_watcher;

// The result tells of any cut, whereas the watcher is told of one only if mustFit is set. Empty
// texts are not reported.
bool drawLine(QPainter &painter, const QRectF &area, const QString &text, const QFont &font,
              const QColor &color, Qt::Alignment alignment, bool mustFit) {
    const QFontMetricsF metrics(font);
    // The width is rounded up, or a text that just fits would be cut.
    const QString shown = metrics.elidedText(text, Qt::ElideRight, std::ceil(area.width()) + 0.5);
    painter.setFont(font);
    painter.setPen(color);
    QRectF place;
    // An area 99.2 wide allows 100.5 for the text, so it may overrun slightly; TextDontClip keeps
    // that part visible.
    painter.drawText(area, int(alignment) | Qt::TextSingleLine | Qt::TextDontClip, shown,
                     s_watcher ? &place : nullptr);
    if (s_watcher && !text.isEmpty())
        s_watcher(painter, place, text, mustFit && shown != text);
    return shown != text;
}

} // namespace

namespace Draw {

// A line is painted centred on its path, so the path moves in by half the line's width. With a
// corner of 10 and a line of 2, it moves in by 1 and gets a radius of 9, which leaves the outer
// edge at 10. A fully transparent line means no frame and no inset.
void box(QPainter &painter, const QRectF &area, qreal corner, const QColor &fill, const QColor &line,
         qreal lineWidth) {
    const bool framed = line.alpha() > 0;
    const qreal inset = framed ? lineWidth / 2 : 0;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(framed ? QPen(line, lineWidth) : QPen(Qt::NoPen));
    painter.setBrush(fill);
    painter.drawRoundedRect(area.adjusted(inset, inset, -inset, -inset), corner - inset, corner - inset);
    painter.restore();
}

void focusRing(QPainter &painter, const QRectF &area, qreal corner) {
    box(painter, area, corner, Qt::transparent, BrenkTokens::of().primary, 2);
}

void shadow(QPainter &painter, const QRectF &area, qreal corner) {
    constexpr int down = 8;
    constexpr int soft = 24;
    // Translucent boxes, each smaller than the last, add up to a blurred edge.
    constexpr int steps = soft / 2;
    QColor color = BrenkTokens::of().shadow;
    // Solves 1 - (1 - a)^12 = alpha for a, so that twelve boxes on top of each other reach about
    // the token's alpha. For 0.18, each gets about 0.016.
    color.setAlphaF(float(1 - std::pow(1 - color.alphaF(), 1.0 / steps)));
    for (int i = 0; i < steps; ++i) {
        // Runs from 12 down to -10 in steps of 2.
        const qreal grown = soft / 2.0 - i * 2;
        box(painter, area.adjusted(-grown, down - grown, grown, down + grown), std::max(2.0, corner + grown),
            color);
    }
}

bool text(QPainter &painter, const QRectF &area, const QString &text, const QFont &font, const QColor &color,
          Qt::Alignment alignment) {
    return drawLine(painter, area, text, font, color, alignment, true);
}

bool elided(QPainter &painter, const QRectF &area, const QString &text, const QFont &font,
            const QColor &color, Qt::Alignment alignment) {
    return drawLine(painter, area, text, font, color, alignment, false);
}

// Only the first line is laid out, to find where it breaks; all the rest goes into the second row.
// If the text fits in the first, the rest is empty and the result is false.
bool elidedInTwoRows(QPainter &painter, const QRectF &area, const QString &text, const QFont &font,
                     const QColor &color, Qt::Alignment alignment) {
    QTextLayout layout(text, font);
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
    layout.beginLayout();
    QTextLine first = layout.createLine();
    first.setLineWidth(area.width());
    layout.endLayout();
    const QRectF row(area.topLeft(), QSizeF(area.width(), area.height() / 2));
    elided(painter, row, text.left(first.textLength()).trimmed(), font, color, alignment);
    return elided(painter, row.translated(0, row.height()), text.mid(first.textLength()), font, color,
                  alignment);
}

void watchTexts(TextWatcher watcher) {
    s_watcher = std::move(watcher);
}

int textWidth(const QFont &font, const QString &text) {
    return int(std::ceil(QFontMetricsF(font).horizontalAdvance(text)));
}

void ring(QPainter &painter, const QRectF &area, const QColor &color, int angle, qreal lineWidth) {
    const qreal inset = lineWidth / 2;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(color, lineWidth));
    // Qt counts in sixteenths of a degree, counterclockwise from three o'clock. At angle 0 the gap
    // faces right; a growing angle turns the ring clockwise, so at 90 the gap is at the bottom.
    painter.drawArc(area.adjusted(inset, inset, -inset, -inset), (45 - angle) * 16, 270 * 16);
    painter.restore();
}

} // namespace Draw
