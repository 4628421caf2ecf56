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

    /// With everything shown, and with only what can't be cut. Both hold the padding.
    qreal wholeWidth() const;
    qreal leastWidth() const;
    int heightIn(int width) const;
    /// Where its marks stand; they point into the cell.
    QList<Placed> placeIn(const QRectF &area, Qt::Alignment alignment) const;

    QList<QList<Mark>> lines;
    /// Initials, a number or a picture.
    std::optional<Mark> front = {};
    std::function<void()> pressed = {};
    /// Marks that don't fit go on below.
    bool wraps = false;
    /// At the right end of the first line, which is never broken then; the other lines go on below it.
    std::optional<Mark> end = {};
};
