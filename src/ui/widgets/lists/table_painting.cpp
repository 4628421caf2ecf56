/*
 * Draws a table from a layout that is already worked out. paintEvent clips to the body, paints the
 * rows that the exposed area reaches, mends the sides of the card and draws the header last. In a
 * row, the ground and the ring of the focus stay fixed to the widget, while the tick box, cells
 * and buttons are shifted by the horizontal scroll bar. Painting changes no state of the table:
 * row tops, spans and the column of buttons have to be up to date before it starts.
 */
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QPaintEvent>
#include <QPainterPath>
#include <QScrollBar>

namespace {

constexpr int tickSide = 18;
constexpr int tickedBar = 3;

// Centres the box in the given height: in a height of 40 it begins 11 below the top, as (40 - 18)
// / 2 = 11.
QRectF tickArea(int top, int height) {
    return {1.0 + Gap::controls, top + (height - tickSide) / 2.0, tickSide, tickSide};
}

// Each card gives up Gap::tight at both ends of its row, so two neighbours are twice that apart.
QRectF cardIn(const QRect &row) {
    return row.adjusted(0, Gap::tight, 0, -Gap::tight);
}

// The inset comes from the width alone, so the slot has to be square, as slotArea makes it.
QRectF iconIn(const QRectF &slot) {
    const qreal inset = (slot.width() - IconSize::control) / 2;
    return slot.adjusted(inset, inset, -inset, -inset);
}

} // namespace

// Shifts the painter for the titles and doesn't shift it back, so whatever is painted after it
// would be moved too.
void TableView::paintHeader(QPainter &painter) {
    const QRectF area(0, 0, width(), headerHeight());
    const QvPalette &colors = BrenkTokens::of();
    const bool dark = m_header == Header::Dark;
    if (dark) {
        QPainterPath shape;
        // The shape reaches Corner::card below the header and the clip cuts that part off, so only
        // the upper corners come out round.
        shape.addRoundedRect(area.adjusted(0, 0, 0, Corner::card), Corner::card, Corner::card);
        painter.save();
        painter.setClipRect(area);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillPath(shape, BrenkTokens::inkGradient(area));
        // The gradient ends in the colour of a dark page.
        if (colors.dark)
            Draw::box(painter, shape.boundingRect(), Corner::card, Qt::transparent, colors.thinLine);
        painter.restore();
    }
    if (!dark || colors.dark)
        painter.fillRect(QRectF(0, area.bottom() - 1, width(), 1), colors.thinLine);
    // The ground above stays in place. From here on, the tick box and the titles scroll sideways
    // with the columns.
    painter.translate(-m_sideBar->value(), 0);
    const QColor color = dark ? colors.inkText : colors.mutedText;
    const QFont font = headerFont();
    const auto title = [&](const QString &text, const QRectF &cell, Qt::Alignment alignment) {
        Draw::text(painter, cell, shownTitle(text), font, color, alignment | Qt::AlignVCenter);
    };
    if (m_id)
        CheckBox::paint(painter, tickArea(0, headerHeight()), isPageTicked() ? Qt::Checked : Qt::Unchecked);
    for (const Span &span : m_spans)
        title(m_columns[span.column].title,
              QRectF(span.left + Gap::inner, 0, span.width - 2 * Gap::inner, headerHeight()),
              m_columns[span.column].alignment);
    // The title begins where the icon of the first button does. If it needs more than the room
    // from there to the right end, it gets the whole column of buttons: with a room of 50 and a
    // title of 70, it starts at m_actionsLeft.
    if (m_actionsWidth) {
        const qreal start =
            slotArea(0, {0, 0, width(), headerHeight()}).left() + (Height::small - IconSize::control) / 2.0;
        const qreal needed = titleWidth(m_actions.title);
        const qreal room = m_wholeWidth - start;
        title(m_actions.title,
              QRectF(needed > room ? m_actionsLeft : start, 0, needed > room ? m_actionsWidth : room,
                     headerHeight()),
              Qt::AlignLeft);
    }
}

void TableView::paintRowGround(QPainter &painter, int index) {
    const QvPalette &colors = BrenkTokens::of();
    const QRect area = rowArea(index);
    // Leaves the lowest pixel to the line between the rows.
    const QRectF inside = QRectF(area).adjusted(0, 0, 0, -1);
    const bool ticked = isTicked(index);
    const bool hovered = m_hovered.row == index;
    // A card is finished here: it gets no tint, stripe or line, and its tone shows in its border.
    if (m_cardTone) {
        const Tone tone = m_cardTone(index);
        return Draw::box(painter, cardIn(area), Corner::card, hovered ? colors.hover : colors.surface,
                         tone == Tone::Grey ? colors.thinLine : colors[tone].line);
    }
    if (ticked)
        painter.fillRect(inside, colors.tint);
    else if (hovered)
        painter.fillRect(inside, colors.hover);
    else if (m_header == Header::Dark)
        painter.fillRect(inside, index % 2 ? colors.stripe : colors.surface);
    // The last row has no line where the table ends: what follows below draws its own.
    if (m_header == Header::None || area.bottom() != height() - 1)
        painter.fillRect(QRectF(0, area.bottom(), width(), 1), colors.thinLine);
    // Painted over the tint and before paintRow shifts the painter, so the bar stays at the left
    // edge when the columns scroll sideways.
    if (ticked)
        painter.fillRect(QRectF(0, area.top(), tickedBar, area.height() - 1), colors.primary);
}

void TableView::paintRow(QPainter &painter, int index, int corner) {
    const QvPalette &colors = BrenkTokens::of();
    const LaidRow &row = m_rows[index];
    const QRect area = rowArea(index);
    paintRowGround(painter, index);
    painter.save();
    painter.translate(-m_sideBar->value(), 0);
    // Both areas leave out the horizontal scroll offset. They match only if the hovered one was
    // worked out in the same way from the same layout.
    const auto underPointer = [&](const QRectF &place) {
        return m_hovered.row == index && m_hovered.area == place;
    };
    if (m_id)
        CheckBox::paint(painter, tickArea(area.top(), area.height() - 1),
                        isTicked(index) ? Qt::Checked : Qt::Unchecked);
    // Cell i belongs to span i, an order that makeCells sets up.
    for (int i = 0; i < m_spans.size(); ++i) {
        const QRectF cell = cellArea(i, index);
        for (const TableCell::Placed &placed :
             row.cells[i].placeIn(cell, m_columns[m_spans[i].column].alignment))
            placed.mark->paint(painter, placed.area, underPointer(placed.area));
    }
    const auto button = [&](const QString &icon, const QRectF &slot, std::optional<Tone> tone) {
        if (underPointer(slot))
            Draw::box(painter, slot, Corner::small, colors.surface);
        const QColor plain = underPointer(slot) ? colors.text : colors.mutedText;
        Icons::paint(painter, icon, iconIn(slot), tone ? colors[*tone].text : plain);
    };
    // A button with nothing to run that isn't disabled still uses up its slot, so the buttons
    // after it keep their places.
    for (int i = 0; i < row.buttons.size(); ++i)
        if (row.buttons[i].run)
            button(row.buttons[i].icon, slotArea(i, area), row.buttons[i].tone);
        else if (row.buttons[i].disabled)
            Icons::paint(painter, row.buttons[i].icon, iconIn(slotArea(i, area)), colors[Tone::Grey].line);
    // The last slot is counted for the table, not for the row. If the fullest row has two buttons,
    // m_slots is 3 and the menu is in slot 2, even on a row with one button.
    if (m_actions.menu)
        button("more_vert", slotArea(m_slots - 1, area), {});
    painter.restore();
    // After the restore, so that the ring surrounds the visible width and doesn't move with the
    // columns.
    if (index == m_current && hasFocus() && m_keyboard)
        m_cardTone ? Draw::focusRing(painter, cardIn(area), Corner::card)
                   : Draw::focusRing(painter, area.adjusted(1, 1, -1, -1), corner);
}

void TableView::paintEvent(QPaintEvent *event) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    const QRect body(0, headerHeight(), width(), height() - headerHeight());
    painter.save();
    QPainterPath shape;
    const QWidget *card = parentWidget();
    if (qobject_cast<const LoadedView *>(card))
        card = card->parentWidget();
    const bool inCard = !m_cardTone && card;
    const bool first = inCard && m_header == Header::None && mapTo(card, QPoint()).y() == 0;
    const bool last = inCard && mapTo(card, rect().bottomLeft()).y() >= card->height() - 1;
    constexpr int round = Corner::card - 1;
    // At an end that isn't round, the shape runs Corner::card past the body, so its curves fall
    // outside and cut nothing off.
    if (first || last) {
        // Rows that begin or end the card lie inside its line, which has round corners there.
        shape.addRoundedRect(
            QRectF(body).adjusted(1, first ? 1 : -Corner::card, -1, last ? -1 : Corner::card), round, round);
        painter.setClipPath(shape);
    }
    // The rectangle has to intersect with a round shape that was set above, or it would replace
    // it. It also keeps the rows off the strip of the horizontal scroll bar.
    painter.setClipRect(body.adjusted(0, 0, 0, -sideBarHeight()),
                        first || last ? Qt::IntersectClip : Qt::ReplaceClip);
    const QRect exposed = event->rect().intersected(body);
    // rowAt gives -1 where there is no row, which becomes row 0 here. The rows lie in order of
    // their tops, so the first one below the exposed part ends the loop.
    for (int row = std::max(0, rowAt(exposed.top())); row < rowCount(); ++row) {
        const QRect area = rowArea(row);
        if (area.top() > exposed.bottom())
            break;
        const bool inCorners = (first && area.top() <= 0) || (last && area.bottom() >= height() - 1);
        paintRow(painter, row, inCorners ? round : 0);
    }
    // Drops the clip, which would cut off the sides of the card and the header.
    painter.restore();
    if (inCard && x() == 0) {
        // The table covers the side borders of its card, so draw them again.
        const QRect sides = body.adjusted(0, first ? Corner::card : 0, 0, last ? -Corner::card : 0);
        painter.fillRect(0, sides.top(), 1, sides.height(), colors.thinLine);
        painter.fillRect(width() - 1, sides.top(), 1, sides.height(), colors.thinLine);
    }
    if (m_header != Header::None)
        paintHeader(painter);
}
