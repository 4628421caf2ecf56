/*
 * Lays out cells in shared columns and builds text tables on top of that. Column widths come
 * first, from weights or from what the cells ask for, and `pieceOf` then turns one row into a
 * piece with its fill, strip, lines and cells. `cut` hands the rows out so that pages can end
 * between them, while `place` stacks them in one area. `textTable` makes a box for each text and
 * passes the rows to `grid`.
 */
#include "documents/kit/grid.h"

#include <QHash>

#include <numeric>

namespace Kit {

namespace {

class Grid : public BlockNode {
public:
    Grid(const GridLook &look, const QList<GridRow> &rows) : m_look(look), m_rows(rows) {}

    void cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces) override {
        const QList<qreal> columns = columnWidths(fonts, width);
        std::shared_ptr<Piece> head;
        for (int i = 0; i < m_rows.size(); ++i) {
            Piece row = pieceOf(fonts, i, x, columns);
            // A joined row grows the last piece in the list, so the two are handled as one. It
            // must follow a row below the head.
            if (m_rows[i].joined) {
                addBelow(pieces.last(), row);
            } else if (i >= m_look.headRows) {
                // The rows point to the same head, and the page cutter compares these pointers to
                // tell whether the head already stands on the page.
                row.head = head;
                row.keepsWithPrevious = m_rows[i].keepsWithPrevious;
                pieces.append(std::move(row));
            } else if (!head) {
                head = std::make_shared<Piece>(std::move(row));
            } else {
                addBelow(*head, row);
            }
        }
        // A grid of head rows alone has no other row to carry the head, so it is added as a piece
        // of its own.
        if (head && m_rows.size() <= m_look.headRows)
            pieces.append(*head);
    }

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        Piece all;
        const QList<qreal> columns = columnWidths(fonts, area.width());
        for (int i = 0; i < m_rows.size(); ++i)
            addBelow(all, pieceOf(fonts, i, area.x(), columns));
        // `pieceOf` already got the x of the area, so the marks only move down.
        for (Mark &mark : all.marks) {
            mark.area.translate(0, area.y());
            marks.append(std::move(mark));
        }
    }

    bool fillsWidth() const override { return true; }

protected:
    Widths measureWidths(Fonts &fonts) override {
        Widths sum;
        for (const Widths &column : columnWishes(fonts))
            sum = {sum.natural + column.natural, sum.least + column.least};
        return sum;
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        const QList<qreal> columns = columnWidths(fonts, width);
        qreal height = 0;
        for (const GridRow &row : m_rows)
            height += heightOf(fonts, row, columns);
        return height;
    }

private:
    static void addBelow(Piece &piece, const Piece &next) {
        for (Mark mark : next.marks) {
            mark.area.translate(0, piece.height);
            piece.marks.append(std::move(mark));
        }
        piece.height += next.height;
    }

    QList<Widths> columnWishes(Fonts &fonts) const {
        QList<Widths> wishes;
        for (const GridRow &row : m_rows) {
            // The last cell of a joined row can span several columns, so its width says nothing
            // about one of them.
            if (row.joined)
                continue;
            wishes.resize(std::max(wishes.size(), row.cells.size()));
            for (int i = 0; i < row.cells.size(); ++i) {
                const Widths own = row.cells[i] ? row.cells[i]->widths(fonts) : Widths();
                wishes[i] = {std::max(wishes[i].natural, own.natural), std::max(wishes[i].least, own.least)};
            }
        }
        return wishes;
    }

    QList<qreal> columnWidths(Fonts &fonts, qreal width) const {
        QList<qreal> columns =
            m_look.weights.isEmpty() ? shareWidth(columnWishes(fonts), width) : m_look.weights;
        const qreal sum = std::accumulate(columns.begin(), columns.end(), qreal(0));
        // Scales the columns to fill the width: 50 and 100 in 300 become 100 and 200.
        for (qreal &column : columns)
            column *= width / sum;
        if (m_look.firm.contains(true))
            widenFirm(fonts, width, columns);
        return columns;
    }

    /// Columns that have more than they need give it to those that have less. Words stay whole, too, unless
    /// they are very long. Where that is more than there is, all get the same part of what they need.
    void widenFirm(Fonts &fonts, qreal width, QList<qreal> &columns) const {
        const QList<Widths> wishes = columnWishes(fonts);
        QList<qreal> needs;
        qreal wanted = 0;
        qreal offered = 0;
        for (int i = 0; i < columns.size(); ++i) {
            // A column that isn't firm needs at least half its width. Its least width counts too,
            // but only up to the larger of its present width and a sixth of the grid.
            const qreal words = std::min(wishes[i].least, std::max(columns[i], width / 6));
            needs.append(m_look.firm[i] ? wishes[i].natural : std::max(words, columns[i] / 2));
            wanted += std::max(0.0, needs[i] - columns[i]);
            offered += std::max(0.0, columns[i] - needs[i]);
        }
        if (wanted <= 0)
            return;
        // Columns of 100 and 500 in 600, where a firm first one needs 200 and the second 250, want
        // 100 and offer 250: they end at 200 and 400. If the first needs 400, then 300 are wanted,
        // so both needs are scaled by 600 / 650, to about 369 and 231.
        for (int i = 0; i < columns.size(); ++i) {
            if (wanted > offered)
                columns[i] = needs[i] * width / (width + wanted - offered);
            else
                columns[i] = std::max(needs[i], columns[i] - (columns[i] - needs[i]) * wanted / offered);
        }
    }

    static QList<qreal> cellWidths(const GridRow &row, QList<qreal> columns) {
        // Folds columns from the right until one is left per cell: 50, 60, 70 and 80 for two cells
        // become 50 and 210.
        while (row.joined && columns.size() > row.cells.size()) {
            const qreal last = columns.takeLast();
            columns.last() += last;
        }
        return columns;
    }

    static qreal heightOf(Fonts &fonts, const GridRow &row, const QList<qreal> &columns) {
        const QList<qreal> widths = cellWidths(row, columns);
        qreal height = 0;
        for (int i = 0; i < row.cells.size(); ++i)
            if (row.cells[i])
                height = std::max(height, row.cells[i]->heightFor(fonts, widths[i]));
        return height;
    }

    Piece pieceOf(Fonts &fonts, int index, qreal x, const QList<qreal> &columns) const {
        const GridRow &row = m_rows[index];
        Piece piece{.height = heightOf(fonts, row, columns)};
        const QRectF area(x, 0, std::accumulate(columns.begin(), columns.end(), qreal(0)), piece.height);
        if (row.fill.alpha() > 0)
            placeFill(row.fill, area, piece.marks);
        if (row.strip)
            piece.marks.append({area, StripMark{row.strip}, Mark::Layer::Strip, true});

        Edges edges = m_look.edges;
        // Both neighbours draw the line between them, at the same place, so it is there whichever
        // of them begins or ends a page.
        if (index > 0)
            edges.top = row.joined ? Edge() : m_look.rowLines;
        if (index + 1 < m_rows.size())
            edges.bottom = m_rows[index + 1].joined ? Edge() : m_look.rowLines;
        placeEdges(edges, area, piece.marks);

        const QList<qreal> widths = cellWidths(row, columns);
        qreal left = x;
        // Runs over the columns, not the cells, so a row with fewer cells still gets its column
        // lines.
        for (int i = 0; i < widths.size(); ++i) {
            const QRectF cell(left, 0, widths[i], piece.height);
            if (i > 0)
                placeEdges({.left = m_look.columnLines}, cell, piece.marks);
            if (i < row.cells.size() && row.cells[i])
                row.cells[i]->place(fonts, cell, piece.marks);
            left += widths[i];
        }
        return piece;
    }

    const GridLook m_look;
    const QList<GridRow> m_rows;
};

} // namespace

Block grid(const GridLook &look, const QList<GridRow> &rows) {
    return std::make_shared<Grid>(look, rows);
}

Block textTable(const TableLook &look, const QList<TableColumn> &columns, const QList<QStringList> &rows) {
    const BoxLook cellLook{.padding = look.padding, .leastHeight = look.leastRowHeight, .middle = true};
    const auto cell = [&](const QString &content, int column, const TextStyle &style) {
        const Align align = columns[column].align;
        return box(cellLook,
                   align == Align::End ? fittedText(content, style, align) : text(content, style, align));
    };
    QList<GridRow> cells{{.fill = look.headFill}};
    for (int i = 0; i < columns.size(); ++i)
        cells[0].cells.append(cell(columns[i].title, i, look.head));
    // Dates, names and zeros repeat in a long table, and each is shaped once for its column.
    QHash<std::pair<int, QString>, Block> known;
    for (const QStringList &row : rows) {
        GridRow &added = cells.emplace_back();
        // The head is counted, so the first row of data makes the size 2 and the second makes it
        // 3: the second, fourth and so on are filled.
        if (cells.size() % 2 == 1)
            added.fill = look.oddFill;
        for (int i = 0; i < columns.size(); ++i) {
            // The column is part of the key because the same text may be aligned differently in
            // another one. A row that is too short gives empty texts.
            Block &block = known[{i, row.value(i)}];
            if (!block)
                block = cell(row.value(i), i, look.cell);
            added.cells.append(block);
        }
    }
    return grid(
        {.edges = Edges::all(look.lines), .columnLines = look.lines, .rowLines = look.lines, .headRows = 1},
        cells);
}

} // namespace Kit
