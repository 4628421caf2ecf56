/*
 * Builds a legend row of a mark, a muted text and a bold figure that stays empty until
 * setFigure(). The two factories differ only in the mark they hand to the private constructor.
 */
#include "ui/widgets/charts/legend_entry.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

#include <QHBoxLayout>

LegendEntry *LegendEntry::ofSeries(Shade color, const QString &text) {
    // The colour is looked up at each painting, not once here. A radius of half the width makes
    // the square a circle.
    const auto paint = [color](QPainter &painter, const QRectF &area, bool) {
        Draw::box(painter, area, area.width() / 2, color.color());
    };
    return new LegendEntry({.size = QSizeF(Gap::inner, Gap::inner), .paint = paint}, text);
}

LegendEntry *LegendEntry::ofSlice(Tone tone, const QString &text) {
    return new LegendEntry(Marks::dot(tone), text);
}

LegendEntry::LegendEntry(const Mark &dot, const QString &text)
    : m_figure(new Label({}, Text::Body, Weight::Bold)) {
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(Gap::inner);
    row->addWidget(new MarkView(dot), 0, Qt::AlignVCenter);
    // The stretch pushes the figure to the end of the row.
    row->addWidget(new Label(text, Text::Body, Weight::Regular, &QvPalette::mutedText), 1);
    row->addWidget(m_figure);
}

void LegendEntry::setFigure(const QString &figure) {
    m_figure->setText(figure);
}
