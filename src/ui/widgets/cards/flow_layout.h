#pragma once

#include "ui/theme/sizes.h"

#include <QLayout>

/// Side by side, and on further lines where the width ends.
class FlowLayout : public QLayout {
public:
    explicit FlowLayout(int spacing = Gap::controls, Qt::Alignment alignment = Qt::AlignLeft);
    ~FlowLayout() override;

    /// All get one width: as many columns as fit, up to `most`.
    void setColumns(int leastWidth, int most);

    /// All get one width, in one line that they fill; in more, as evenly as can be, where one would be
    /// narrower than this.
    void setEqualWidths(int leastWidth) { setColumns(leastWidth, allShown); }
    /// What can grow takes the room that its line leaves, the first before the next.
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
