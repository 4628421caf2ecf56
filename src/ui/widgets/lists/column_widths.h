#pragma once

#include <QList>

/// What a column of a table asks for, in pixels.
struct ColumnWish {
    /// A column has a fixed width, or a share of what those leave. With both, `width` is the minimum.
    int width = 0;
    int share = 0;
    /// The width of what can't be cut, and that of the whole content.
    qreal least = 0;
    qreal whole = 0;
};

/// Divides `room` among the columns. The sum may be larger, since some content can't be cut.
QList<int> columnWidths(const QList<ColumnWish> &wishes, int room);
