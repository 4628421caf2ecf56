/*
 * Measures a table cell and places its marks, without drawing them. The widths tell how much room
 * a column needs. heightIn() and placeIn() break the lines and add up their heights with the same
 * functions, so the height measured for a width fits what is later placed in it. Broken lines and
 * placed marks point into the cell, so it has to outlive them and stay unchanged.
 */
#include "ui/widgets/lists/table_cell.h"

#include <cmath>

namespace {

using Line = QList<const Mark *>;

// With `whole` a mark counts in full. Otherwise one that shrinks counts with its least width, or
// with its own where that is smaller.
qreal markWidth(const Mark &mark, bool whole) {
    return mark.shrinks && !whole ? std::min(mark.least, mark.size.width()) : mark.size.width();
}

qreal lineWidth(const QList<Mark> &line, bool whole) {
    qreal width = 0;
    for (const Mark &mark : line)
        width += markWidth(mark, whole) + Gap::tight;
    // The loop adds a gap after each mark, so the last one is taken off again. An empty line must
    // not get a negative width.
    return line.isEmpty() ? 0 : width - Gap::tight;
}

/// The width that the lines can't use: the padding and the mark in front.
qreal besideLines(const TableCell &cell) {
    return 2 * Gap::inner + (cell.front ? cell.front->size.width() + Gap::controls : 0);
}

qreal cellWidth(const TableCell &cell, bool whole) {
    qreal width = 0;
    // In a cell that wraps, each mark can stand on a line of its own, so the widest one decides,
    // whichever width is asked for.
    for (const QList<Mark> &line : cell.lines)
        if (cell.wraps)
            for (const Mark &mark : line)
                width = std::max(width, markWidth(mark, false));
        else
            width = std::max(width, lineWidth(line, whole));
    if (cell.end)
        width =
            std::max(width, lineWidth(cell.lines.value(0), whole) + Gap::controls + cell.end->size.width());
    return width + besideLines(cell);
}

/// Lines that don't fit into a cell of this width are broken between their marks.
QList<Line> brokenLines(const TableCell &cell, qreal width) {
    const qreal room = width - besideLines(cell);
    QList<Line> lines;
    for (const QList<Mark> &line : cell.lines) {
        // `lines` is still empty only for the cell's first line, which has to stay whole beside
        // the mark at its end.
        const bool wraps = cell.wraps && !(cell.end && lines.isEmpty());
        lines.append(Line());
        qreal used = 0;
        for (const Mark &mark : line) {
            // Marks of 60 and 50 in a room of 100 go on two lines. The check for `used` keeps a
            // mark that is too wide by itself from leaving an empty line before it.
            if (wraps && used > 0 && used + mark.size.width() > room) {
                lines.append(Line());
                used = 0;
            }
            lines.last().append(&mark);
            used += mark.size.width() + Gap::tight;
        }
    }
    return lines;
}

qreal heightOf(const Line &line, qreal room) {
    qreal height = 0;
    for (const Mark *mark : line)
        height = std::max(height, mark->size.height() * (mark->size.width() > room ? mark->rows : 1));
    return height;
}

qreal heightOf(const QList<Line> &lines, qreal room) {
    qreal height = 0;
    for (const Line &line : lines)
        height += heightOf(line, room);
    return height;
}

QRectF inMiddleOf(const QRectF &area, qreal left, const QSizeF &size) {
    return {{left, area.center().y() - size.height() / 2}, size};
}

/// Marks that may shrink are cut in proportion to their widths.
void placeLine(QList<TableCell::Placed> &placed, const Line &line, const QRectF &room,
               Qt::Alignment alignment) {
    // Starts one gap below zero, because the loop adds a gap for every mark and there is one fewer
    // between them.
    qreal whole = -Gap::tight;
    qreal shrinking = 0;
    for (const Mark *mark : line) {
        whole += mark->size.width() + Gap::tight;
        shrinking += mark->shrinks ? mark->size.width() : 0;
    }
    const qreal missing = std::max(0.0, whole - room.width());
    const qreal spare = std::max(0.0, room.width() - whole);
    qreal x = room.x() + (alignment & Qt::AlignRight ? spare : alignment & Qt::AlignHCenter ? spare / 2 : 0);
    for (const Mark *mark : line) {
        QSizeF size = mark->size;
        // If marks of 100 and 50 may shrink and 30 is missing, they lose 20 and 10 and become 80
        // and 40. When more is missing than they have, they end at 0.
        if (mark->shrinks && missing > 0)
            size = {std::max(0.0, size.width() - missing * size.width() / shrinking),
                    size.height() * mark->rows};
        placed.append({mark, inMiddleOf(room, x, size)});
        x += size.width() + Gap::tight;
    }
}

} // namespace

TableCell TableCell::named(const QString &name, const QString &line) {
    TableCell cell(Marks::text(name, {}, Weight::Bold));
    if (!line.trimmed().isEmpty())
        cell.lines.append({Marks::smallText(line)});
    return cell;
}

// Changes a copy, so the calls can be chained and the original cell stays as it was.
TableCell TableCell::after(const Mark &mark) const {
    TableCell copy = *this;
    copy.front = mark;
    return copy;
}

TableCell TableCell::onPress(std::function<void()> action) const {
    TableCell copy = *this;
    copy.pressed = std::move(action);
    return copy;
}

qreal TableCell::wholeWidth() const {
    return cellWidth(*this, true);
}

qreal TableCell::leastWidth() const {
    return cellWidth(*this, false);
}

int TableCell::heightIn(int width) const {
    const qreal lineHeights = heightOf(brokenLines(*this, width), width - besideLines(*this));
    // Rounded up, since a fraction cut off would make the row too low for its content.
    return int(std::ceil(std::max(lineHeights, front ? front->size.height() : 0)));
}

QList<TableCell::Placed> TableCell::placeIn(const QRectF &area, Qt::Alignment alignment) const {
    QList<Placed> placed;
    if (front)
        placed.append({&*front, inMiddleOf(area, area.left() + Gap::inner, front->size)});
    const QList<Line> broken = brokenLines(*this, area.width());
    const qreal width = area.width() - besideLines(*this);
    // The lines are centred as one block, while the mark in front is centred by itself.
    qreal y = area.center().y() - heightOf(broken, width) / 2;
    for (const Line &line : broken) {
        QRectF room(area.right() - Gap::inner - width, y, width, heightOf(line, width));
        // Comparing addresses works because `line` refers into `broken`. Only the first line is
        // shortened by the end mark and a gap.
        if (end && &line == &broken.first()) {
            placed.append({&*end, inMiddleOf(room, room.right() - end->size.width(), end->size)});
            room.setWidth(width - end->size.width() - Gap::controls);
        }
        placeLine(placed, line, room, alignment);
        y += room.height();
    }
    return placed;
}
