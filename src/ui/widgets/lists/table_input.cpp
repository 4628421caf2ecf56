/*
 * Turns mouse, wheel, keyboard, tooltip and menu events of the painted table into actions. For the
 * pointer, targetAt() finds what lies at a point, and hovering, pressing, releasing and tooltips
 * go by its answer. A press keeps its target, and the release runs it if it hits the same one. For
 * Enter and the context menu, allActions() gathers what a row offers. m_keyboard decides whether
 * the focus ring is shown, and m_clicked notes that a left press hit a row.
 */
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/typed_key.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/menu.h"

#include <QContextMenuEvent>
#include <QHelpEvent>
#include <QScrollBar>
#include <QTimer>
#include <QToolTip>

// Asks from the special places to the general ones: tick box, buttons, menu button, marks, the
// cell around them, and at last the bare row. The first hit wins, so the order decides what a
// press does.
TableView::Target TableView::targetAt(QPoint position) {
    // From here on the point is in the coordinates of the whole content, and so are the areas
    // returned. Scrolled by 50, a point at 30 becomes 80. Who needs a place in the visible widget
    // takes the scroll value off again.
    position.rx() += m_sideBar->value();
    // The header has no row, so its target says -1. Its tick box ticks the page, and the rest of
    // it does nothing.
    if (m_id && position.y() < headerHeight())
        return position.x() < tickColumn
                   ? Target{-1, QRectF(0, 0, tickColumn, headerHeight()), {}, [this] { togglePage(); }, true}
                   : Target{};
    const int index = rowAt(position.y());
    if (index < 0)
        return {};
    const LaidRow &row = m_rows[index];
    const QRect area = rowArea(index);
    if (m_id && position.x() < tickColumn)
        return {index,
                QRectF(0, area.top(), tickColumn, area.height()),
                {},
                [this, index] { toggle(index); },
                true};
    // A slot that has neither an action nor a disabled button is passed over, and the point then
    // belongs to whatever else lies there. A disabled button is still a target, so that its text
    // shows as a tooltip.
    for (int i = 0; i < row.buttons.size(); ++i)
        if (const QRectF slot = slotArea(i, area);
            (row.buttons[i].run || row.buttons[i].disabled) && slot.contains(position))
            return {index, slot, row.buttons[i].text, row.buttons[i].run};
    if (m_actions.menu)
        if (const QRectF slot = slotArea(m_slots - 1, area); slot.contains(position))
            return {index, slot,
                    m_actions.menuTip.isEmpty() ? AppLocalizations::of().invoiceMgmtMoreActionsTooltip()
                                                : m_actions.menuTip,
                    [this, index, slot] {
                        // The menu's actions are asked for at the press, not while the pointer
                        // hovers. The scroll value is also read now, as it may have changed since
                        // the target was made.
                        openMenu(slot.toRect().translated(-m_sideBar->value(), 0), m_actions.menu(index));
                    }};
    // A row's cells are in the order of the spans, and a span knows its column. So `i` counts
    // spans here, not columns.
    for (int i = 0; i < m_spans.size(); ++i) {
        const QRectF cell = cellArea(i, index);
        if (!cell.contains(position))
            continue;
        const TableCell &content = row.cells[i];
        for (const TableCell::Placed &placed :
             content.placeIn(cell, m_columns[m_spans[i].column].alignment)) {
            // Small buttons also take clicks just outside them.
            const int beside = placed.mark->pressed ? Gap::tight : 0;
            if (!placed.area.adjusted(-beside, -beside, beside, beside).contains(position))
                continue;
            // The full text becomes the tooltip when the mark has less than its own width and its
            // own check, if it has one, agrees. Otherwise the mark's tip is used.
            const bool cut = placed.mark->shrinks && placed.area.width() < placed.mark->size.width() &&
                             (!placed.mark->isCut || placed.mark->isCut(placed.area));
            // A mark without an action of its own passes the press on to the cell's.
            return {index, placed.area, cut ? placed.mark->text : placed.mark->tip,
                    placed.mark->pressed ? placed.mark->pressed : content.pressed, placed.mark->repeats};
        }
        return {index, cell, {}, content.pressed};
    }
    return {index, {}, {}, {}};
}

// Marks in the cells can't get the focus, so those with an action are listed here, named by their
// tip or else by their text. With buttons the order is buttons, cells, menu; without them it is
// menu, cells.
QList<RowAction> TableView::allActions(int row) const {
    QList<RowAction> buttons;
    for (const RowAction &button : m_rows[row].buttons)
        if (button.run)
            buttons.append(button);
    QList<RowAction> inCells;
    for (const TableCell &cell : m_rows[row].cells)
        for (const QList<Mark> &line : cell.lines)
            for (const Mark &mark : line)
                if (const QString text = mark.tip.isEmpty() ? mark.text : mark.tip;
                    mark.pressed && !text.isEmpty())
                    inCells.append({.text = text,
                                    .icon = mark.icon,
                                    .run = mark.pressed,
                                    .writesAtOnce = mark.writesAtOnce});
    QList<RowAction> menu = m_actions.menu ? m_actions.menu(row) : QList<RowAction>();
    // The row's main actions come first: its buttons, or its menu where it has none.
    QList<RowAction> first = buttons.isEmpty() ? menu : buttons + inCells;
    QList<RowAction> rest = buttons.isEmpty() ? inCells : menu;
    // A divider makes sense only between two groups that both have entries.
    if (!first.isEmpty() && !rest.isEmpty())
        rest[0].divided = true;
    return first + rest;
}

// Skips red actions and those that write at once, so that a mere Enter doesn't start them. If
// nothing else is left, the menu lets the user choose. The list is a local copy, so the action
// stays alive even if it replaces the rows.
void TableView::runFirstAction(int row) {
    const QList<RowAction> actions = allActions(row);
    for (const RowAction &action : actions)
        if (action.run && !action.writesAtOnce && action.tone != Tone::Red)
            return action.run();
    openMenu(menuPlace(row), actions);
}

void TableView::enterFirstRow() {
    // The row is set before the focus, because focusInEvent() shows whatever row is current. The
    // Tab reason makes the focus ring appear.
    setCurrentRow(0);
    setFocus(Qt::TabFocusReason);
}

// A strip one pixel wide and as high as the row, for a menu that was opened without a pointer.
QRect TableView::menuPlace(int row) const {
    const QRect area = rowArea(row);
    return {tickColumn, area.top(), 1, area.height()};
}

// Placeholders with neither an action nor a disabled state are left out, and without any entries
// no menu opens.
void TableView::openMenu(const QRect &at, const QList<RowAction> &actions) {
    QList<ListEntry> entries;
    for (const RowAction &action : actions)
        if (action.run || action.disabled)
            entries.append({.text = action.text,
                            .icon = action.icon,
                            .red = action.tone == Tone::Red,
                            .enabled = !action.disabled,
                            .divided = action.divided,
                            .run = action.run});
    if (!entries.isEmpty())
        (new Menu(this, entries, at))->open();
}

bool TableView::event(QEvent *event) {
    if (event->type() != QEvent::ToolTip)
        return QWidget::event(event);
    const auto *help = static_cast<QHelpEvent *>(event);
    const Target target = targetAt(help->pos());
    // The tip goes away when the pointer leaves the area, which therefore has to be in the
    // widget's coordinates. An empty tip hides the one that is shown.
    QToolTip::showText(help->globalPos(), target.tip, this,
                       target.area.toRect().translated(-m_sideBar->value(), 0));
    return true;
}

void TableView::contextMenuEvent(QContextMenuEvent *event) {
    const bool keyboard = event->reason() == QContextMenuEvent::Keyboard;
    const int row = keyboard ? m_current : rowAt(event->pos().y());
    if (row < 0 || row >= rowCount())
        return;
    // The row under the pointer becomes the current one, so that the menu and the highlighted row
    // belong together.
    if (!keyboard)
        setCurrentRow(row);
    openMenu(keyboard ? menuPlace(row) : QRect(event->pos(), QSize(1, 1)), allActions(row));
}

void TableView::focusInEvent(QFocusEvent *event) {
    // When a page opens or gets the focus back, the focus ring is shown only if it was before. In a dialog it
    // is always shown, unless a row was clicked: nothing else would show the focus there.
    if (event->reason() == Qt::MouseFocusReason)
        m_keyboard = false;
    else if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason)
        m_keyboard = true;
    else if (!m_clicked && ReadingOrder::scopeOf(this) != window())
        m_keyboard = true;
    QWidget::focusInEvent(event);
    // Brings the current row into view, since the ring may be on a row that was scrolled away.
    if (m_keyboard && !m_rows.isEmpty())
        setCurrentRow(m_current);
    update();
}

void TableView::keyPressEvent(QKeyEvent *event) {
    if (m_rows.isEmpty()) {
        // Lets the parent have the key, as there is no row to move to.
        event->ignore();
        return;
    }
    // One row less than fit, so that a row of the old view stays visible, but at least 1. A table
    // that doesn't scroll by itself counts as 10 rows high, which makes steps of 9.
    const int page =
        std::max(1, (m_scrolling ? height() - headerHeight() : 10 * Height::row) / Height::row - 1);
    const int last = rowCount() - 1;
    // The first arrow key only shows the focus ring on the current row.
    const int step = std::exchange(m_keyboard, true) || m_clicked ? 1 : 0;
    switch (event->key()) {
    case Qt::Key_Left:
        return m_sideBar->triggerAction(QAbstractSlider::SliderSingleStepSub);
    case Qt::Key_Right:
        return m_sideBar->triggerAction(QAbstractSlider::SliderSingleStepAdd);
    case Qt::Key_Up:
        return setCurrentRow(std::max(0, m_current - step));
    case Qt::Key_Down:
        return setCurrentRow(std::min(last, m_current + step));
    case Qt::Key_PageUp:
        return setCurrentRow(std::max(0, m_current - page));
    case Qt::Key_PageDown:
        return setCurrentRow(std::min(last, m_current + page));
    case Qt::Key_Home:
        return setCurrentRow(0);
    case Qt::Key_End:
        return setCurrentRow(last);
    case Qt::Key_Space:
        // A held Space would otherwise tick and untick the row in turn.
        if (m_id && !event->isAutoRepeat())
            toggle(m_current);
        // Ticking may show a bar that leaves the table less room, so scroll to this row again.
        QTimer::singleShot(0, this, [this] { setCurrentRow(m_current); });
        return;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // A held Enter would run the action again and again.
        if (!event->isAutoRepeat())
            runFirstAction(m_current);
        return;
    default:
        // Typing goes to the connected text field if that is enabled and no row is ticked. Other
        // keys keep their usual way.
        if (!m_typedInto || !m_typedInto->isEnabled() || !m_ticked.isEmpty() || !TypedKey::beginsText(*event))
            return QWidget::keyPressEvent(event);
        m_typedInto->begin(event);
    }
}

void TableView::leaveEvent(QEvent *) {
    // Has to come before the reset, which forgets the row to repaint.
    updateRow(m_hovered.row);
    m_hovered = {};
    unsetCursor();
}

void TableView::mouseMoveEvent(QMouseEvent *event) {
    Target target = targetAt(event->position().toPoint());
    // Within the same area nothing changes, so moving the pointer there costs no repaint.
    if (target.row == m_hovered.row && target.area == m_hovered.area)
        return;
    updateRow(m_hovered.row);
    updateRow(target.row);
    m_hovered = std::move(target);
    // The hand is for wide places in the rows that can be pressed. Tick boxes, the header and
    // areas no wider than a button's slot keep the arrow.
    const bool text = m_hovered.pressed && m_hovered.row >= 0 && m_hovered.area.width() > widestSlot &&
                      m_hovered.area.left() > tickColumn;
    setCursor(text ? Qt::PointingHandCursor : Qt::ArrowCursor);
}

void TableView::mousePressEvent(QMouseEvent *event) {
    m_keyboard = false;
    if (event->button() != Qt::LeftButton)
        return;
    const Target target = targetAt(event->position().toPoint());
    // During a run of repeated clicks, just the targets that allow repeating react.
    if (RepeatedClicks::isUnderWay && !target.repeats)
        return;
    m_pressed = target;
    m_clicked = m_pressed.row >= 0;
    setCurrentRow(m_pressed.row);
}

// Qt sends this event in place of the second press. Tick boxes and repeating marks take it as a
// press, so that quick clicks all count. For others no target is kept, so the second release does
// nothing and the action runs once.
void TableView::mouseDoubleClickEvent(QMouseEvent *event) {
    if (targetAt(event->position().toPoint()).repeats)
        mousePressEvent(event);
}

void TableView::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() != Qt::LeftButton)
        return;
    // Taken out at once, so that a release without a press finds nothing to run. The local copy
    // also survives if the action deletes the table. Releasing elsewhere cancels the press,
    // because row and area are compared.
    const Target pressed = std::exchange(m_pressed, {});
    const Target released = targetAt(event->position().toPoint());
    // Comes last, since the action may replace the rows or delete this table.
    if (pressed.pressed && pressed.row == released.row && pressed.area == released.area)
        pressed.pressed();
}

void TableView::wheelEvent(QWheelEvent *event) {
    // With Shift the turn may come on either axis, so both are taken off the value. A turn of 120
    // moves the view 120 to the left.
    const QPoint turn = event->angleDelta();
    const bool sideways = std::abs(turn.x()) > std::abs(turn.y()) || event->modifiers() & Qt::ShiftModifier;
    if (sideways && m_sideBar->isVisible())
        m_sideBar->setValue(m_sideBar->value() - turn.x() - turn.y());
    else if (m_bar->isVisible())
        QCoreApplication::sendEvent(m_bar, event);
    else
        event->ignore();
}
