/*
 * Works out where the rows, columns and buttons of a table lie, and keeps its ticks, current row
 * and scroll positions. setContent replaces the rows and calls refresh, which asks for buttons and
 * cells again through layOut; a resize lays out too, but keeps the cells while the same columns
 * are shown. The order in layOut matters: shown columns, cells, widths, row heights, scroll bars.
 * Row tops are stored without the scroll offset, which rowArea and rowAt apply when asked, so
 * scrolling needs a repaint but no new layout.
 */
#include "ui/widgets/lists/table_view.h"

#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/lists/column_widths.h"
#include "ui/widgets/lists/table_accessible.h"

#include <QScrollArea>
#include <QScrollBar>

#include <cmath>
#include <numeric>

namespace {

/// The padding above and below the content of a row that is higher than the minimum. It includes the line at
/// the bottom.
constexpr int leastPadding = 7;
constexpr int barSide = 8;
/// The width for each button when the table would scroll sideways otherwise.
constexpr int leastSlot = 28;

} // namespace

TableView::TableView(Header header, QWidget *parent)
    : QWidget(parent),
      m_header(header),
      m_bar(new QScrollBar(Qt::Vertical, this)),
      m_sideBar(new QScrollBar(Qt::Horizontal, this)) {
    TableAccessible::install();
    setFocusPolicy(Qt::StrongFocus);
    // Without tracking, the pointer would send moves only while a button is held, and nothing
    // would show as hovered.
    setMouseTracking(true);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    RepeatedClicks::allow(this);
    for (QScrollBar *bar : {m_bar, m_sideBar}) {
        bar->hide();
        bar->setSingleStep(Height::row);
        // A repaint is enough, as positions are worked out from the values of the bars.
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

// Starts with empty rows that refresh fills. With staysInPlace the current row is kept as far as
// it exists: row 7 becomes 4 when five rows are left, and 0 when none are.
void TableView::setContent(int rowCount, bool staysInPlace) {
    m_rows = QList<LaidRow>(rowCount);
    m_current = staysInPlace ? std::clamp(m_current, 0, std::max(0, rowCount - 1)) : 0;
    if (!staysInPlace) {
        m_bar->setValue(0);
        m_clicked = false;
    }
    refresh();
}

// The buttons have to be there before layOut, which counts them to find the number of slots.
void TableView::refresh() {
    for (int i = 0; i < rowCount(); ++i)
        m_rows[i].buttons = m_actions.buttons ? m_actions.buttons(i) : QList<RowAction>();
    m_laidOut = false;
    // With no spans left, layOut sees a difference to the shown columns and makes the cells again.
    m_spans.clear();
    // Both can hold areas and functions that belong to the old rows.
    m_hovered = {};
    m_pressed = {};
    layOut();
    updateGeometry();
    update();
    TableAccessible::rowsChanged(this);
}

// Emits nothing when the set is the same.
void TableView::setTicked(const QSet<QString> &ids) {
    if (ids == m_ticked)
        return;
    m_ticked = ids;
    update();
    Q_EMIT tickedChanged();
}

// Needs m_id as soon as there are rows. An empty page doesn't count as ticked.
bool TableView::isPageTicked() const {
    for (int i = 0; i < rowCount(); ++i)
        if (!m_ticked.contains(m_id(i)))
            return false;
    return rowCount() > 0;
}

// Changes only the ids of the rows shown, in a copy, so there is at most one signal. With A and C
// ticked and a page of A and B, the first call gives A, B and C, the next one only C.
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
    // remove says whether the id was there, so a failed removal means that the row has to be
    // ticked.
    if (!ids.remove(m_id(row)))
        ids.insert(m_id(row));
    setTicked(ids);
    TableAccessible::tickChanged(this, row);
}

void TableView::setCurrentRow(int row) {
    if (row < 0 || row >= rowCount())
        return;
    // The old row is repainted as well, to take the ring of the focus off it.
    updateRow(m_current);
    m_current = row;
    updateRow(row);
    const QRect area = rowArea(row);
    // What is being pressed has to stay under the pointer.
    if (m_scrolling && m_pressed.row < 0) {
        // A row above the view moves to its top, one below it to its bottom, just far enough to be
        // whole. With a header of 40, a height of 240 and a page step of 200, a row of 40 at top
        // 300 sets the bar to 140 and then covers 200 to 239.
        if (area.top() < headerHeight())
            m_bar->setValue(m_rows[row].top);
        else if (area.bottom() >= height())
            m_bar->setValue(m_rows[row].top + area.height() - m_bar->pageStep());
    }
    // In a low window the page scrolls too, even around a table with its own scroll bar.
    if ((!m_scrolling && m_pressed.row < 0) || (m_keyboard && hasFocus())) {
        for (QWidget *widget = parentWidget(); widget; widget = widget->parentWidget())
            if (auto *scroll = qobject_cast<QScrollArea *>(widget)) {
                // Asks for the area again, because the bar may have moved the row since.
                const QPoint middle = mapTo(scroll->widget(), rowArea(row).center());
                scroll->ensureVisible(middle.x(), middle.y(), 0, area.height());
                // Only the nearest scroll area around the table is moved.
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

// The width is that of the widget, so sideways scrolling isn't part of it.
QRect TableView::rowArea(int row) const {
    return {0, headerHeight() + m_rows[row].top - offset(), width(), m_rows[row].height};
}

QSize TableView::sizeHint() const {
    return {400, headerHeight() + (m_scrolling ? 4 * Height::row : contentHeight()) + sideBarHeight()};
}

// A table that doesn't scroll can't do with less than all its rows, while a scrolling one manages
// with a single row.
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

// Compares widths instead of asking the bar, so it is right as soon as layOutColumns has run,
// before the bar is shown or hidden.
int TableView::sideBarHeight() const {
    return m_wholeWidth > width() ? barSide : 0;
}

// The bar gets a range even in a table that doesn't scroll, so its value must not count there.
int TableView::offset() const {
    return m_scrolling ? m_bar->value() : 0;
}

// Finds the first row that begins below the point and takes the one before. With tops 0, 40 and
// 90, a point at 60 finds 90 and gives row 1. The header and the space after the last row give -1.
int TableView::rowAt(int y) const {
    if (y < headerHeight() || y >= height())
        return -1;
    const int inside = y - headerHeight() + offset();
    const auto found = std::upper_bound(m_rows.begin(), m_rows.end(), inside,
                                        [](int value, const LaidRow &row) { return value < row.top; });
    const int row = int(found - m_rows.begin()) - 1;
    return row >= 0 && inside < m_rows[row].top + m_rows[row].height ? row : -1;
}

QFont TableView::headerFont() const {
    if (m_header == Header::Plain)
        return Fonts::font(Text::Capitals);
    QFont font = Fonts::font(Text::Small, Weight::Bold);
    font.setLetterSpacing(QFont::AbsoluteSpacing, 0.4);
    return font;
}

// Measures the title as it is shown, since capitals take a different width.
qreal TableView::titleWidth(const QString &title) const {
    return QFontMetricsF(headerFont()).horizontalAdvance(shownTitle(title));
}

QString TableView::shownTitle(const QString &title) const {
    return m_header == Header::Plain ? title.toUpper() : title;
}

// Needs the cells to match m_spans. It collects what each column wants, shares out the width and
// then places the columns from left to right.
void TableView::layOutColumns() {
    QList<ColumnWish> wishes(m_spans.size());
    for (int i = 0; i < m_spans.size(); ++i) {
        const Column &column = m_columns[m_spans[i].column];
        const qreal title = titleWidth(column.title) + 2 * Gap::inner;
        wishes[i] = {.width = column.width, .share = column.share, .least = title, .whole = title};
    }
    for (const LaidRow &row : m_rows)
        for (int i = 0; i < m_spans.size(); ++i) {
            wishes[i].least = std::max(wishes[i].least, row.cells[i].leastWidth());
            wishes[i].whole = std::max(wishes[i].whole, row.cells[i].wholeWidth());
        }

    // The slots are those of the row with the most buttons, and one more for the menu, so that
    // buttons line up in all rows.
    m_slots = m_actions.menu ? 1 : 0;
    int buttons = 0;
    for (const LaidRow &row : m_rows)
        buttons = std::max(buttons, int(row.buttons.size()));
    m_slots += buttons;

    const int left = m_id ? tickColumn : Gap::tight;
    const int leastActions =
        std::max(m_slots * leastSlot, int(std::ceil(titleWidth(m_actions.title)))) + Gap::inner;
    QList<int> widths;
    // Sets m_actionsWidth and widths as it goes, so the last call decides. It returns the width of
    // the whole table.
    const auto widthWith = [&](int actions) {
        m_actionsWidth = m_actions.width ? actions : 0;
        const int ends = left + std::max(m_actionsWidth, Gap::tight);
        widths = columnWidths(wishes, width() - ends);
        return std::accumulate(widths.begin(), widths.end(), ends);
    };
    // Narrow the column of buttons before the table scrolls sideways.
    const int widestActions = std::min(m_actions.width, m_slots * widestSlot + Gap::cards);
    m_wholeWidth = widthWith(std::max(widestActions, leastActions));
    // Takes what is too much from the column of buttons, down to leastActions. If the table needs
    // 620 of 600 and the buttons have 130, they get 110, or more if leastActions is higher.
    if (m_wholeWidth > width())
        m_wholeWidth = widthWith(std::max(leastActions, m_actionsWidth - (m_wholeWidth - width())));
    // Room to spare ends up between the last column and the buttons, which are placed from the
    // right end. It also keeps the range of the horizontal bar from going below 0.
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

// Does nothing while the layout still holds, except in an empty table, which is laid out each
// time.
void TableView::layOut() {
    if (m_laidOut && !m_rows.isEmpty())
        return;
    m_laidOut = true;
    QList<Span> spans;
    for (int i = 0; i < m_columns.size(); ++i)
        if (!m_columns[i].shown || m_columns[i].shown())
            spans.append({i, 0, 0});
    // The cells depend on which columns are shown, not on their widths.
    if (!std::ranges::equal(spans, m_spans, {}, &Span::column, &Span::column)) {
        m_spans = spans;
        makeCells();
    }
    layOutColumns();
    const int padding = m_cardTone ? Gap::sections : leastPadding;
    int top = 0;
    // The height of a cell depends on the width of its column, so this has to follow
    // layOutColumns. A cell of 50 with a padding of 7 makes a row of 57, if the least height is
    // 40.
    for (LaidRow &row : m_rows) {
        row.top = top;
        row.height = m_leastHeight;
        for (int i = 0; i < m_spans.size(); ++i)
            row.height = std::max(row.height, row.cells[i].heightIn(m_spans[i].width) + padding);
        top += row.height;
    }
    m_sideBar->setRange(0, m_wholeWidth - width());
    m_sideBar->setPageStep(width());
    m_sideBar->setVisible(sideBarHeight() > 0);
    m_sideBar->setGeometry(Gap::inner, height() - barSide, width() - 2 * Gap::inner, barSide);
    const int room = height() - headerHeight() - sideBarHeight();
    // A smaller range also pulls the value back, so the table isn't left scrolled past its last
    // row.
    m_bar->setRange(0, std::max(0, top - room));
    m_bar->setPageStep(room);
    m_bar->setVisible(m_scrolling && top > room);
    m_bar->setGeometry(width() - barSide - 1, headerHeight() + 2, barSide, room - 4);
}

// The left edge ignores the sideways offset, which the painter adds. The last pixel belongs to the
// line under the row.
QRectF TableView::cellArea(int span, int row) const {
    const QRect area = rowArea(row);
    return QRectF(m_spans[span].left, area.top(), m_spans[span].width, area.height() - 1);
}

// Slots get equal widths, at most widestSlot, and are centred in their column as a group. With a
// column of 120 and two slots, each takes 40 and they begin 20 and 60 from its left. The header
// passes its own rectangle as the row.
QRectF TableView::slotArea(int slot, const QRect &row) const {
    const qreal pitch = std::min<qreal>(widestSlot, qreal(m_actionsWidth) / std::max(1, m_slots));
    const qreal left = m_actionsLeft + (m_actionsWidth - pitch * m_slots) / 2;
    const qreal side = std::min<qreal>(Height::small, pitch);
    return {left + slot * pitch + (pitch - side) / 2, row.top() + (row.height() - 1 - side) / 2.0, side,
            side};
}

// Rows out of range are ignored, since m_current is 0 even in an empty table.
void TableView::updateRow(int row) {
    if (row >= 0 && row < rowCount())
        update(rowArea(row));
}

void TableView::resizeEvent(QResizeEvent *) {
    m_laidOut = false;
    // Asks whether the bar was shown, because sideBarHeight would already compare the old columns
    // with the new width. isVisibleTo also works while the window is still hidden.
    const int before = contentHeight() + m_sideBar->isVisibleTo(this) * barSide;
    layOut();
    if (contentHeight() + sideBarHeight() != before)
        updateGeometry();
}
