#pragma once

#include "ui/theme/sizes.h"

#include <QLayout>

/// Places items side by side and wraps them into further lines.
class FlowLayout : public QLayout {
public:
    explicit FlowLayout(int spacing = Gap::controls, Qt::Alignment alignment = Qt::AlignLeft);
    ~FlowLayout() override;

    /// Gives all items the same width, in as many columns as fit but no more than `most`.
    void setColumns(int leastWidth, int most);

    /// Gives all items the same width: in one line, or spread evenly over several where they would be
    /// narrower than `leastWidth`.
    void setEqualWidths(int leastWidth) { setColumns(leastWidth, allShown); }
    /// Expanding items take the free width of their line, the first one before the next.
    void setFillsLines() { m_fillsLines = true; }

    void addItem(QLayoutItem *item) override { m_items.append(item); }
    int count() const override { return int(m_items.size()); }
    QLayoutItem *itemAt(int index) const override { return m_items.value(index); }
    QLayoutItem *takeAt(int index) override;

    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override { return arrange({0, 0, width, 0}, false); }
    Qt::Orientations expandingDirections() const override { return {}; }
    QSize minimumSize() const override;
    QSize sizeHint() const override;
    void setGeometry(const QRect &area) override;

private:
    static constexpr int allShown = -1;

    int columnsIn(int width) const;
    int arrange(const QRect &area, bool move) const;

    QList<QLayoutItem *> m_items;
    Qt::Alignment m_alignment;
    int m_leastWidth = 0;
    int m_mostColumns = 0;
    bool m_fillsLines = false;
};
