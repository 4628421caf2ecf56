/*
 * Breaks its items into lines, at their own widths or in equal columns. arrange() does the work
 * for both measuring and placing: heightForWidth() runs it without moving anything, setGeometry()
 * runs it again and moves the items, so both agree on the height. columnsIn() decides beforehand
 * how many columns there are, and 0 means that items keep their own widths. Empty items, such as
 * those of hidden widgets, take no room.
 */
#include "ui/widgets/cards/flow_layout.h"

#include <QWidget>

FlowLayout::FlowLayout(int spacing, Qt::Alignment alignment) : m_alignment(alignment) {
    setContentsMargins(0, 0, 0, 0);
    setSpacing(spacing);
}

FlowLayout::~FlowLayout() {
    // The layout owns its items, though not the widgets in them; an item handed out by takeAt()
    // belongs to the caller.
    qDeleteAll(m_items);
}

void FlowLayout::setColumns(int leastWidth, int most) {
    m_leastWidth = leastWidth;
    m_mostColumns = most;
    invalidate();
}

QLayoutItem *FlowLayout::takeAt(int index) {
    return index >= 0 && index < count() ? m_items.takeAt(index) : nullptr;
}

QSize FlowLayout::minimumSize() const {
    QSize size;
    // The widest item sets the least width, since each item can stand in a line of its own.
    for (const QLayoutItem *item : m_items)
        if (!item->isEmpty())
            size = size.expandedTo(item->minimumSize());
    const QMargins margins = contentsMargins();
    return size + QSize(margins.left() + margins.right(), margins.top() + margins.bottom());
}

QSize FlowLayout::sizeHint() const {
    QSize size;
    for (const QLayoutItem *item : m_items)
        if (!item->isEmpty()) {
            // The hint is that of a single line, with spacing only between items.
            size.rwidth() += item->sizeHint().width() + (size.width() ? spacing() : 0);
            size.setHeight(std::max(size.height(), item->sizeHint().height()));
        }
    const QMargins margins = contentsMargins();
    return size + QSize(margins.left() + margins.right(), margins.top() + margins.bottom());
}

void FlowLayout::setGeometry(const QRect &area) {
    QLayout::setGeometry(area);
    arrange(area, true);
}

int FlowLayout::columnsIn(int width) const {
    if (!m_mostColumns)
        return 0;
    // n columns need n - 1 gaps, so one spacing is added to the width before dividing. With width
    // 500, spacing 10 and least width 120, 510 / 130 gives 3; a fourth column would need 510.
    const int fitting = std::max(1, (width + spacing()) / (m_leastWidth + spacing()));
    if (m_mostColumns != allShown)
        return std::min(fitting, m_mostColumns);
    const int shown = int(std::ranges::count_if(m_items, std::not_fn(&QLayoutItem::isEmpty)));
    // Both divisions round up. For 7 items where 5 fit, there are 2 lines and then 4 columns,
    // which gives rows of 4 and 3 instead of 5 and 2.
    const int lines = (shown + fitting - 1) / fitting;
    return lines ? (shown + lines - 1) / lines : 0;
}

int FlowLayout::arrange(const QRect &area, bool move) const {
    const QRect inside = area.marginsRemoved(contentsMargins());
    const int columns = columnsIn(inside.width());
    const int columnWidth = columns ? (inside.width() - (columns - 1) * spacing()) / columns : 0;
    struct Line {
        QList<QLayoutItem *> items;
        int width = 0;
        int height = 0;
    };

    const auto widthOf = [&](const QLayoutItem *item) {
        // Without columns, an item wider than the area is cut down to it and gets a line of its
        // own.
        return columnWidth ? columnWidth : std::min(item->sizeHint().width(), inside.width());
    };
    QList<Line> lines(1);
    for (QLayoutItem *item : m_items) {
        if (item->isEmpty())
            continue;
        const int width = widthOf(item);
        // The first item of a line is taken whatever its width, so no line but the initial one can
        // stay empty.
        if (!lines.last().items.isEmpty() && lines.last().width + spacing() + width > inside.width())
            lines.append(Line());
        Line &line = lines.last();
        line.width += width + (line.items.isEmpty() ? 0 : spacing());
        line.height = std::max(line.height, item->hasHeightForWidth() ? item->heightForWidth(width)
                                                                      : item->sizeHint().height());
        line.items.append(item);
    }
    int y = inside.y();
    for (const Line &line : lines) {
        int free = inside.width() - line.width;
        int x = inside.x() + (m_alignment & Qt::AlignRight     ? free
                              : m_alignment & Qt::AlignHCenter ? free / 2
                                                               : 0);
        for (QLayoutItem *item : line.items) {
            // A last row with fewer items than columns isn't widened, so its items stay in line
            // with those above.
            int width = widthOf(item);
            // The last column gets the remainder of the division, so that all rows end at one edge.
            const bool endsRow = line.items.size() == columns && item == line.items.last();
            if (endsRow || (m_fillsLines && item->expandingDirections() & Qt::Horizontal)) {
                // An item grows up to its maximum width and never shrinks; what it leaves goes to
                // the next expanding one.
                const int more = std::clamp(item->maximumSize().width() - width, 0, std::max(0, free));
                width += more;
                free -= more;
            }
            if (move)
                item->setGeometry({x, y, width, line.height});
            x += width + spacing();
        }
        y += line.height + spacing();
    }
    // Takes back the spacing added after the last line. Without items, just the margins remain.
    return y - spacing() - area.y() + contentsMargins().bottom();
}
