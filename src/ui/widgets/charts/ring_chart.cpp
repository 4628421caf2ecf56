/*
 * Paints the slices as thick arcs, each in proportion to the sum of the values shown at this step,
 * then cuts them apart with lines in the surface colour. setSlices() saves the values on screen
 * and starts the animation, and shownValues() blends from them at each repaint.
 */
#include "ui/widgets/charts/ring_chart.h"

#include "ui/theme/draw.h"

#include <QtMath>

#include <numeric>

RingChart::RingChart(const Ring &ring) : m_ring(ring) {
    // A hole radius of 46 and a thickness of 38 need 168 pixels.
    const int side = 2 * (ring.holeRadius + ring.thickness);
    setMinimumSize(side, side);
}

void RingChart::setSlices(QList<Slice> slices) {
    // Read before the slices are replaced, so that a change during the animation goes on from the
    // present state.
    m_former = shownValues();
    m_slices = std::move(slices);
    QStringList names;
    for (const Slice &slice : std::as_const(m_slices))
        names.append(slice.name);
    setAccessibleName(names.join(", "));
    glide();
}

QList<double> RingChart::shownValues() const {
    QList<double> values;
    for (const Slice &slice : m_slices)
        values.append(between(m_former.value(values.size()), std::max(0.0, slice.value)));
    return values;
}

void RingChart::paintEvent(QPaintEvent *) {
    const QList<double> values = shownValues();
    const double whole = std::accumulate(values.begin(), values.end(), 0.0);
    // Nothing to share out, and the division below needs a whole above 0.
    if (whole <= 0)
        return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(QRectF(rect()).center());
    const QvPalette &colors = BrenkTokens::of();
    const QFont &font = Fonts::font(Text::Small, Weight::Bold);
    // The pen is centred on its path, so the arc runs halfway between hole and rim.
    const double middle = m_ring.holeRadius + m_ring.thickness / 2.0;
    const auto pointAt = [](double degrees, double radius) {
        return QLineF::fromPolar(radius, degrees).p2();
    };

    QList<double> edges;
    double start = 90;
    for (int i = 0; i < values.size(); ++i) {
        // A value of 3 in a whole of 12 spans 90 degrees.
        const double span = 360 * values[i] / whole;
        if (span <= 0)
            continue;
        painter.setPen(QPen(colors[m_slices[i].tone].fill, m_ring.thickness, Qt::SolidLine, Qt::FlatCap));
        // Qt counts in sixteenths of a degree, anticlockwise from the right: 90 is the top, and a
        // negative span runs clockwise.
        painter.drawArc(QRectF(-middle, -middle, 2 * middle, 2 * middle), qRound(start * 16),
                        -qRound(span * 16));
        const double textWidth = Draw::textWidth(font, m_slices[i].text);
        // The text must fit the arc's length along the middle: 90 degrees at a radius of 65 give
        // about 102 pixels.
        if (textWidth + m_ring.gap <= qDegreesToRadians(span) * middle) {
            QRectF area(0, 0, textWidth, Fonts::lineHeight(Text::Small));
            area.moveCenter(pointAt(start - span / 2, middle));
            Draw::text(painter, area, m_slices[i].text, font, Qt::white, Qt::AlignCenter);
        }
        edges.append(start);
        start -= span;
    }

    // A single slice is a closed ring and gets no cut.
    if (edges.size() < 2)
        return;
    // The cuts come after all arcs, or the next arc would cover half of the one before it.
    painter.setPen(QPen(colors.surface, m_ring.gap));
    for (const double edge : std::as_const(edges))
        painter.drawLine(pointAt(edge, m_ring.holeRadius),
                         pointAt(edge, m_ring.holeRadius + m_ring.thickness));
}
