/*
 * Shows a label at the left and an amount at the right, and swaps in the short label when the full
 * one doesn't fit. The choice depends on the row's width and on the amount, so it is made again
 * after each resize and each new figure.
 */
#include "ui/widgets/cards/figure_row.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"

#include <QBoxLayout>

// The fonts follow `total` here only; a later setFigure() leaves them as they are.
FigureRow::FigureRow(const Figure &figure)
    : m_label(new Label({}, figure.total ? Text::Heading : Text::Control,
                        figure.total ? Weight::Bold : Weight::Regular)),
      m_amount(new Label({}, figure.total ? Text::Title : Text::Control, Weight::Bold)) {
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(Gap::inner);
    row->addWidget(m_label->elided());
    row->addStretch(1);
    row->addWidget(m_amount);
    setFigure(figure);
}

void FigureRow::setFigure(const Figure &figure) {
    m_figure = figure;
    m_label->setShade(figure.shade);
    m_amount->setText(figure.amount);
    m_amount->setShade(figure.shade);
    // Comes after the new amount is set, because its width decides the room for the label.
    showLabel();
}

void FigureRow::resizeEvent(QResizeEvent *) {
    showLabel();
}

void FigureRow::showLabel() {
    const int room = width() - m_amount->sizeHint().width() - Gap::inner;
    const bool fits =
        m_figure.shortLabel.isEmpty() || Draw::textWidth(m_label->font(), m_figure.label) <= room;
    m_label->setText(fits ? m_figure.label : m_figure.shortLabel);
}

void FigureRow::addToLabel(QWidget *widget) {
    // Index 1 lies between the label and the stretch, so a widget added later stands before the
    // earlier ones.
    static_cast<QHBoxLayout *>(layout())->insertWidget(1, widget);
}
