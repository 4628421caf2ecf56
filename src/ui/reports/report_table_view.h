#pragma once

#include "core/reports/tables/report_table.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/lists/table.h"

class Label;

/// A `ReportTable` on the screen: one page of its rows and its totals, or a sentence when it has no rows.
class ReportTableView : public QWidget {
public:
    /// Without `pageSize`, all rows are shown, with a pager only if so many would block the window.
    explicit ReportTableView(const QString &whenEmpty, std::optional<int> pageSize = {});

    /// The action for a click on a row. `actionOf` returns an empty function for rows without one.
    struct RowPress {
        QString name;
        std::function<std::function<void()>(int row)> actionOf;
    };

    void setRowPress(const RowPress &press) { m_press = press; }

    /// Shows the table, starting with its first page.
    void setTable(const ReportTable &table);

    const ReportTable &table() const { return m_table; }

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void showPage(int page, int pageSize);
    int wholeWidth(const QList<int> &rows) const;
    TableCell cell(int row, int column) const;

    const bool m_paged;
    ReportTable m_table;
    RowPress m_press;
    int m_wholeWidth = 0;
    /// Too narrow for all currency symbols, so only bold amounts show theirs.
    bool m_tight = false;
    Table<int> *m_rows;
    Pager *m_pager;
    Label *m_leftOut;
    QWidget *m_empty;
};
