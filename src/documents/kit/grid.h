#pragma once

#include "documents/kit/box.h"
#include "documents/kit/text.h"

namespace Kit {

struct GridRow {
    QList<Block> cells;
    QColor fill = Qt::transparent;
    /// Painted above the fill; rows that share it are painted as one strip.
    std::shared_ptr<const StripPaint> strip;
    /// Belongs to the row above, with no line and no page end between them. Its last cell takes all the
    /// columns that are left.
    bool joined = false;
    /// It never begins a page, but takes along the row above.
    bool keepsWithPrevious = false;
};

struct GridLook {
    /// The columns' shares of the width; without them the content decides.
    QList<qreal> weights;
    /// Among columns with weights, those whose content keeps to one line as far as the others can spare
    /// width.
    QList<bool> firm;
    /// The outer edges; the top one is also drawn where the grid goes on on another page.
    Edges edges;
    /// The lines between columns and between rows.
    Edge columnLines;
    Edge rowLines;
    /// So many rows at the top are repeated on every page.
    int headRows = 0;
};

/// Cells in columns, each as high as its row. A page may end between two rows.
Block grid(const GridLook &look, const QList<GridRow> &rows);

struct TableColumn {
    QString title;
    /// Columns that end at the right hold figures, which stay in one line and shrink when they must.
    Align align = Align::Start;
};

struct TableLook {
    TextStyle head{.bold = true};
    QColor headFill = Qt::transparent;
    TextStyle cell;
    /// The fill of every second row.
    QColor oddFill = Qt::transparent;
    qreal leastRowHeight = 0;
    QMarginsF padding{5, 5, 5, 5};
    Edge lines{1, Qt::black};
};

/// Rows of texts under a head that is repeated on every page; the content makes the widths. Columns of words
/// give way when it is too wide.
Block textTable(const TableLook &look, const QList<TableColumn> &columns, const QList<QStringList> &rows);

} // namespace Kit
