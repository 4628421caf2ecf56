#pragma once

#include "documents/kit/block.h"

#include <QMarginsF>

namespace Kit {

/// One side of a frame; a thickness of 0 draws none.
struct Edge {
    qreal thickness = 0;
    QColor color = Qt::black;
};

struct Edges {
    Edge left;
    Edge top;
    Edge right;
    Edge bottom;

    static Edges all(const Edge &edge) { return {edge, edge, edge, edge}; }
};

enum class Corners { All, Lower };

struct BoxLook {
    QMarginsF padding;
    /// 0: as wide as its content or its place.
    qreal width = 0;
    qreal leastWidth = 0;
    qreal leastHeight = 0;
    QColor fill = Qt::transparent;
    /// With rounded corners the left edge goes all round.
    Edges edges;
    qreal radius = 0;
    Corners corners = Corners::All;
    /// The content in the middle of the height instead of at its top.
    bool middle = false;
};

/// The same padding across and another one above and below.
QMarginsF padding(qreal across, qreal down);

/// A block with a frame, a fill and room around it.
Block box(const BoxLook &look, const Block &content);

/// Add the fill of an area and the lines along its edges, for the blocks of the kit.
void placeFill(const QColor &color, const QRectF &area, QList<Mark> &marks);
void placeEdges(const Edges &edges, const QRectF &area, QList<Mark> &marks);

} // namespace Kit
