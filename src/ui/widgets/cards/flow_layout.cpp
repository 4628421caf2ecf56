#include "ui/widgets/cards/flow_layout.h"

#include <QWidget>

FlowLayout::FlowLayout(int spacing, Qt::Alignment alignment) : m_alignment(alignment) {
    setContentsMargins(0, 0, 0, 0);
    setSpacing(spacing);
}

FlowLayout::~FlowLayout() {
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

int FlowLayout::arrange(const QRect &area, bool move) const {
    const QRect inside = area.marginsRemoved(contentsMargins());
    int columnWidth = 0;
    if (m_mostColumns) {
        const int columns =
            std::clamp((inside.width() + spacing()) / (m_leastWidth + spacing()), 1, m_mostColumns);
        columnWidth = (inside.width() - (columns - 1) * spacing()) / columns;
    }
    struct Line {
        QList<QLayoutItem *> items;
        int width = 0;
        int height = 0;
    };

    const auto widthOf = [&](const QLayoutItem *item) {
        return columnWidth ? columnWidth : std::min(item->sizeHint().width(), inside.width());
    };
    QList<Line> lines(1);
    for (QLayoutItem *item : m_items) {
        if (item->isEmpty())
            continue;
        const int width = widthOf(item);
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
        const int free = inside.width() - line.width;
        int x = inside.x() + (m_alignment & Qt::AlignRight     ? free
                              : m_alignment & Qt::AlignHCenter ? free / 2
                                                               : 0);
        for (QLayoutItem *item : line.items) {
            const int width = widthOf(item);
            if (move)
                item->setGeometry({x, y, width, line.height});
            x += width + spacing();
        }
        y += line.height + spacing();
    }
    return y - spacing() - area.y() + contentsMargins().bottom();
}
