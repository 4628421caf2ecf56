/*
 * Turns a template choice into a miniature page made of coloured blocks. boxesOf() starts an Area
 * on the whole page, and the function for the template cuts pieces off it; fill() and outline()
 * append what they cover to one shared list. paint() draws that list from first to last, so a
 * block added later lies over an earlier one. Each cut from an edge shrinks the area it is taken
 * from, so the order of the calls decides where everything after them lands. Lengths come in
 * pairs, and the large flag picks one of the two.
 */
#include "ui/settings/appearance/template_preview_sketch.h"

namespace {

// Paper is white in both themes.
constexpr QRgb grey = 0xE5E7EB;
constexpr QRgb faint = 0xF8FAFC;
constexpr QRgb pale = 0xF1F5F9;
constexpr QRgb band = 0xE2E8F0;
constexpr QRgb hairline = 0xCBD5E1;
constexpr QRgb slate = 0x94A3B8;
constexpr QRgb frame = 0x334155;

/// A length in the large drawing, and in the small one.
struct Measure {
    double large;
    double small;
};

struct Box {
    QRectF area;
    QColor color;
    /// The width of the outline; 0 fills the box.
    double line = 0;
};

/// A part of the page that is still free. top(), left() and so on cut a new area off its edge.
class Area {
public:
    Area(QList<Box> &boxes, bool large, const QRectF &free) : m_boxes(boxes), m_large(large), m_free(free) {}

    // The large page starts with its free area at y = 24. A top of {42, 12} gives the strip from
    // 24 to 66, and the free area then starts at 66.
    Area top(Measure height) { return take(&QRectF::setBottom, &QRectF::setTop, m_free.top() + of(height)); }

    Area bottom(Measure height) {
        return take(&QRectF::setTop, &QRectF::setBottom, m_free.bottom() - of(height));
    }

    Area left(Measure width) { return take(&QRectF::setRight, &QRectF::setLeft, m_free.left() + of(width)); }

    Area right(Measure width) {
        return take(&QRectF::setLeft, &QRectF::setRight, m_free.right() - of(width));
    }

    // Leaves this area as it is, unlike the four edge cuts, so the new area overlaps it. With a
    // free width of 212 and a width of 90, (212 - 90) / 2 = 61 comes off each side.
    Area centre(Measure width) const {
        const double side = (m_free.width() - of(width)) / 2;
        return {m_boxes, m_large, m_free.adjusted(side, 0, -side, 0)};
    }

    Area inset(Measure by) const {
        return {m_boxes, m_large, m_free.adjusted(of(by), of(by), -of(by), -of(by))};
    }

    /// A share of the free width.
    Measure share(double part) const { return {part * m_free.width(), part * m_free.width()}; }

    // Returns a copy, so a cut chained to it, as in fill(pale).bottom(...), shrinks the copy and
    // not the area that was filled.
    Area fill(const QColor &color = grey) const {
        m_boxes.append({m_free, color});
        return *this;
    }

    Area outline(const QColor &color, Measure line) const {
        m_boxes.append({m_free, color, of(line)});
        return *this;
    }

    /// Draws a bar from the left edge, below a gap. `part` is its share of the width.
    void bar(Measure gap, double part, Measure height, const QColor &color = grey) {
        // share() puts the same length in both fields, so the large flag doesn't change it: 0.28
        // of a width of 342 is about 96. Cutting the gap and the height first leaves the width
        // alone.
        below(gap, height).left(share(part)).fill(color);
    }

    Area below(Measure gap, Measure height) {
        // The piece is dropped. Cutting without filling is how a gap is made, here and in the
        // layouts below.
        top(gap);
        return top(height);
    }

    int count(Measure times) const { return int(of(times)); }

private:
    using Edge = void (QRectF::*)(qreal) noexcept;

    double of(Measure measure) const { return m_large ? measure.large : measure.small; }

    // The piece starts as a copy of the free area. ofPart moves its far edge to the cut, and
    // ofRest moves the near edge of what stays free to the same place, so the two meet exactly.
    // This needs setters that leave the opposite edge where it is, as QRectF's do; moveTop() and
    // the like would shift the whole area.
    Area take(Edge ofPart, Edge ofRest, double at) {
        QRectF part = m_free;
        (part.*ofPart)(at);
        (m_free.*ofRest)(at);
        return {m_boxes, m_large, part};
    }

    // A reference, so the list must outlive each area that is cut from the page.
    QList<Box> &m_boxes;
    bool m_large;
    QRectF m_free;
};

constexpr Measure none{0, 0};
constexpr Measure thin{1, 1};

void itemTable(Area &page, Measure gap, const QColor &head) {
    page.below(gap, {22, 5}).fill(head);
    // Five rows on the large page and three on the small one, starting with a faint row.
    for (int row = 0; row < page.count({5, 3}); ++row)
        page.below({2, 1}, {26, 4}).fill(row % 2 ? QColor(Qt::white) : faint);
}

void totals(Area &page, const QColor &accent) {
    // Cuts from the bottom, so a template with a footer must cut that first to have the totals
    // above it. The accent strip is cut from the pale box and lies over its lower end.
    page.bottom({58, 10}).right({130, 34}).fill(pale).bottom({18, 3}).fill(accent);
}

void classic(Area &page, const QColor &accent) {
    Area head = page.top({42, 12});
    head.left({54, 14}).fill();
    Area company = head.right({170, 38});
    company.bar(none, 1, {9, 3});
    company.below({4, 4}, {7, 3}).centre(company.share(0.72)).fill();
    page.below({16, 4}, {3, 1.5}).fill(accent);
    page.bar({22, 5}, 0.28, {6, 3});
    itemTable(page, {18, 4}, accent);
    totals(page, accent);
}

void modern(Area &page, const QColor &accent) {
    // The page loses the full height of the block, while the inset only narrows the area for the
    // two bars inside it.
    Area head = page.top({96, 22}).fill(accent).inset({16, 4});
    head.bar(none, 0.45, {10, 3}, Qt::white);
    head.bar({8, 3}, 0.7, {7, 2.5}, QColor(255, 255, 255, 179));
    itemTable(page, {24, 3}, accent);
    page.bottom({34, 7}).fill(accent);
    // Left empty, to keep the totals off the footer.
    page.bottom({18, 2});
    totals(page, accent);
}

void minimal(Area &page, const QColor &accent) {
    Area head = page.top({38, 12});
    head.right({48, 14}).fill();
    Area company = head.left({160, 36});
    company.bar(none, 0.7, {6, 3});
    company.bar({5, 3}, 0.5, {6, 3});
    page.below({22, 5}, thin).fill(hairline);
    itemTable(page, {28, 6}, grey);
    page.bottom({2, 1}).fill(accent);
    page.bottom({16, 3});
    totals(page, accent);
}

void executive(Area &page, const QColor &accent) {
    Area head = page.top({72, 14});
    head.left({8, 3}).fill(accent);
    head.left({14, 4});
    head.right({72, 16}).top({18, 5}).fill(accent);
    head.right({18, 4});
    // The cuts on both sides leave the bars the middle only: 342 - 8 - 14 - 72 - 18 = 230 on the
    // large upright page.
    head.bar(none, 0.55, {11, 3});
    head.bar({6, 3}, 0.8, {7, 2.5});
    Area billing = page.below({24, 2}, {72, 12});
    // Measured before either side is cut. Otherwise the second box would get 47% of the remaining
    // 53%. The 6% left over is the gap between them.
    const Measure half = billing.share(0.47);
    billing.left(half).fill(pale);
    billing.right(half).fill(pale);
    itemTable(page, {24, 2}, accent);
    page.bottom({3, 1.5}).fill(accent);
    page.bottom({18, 1});
    totals(page, accent);
}

void compact(Area &page, const QColor &accent) {
    Area head = page.top({32, 9});
    head.left({40, 10}).fill();
    head.right({52, 14}).top({11, 3}).fill(accent);
    head.left({8, 2});
    head.right({8, 2});
    head.bar(none, 0.8, {9, 3});
    head.bar({4, 2}, 0.6, {6, 2});
    page.below({8, 2}, {36, 8}).outline(hairline, {1, 0.5});
    itemTable(page, {6, 2}, accent);
    page.below({4, 1}, {14, 3}).fill(pale);
    totals(page, accent);
}

void thermal(Area &page, const QColor &accent, bool detailedItems) {
    // The roll has its own free area, 0.62 * 342 = 212 wide on the large upright page. Cuts from
    // it don't shrink the page.
    Area roll = page.centre(page.share(0.62));
    const auto dashes = [&](Measure gap) {
        Area rule = roll.below(gap, thin);
        const int cells = roll.count({24, 12});
        // Each pass fills one cell and skips the next, so 24 cells give 12 dashes. The cell width
        // comes from the roll, whose width stays the same, and not from the rule, which gets
        // narrower with each cut.
        for (int cell = 0; cell < cells; cell += 2) {
            rule.left(roll.share(1.0 / cells)).fill(slate);
            rule.left(roll.share(1.0 / cells));
        }
    };
    const auto withAmount = [&](double part) {
        Area line = roll.top({5, 2});
        // The amount and its gap are cut first, so the part is a share of what is left: 212 - 20 -
        // 6 = 186, and 0.6 of that is about 112.
        line.right({20, 6}).fill();
        line.right({6, 2});
        line.left(line.share(part)).fill();
    };
    dashes(none);
    roll.below({8, 2}, {7, 3}).centre({90, 22}).fill(accent);
    roll.below({4, 1}, {4, 2}).centre({70, 16}).fill();
    roll.below({2, 1}, {4, 2}).centre({60, 14}).fill();
    dashes({8, 2});
    roll.top({6, 2});
    for (int item = 0; item < roll.count({20, 5}); ++item) {
        // On the large roll a detailed item takes 5 + 4 + 5 + 4 = 18 and a plain one 5 + 8 = 13,
        // so 20 items need 360 or 260 of the 472 that are free on an upright page.
        if (detailedItems) {
            roll.bar(none, 0.6, {5, 2});
            roll.top({4, 1});
        }
        withAmount(detailedItems ? 0.3 : 0.6);
        roll.top(detailedItems ? Measure{4, 1} : Measure{8, 2});
    }
    dashes({2, 1});
    Area total = roll.below({6, 2}, {7, 3});
    total.left({40, 10}).fill(accent);
    total.right({40, 10}).fill(accent);
    dashes({8, 2});
    roll.below({6, 2}, {4, 2}).centre({60, 14}).fill();
}

void gridClassic(Area &page, const QColor &accent) {
    constexpr Measure gap{10, 3};
    Area inside = page.outline(frame, {1.2, 1}).inset(gap);
    inside.top({8, 3}).centre({110, 26}).fill(accent);
    inside.below({5, 2}, {5, 2}).centre({80, 20}).fill();
    inside.below(gap, thin).fill(frame);
    Area parties = inside.below(gap, {16, 5});
    Area customer = parties.left(parties.share(0.58));
    customer.bar(none, 0.8, {6, 2});
    customer.bar({4, 1}, 0.55, {6, 2});
    // From here on, shares of the parties are shares of the column to the right of this gap.
    parties.left(gap);
    parties.top({6, 2}).right(parties.share(0.9)).fill();
    parties.bottom({6, 2}).right(parties.share(0.7)).fill();
    Area grid = inside.below(gap, {74, 20}).outline(hairline, {1, 0.6});
    grid.top({16, 4}).fill(band);
    // Draws a line at the right edge of each column, at 1/6, 4/6 and 5/6 of the width. The share
    // is taken from inside, which is as wide as the whole grid, because the grid itself shrinks
    // with each column. The band is already cut off, so the lines start below it.
    for (const int sixths : {1, 3, 1})
        grid.left(inside.share(sixths / 6.0)).right({1, 0.6}).fill(hairline);
    inside.below(gap, {5, 2}).right({88, 22}).fill();
    inside.below({3, 1}, {5, 2}).right({88, 22}).fill();
    inside.below({5, 1}, {7, 3}).right({70, 18}).fill(accent);
}

QList<Box> boxesOf(const TemplatePreviewSketch &sketch) {
    QList<Box> boxes;
    // The white page is the first box and so lies under all others. Its margin leaves 342 by 472
    // of the large upright page and 56 by 66 of the small one.
    Area page = Area(boxes, sketch.large, {QPointF(), sketch.size()}).fill(Qt::white).inset({24, 4});
    switch (sketch.invoiceTemplate) {
    case InvoiceTemplate::classic:
        classic(page, sketch.accent);
        break;
    case InvoiceTemplate::modern:
        modern(page, sketch.accent);
        break;
    case InvoiceTemplate::minimal:
        minimal(page, sketch.accent);
        break;
    case InvoiceTemplate::executive:
        executive(page, sketch.accent);
        break;
    case InvoiceTemplate::compact:
        compact(page, sketch.accent);
        break;
    case InvoiceTemplate::thermal:
        thermal(page, sketch.accent, sketch.detailedItems);
        break;
    case InvoiceTemplate::gridClassic:
        gridClassic(page, sketch.accent);
        break;
    }
    return boxes;
}

} // namespace

QSizeF TemplatePreviewSketch::size() const {
    const QSizeF upright = large ? QSizeF(390, 520) : QSizeF(64, 74);
    return landscape ? upright.transposed() : upright;
}

void TemplatePreviewSketch::paint(QPainter &painter) const {
    const double corner = large ? 2 : 0.5;
    painter.setRenderHint(QPainter::Antialiasing);
    for (const Box &box : boxesOf(*this)) {
        // A width of 0 means a filled box without an outline. Any other width draws only the
        // outline: a default QBrush paints nothing, so what lies beneath stays visible.
        painter.setPen(box.line ? QPen(box.color, box.line) : Qt::NoPen);
        painter.setBrush(box.line ? QBrush() : box.color);
        painter.drawRoundedRect(box.area, corner, corner);
    }
}
