/*
 * Lays out one figure as a label on the left and its amount on the right, pushed apart by a
 * stretch. The constructor chooses the fonts from `total`; setFigure later replaces only texts and
 * shades, so a row can't become a total afterwards.
 */
#include "ui/editor/figure_row.h"

#include "core/text/amount_format.h"
#include "ui/theme/sizes.h"

#include <QBoxLayout>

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
    m_label->setText(figure.label);
    m_label->setShade(figure.shade);
    m_amount->setText(figure.amount);
    m_amount->setShade(figure.shade);
}

void FigureRow::addToLabel(QWidget *widget) {
    // Index 1 is right after the label, so a widget added later stands before earlier ones.
    static_cast<QHBoxLayout *>(layout())->insertWidget(1, widget);
}
