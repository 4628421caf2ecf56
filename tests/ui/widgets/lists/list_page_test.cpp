/*
 * Runs a list page over plain numbers and checks paging, chips, ticks and the switch for its
 * figures. The list cuts its pages from numbers it counts out itself, so a test can change how
 * many there are and load again. Rows arrive only after loading, which is why finish() has to come
 * between a load and a look at the rows. With ten rows to a page, 21 numbers make three pages.
 */
#include "core/company/settings_service.h"
#include "support/company_page.h"
#include "ui/widgets/lists/list_page.h"

#include <QBoxLayout>

namespace {

/// The numbers from 1 to `count`, all of them or the even ones.
class NumberList : public ListPage<int> {
public:
    explicit NumberList(const ListPageOptions &options) : ListPage(options) {
        addFigures()->setContents({{.label = "Numbers", .value = "21"}});
        addFiguresSwitch(SettingKey::showCustomerStatsCards);
        addSearch("Search");
        m_step = addChips({{"All", 1}, {"Even", 2}});
        table()->setColumns({{.share = 1, .cell = [](int row) { return TableCell(QString::number(row)); }}});
        table()->setTickBoxes([](int row) { return QString::number(row); });
        // Comes last, because loading reads the chips in m_step. The call reaches the load() of
        // this class even from its constructor.
        load();
    }

    using ListPage::table;

    void load() override {
        // Count and step are copied when loading starts, so the work doesn't touch the widget, and
        // a new `count` takes effect with the next load.
        loadPage([count = count, step = m_step->valueAs<int>()](Database &, const Paging &paging) {
            QList<int> all;
            // The step is also the first number: 1 gives 1, 2, 3 and 2 gives 2, 4, 6.
            for (int number = step; number <= count; number += step)
                all.append(number);
            return PageOfRows<int>::cutFrom(all, paging);
        });
    }

    int count = 21;

private:
    NoticeText emptyText() const override { return {"search_off", "Nothing"}; }

    ChipRow *m_step;
};

class ListPageTest : public CompanyPage {
protected:
    NumberList *open(const ListPageOptions &options = {}) { return show(new NumberList(options)); }
};

TEST_F(ListPageTest, StepsBackFromAPageThatIsGone) {
    NumberList *list = open();
    press("Next");
    press("Next");
    EXPECT_EQ(list->table()->rows(), QList<int>{21});
    // Twelve numbers make two pages, so the third, on which the list stands, is gone. Loading has
    // to end on the second, with 11 and 12, and not on an empty page.
    list->count = 12;
    list->load();
    finish();
    EXPECT_EQ(list->table()->rows(), QList<int>({11, 12}));
    press("Previous");
    EXPECT_EQ(list->table()->rows().first(), 1);
}

TEST_F(ListPageTest, AChipLeadsToItsFirstPageAndStaysOn) {
    NumberList *list = open();
    // No load follows here; the next press brings the new number in.
    list->count = 50;
    press("Next");
    press("Even");
    // A second press on the chosen chip must not switch it off, or no step would be left to load
    // with.
    press("Even");
    EXPECT_EQ(list->table()->rows().first(), 2);
    EXPECT_TRUE(findButton(page, "Even")->isChecked());
    EXPECT_FALSE(findButton(page, "All")->isChecked());
}

TEST_F(ListPageTest, ATickMadeWhileItLoadsGoesWithItsRow) {
    NumberList *list = open();
    // The click starts loading page 2, and finish() waits until after the tick. The ticks go to
    // the rows of page 1 that are still shown, and they must not pass to the rows that replace
    // them.
    findButton(page, "Next")->click();
    list->table()->togglePage();
    finish();
    EXPECT_TRUE(list->table()->ticked().isEmpty());
}

TEST_F(ListPageTest, DownGoesToTheFirstRowOfAListThatHasJustOpened) {
    NumberList *list = open();
    // The focus is on the list and not on its table; Down has to lead into the table and mark row
    // 1, which Space then ticks.
    list->setFocus();
    UserInput::press(page, Qt::Key_Down);
    UserInput::press(page, Qt::Key_Space);
    EXPECT_EQ(list->table()->ticked(), QSet<QString>{"1"});
}

TEST_F(ListPageTest, TicksCanOutliveTheirPage) {
    NumberList *list = open({.keepsTicks = true});
    // All ten rows of the first page are ticked and still count when the second is shown.
    list->table()->togglePage();
    press("Next");
    EXPECT_EQ(list->table()->ticked().size(), 10);
}

TEST_F(ListPageTest, HiddenFiguresAreStored) {
    open();
    press("Hide stat cards");
    EXPECT_FALSE(findButton(page, "Numbers, 21"));
    EXPECT_FALSE(inDatabase(
        [](Database &db) { return SettingsService::getSetting(db, SettingKey::showCustomerStatsCards); }));
}

} // namespace
