#pragma once

#include "ui/widgets/controls/mark.h"

#include <optional>

/// What a cell shows: lines of marks, and perhaps one mark before them.
struct TableCell {
    TableCell() = default;
    TableCell(const Mark &mark) : lines{{mark}} {}
    TableCell(const QString &text) : TableCell(Marks::text(text)) {}
    TableCell(const QList<QList<Mark>> &lines) : lines(lines) {}

    /// A bold name, and below it a small line unless that is blank.
    static TableCell named(const QString &name, const QString &line);

    TableCell after(const Mark &mark) const;
    /// A press anywhere in the cell does this.
    TableCell onPress(std::function<void()> action) const;

    struct Placed {
        const Mark *mark;
        QRectF area;
    };

    /// The width of the whole content, and of only what can't be cut. Both include the padding.
    qreal wholeWidth() const;
    qreal leastWidth() const;
    int heightIn(int width) const;
    /// The positions of its marks. The pointers are valid as long as the cell.
    QList<Placed> placeIn(const QRectF &area, Qt::Alignment alignment) const;

    QList<QList<Mark>> lines;
    /// Initials, a number or a picture.
    std::optional<Mark> front = {};
    std::function<void()> pressed = {};
    /// Marks that don't fit wrap into the next line.
    bool wraps = false;
    /// At the right end of the first line, which doesn't wrap then. Further lines have the full width.
    std::optional<Mark> end = {};
};
