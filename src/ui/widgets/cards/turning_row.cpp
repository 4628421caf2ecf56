/*
 * Keeps its parts in one box layout and picks its direction at each resize: stacked below the
 * least width, side by side from it on.
 */
#include "ui/widgets/cards/turning_row.h"

TurningRow::TurningRow(int leastWidth, int spacing)
    : m_leastWidth(leastWidth), m_row(new QBoxLayout(QBoxLayout::LeftToRight, this)) {
    m_row->setContentsMargins(0, 0, 0, 0);
    m_row->setSpacing(spacing);
}

void TurningRow::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    m_row->setDirection(width() < m_leastWidth ? QBoxLayout::TopToBottom : QBoxLayout::LeftToRight);
}
