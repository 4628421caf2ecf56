#include "ui/widgets/lists/table_view.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/lists/column_widths.h"
#include "ui/widgets/lists/table_accessible.h"
#include "ui/widgets/overlays/menu.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QContextMenuEvent>
#include <QHelpEvent>
#include <QPainterPath>
#include <QScrollArea>
#include <QScrollBar>
#include <QTimer>
#include <QToolTip>

#include <cmath>
#include <numeric>

namespace {

constexpr int tickColumn = 44;
constexpr int tickSide = 18;
/// Above and below the content of a high row, with the line that ends it.
constexpr int leastPadding = 7;
constexpr int tickedBar = 3;
constexpr int widestSlot = 40;
constexpr int barSide = 8;
/// So much of a name is shown before the table scrolls instead.
constexpr qreal leastName = 72;

qreal lineHeight(const QList<Mark> &line) {
    qreal height = 0;
    for (const Mark &mark : line)
        height = std::max(height, mark.size.height());
    return height;
}

qreal leastWidth(const Mark &mark) {
    return mark.shrinks ? std::min(leastName, mark.size.width()) : mark.size.width();
}

/// With everything shown, or only with what can't be cut.
qreal lineWidth(const QList<Mark> &line, bool whole) {
    qreal width = 0;
    for (const Mark &mark : line)
        width += (whole ? mark.size.width() : leastWidth(mark)) + Gap::tight;
    return line.isEmpty() ? 0 : width - Gap::tight;
}

qreal cellWidth(const TableCell &cell, bool whole) {
    qreal width = 0;
    for (const QList<Mark> &line : cell.lines)
        if (cell.wraps)
            for (const Mark &mark : line)
                width = std::max(width, leastWidth(mark));
        else
            width = std::max(width, lineWidth(line, whole));
    if (cell.end)
        width =
            std::max(width, lineWidth(cell.lines.value(0), whole) + Gap::controls + cell.end->size.width());
    const qreal front = cell.front ? cell.front->size.width() + Gap::controls : 0;
    return width + front + 2 * Gap::inner;
}

QRectF cardIn(const QRect &row) {
    return row.adjusted(0, Gap::tight, 0, -Gap::tight);
}

QRectF iconIn(const QRectF &slot) {
    const qreal inset = (slot.width() - IconSize::control) / 2;
    return slot.adjusted(inset, inset, -inset, -inset);
}

QFont headerFont(TableView::Header header) {
    if (header == TableView::Header::Plain)
        return Fonts::font(Text::Capitals);
    QFont font = Fonts::font(Text::Small, Weight::Bold);
    font.setLetterSpacing(QFont::AbsoluteSpacing, 0.4);
    return font;
}

/// Lines that don't fit are broken between their marks.
QList<QList<Mark>> brokenLines(const TableCell &cell, qreal width) {
    if (!cell.wraps)
        return cell.lines;
    QList<QList<Mark>> lines;
    for (const QList<Mark> &line : cell.lines) {
        if (cell.end && lines.isEmpty()) {
            lines.append(line);
            continue;
        }
        lines.append(QList<Mark>());
        for (const Mark &mark : line) {
            const QList<Mark> longer = lines.last() + QList<Mark>{mark};
            if (!lines.last().isEmpty() && lineWidth(longer, true) > width)
                lines.append(QList<Mark>{mark});
            else
                lines.last() = longer;
        }
    }
    return lines;
}

} // namespace

TableCell TableCell::after(const Mark &mark) const {
    TableCell copy = *this;
    copy.front = mark;
    return copy;
}

TableCell TableCell::onPress(std::function<void()> action) const {
    TableCell copy = *this;
    copy.pressed = std::move(action);
    return copy;
}

TableView::TableView(Header header, QWidget *parent)
    : QWidget(parent),
      m_header(header),
      m_bar(new QScrollBar(Qt::Vertical, this)),
      m_sideBar(new QScrollBar(Qt::Horizontal, this)) {
    TableAccessible::install();
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    RepeatedClicks::allow(this);
    for (QScrollBar *bar : {m_bar, m_sideBar}) {
        bar->hide();
        bar->setSingleStep(Height::row);
        connect(bar, &QScrollBar::valueChanged, this, qOverload<>(&QWidget::update));
    }
}

void TableView::setScrolling(bool scrolling) {
    if (scrolling == m_scrolling)
        return;
    m_scrolling = scrolling;
    setSizePolicy(QSizePolicy::Expanding, scrolling ? QSizePolicy::Expanding : QSizePolicy::Fixed);
    refresh();
}

void TableView::setContent(int rowCount, bool staysInPlace) {
    m_rows = QList<LaidRow>(rowCount);
    m_current = staysInPlace ? std::clamp(m_current, 0, std::max(0, rowCount - 1)) : 0;
    if (!staysInPlace) {
        m_bar->setValue(0);
        m_clicked = false;
    }
    refresh();
}

void TableView::refresh() {
    for (int i = 0; i < rowCount(); ++i)
        m_rows[i].buttons = m_actions.buttons ? m_actions.buttons(i) : QList<RowAction>();
    m_laidOut = false;
    m_spans.clear();
    m_hovered = {};
    m_pressed = {};
    layOut();
    updateGeometry();
    update();
    TableAccessible::rowsChanged(this);
}

void TableView::setTicked(const QSet<QString> &ids) {
    if (ids == m_ticked)
        return;
    m_ticked = ids;
    update();
    Q_EMIT tickedChanged();
}

bool TableView::isPageTicked() const {
    for (int i = 0; i < rowCount(); ++i)
        if (!m_ticked.contains(m_id(i)))
            return false;
    return rowCount() > 0;
}

void TableView::togglePage() {
    QSet<QString> ids = m_ticked;
    const bool all = isPageTicked();
    for (int i = 0; i < rowCount(); ++i)
        if (all)
            ids.remove(m_id(i));
        else
            ids.insert(m_id(i));
    setTicked(ids);
}

void TableView::toggle(int row) {
    QSet<QString> ids = m_ticked;
    if (!ids.remove(m_id(row)))
        ids.insert(m_id(row));
    setTicked(ids);
    TableAccessible::tickChanged(this, row);
}

void TableView::setCurrentRow(int row) {
    if (row < 0 || row >= rowCount())
        return;
    updateRow(m_current);
    m_current = row;
    updateRow(row);
    const QRect area = rowArea(row);
    // What is being pressed has to stay under the pointer.
    if (m_scrolling && m_pressed.row < 0) {
        if (area.top() < headerHeight())
            m_bar->setValue(m_rows[row].top);
        else if (area.bottom() >= height())
            m_bar->setValue(m_rows[row].top + area.height() - m_bar->pageStep());
    }
    // In a low window the page scrolls around a table that scrolls itself.
    if ((!m_scrolling && m_pressed.row < 0) || (m_keyboard && hasFocus())) {
        for (QWidget *widget = parentWidget(); widget; widget = widget->parentWidget())
            if (auto *scroll = qobject_cast<QScrollArea *>(widget)) {
                const QPoint middle = mapTo(scroll->widget(), rowArea(row).center());
                scroll->ensureVisible(middle.x(), middle.y(), 0, area.height());
                break;
            }
    }
    if (hasFocus())
        TableAccessible::currentChanged(this);
}

QString TableView::rowText(int row) const {
    QStringList texts;
    for (const TableCell &cell : m_rows[row].cells) {
        for (const QList<Mark> &line : cell.lines)
            for (const Mark &mark : line)
                if (!mark.text.isEmpty())
                    texts.append(mark.text);
        if (cell.end)
            texts.append(cell.end->text);
    }
    return texts.join(", ");
}

QRect TableView::rowArea(int row) const {
    return {0, headerHeight() + m_rows[row].top - offset(), width(), m_rows[row].height};
}

QSize TableView::sizeHint() const {
    return {400, headerHeight() + (m_scrolling ? 4 * Height::row : contentHeight()) + sideBarHeight()};
}

QSize TableView::minimumSizeHint() const {
    return {0, m_scrolling ? headerHeight() + Height::row : sizeHint().height()};
}

int TableView::headerHeight() const {
    return m_header == Header::None ? 0
                                    : std::max(Height::row, Fonts::lineHeight(Text::Small) + 2 * Gap::inner);
}

int TableView::contentHeight() const {
    return m_rows.isEmpty() ? 0 : m_rows.last().top + m_rows.last().height;
}

int TableView::sideBarHeight() const {
    return m_wholeWidth > width() ? barSide : 0;
}

int TableView::offset() const {
    return m_scrolling ? m_bar->value() : 0;
}

int TableView::rowAt(int y) const {
    if (y < headerHeight() || y >= height())
        return -1;
    const int inside = y - headerHeight() + offset();
    const auto found = std::upper_bound(m_rows.begin(), m_rows.end(), inside,
                                        [](int value, const LaidRow &row) { return value < row.top; });
    const int row = int(found - m_rows.begin()) - 1;
    return row >= 0 && inside < m_rows[row].top + m_rows[row].height ? row : -1;
}

qreal TableView::titleWidth(const QString &title) const {
    return QFontMetricsF(headerFont(m_header)).horizontalAdvance(shownTitle(title));
}

QString TableView::shownTitle(const QString &title) const {
    return m_header == Header::Plain ? title.toUpper() : title;
}

int TableView::cellHeight(const TableCell &cell, int width) const {
    qreal height = 0;
    const qreal front = cell.front ? cell.front->size.width() + Gap::controls : 0;
    for (const QList<Mark> &line : brokenLines(cell, width - front - 2 * Gap::inner))
        height += lineHeight(line);
    return int(std::ceil(std::max(height, cell.front ? cell.front->size.height() : 0)));
}

void TableView::layOutColumns() {
    QList<ColumnWish> wishes(m_spans.size());
    for (int i = 0; i < m_spans.size(); ++i) {
        const Column &column = m_columns[m_spans[i].column];
        const qreal title = titleWidth(column.title) + 2 * Gap::inner;
        wishes[i] = {.width = column.width, .share = column.share, .least = title, .whole = title};
    }
    for (const LaidRow &row : m_rows)
        for (int i = 0; i < m_spans.size(); ++i) {
            wishes[i].least = std::max(wishes[i].least, cellWidth(row.cells[i], false));
            wishes[i].whole = std::max(wishes[i].whole, cellWidth(row.cells[i], true));
        }

    m_slots = m_actions.menu ? 1 : 0;
    int buttons = 0;
    for (const LaidRow &row : m_rows)
        buttons = std::max(buttons, int(row.buttons.size()));
    m_slots += buttons;

    const int left = m_id ? tickColumn : Gap::tight;
    const int leastActions =
        std::max(m_slots * Height::small, int(std::ceil(titleWidth(m_actions.title)))) + Gap::inner;
    QList<int> widths;
    const auto widthWith = [&](int actions) {
        m_actionsWidth = m_actions.width ? actions : 0;
        const int ends = left + std::max(m_actionsWidth, Gap::tight);
        widths = columnWidths(wishes, width() - ends);
        return std::accumulate(widths.begin(), widths.end(), ends);
    };
    // The buttons move together before the table scrolls.
    m_wholeWidth = widthWith(std::max(m_actions.width, leastActions));
    if (m_wholeWidth > width())
        m_wholeWidth = widthWith(std::max(leastActions, m_actionsWidth - (m_wholeWidth - width())));
    m_wholeWidth = std::max(m_wholeWidth, width());
    int x = left;
    for (int i = 0; i < m_spans.size(); ++i) {
        m_spans[i].left = x;
        m_spans[i].width = widths[i];
        x += widths[i];
    }
    m_actionsLeft = m_wholeWidth - m_actionsWidth;
}

void TableView::makeCells() {
    for (int i = 0; i < rowCount(); ++i) {
        m_rows[i].cells.clear();
        for (const Span &span : m_spans)
            m_rows[i].cells.append(m_columns[span.column].cell(i));
    }
}

void TableView::layOut() {
    if (m_laidOut && !m_rows.isEmpty())
        return;
    m_laidOut = true;
    QList<Span> spans;
    for (int i = 0; i < m_columns.size(); ++i)
        if (!m_columns[i].shown || m_columns[i].shown())
            spans.append({i, 0, 0});
    // Another width alone leaves the cells as they are.
    if (!std::ranges::equal(spans, m_spans, {}, &Span::column, &Span::column)) {
        m_spans = spans;
        makeCells();
    }
    layOutColumns();
    const int padding = m_cardTone ? Gap::sections : leastPadding;
    int top = 0;
    for (LaidRow &row : m_rows) {
        row.top = top;
        row.height = m_leastHeight;
        for (int i = 0; i < m_spans.size(); ++i)
            row.height = std::max(row.height, cellHeight(row.cells[i], m_spans[i].width) + padding);
        top += row.height;
    }
    m_sideBar->setRange(0, m_wholeWidth - width());
    m_sideBar->setPageStep(width());
    m_sideBar->setVisible(sideBarHeight() > 0);
    m_sideBar->setGeometry(Gap::inner, height() - barSide, width() - 2 * Gap::inner, barSide);
    const int room = height() - headerHeight() - sideBarHeight();
    m_bar->setRange(0, std::max(0, top - room));
    m_bar->setPageStep(room);
    m_bar->setVisible(m_scrolling && top > room);
    m_bar->setGeometry(width() - barSide - 1, headerHeight() + 2, barSide, room - 4);
}

QList<TableView::Placed> TableView::place(const TableCell &cell, const QRectF &area,
                                          Qt::Alignment alignment) const {
    QList<Placed> placed;
    QRectF room = area.adjusted(Gap::inner, 0, -Gap::inner, 0);
    if (cell.front) {
        const QSizeF size = cell.front->size;
        placed.append({&*cell.front, {{room.x(), area.center().y() - size.height() / 2}, size}});
        room.setLeft(room.left() + size.width() + Gap::controls);
    }
    // Marks of the cell itself are placed, as the broken lines are gone afterwards.
    QList<QList<const Mark *>> lines;
    for (const QList<Mark> &line : cell.lines) {
        lines.append(QList<const Mark *>());
        const bool wraps = cell.wraps && !(cell.end && lines.size() == 1);
        qreal used = 0;
        for (const Mark &mark : line) {
            if (wraps && used > 0 && used + mark.size.width() > room.width()) {
                lines.append(QList<const Mark *>());
                used = 0;
            }
            lines.last().append(&mark);
            used += mark.size.width() + Gap::tight;
        }
    }
    const auto heightOf = [](const QList<const Mark *> &line) {
        qreal height = 0;
        for (const Mark *mark : line)
            height = std::max(height, mark->size.height());
        return height;
    };
    qreal height = 0;
    for (const auto &line : lines)
        height += heightOf(line);
    qreal y = area.center().y() - height / 2;
    for (const auto &line : lines) {
        qreal whole = -Gap::tight;
        if (cell.end && &line == &lines.first()) {
            const QSizeF size = cell.end->size;
            placed.append({&*cell.end,
                           {{room.right() - size.width(), y + (heightOf(line) - size.height()) / 2}, size}});
            whole += Gap::controls + size.width();
        }
        qreal shrinking = 0;
        for (const Mark *mark : line) {
            whole += mark->size.width() + Gap::tight;
            shrinking += mark->shrinks ? mark->size.width() : 0;
        }
        const qreal missing = std::max(0.0, whole - room.width());
        const qreal spare = std::max(0.0, room.width() - whole);
        qreal x = room.x();
        if (alignment & Qt::AlignRight)
            x += spare;
        else if (alignment & Qt::AlignHCenter)
            x += spare / 2;
        const qreal lineHeight = heightOf(line);
        for (const Mark *mark : line) {
            QSizeF size = mark->size;
            if (mark->shrinks && missing > 0)
                size.setWidth(std::max(0.0, size.width() - missing * size.width() / shrinking));
            placed.append({mark, {{x, y + (lineHeight - size.height()) / 2}, size}});
            x += size.width() + Gap::tight;
        }
        y += lineHeight;
    }
    return placed;
}

QRectF TableView::tickArea(int top, int height) const {
    return {1.0 + Gap::controls, top + (height - tickSide) / 2.0, tickSide, tickSide};
}

QRectF TableView::slotArea(int slot, const QRect &row) const {
    const qreal pitch = std::min<qreal>(widestSlot, qreal(m_actionsWidth) / std::max(1, m_slots));
    const qreal left = m_actionsLeft + (m_actionsWidth - pitch * m_slots) / 2;
    const qreal side = std::min<qreal>(Height::small, pitch);
    return {left + slot * pitch + (pitch - side) / 2, row.top() + (row.height() - 1 - side) / 2.0, side,
            side};
}

TableView::Target TableView::targetAt(QPoint position) {
    position.rx() += m_sideBar->value();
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
    for (int i = 0; i < row.buttons.size(); ++i)
        if (const QRectF slot = slotArea(i, area);
            (row.buttons[i].run || row.buttons[i].disabled) && slot.contains(position))
            return {index, slot, row.buttons[i].text, row.buttons[i].run};
    if (m_actions.menu)
        if (const QRectF slot = slotArea(m_slots - 1, area); slot.contains(position))
            return {index, slot, AppLocalizations::of().invoiceMgmtMoreActionsTooltip(), [this, index, slot] {
                        openMenu(slot.toRect().translated(-m_sideBar->value(), 0), m_actions.menu(index));
                    }};
    for (int i = 0; i < m_spans.size(); ++i) {
        const QRectF cell(m_spans[i].left, area.top(), m_spans[i].width, area.height() - 1);
        if (!cell.contains(position))
            continue;
        const TableCell &content = row.cells[i];
        for (const Placed &placed : place(content, cell, m_columns[m_spans[i].column].alignment)) {
            // Small buttons take a press beside them, too.
            const int beside = placed.mark->pressed ? Gap::tight : 0;
            if (!placed.area.adjusted(-beside, -beside, beside, beside).contains(position))
                continue;
            const bool cut = placed.mark->shrinks && placed.area.width() < placed.mark->size.width();
            return {index, placed.area, cut ? placed.mark->text : placed.mark->tip,
                    placed.mark->pressed ? placed.mark->pressed : content.pressed, placed.mark->repeats};
        }
        return {index, cell, {}, content.pressed};
    }
    return {index, {}, {}, {}};
}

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
                    inCells.append({.text = text, .run = mark.pressed, .writesAtOnce = mark.writesAtOnce});
    QList<RowAction> menu = m_actions.menu ? m_actions.menu(row) : QList<RowAction>();
    // What the row is for comes first, also where there is no room for buttons.
    QList<RowAction> first = buttons.isEmpty() ? menu : buttons + inCells;
    QList<RowAction> rest = buttons.isEmpty() ? inCells : menu;
    if (!first.isEmpty() && !rest.isEmpty())
        rest[0].divided = true;
    return first + rest;
}

void TableView::runFirstAction(int row) {
    const QList<RowAction> actions = allActions(row);
    for (const RowAction &action : actions)
        if (action.run && !action.writesAtOnce && action.tone != Tone::Red)
            return action.run();
    openMenu(menuPlace(row), actions);
}

void TableView::enterFirstRow() {
    setCurrentRow(0);
    setFocus(Qt::TabFocusReason);
}

QRect TableView::menuPlace(int row) const {
    const QRect area = rowArea(row);
    return {tickColumn, area.top(), 1, area.height()};
}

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

void TableView::updateRow(int row) {
    if (row >= 0 && row < rowCount())
        update(rowArea(row));
}

bool TableView::event(QEvent *event) {
    if (event->type() != QEvent::ToolTip)
        return QWidget::event(event);
    const auto *help = static_cast<QHelpEvent *>(event);
    const Target target = targetAt(help->pos());
    QToolTip::showText(help->globalPos(), target.tip, this,
                       target.area.toRect().translated(-m_sideBar->value(), 0));
    return true;
}

void TableView::changeEvent(QEvent *event) {
    QWidget::changeEvent(event);
    if (event->type() == QEvent::PaletteChange)
        update();
}

void TableView::contextMenuEvent(QContextMenuEvent *event) {
    const bool keyboard = event->reason() == QContextMenuEvent::Keyboard;
    const int row = keyboard ? m_current : rowAt(event->pos().y());
    if (row < 0 || row >= rowCount())
        return;
    if (!keyboard)
        setCurrentRow(row);
    openMenu(keyboard ? menuPlace(row) : QRect(event->pos(), QSize(1, 1)), allActions(row));
}

void TableView::focusInEvent(QFocusEvent *event) {
    // When a page opens or gets the focus back, the ring is there only if it was before. In a dialog that has
    // just opened nothing else would show the focus.
    if (event->reason() == Qt::MouseFocusReason)
        m_keyboard = false;
    else if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason)
        m_keyboard = true;
    else if (!m_clicked && ReadingOrder::scopeOf(this) != window())
        m_keyboard = true;
    QWidget::focusInEvent(event);
    if (m_keyboard && !m_rows.isEmpty())
        setCurrentRow(m_current);
    update();
}

void TableView::keyPressEvent(QKeyEvent *event) {
    if (m_rows.isEmpty()) {
        event->ignore();
        return;
    }
    const int page =
        std::max(1, (m_scrolling ? height() - headerHeight() : 10 * Height::row) / Height::row - 1);
    const int last = rowCount() - 1;
    // The first arrow shows where the keyboard is.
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
        if (m_id && !event->isAutoRepeat())
            toggle(m_current);
        // A bar for the ticked rows may take the place where this one stood.
        QTimer::singleShot(0, this, [this] { setCurrentRow(m_current); });
        return;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (!event->isAutoRepeat())
            runFirstAction(m_current);
        return;
    default:
        QWidget::keyPressEvent(event);
    }
}

void TableView::leaveEvent(QEvent *) {
    updateRow(m_hovered.row);
    m_hovered = {};
    unsetCursor();
}

void TableView::mouseMoveEvent(QMouseEvent *event) {
    Target target = targetAt(event->position().toPoint());
    if (target.row == m_hovered.row && target.area == m_hovered.area)
        return;
    updateRow(m_hovered.row);
    updateRow(target.row);
    m_hovered = std::move(target);
    const bool text = m_hovered.pressed && m_hovered.row >= 0 && m_hovered.area.width() > widestSlot &&
                      m_hovered.area.left() > tickColumn;
    setCursor(text ? Qt::PointingHandCursor : Qt::ArrowCursor);
}

void TableView::mousePressEvent(QMouseEvent *event) {
    m_keyboard = false;
    if (event->button() != Qt::LeftButton)
        return;
    const Target target = targetAt(event->position().toPoint());
    if (RepeatedClicks::isUnderWay && !target.repeats)
        return;
    m_pressed = target;
    m_clicked = m_pressed.row >= 0;
    setCurrentRow(m_pressed.row);
}

void TableView::mouseDoubleClickEvent(QMouseEvent *event) {
    if (targetAt(event->position().toPoint()).repeats)
        mousePressEvent(event);
}

void TableView::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() != Qt::LeftButton)
        return;
    const Target pressed = std::exchange(m_pressed, {});
    const Target released = targetAt(event->position().toPoint());
    // The action may show other rows or end this table.
    if (pressed.pressed && pressed.row == released.row && pressed.area == released.area)
        pressed.pressed();
}

void TableView::resizeEvent(QResizeEvent *) {
    m_laidOut = false;
    const int before = contentHeight() + m_sideBar->isVisibleTo(this) * barSide;
    layOut();
    if (contentHeight() + sideBarHeight() != before)
        updateGeometry();
}

void TableView::wheelEvent(QWheelEvent *event) {
    const QPoint turn = event->angleDelta();
    const bool sideways = std::abs(turn.x()) > std::abs(turn.y()) || event->modifiers() & Qt::ShiftModifier;
    if (sideways && m_sideBar->isVisible())
        m_sideBar->setValue(m_sideBar->value() - turn.x() - turn.y());
    else if (m_bar->isVisible())
        QCoreApplication::sendEvent(m_bar, event);
    else
        event->ignore();
}

void TableView::paintHeader(QPainter &painter) {
    const QRectF area(0, 0, width(), headerHeight());
    const QvPalette &colors = BrenkTokens::of();
    const bool dark = m_header == Header::Dark;
    if (dark) {
        QPainterPath shape;
        shape.addRoundedRect(area.adjusted(0, 0, 0, Corner::card), Corner::card, Corner::card);
        painter.save();
        painter.setClipRect(area);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillPath(shape, BrenkTokens::inkGradient(area));
        painter.restore();
    }
    if (!dark || colors.dark)
        painter.fillRect(QRectF(0, area.bottom() - 1, width(), 1), colors.thinLine);
    painter.translate(-m_sideBar->value(), 0);
    const QColor color = dark ? colors.inkText : colors.mutedText;
    const QFont font = headerFont(m_header);
    const auto title = [&](const QString &text, const QRectF &cell, Qt::Alignment alignment) {
        Draw::text(painter, cell, shownTitle(text), font, color, alignment | Qt::AlignVCenter);
    };
    if (m_id)
        CheckBox::paint(painter, tickArea(0, headerHeight()), isPageTicked() ? Qt::Checked : Qt::Unchecked);
    for (const Span &span : m_spans)
        title(m_columns[span.column].title,
              QRectF(span.left + Gap::inner, 0, span.width - 2 * Gap::inner, headerHeight()),
              m_columns[span.column].alignment);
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
    const QRectF inside = QRectF(area).adjusted(0, 0, 0, -1);
    const bool ticked = isTicked(index);
    const bool hovered = m_hovered.row == index;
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
    // What stands below the table brings its own line.
    if (m_header == Header::None || area.bottom() != height() - 1)
        painter.fillRect(QRectF(0, area.bottom(), width(), 1), colors.thinLine);
    if (ticked)
        painter.fillRect(QRectF(0, area.top(), tickedBar, area.height() - 1), colors.primary);
}

void TableView::paintRow(QPainter &painter, int index) {
    const QvPalette &colors = BrenkTokens::of();
    const LaidRow &row = m_rows[index];
    const QRect area = rowArea(index);
    paintRowGround(painter, index);
    painter.save();
    painter.translate(-m_sideBar->value(), 0);
    const auto underPointer = [&](const QRectF &place) {
        return m_hovered.row == index && m_hovered.area == place;
    };
    if (m_id)
        CheckBox::paint(painter, tickArea(area.top(), area.height() - 1),
                        isTicked(index) ? Qt::Checked : Qt::Unchecked);
    for (int i = 0; i < m_spans.size(); ++i) {
        const QRectF cell(m_spans[i].left, area.top(), m_spans[i].width, area.height() - 1);
        for (const Placed &placed : place(row.cells[i], cell, m_columns[m_spans[i].column].alignment))
            placed.mark->paint(painter, placed.area, underPointer(placed.area));
    }
    const auto button = [&](const QString &icon, const QRectF &slot, std::optional<Tone> tone) {
        if (underPointer(slot))
            Draw::box(painter, slot, Corner::small, colors.surface);
        const QColor plain = underPointer(slot) ? colors.text : colors.mutedText;
        Icons::paint(painter, icon, iconIn(slot), tone ? colors[*tone].text : plain);
    };
    for (int i = 0; i < row.buttons.size(); ++i)
        if (row.buttons[i].run)
            button(row.buttons[i].icon, slotArea(i, area), row.buttons[i].tone);
        else if (row.buttons[i].disabled)
            Icons::paint(painter, row.buttons[i].icon, iconIn(slotArea(i, area)), colors.controlLine);
    if (m_actions.menu)
        button("more_vert", slotArea(m_slots - 1, area), {});
    painter.restore();
    if (index == m_current && hasFocus() && m_keyboard)
        m_cardTone ? Draw::focusRing(painter, cardIn(area), Corner::card)
                   : Draw::focusRing(painter, area.adjusted(0, 0, 0, -1), 0);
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
    const bool last = !m_cardTone && card && mapTo(card, rect().bottomLeft()).y() >= card->height() - 1;
    if (last) {
        // Nothing stands below it in its card, so it ends with the card's corners.
        shape.addRoundedRect(QRectF(body).adjusted(0, -Corner::card, 0, 0), Corner::card, Corner::card);
        painter.setClipPath(shape);
    }
    painter.setClipRect(body.adjusted(0, 0, 0, -sideBarHeight()), last ? Qt::IntersectClip : Qt::ReplaceClip);
    const QRect exposed = event->rect().intersected(body);
    for (int row = std::max(0, rowAt(exposed.top())); row < rowCount(); ++row) {
        if (rowArea(row).top() > exposed.bottom())
            break;
        paintRow(painter, row);
    }
    painter.restore();
    if (!m_cardTone && card && x() == 0) {
        // It covers the edges of its card.
        const int end = last ? body.height() - Corner::card : body.height();
        painter.fillRect(0, body.top(), 1, end, colors.thinLine);
        painter.fillRect(width() - 1, body.top(), 1, end, colors.thinLine);
    }
    if (m_header != Header::None)
        paintHeader(painter);
}
