#pragma once

#include "ui/widgets/lists/table_view.h"

/// Makes the cell of a row. The function may also take the row's index.
template <class Row>
class CellMaker {
public:
    template <std::invocable<const Row &, int> Make>
    CellMaker(Make make) : m_numbered(std::move(make)) {}
    template <std::invocable<const Row &> Make>
    CellMaker(Make make) : m_plain(std::move(make)) {}

    TableCell operator()(const Row &row, int index) const {
        return m_plain ? m_plain(row) : m_numbered(row, index);
    }

private:
    std::function<TableCell(const Row &)> m_plain;
    std::function<TableCell(const Row &, int)> m_numbered;
};

template <class Row>
struct TableColumn {
    QString title;
    /// In pixels. What can't be cut makes a column wider.
    int width = 0;
    /// The share of what the fixed widths leave. `width` is the minimum then.
    int share = 0;
    CellMaker<Row> cell;
    Qt::Alignment alignment = Qt::AlignLeft;
    /// Called at each layout. Without it the column is always shown.
    std::function<bool()> shown;
};

/// The last column. Buttons have fixed places; a three-dot button opens the menu where there is one.
template <class Row>
struct TableActions {
    QString title;
    int width = 0;
    std::function<QList<RowAction>(const Row &)> buttons;
    /// Called when the menu opens.
    std::function<QList<RowAction>(const Row &)> menu;
    /// The tooltip of the three-dot button, in place of "More actions".
    QString menuTip = {};
};

/// A list of records, described by its columns. Its rows are painted, not widgets. Arrows move, Space ticks,
/// Enter runs the row's first action that doesn't write without a question, the menu key shows all of them.
template <class Row>
class Table : public TableView {
public:
    using TableView::TableView;

    void setColumns(const QList<TableColumn<Row>> &columns) {
        m_columns.clear();
        for (const TableColumn<Row> &column : columns)
            m_columns.append({column.title, column.width, column.share, column.alignment, column.shown,
                              [this, make = column.cell](int row) { return make(m_records[row], row); }});
        refresh();
    }

    void setActions(const TableActions<Row> &actions) {
        m_actions = {actions.title, actions.width, forRow(actions.buttons), forRow(actions.menu),
                     actions.menuTip};
        refresh();
    }

    /// Rows get tick boxes; the id tells which are ticked.
    void setTickBoxes(std::function<QString(const Row &)> id) {
        m_id = forRow(std::move(id));
        refresh();
    }

    /// Each row is a card of its own, with an edge in its tone.
    void setCards(std::function<Tone(const Row &)> tone) {
        m_cardTone = forRow(std::move(tone));
        setRowHeight(Height::bar + Gap::inner);
    }

    void setRows(const QList<Row> &rows) {
        m_records = rows;
        setContent(int(rows.size()));
    }

    /// The same list after a change in it: it stays where it was scrolled to.
    void updateRows(const QList<Row> &rows) {
        m_records = rows;
        setContent(int(rows.size()), true);
    }

    const QList<Row> &rows() const { return m_records; }

private:
    template <class Result>
    std::function<Result(int)> forRow(std::function<Result(const Row &)> function) {
        if (!function)
            return {};
        return [this, function = std::move(function)](int row) { return function(m_records[row]); };
    }

    QList<Row> m_records;
};
