#pragma once

#include "core/company/setting_key.h"
#include "core/storage/jobs/loader.h"
#include "core/storage/paging.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/lists/header_actions.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/overlays/page_work.h"

class LoadedView;
class PageHeader;
class QVBoxLayout;
class SearchField;
class TableView;

struct ListPageOptions {
    QString title;
    QString line = {};
    /// The title of the error when the rows couldn't be read; the reason stands below it.
    QString failedTitle;
    Pager::Form pager = Pager::Form::Arrows;
    /// Without it, an empty list has no pager.
    Pager::Range range = {};
    int pageSize = 10;
    /// Rows stay ticked when another page or search is shown or the list loads again.
    bool keepsTicks = false;
    /// Below this width the page is narrow.
    int wideFrom = 1000;
};

/// Menu entries with a radio button and with a check box.
ListEntry choiceEntry(const QString &text, bool isChosen, std::function<void()> choose);
ListEntry tickEntry(const QString &text, bool isOn, std::function<void()> toggle);

/// The part of `ListPage` that doesn't depend on the type of the rows. From the top: header, banners, key
/// figures, tools, chips, and the card with table and pager.
class ListFrame : public QWidget {
    Q_OBJECT

protected:
    ListFrame(const ListPageOptions &options, TableView *table);

    /// Reads the current page of rows.
    virtual void load() = 0;
    /// After another search, filter or order.
    void loadFirstPage();
    /// What Refresh does: reads the current page, unless a list has more to read.
    virtual void refresh() { load(); }
    /// What stands in place of an empty table.
    virtual NoticeText emptyText() const = 0;
    /// For columns and actions that depend on `isWide`.
    virtual void wideChanged() {}

    bool isWide() const { return m_wide; }
    /// The position of the rows that are shown; in the callback of `loadPage`, of the new ones.
    const Pager::Position &position() const { return m_pager->position(); }
    /// The number of a shown row in the whole list, counted from 1.
    int rowNumber(int row) const { return position().page * position().pageSize + row + 1; }

    /// Runs the page's actions, and has the chosen page loaded again after each write.
    PageWork work();

    /// The same for writes after which everything is read again, as by `refresh`.
    PageWork refreshingWork();

    HeaderActions *headerActions() const { return m_actions; }
    PageHeader *header() const { return m_header; }
    Pager *pager() const { return m_pager; }

    /// The header's button that opens the trash.
    void addTrash(std::function<void()> open);
    void addBanner(QWidget *banner);
    KeyFigureRow *addFigures();
    /// The eye among the tools that hides the key figures and stores that.
    void addFiguresSwitch(const Setting<bool> &shown);
    void showFigures(bool shown);

    /// Tools stand in the order they are added, and go on in a further line where the width ends.
    void addTool(QWidget *tool);
    Button *addButton(Button::Kind kind, const QString &text, const QString &icon, std::function<void()> run);
    Button *addMenu(const QString &text, const QString &icon, MenuButton::Entries entries);
    /// A choice in either loads the first page. The menu's button shows the current order; the dialog has
    /// room for icons.
    void addSortMenu(const QStringList &orders);
    void addSortDialog(const QList<ListEntry> &orders);
    /// The index of the chosen order; at first 0.
    int chosenOrder() const { return m_order; }
    /// Has the focus when the page opens; Down moves on to the rows. A search loads the first page, and
    /// `load` gets its text from `searchText`.
    SearchField *addSearch(const QString &hint, int pauseMilliseconds = 300);
    QString searchText() const;
    /// A choice loads the first page.
    ChipRow *addChips(const QList<ChipRow::Entry> &entries);
    /// Between the chips and the card.
    void addAboveTable(QWidget *widget);

    /// Below everything that scrolls. It may come and go without moving the rows.
    void addFoot(QWidget *widget);

    void resizeEvent(QResizeEvent *event) override;

private:
    template <class Row>
    friend class ListPage;

    void buildCard();
    void showPosition(const Paging &paging, int total);
    void showRowCount(int count);
    void showState();

    const ListPageOptions m_options;
    TableView *const m_table;
    Loader m_loader;
    ActionGuard m_guard;
    Paging m_paging;
    /// The rows being loaded belong to another search, filter or order, so the table starts at the top. After
    /// a write it stays where it is.
    bool m_isAnotherList = true;
    bool m_wide = true;
    int m_order = 0;

    PageHeader *m_header;
    HeaderActions *m_actions;
    QVBoxLayout *m_rows;
    QWidget *m_tools;
    QWidget *m_card = nullptr;
    LoadedView *m_view = nullptr;
    Pager *m_pager;
    KeyFigureRow *m_figures = nullptr;
    Button *m_figuresSwitch = nullptr;
    SearchField *m_search = nullptr;
    Button *m_sortMenu = nullptr;
};
