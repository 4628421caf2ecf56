#pragma once

#include "documents/kit/block.h"

#include <QImage>

namespace Kit {

/// The whole picture in the middle of a box, its shape kept. In a narrower place the box shrinks.
Block picture(const QImage &image, const QSizeF &box);

/// The same for functions that paint.
void paintPicture(QPainter &painter, const QImage &image, const QRectF &area);

/// Empty height between blocks.
Block gap(qreal height);

/// Takes the height that is left on the last page; stands in a `flow`.
Block expandingGap();

struct RuleLook {
    qreal thickness = 1;
    QColor color = Qt::black;
    /// The height of the band in whose middle the line lies; at least its thickness.
    qreal height = 0;
    bool dashed = false;
};

/// A line across the width.
Block rule(const RuleLook &look = {});

/// An area of a fixed size that a function paints, such as a QR code.
Block painted(const QSizeF &size, const Paint &paint);

} // namespace Kit
