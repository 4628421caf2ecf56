#pragma once

#include <QList>

/// What a column of a table asks for, in pixels.
struct ColumnWish {
    /// A column has a fixed width, or a share of what the fixed ones leave; with both, the width is its
    /// least.
    int width = 0;
    int share = 0;
    /// What can't be cut, and everything.
    qreal least = 0;
    qreal whole = 0;
};

/// The widths of columns side by side in so much room. What can't be cut widens its column, so together they
/// may need more.
QList<int> columnWidths(const QList<ColumnWish> &wishes, int room);
