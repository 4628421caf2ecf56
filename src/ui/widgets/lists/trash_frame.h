/*
 * Lists records in a headerless, scrolling table inside a dialog, with a notice in its place when
 * there are none. `setRecords` sets the columns and fills the table, and `remove` filters the rows
 * the table holds, so this class keeps no list of its own. Both end in `showRecords`, which sizes
 * the table and decides which of the two widgets is visible.
 */
#pragma once

#include "ui/widgets/cards/notice.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/dialog_frame.h"

/// The records in a trash as they were when it opened, each with its buttons. A record has an `id`.
template <class Record>
class TrashFrame : public DialogFrame {
public:
    explicit TrashFrame(QWidget *page)
        : DialogFrame(page, AppLocalizations::of().invoiceMgmtTrashLabel(), dialogWidth),
          m_table(new Table<Record>(TableView::Header::None)),
          m_empty(new Notice(
              {.icon = "delete", .title = AppLocalizations::of().invoiceMgmtTrashIsEmptyLabel()})) {
        setClosesOnPressBeside(true);
        setIcon("delete_sweep", Tone::Red);
        m_table->setScrolling();
        content()->addWidget(m_table);
        content()->addWidget(m_empty);
        addButton(Button::Kind::Outlined, AppLocalizations::of().actionClose());
    }

    void setRecords(const QList<Record> &records, CellMaker<Record> cell, CellMaker<Record> buttons) {
        m_table->setColumns({{.share = 1, .cell = cell}, {.cell = buttons, .alignment = Qt::AlignRight}});
        showRecords(records);
    }

    void remove(const QString &id) {
        QList<Record> left = m_table->rows();
        left.removeIf([&](const Record &record) { return record.id == id; });
        showRecords(left);
    }

private:
    static constexpr int dialogWidth = 700;
    static constexpr int highestTable = 400;

    void showRecords(const QList<Record> &records) {
        m_table->updateRows(records);
        if (!records.isEmpty()) {
            // `bottom()` of a QRect lies inside it, hence the + 1: three rows of 50 from 0 end at
            // 149 and give 150, while ten give 500 and are cut to 400. An empty list has no last
            // row to ask for.
            const int rowsHeight =
                m_table->rowArea(m_table->rowCount() - 1).bottom() + 1 - m_table->rowArea(0).top();
            m_table->setFixedHeight(std::min(rowsHeight, highestTable));
        }
        m_table->setVisible(!records.isEmpty());
        m_empty->setVisible(records.isEmpty());
    }

    Table<Record> *m_table;
    QWidget *m_empty;
};
