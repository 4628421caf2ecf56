/*
 * Shows a report table through a list widget whose rows are plain row numbers; each cell looks up
 * its text, mood and action in the stored table when it is asked for. A new table sets up columns
 * and visibility first and then shows page 0, which picks the row numbers, measures the width they
 * need and only then fills the list. Resizing leaves the rows alone and redraws them only when the
 * currency symbols start or stop fitting.
 */
#include "ui/reports/report_table_view.h"

#include "ui/reports/report_parts.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/controls/label.h"

namespace {

// Without a page size, 200 rows still appear at once. With 250 rows the pager comes in and, at its
// initial size, splits them into pages of 100, 100 and 50.
constexpr int mostRowsAtOnce = 200;
constexpr int largestPage = 100;
constexpr int positionWidth = 44;
constexpr int leastNameWidth = 140;

Mark markOf(const QString &text, const ReportColumn &column, Mood mood, bool bold) {
    if (column.kind == ReportColumn::Pill && !text.isEmpty())
        return Marks::pill(text, toneOf(mood));
    const bool quiet = mood == Mood::Quiet || column.kind == ReportColumn::Position;
    const Shade shade = quiet ? Shade(&QvPalette::mutedText) : mood == Mood::Plain ? Shade() : toneOf(mood);
    const Mark mark = Marks::text(text, shade, bold ? Weight::Bold : Weight::Regular);
    // Only text columns may be shortened; a figure with its end cut off would read as another
    // number.
    return column.kind == ReportColumn::Text ? mark : mark.uncut();
}

} // namespace

ReportTableView::ReportTableView(const QString &whenEmpty, std::optional<int> pageSize)
    : m_paged(pageSize),
      m_rows(new Table<int>(TableView::Header::Plain)),
      m_pager(new Pager(Pager::Form::Arrows,
                        [](int first, int last, int total) {
                            return AppLocalizations::of().reportsShowingRangeLabel(first, last, total);
                        })),
      m_leftOut(remark()),
      m_empty(emptyState(whenEmpty)) {
    // The pager holds the page size from here on. A later table starts with the size last set
    // there, not with the constructor's.
    m_pager->setPosition({.pageSize = pageSize.value_or(largestPage)});
    connect(m_pager, &Pager::chosen, this, &ReportTableView::showPage);
    m_leftOut->setContentsMargins(Gap::controls, 0, Gap::controls, Gap::inner);
    QVBoxLayout *layout = rowsIn(this, 0);
    for (QWidget *part : std::initializer_list<QWidget *>{m_rows, m_pager, m_leftOut, m_empty})
        layout->addWidget(part);
}

void ReportTableView::setTable(const ReportTable &table) {
    // The rows on display are numbers into the old table, so they have to go before that table is
    // replaced.
    m_rows->setRows({});
    m_table = table;
    QList<TableColumn<int>> columns;
    for (const int index : table.columnsIn(OnScreen)) {
        const ReportColumn &column = table.column(index);
        const bool narrow = column.kind == ReportColumn::Position;
        const bool atEnd = column.isFigure() || column.kind == ReportColumn::Pill;
        columns.append({.title = column.label,
                        .width = narrow                              ? positionWidth
                                 : column.kind == ReportColumn::Text ? leastNameWidth
                                                                     : 0,
                        .share = narrow ? 0 : column.share,
                        .cell = [this, index](const int &row) { return cell(row, index); },
                        .alignment = atEnd ? Qt::AlignRight : Qt::AlignLeft});
    }
    m_rows->setColumns(columns);
    m_rows->setVisible(table.rowCount() > 0);
    m_empty->setVisible(table.rowCount() == 0);
    m_leftOut->setText(table.leftOut(OnScreen));
    m_leftOut->setVisible(!table.leftOut(OnScreen).isEmpty());
    // Has to be settled before the page is shown, because showPage decides by it whether to show
    // all rows.
    m_pager->setVisible(table.rowCount() > (m_paged ? 0 : mostRowsAtOnce));
    showPage(0, m_pager->position().pageSize);
}

void ReportTableView::showPage(int page, int pageSize) {
    const int count = m_table.rowCount();
    m_pager->setPosition({page, pageSize, count});
    // Asks for isHidden because isVisible is also false while the window itself isn't shown yet.
    // Page 2 of 250 rows at size 100 covers rows 200 to 249.
    const int end = m_pager->isHidden() ? count : std::min(count, (page + 1) * pageSize);
    QList<int> rows;
    for (int row = page * pageSize; row < end; ++row)
        rows.append(row);
    // The totals follow the rows of each page, not just the last, under a special number that
    // cell() recognises.
    if (m_table.hasTotals(OnScreen))
        rows.append(ReportTable::totalsRow);
    // Both must be set before the rows, since the cells read m_tight to decide about the currency
    // symbol.
    m_wholeWidth = wholeWidth(rows);
    m_tight = width() < m_wholeWidth;
    m_rows->setRows(rows);
}

// An estimate that measures one text per column, the one with the most characters, in bold as the
// wider case. Name columns count with their least width, as they can be shortened.
int ReportTableView::wholeWidth(const QList<int> &rows) const {
    const QFont &font = Fonts::font(Text::Body, Weight::Bold);
    int whole = 2 * Gap::tight;
    for (const int index : m_table.columnsIn(OnScreen)) {
        QString longest = m_table.column(index).label;
        for (const int row : rows)
            if (const QString text = m_table.text(row, index, OnScreen); text.size() > longest.size())
                longest = text;
        const bool isName = m_table.column(index).kind == ReportColumn::Text;
        whole += isName ? leastNameWidth : Draw::textWidth(font, longest) + 2 * Gap::inner;
    }
    return whole;
}

void ReportTableView::resizeEvent(QResizeEvent *) {
    if (const bool tight = width() < m_wholeWidth; std::exchange(m_tight, tight) != tight)
        m_rows->refresh();
}

TableCell ReportTableView::cell(int row, int index) const {
    const ReportColumn &column = m_table.column(index);
    const bool totals = row == ReportTable::totalsRow;
    const ReportCell value = m_table.cell(row, index);
    QString text = m_table.text(row, index, OnScreen);
    // A repeated value is left blank, except in the first row of a page, where the row it repeats
    // isn't on the screen.
    if (column.saysOnce && row > m_rows->rows().first() && text == m_table.text(row - 1, index, OnScreen))
        text.clear();
    // With the symbol "$", "$ 40" becomes "40". This comes after the comparison with the row
    // above, which needs both texts in full.
    if (const QString symbol = m_table.format().symbol + ' ';
        m_tight && column.kind == ReportColumn::Money && !column.bold && text.startsWith(symbol))
        text.remove(0, symbol.size());
    // A cell without a value and one showing the column's zero text are both muted and never bold,
    // so that real amounts stand out. The totals row is never treated as missing.
    const bool missing = !totals && std::holds_alternative<std::monostate>(value.value);
    const bool nothing = missing || (!column.zero.isEmpty() && text == column.zero);
    Mark mark = markOf(text, column, nothing ? Mood::Quiet : value.mood, !nothing && (column.bold || totals));

    // The totals aren't a row of the report, so they get no action even if the others do.
    const std::function<void()> action = m_press.actionOf && !totals ? m_press.actionOf(row) : nullptr;
    // The action belongs to the first cell, which gets its tooltip and the keyboard focus.
    if (action && index == m_table.columnsIn(OnScreen).first())
        mark = Marks::text(text, &QvPalette::primary).uncut().withTip(m_press.name).onPress(action);
    TableCell cell(mark);
    if (!value.warning.isEmpty())
        cell.lines.append({Marks::badge(value.warning, Tone::Red)});
    return cell.onPress(action);
}
