#pragma once

#include "ui/widgets/lists/table_cell.h"

#include <QSet>

#include <optional>

class QScrollBar;
class TextField;

/// Something that can be done with a row.
struct RowAction {
    QString text;
    QString icon;
    /// Without it the button's place stays empty.
    std::function<void()> run;
    std::optional<Tone> tone = {};
    /// In a menu, a line above sets it apart.
    bool divided = false;
    /// Shown greyed out, although there is nothing to run.
    bool disabled = false;
    /// It writes without a question, so Enter on its row skips it, as it skips red ones.
    bool writesAtOnce = false;
};

/// The part of `Table` that doesn't depend on the type of the rows. Columns that need more than its width
/// scroll sideways. table_input.cpp holds its keys, mouse and menus, table_painting.cpp how it looks.
class TableView : public QWidget {
    Q_OBJECT

public:
    enum class Header {
        Dark,  ///< the table that a page is about; its rows have two tones
        Plain, ///< small capitals
        None,
    };

    explicit TableView(Header header = Header::Dark, QWidget *parent = nullptr);

    /// It takes the height that it gets and scrolls its rows. Otherwise it is as high as they are.
    void setScrolling(bool scrolling = true);
    /// A letter or figure that is typed on the rows begins a new text in this field.
    void setTypedInto(TextField *field) { m_typedInto = field; }
    void setRowHeight(int least) { m_leastHeight = least; }

    /// The ids of the ticked rows. They stay when other rows are shown.
    const QSet<QString> &ticked() const { return m_ticked; }
    void setTicked(const QSet<QString> &ids);
    bool hasTickBoxes() const { return bool(m_id); }
    bool isTicked(int row) const { return m_id && m_ticked.contains(m_id(row)); }
    bool isPageTicked() const;
    /// Ticks all rows that are shown, or none of them when all were.
    void togglePage();

    int currentRow() const { return m_current; }
    void setCurrentRow(int row);

    /// Asks for all cells anew.
    void refresh();

    /// What a screen reader says of a row.
    QString rowText(int row) const;
    QRect rowArea(int row) const;
    int rowCount() const { return int(m_rows.size()); }
    /// What can be done with a row, as the menu key shows it.
    QList<RowAction> allActions(int row) const;
    /// Runs the first action that only opens something, or opens the menu where there is none.
    void runFirstAction(int row);
    /// Takes the focus, with its ring on the first row.
    void enterFirstRow();

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

Q_SIGNALS:
    void tickedChanged();

protected:
    struct Column {
        QString title;
        int width = 0;
        int share = 0;
        Qt::Alignment alignment;
        std::function<bool()> shown;
        std::function<TableCell(int row)> cell;
    };

    struct Actions {
        QString title;
        int width = 0;
        std::function<QList<RowAction>(int row)> buttons;
        std::function<QList<RowAction>(int row)> menu;
        QString menuTip;
    };

    void setContent(int rowCount, bool staysInPlace = false);

    QList<Column> m_columns;
    Actions m_actions;
    std::function<QString(int row)> m_id;
    std::function<Tone(int row)> m_cardTone;

    bool event(QEvent *event) override;

    void contextMenuEvent(QContextMenuEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    struct LaidRow {
        QList<TableCell> cells;
        QList<RowAction> buttons;
        int top = 0;
        int height = 0;
    };

    /// A column as it is laid out now.
    struct Span {
        int column;
        int left;
        int width;
    };

    /// What is under the pointer: a mark, a button, a tick box, or only the row.
    struct Target {
        int row = -1;
        QRectF area;
        QString tip;
        std::function<void()> pressed;
        bool repeats = false;
    };

    static constexpr int tickColumn = 44;
    static constexpr int widestSlot = 40;

    void makeCells();
    void layOut();
    void layOutColumns();
    QFont headerFont() const;
    QString shownTitle(const QString &title) const;
    qreal titleWidth(const QString &title) const;

    int headerHeight() const;
    int contentHeight() const;
    int offset() const;
    int rowAt(int y) const;
    int sideBarHeight() const;
    QRect menuPlace(int row) const;
    QRectF cellArea(int span, int row) const;
    QRectF slotArea(int slot, const QRect &row) const;
    /// Its area is in the coordinates of the whole table, without the horizontal scroll offset.
    Target targetAt(QPoint position);
    void toggle(int row);
    void openMenu(const QRect &at, const QList<RowAction> &actions);
    void updateRow(int row);
    void paintHeader(QPainter &painter);
    void paintRowGround(QPainter &painter, int row);
    /// The ring of the focus gets round corners of this size.
    void paintRow(QPainter &painter, int row, int corner);

    Header m_header;
    bool m_scrolling = false;
    bool m_laidOut = false;
    bool m_keyboard = false;
    /// The current row is one that was clicked.
    bool m_clicked = false;
    int m_leastHeight = Height::row;
    QList<LaidRow> m_rows;
    QList<Span> m_spans;
    /// The width of all columns; at least that of the widget.
    int m_wholeWidth = 0;
    int m_actionsLeft = 0;
    int m_actionsWidth = 0;
    int m_slots = 0;
    QSet<QString> m_ticked;
    int m_current = 0;
    Target m_hovered;
    Target m_pressed;
    QScrollBar *m_bar;
    QScrollBar *m_sideBar;
    TextField *m_typedInto = nullptr;
};
