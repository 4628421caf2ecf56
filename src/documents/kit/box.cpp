/*
 * Draws a frame, a fill and padding around one block, and offers the drawing of fills and edges to
 * other blocks. Measuring adds the padding to what the content answers, and `place` takes it off
 * again before it hands the rest to the content. Nothing is painted at once: marks are appended
 * whose paint functions run later, so they hold copies of the look or the colors.
 */
#include "documents/kit/box.h"

#include <QPainterPath>

namespace Kit {

namespace {

QPainterPath outline(const QRectF &area, qreal radius, Corners corners) {
    QPainterPath path;
    path.addRoundedRect(area, radius, radius);
    if (corners == Corners::Lower) {
        // A plain rectangle over the upper half squares the top corners, so only the lower ones
        // stay round.
        QPainterPath upper;
        upper.addRect(area.adjusted(0, 0, 0, -area.height() / 2));
        path = path.united(upper);
    }
    return path;
}

class Box : public BlockNode {
public:
    Box(const BoxLook &look, const Block &content) : m_look(look), m_content(content) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        if (m_look.radius > 0 && m_look.fill.alpha() > 0)
            marks.append({area, Paint([look = m_look](QPainter &painter, const QRectF &part) {
                              painter.fillPath(outline(part, look.radius, look.corners), look.fill);
                          }),
                          Mark::Layer::Fill, true});
        else
            placeFill(m_look.fill, area, marks);
        const Edges &edges = m_look.edges;
        // The left edge alone decides about a rounded frame; the other three aren't looked at in
        // this case.
        if (m_look.radius > 0 && edges.left.thickness > 0)
            marks.append({area, Paint([look = m_look](QPainter &painter, const QRectF &part) {
                              painter.strokePath(outline(part, look.radius, look.corners),
                                                 QPen(look.edges.left.color, look.edges.left.thickness));
                          }),
                          Mark::Layer::Content, true});
        else
            placeEdges(edges, area, marks);
        if (!m_content)
            return;
        QRectF inside = area.marginsRemoved(m_look.padding);
        const qreal height = m_content->heightFor(fonts, inside.width());
        // With 40 points inside and content 10 high, the content moves down by 15 and gets an area
        // exactly 10 high. Otherwise it gets the whole height inside the padding.
        if (m_look.middle)
            inside.translate(0, (inside.height() - height) / 2);
        inside.setHeight(m_look.middle ? height : inside.height());
        m_content->place(fonts, inside, marks);
    }

    bool fillsWidth() const override { return m_look.width == 0 && m_content && m_content->fillsWidth(); }

protected:
    Widths measureWidths(Fonts &fonts) override {
        // Natural and least are the same, so `shareWidth` doesn't narrow the box as long as least
        // widths can be kept.
        if (m_look.width > 0)
            return {m_look.width, m_look.width};
        Widths widths = m_content ? m_content->widths(fonts) : Widths();
        const qreal across = m_look.padding.left() + m_look.padding.right();
        return {std::max(widths.natural + across, m_look.leastWidth),
                std::max(widths.least + across, m_look.leastWidth)};
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        const qreal across = m_look.padding.left() + m_look.padding.right();
        const qreal content = m_content ? m_content->heightFor(fonts, width - across) : 0;
        // The least height counts the padding in: content of 8 with 5 above and below gives 18,
        // and a least height of 20 wins.
        return std::max(content + m_look.padding.top() + m_look.padding.bottom(), m_look.leastHeight);
    }

private:
    const BoxLook m_look;
    const Block m_content;
};

} // namespace

void placeFill(const QColor &color, const QRectF &area, QList<Mark> &marks) {
    if (color.alpha() > 0)
        marks.append(
            {area, Paint([color](QPainter &painter, const QRectF &part) { painter.fillRect(part, color); }),
             Mark::Layer::Fill, true});
}

void placeEdges(const Edges &edges, const QRectF &area, QList<Mark> &marks) {
    if (edges.left.thickness + edges.top.thickness + edges.right.thickness + edges.bottom.thickness <= 0)
        return;
    const Paint paint = [edges](QPainter &painter, const QRectF &part) {
        // Each line lies half outside, and reaches the outer corner only where another one does.
        const auto [left, top, right, bottom] = edges;
        const QRectF outer = part.marginsAdded(
            {left.thickness / 2, top.thickness / 2, right.thickness / 2, bottom.thickness / 2});
        const auto line = [&](const Edge &edge, const QRectF &place) {
            if (edge.thickness > 0)
                painter.fillRect(place, edge.color);
        };
        line(left, outer.adjusted(0, 0, left.thickness - outer.width(), 0));
        line(right, outer.adjusted(outer.width() - right.thickness, 0, 0, 0));
        line(top, outer.adjusted(0, 0, 0, top.thickness - outer.height()));
        line(bottom, outer.adjusted(0, outer.height() - bottom.thickness, 0, 0));
    };
    marks.append({area, paint, Mark::Layer::Content, true});
}

QMarginsF padding(qreal across, qreal down) {
    return {across, down, across, down};
}

Block box(const BoxLook &look, const Block &content) {
    return std::make_shared<Box>(look, content);
}

} // namespace Kit
