/*
 * Works a table through keys, mouse and the accessibility interface, and a pager through its
 * position, and checks what was run, ticked or shown. The fixture's table has three people, and
 * its cells, buttons and menu entries write into one list, so a test can compare the order of all
 * that happened. Ticks are kept by id and not by row, which lets them outlast the rows shown.
 * Clicks are aimed by the fixed window width and the area of a row.
 */
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/menu.h"

#include <QAccessible>
#include <QContextMenuEvent>
#include <QTest>

using testing::ElementsAre;

namespace {

struct Person {
    QString id;
    QString name;
    QString amount;
};

/// A table of three people in a window; what was done with whom is noted.
class TableTest : public testing::Test {
protected:
    TableTest() {
        auto *layout = new QVBoxLayout(&window);
        layout->setContentsMargins(0, 0, 0, 0);
        layout->addWidget(&table);
        table.setParent(&window);
        // Each column takes an equal share of what the buttons and tick boxes leave. The amount
        // can be pressed, which makes it an entry of the row's menu too.
        table.setColumns(
            {{.title = "Name", .share = 1, .cell = [](const Person &p) { return TableCell(p.name); }},
             {.title = "Total",
              .share = 1,
              .cell =
                  [this](const Person &p) {
                      // Copies the person into the function, because the reference is valid only
                      // during the call that makes the cell, while the press comes later.
                      return TableCell(Marks::amount(p.amount).onPress([=, this] { note("pay " + p.id); }));
                  },
              .alignment = Qt::AlignRight}});
        table.setActions({.width = 120,
                          .buttons =
                              [this](const Person &p) {
                                  // Bina has no function for View, which disables that button but
                                  // keeps its place, so Edit stands in the second slot in all
                                  // rows.
                                  return QList<RowAction>{
                                      {"View", "visibility", p.id == "b" ? nullptr : doing("view " + p.id)},
                                      {"Edit", "edit", doing("edit " + p.id)}};
                              },
                          .menu =
                              [this](const Person &p) {
                                  return QList<RowAction>{{"Trash", "delete", doing("trash " + p.id)}};
                              }});
        table.setTickBoxes([](const Person &p) { return p.id; });
        table.setRows({{"a", "Asha", "1.00"}, {"b", "Bina", "2.00"}, {"c", "Chandra", "1,24,560.00"}});
        // The width of 600 is built into button(): less the 120 for the actions, the first slot
        // begins at 480.
        window.resize(600, 400);
        window.show();
        window.activateWindow();
        QCoreApplication::processEvents();
    }

    void note(const QString &what) { done.append(what); }

    // Takes the text by value, since the function is kept by the table and runs after the caller's
    // text is gone.
    std::function<void()> doing(const QString &what) {
        return [this, what] { note(what); };
    }

    void press(std::initializer_list<Qt::Key> keys) {
        for (const Qt::Key key : keys)
            QTest::keyClick(&table, key);
    }

    /// Where the three buttons of a row stand, in an area of 120.
    QPoint button(int row, int slot) { return {480 + slot * 40 + 20, table.rowArea(row).center().y()}; }

    // Declared before the table, so the table is destroyed first and takes itself out of the
    // window, which would otherwise delete a member.
    QWidget window;
    Table<Person> table;
    QStringList done;
};

} // namespace

TEST_F(TableTest, canBeUsedWithTheKeyboardAlone) {
    TextField search;
    // Letters typed on the table normally go on to this field.
    table.setTypedInto(&search);
    table.setFocus(Qt::TabFocusReason);
    // Space ticks Asha, Enter edits Bina, the two Downs lead to Chandra, and Return and Space view
    // and tick that row. The A would go into the search, but with rows ticked it must not.
    press({Qt::Key_Space, Qt::Key_Down, Qt::Key_Enter, Qt::Key_Down, Qt::Key_Down, Qt::Key_Return,
           Qt::Key_Space, Qt::Key_A});
    EXPECT_EQ(search.text(), "") << "What is ticked is meant for something else.";
    // The second row can't be viewed, so its first action is another one.
    EXPECT_THAT(done, ElementsAre("edit b", "view c"));
    EXPECT_EQ(table.ticked(), (QSet<QString>{"a", "c"}));

    // The menu key carries no position, so the menu has to belong to the row that the keys last
    // reached, Chandra's.
    QContextMenuEvent menuKey(QContextMenuEvent::Keyboard, QPoint(), QPoint());
    QCoreApplication::sendEvent(&table, &menuKey);
    auto *menu = window.findChild<Menu *>();
    ASSERT_TRUE(menu);
    const QList<ListEntry> entries = menu->findChild<EntryList *>()->entries();
    QStringList texts;
    for (const ListEntry &entry : entries)
        texts.append(entry.text);
    // The menu gathers all that can be done with the row: its buttons, then the amount that can be
    // pressed, then the entries that stand in the menu alone.
    EXPECT_THAT(texts, ElementsAre("View", "Edit", "1,24,560.00", "Trash"));
    // The menu has the focus now. End leads to Trash, its last entry, and once that has run the
    // table has the focus again.
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_End);
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
    EXPECT_EQ(done.last(), "trash c");
    EXPECT_TRUE(table.hasFocus());
}

TEST_F(TableTest, pressesGoToWhatIsUnderThePointer) {
    // Four clicks give three notes: the one on (1, 0) meets Bina's disabled View and does nothing,
    // not even the row's next action.
    for (const auto &[row, slot] : {std::pair(0, 0), {1, 0}, {1, 1}, {2, 1}})
        QTest::mouseClick(&table, Qt::LeftButton, {}, button(row, slot));
    EXPECT_THAT(done, ElementsAre("view a", "edit b", "edit c"));

    // Pressed on one button, let go on another: neither.
    QTest::mousePress(&table, Qt::LeftButton, {}, button(0, 0));
    QTest::mouseRelease(&table, Qt::LeftButton, {}, button(0, 1));
    EXPECT_EQ(done.size(), 3);
}

TEST_F(TableTest, aRowThatIsCutByTheEdgeTakesItsClick) {
    table.setScrolling(true);
    // Cuts off the last 10 pixels of the third row, while the middle of its buttons stays in
    // sight. The row has to stay where it is between press and release, or the release would miss
    // the button.
    table.setFixedHeight(table.rowArea(2).bottom() - 10);
    QCoreApplication::processEvents();
    QTest::mouseClick(&table, Qt::LeftButton, {}, button(2, 1));
    EXPECT_THAT(done, ElementsAre("edit c"));
}

TEST_F(TableTest, theHeaderTicksThePageAndKeepsWhatOtherPagesTicked) {
    // "elsewhere" is the id of a row that isn't in the table, as if ticked on another page.
    table.setTicked({"elsewhere", "a"});
    const QPoint header(20, 20);
    // One of the three rows is ticked, so the first click ticks the rest. With all three ticked,
    // the second click takes off these and leaves "elsewhere".
    QTest::mouseClick(&table, Qt::LeftButton, {}, header);
    EXPECT_EQ(table.ticked(), (QSet<QString>{"elsewhere", "a", "b", "c"}));
    QTest::mouseClick(&table, Qt::LeftButton, {}, header);
    EXPECT_EQ(table.ticked(), QSet<QString>{"elsewhere"});
}

TEST_F(TableTest, anActionMayReplaceTheRows) {
    // The function removes the rows, and with them the row whose button is running it. The table
    // may not use that row after the call.
    table.setActions({.width = 120, .buttons = [this](const Person &) {
                          return QList<RowAction>{{"Clear", "clear", [this] { table.setRows({}); }}};
                      }});
    table.setFocus(Qt::TabFocusReason);
    // End and Return clear the table from its last row. The keys after that meet no row and have
    // to do nothing.
    press({Qt::Key_End, Qt::Key_Return, Qt::Key_Down, Qt::Key_Return, Qt::Key_Space});
    EXPECT_EQ(table.rowCount(), 0);
}

TEST_F(TableTest, amountsTakeTheRoomFromNames) {
    // Some 150 characters, wider than the window at each of the widths tried, so the name has to
    // give way.
    const QString longName = QString("Green Park Cooperative Housing Society ").repeated(4);
    table.setRows({{"a", longName, "₹ 9,99,99,99,999.00"}});
    for (const int width : {400, 500, 700}) {
        window.resize(width, 300);
        QCoreApplication::processEvents();
        // The amount ends where the buttons begin, and the press on its first letter belongs to it.
        const int needed = int(Marks::amount("₹ 9,99,99,99,999.00").size.width());
        done.clear();
        // At a width of 400 the buttons begin at 280, and the amount ends one gap before that. The
        // click lands half the amount's width to the left of its end and pays only if the amount
        // has its full room there.
        QTest::mouseClick(&table, Qt::LeftButton, {},
                          {width - 120 - Gap::inner - needed / 2, table.rowArea(0).center().y()});
        EXPECT_THAT(done, ElementsAre("pay a")) << width;
    }
}

TEST_F(TableTest, screenReadersGetRows) {
    QAccessibleInterface *list = QAccessible::queryAccessibleInterface(&table);
    ASSERT_EQ(list->childCount(), 3);
    // A row is read as one name, made of the texts of its cells.
    EXPECT_EQ(list->child(2)->text(QAccessible::Name), "Chandra, 1,24,560.00");
    table.setTicked({"b"});
    EXPECT_TRUE(list->child(1)->state().checked);
    // Actions are offered by the label of their button, so a screen reader reaches them without
    // the pointer.
    list->child(0)->actionInterface()->doAction("Edit");
    EXPECT_THAT(done, ElementsAre("edit a"));
}

TEST(TableWithoutHead, keepsToTheRoundCornersOfItsCard) {
    const std::unique_ptr<SectionCard> card(SectionCard::withoutPadding());
    auto *table = new Table<Person>(TableView::Header::None);
    table->setColumns({{.share = 1, .cell = [](const Person &p) { return TableCell(p.name); }}});
    table->setRows({{"a", "Asha", "1.00"}});
    // The card's layout takes the table, which is then deleted along with the card.
    card->content()->addWidget(table);
    // As high as a single row, so that the row reaches all four corners and would paint over them
    // if it weren't clipped.
    card->setFixedHeight(Height::row);
    const QImage picture = card->grab().toImage();
    for (const QPoint &corner : {picture.rect().topLeft(), picture.rect().topRight(),
                                 picture.rect().bottomLeft(), picture.rect().bottomRight()})
        EXPECT_EQ(picture.pixelColor(corner), BrenkTokens::of().background);
}

TEST(Pager, leadsToWhatExists) {
    // Receives the first and last row, counted from 1, and the total.
    Pager pager(Pager::Form::Arrows, [](int first, int last, int total) {
        return QString("%1-%2/%3").arg(first).arg(last).arg(total);
    });
    struct Case {
        Pager::Position position;
        const char *range;
        bool back;
        bool on;
    };

    // Pages count from 0: {2, 10, 23} begins at 2 * 10 + 1 = 21 and ends at 23, since 30 would
    // pass the total. Ten rows fill one page exactly and leave no second, and no rows give 0-0 and
    // not 1-0.
    for (const Case &c :
         {Case{{0, 10, 0}, "0-0/0", false, false}, Case{{0, 10, 10}, "1-10/10", false, false},
          Case{{2, 10, 23}, "21-23/23", true, false}, Case{{1, 25, 51}, "26-50/51", true, true}}) {
        pager.setPosition(c.position);
        // The first button leads back and the second on.
        const auto buttons = pager.findChildren<Button *>();
        EXPECT_EQ(pager.findChild<Label *>()->text(), c.range);
        EXPECT_EQ(buttons[0]->isEnabled(), c.back) << c.range;
        EXPECT_EQ(buttons[1]->isEnabled(), c.on) << c.range;
    }
}
