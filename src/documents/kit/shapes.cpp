/*
 * Holds the simple blocks: pictures, painted boxes, gaps and lines. Placing a box or a line draws
 * nothing yet but appends a mark with a function that paints later, so these functions capture
 * what they need by value. Gaps leave no marks and count through their height and kind.
 */
#include "documents/kit/shapes.h"

namespace Kit {

namespace {

/// A box that keeps its shape where there is less width.
class Painted : public BlockNode {
public:
    Painted(const QSizeF &size, const Paint &paint) : m_size(size), m_paint(paint) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        const qreal width = std::min(area.width(), m_size.width());
        marks.append({QRectF(area.x(), area.y(), width, heightFor(fonts, area.width())), m_paint});
    }

protected:
    // A least width of 0 lets a row squeeze the box as far as it must.
    Widths measureWidths(Fonts &) override { return {m_size.width(), 0}; }

    qreal measureHeight(Fonts &, qreal width) override {
        // A box of 200 by 100 in a width of 50 becomes 25 high; more width than its own doesn't
        // enlarge it.
        return width < m_size.width() ? m_size.height() * width / m_size.width() : m_size.height();
    }

private:
    QSizeF m_size;
    Paint m_paint;
};

class Gap : public BlockNode {
public:
    Gap(qreal height, Piece::Kind kind) : m_height(height), m_kind(kind) {}

    void place(Fonts &, const QRectF &, QList<Mark> &) override {}

    // Passes its kind on with the piece, so that whoever cuts pages can tell empty height from
    // content.
    void cut(Fonts &, qreal, qreal, QList<Piece> &pieces) override {
        pieces.append({.height = m_height, .kind = m_kind});
    }

protected:
    Widths measureWidths(Fonts &) override { return {}; }
    qreal measureHeight(Fonts &, qreal) override { return m_height; }

private:
    qreal m_height;
    Piece::Kind m_kind;
};

class Rule : public BlockNode {
public:
    explicit Rule(const RuleLook &look) : m_look(look) {}

    void place(Fonts &, const QRectF &area, QList<Mark> &marks) override {
        const Paint paint = [look = m_look](QPainter &painter, const QRectF &band) {
            QPen pen(look.color, look.thickness, Qt::SolidLine, Qt::FlatCap);
            // Qt counts dash patterns in pen widths, so dividing by the thickness gives dashes of
            // 3 points: at a thickness of 0.5 the pattern is 6 and 6.
            if (look.dashed)
                pen.setDashPattern({3 / look.thickness, 3 / look.thickness});
            painter.setPen(pen);
            const qreal y = band.center().y();
            painter.drawLine(QPointF(band.left(), y), QPointF(band.right(), y));
        };
        marks.append({area, paint});
    }

    // A line has no natural width, so without this a column that doesn't stretch its blocks would
    // give it a width of 0.
    bool fillsWidth() const override { return true; }

protected:
    Widths measureWidths(Fonts &) override { return {}; }
    qreal measureHeight(Fonts &, qreal) override { return std::max(m_look.height, m_look.thickness); }

private:
    RuleLook m_look;
};

} // namespace

Block picture(const QImage &image, const QSizeF &box) {
    return painted(box,
                   [image](QPainter &painter, const QRectF &area) { paintPicture(painter, image, area); });
}

void paintPicture(QPainter &painter, const QImage &image, const QRectF &area) {
    if (image.isNull())
        return;
    // An image of 400 by 200 in an area of 100 by 100 is drawn 100 by 50, with 25 left free above
    // and below.
    QRectF place(QPointF(), QSizeF(image.size()).scaled(area.size(), Qt::KeepAspectRatio));
    place.moveCenter(area.center());
    painter.drawImage(place, image);
}

Block gap(qreal height) {
    return std::make_shared<Gap>(height, Piece::Kind::Gap);
}

Block expandingGap() {
    return std::make_shared<Gap>(0, Piece::Kind::ExpandingGap);
}

Block rule(const RuleLook &look) {
    return std::make_shared<Rule>(look);
}

Block painted(const QSizeF &size, const Paint &paint) {
    return std::make_shared<Painted>(size, paint);
}

} // namespace Kit
