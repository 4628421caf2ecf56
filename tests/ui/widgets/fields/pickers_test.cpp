/*
 * Picks entries, days, periods, times and units with the keyboard and checks the value as well as
 * the signals. The clock is set to a fixed moment first, because calendars without a value open on
 * the current day and the key paths count from there. The fixture puts each control before a
 * second field, so that Tab can leave it. Dialogs are opened over the page, and keys follow the
 * focus into them and back.
 */
#include "core/text/app_date.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/choices/unit_field.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/dates/date_range_picker.h"
#include "ui/widgets/fields/dates/time_field.h"
#include "ui/widgets/fields/long_text_dialog.h"

#include <QApplication>
#include <QBoxLayout>
#include <QTest>

namespace {

class PickersTest : public testing::Test {
protected:
    // With 26 November 2026 as today, Right leads to the 27th and Up to the 19th; another day
    // would break the expected dates below.
    PickersTest() { AppDate::setNow(QDateTime(QDate(2026, 11, 26), QTime(11, 42), Qt::UTC)); }

    // `next` is added again on each call, which puts it behind the new control when a test shows
    // several in turn.
    void show(QWidget *control) {
        layout.addWidget(control);
        layout.addWidget(&next);
        page.resize(1000, 700);
        page.show();
        page.activateWindow();
        QCoreApplication::processEvents();
        control->setFocus();
    }

    static void press(std::initializer_list<Qt::Key> keys, Qt::KeyboardModifiers modifiers = {}) {
        for (const Qt::Key key : keys)
            QTest::keyClick(QApplication::focusWidget(), key, modifiers);
    }

    /// The focus may move on with each key.
    static void type(const char *text) {
        for (; *text; ++text)
            QTest::keyClick(QApplication::focusWidget(), *text);
    }

    // The order matters: members are destroyed from the last to the first, so `next` and the
    // layout are gone before the page could delete them as its children.
    QWidget page;
    QVBoxLayout layout{&page};
    TextField next{"Next"};
};

} // namespace

TEST_F(PickersTest, onlyAChosenEntryCounts) {
    ChoiceField currency("Currency", {{.text = "Indian Rupee", .value = "INR"},
                                      {.text = "Euro", .value = "EUR"},
                                      {.text = "Nepalese Rupee", .value = "NPR"}});
    currency.setValue("EUR");
    QStringList chosen;
    QObject::connect(&currency, &ChoiceField::chosen, &page,
                     [&](const QVariant &v) { chosen << v.toString(); });
    show(&currency);

    // With everything selected the letters replace "Euro". "rup" occurs inside two names, yet the
    // value stays EUR while entries are merely offered.
    currency.selectAll();
    type("rup");
    EXPECT_EQ(currency.value(), "EUR");
    // Escape closes the list; leaving the field then puts back the text of the entry that still
    // counts.
    press({Qt::Key_Escape, Qt::Key_Tab});
    EXPECT_EQ(currency.text(), "Euro");

    currency.setFocus();
    currency.selectAll();
    type("rup");
    // The matches are Indian Rupee and Nepalese Rupee, in this order, so one Down leads from the
    // first to NPR.
    press({Qt::Key_Down, Qt::Key_Return});
    EXPECT_EQ(currency.value(), "NPR");
    EXPECT_EQ(currency.text(), "Nepalese Rupee");
    EXPECT_EQ(chosen, QStringList("NPR"));
}

TEST_F(PickersTest, aNameThatNobodyHasYetStaysWhereAnyTextCounts) {
    ChoiceField customer("Customer name");
    customer.setTakesAnyText();
    // Meena is offered for any text that isn't empty, even for "Imran". Return takes her without a
    // Down, whereas Tab keeps what was typed.
    customer.setLookUp([&](const QString &typed) {
        customer.offer(typed.isEmpty() ? QList<ListEntry>() : QList<ListEntry>{{"Meena Joshi", 7}});
    });
    show(&customer);
    type("Mee");
    press({Qt::Key_Return});
    EXPECT_EQ(customer.value(), 7);
    customer.clear();
    type("Imran");
    press({Qt::Key_Tab});
    EXPECT_EQ(customer.text(), "Imran");
}

TEST_F(PickersTest, aDayIsPickedWithTheKeyboardWithinItsLimits) {
    DateField due("Due date");
    due.setLimits({2026, 1, 1}, {2026, 11, 28});
    due.setClearable();
    show(&due);
    press({Qt::Key_Space, Qt::Key_Escape});
    EXPECT_EQ(due.value(), std::nullopt);
    // Opens on the 26th, Right leads to the 27th, and a week further would be 4 December, so Down
    // stops at the limit, the 28th.
    press({Qt::Key_Space, Qt::Key_Right, Qt::Key_Down, Qt::Key_Return});
    EXPECT_EQ(due.value(), QDate(2026, 11, 28));
    // Reopens on the chosen 28 November; PageUp goes to 28 October and Home to the first of that
    // month.
    press({Qt::Key_Space, Qt::Key_PageUp, Qt::Key_Home, Qt::Key_Return});
    EXPECT_EQ(due.value(), QDate(2026, 10, 1));
    EXPECT_EQ(QApplication::focusWidget(), &due);
    press({Qt::Key_Delete});
    EXPECT_EQ(due.value(), std::nullopt);
}

TEST_F(PickersTest, aPeriodRunsFromTheFirstPressToTheSecond) {
    show(new QWidget);
    auto *picker = new DateRangePicker(&page, {.help = "Period",
                                               .confirmLabel = "Apply",
                                               .from = {2026, 10, 1},
                                               .to = {2026, 11, 26},
                                               .last = {2026, 11, 26}});
    std::pair<QDate, QDate> range;
    QObject::connect(picker, &DateRangePicker::picked, &page, [&](QDate from, QDate to) {
        range = {from, to};
    });
    picker->open();
    // Up leads from the 26th to the 19th, which Return makes the first day.
    press({Qt::Key_Up, Qt::Key_Return});
    // A day before the first one begins anew.
    press({Qt::Key_Left, Qt::Key_Return, Qt::Key_Right, Qt::Key_Right, Qt::Key_Return});
    // Left reached the 18th, which became the new first day, and two steps right made the 20th the
    // last. Two Tabs now lead from the days to the button that confirms.
    press({Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return});
    EXPECT_EQ(range, std::pair(QDate(2026, 11, 18), QDate(2026, 11, 20)));
}

TEST_F(PickersTest, enterConfirmsThePeriodThatWasJustPicked) {
    show(new QWidget);
    auto *picker = new DateRangePicker(
        &page, {.help = "Period", .confirmLabel = "Apply", .from = {2026, 10, 1}, .to = {2026, 11, 26}});
    std::pair<QDate, QDate> range;
    QObject::connect(picker, &DateRangePicker::picked, &page, [&](QDate from, QDate to) {
        range = {from, to};
    });
    picker->open();
    // Return on the 26th begins the period, and a week later, on 3 December, it ends it. No last
    // day is set, so December can be reached.
    press({Qt::Key_Return, Qt::Key_Down, Qt::Key_Return});
    // Somewhere else it begins the next one.
    press({Qt::Key_Up, Qt::Key_Return, Qt::Key_Right, Qt::Key_Return});
    // A Return that repeats because the key is held down must not confirm; otherwise the press
    // that ends a period could also close the picker.
    QTest::simulateEvent(QApplication::focusWidget(), true, Qt::Key_Return, {}, {}, true);
    EXPECT_FALSE(range.first.isValid());
    // A fresh Return on the day that ended the period confirms it, here 26 to 27 November.
    press({Qt::Key_Return});
    EXPECT_EQ(range, std::pair(QDate(2026, 11, 26), QDate(2026, 11, 27)));
}

TEST_F(PickersTest, aTimeIsTyped) {
    struct Case {
        bool twelveHours;
        QTime start;
        const char *typed;
        QTime time;
    };

    // "930" works without a leading zero, as no hour starts with 9 and a second digit. With twelve
    // hours the half of the day comes from the start: "1215" after 14:30 is 12:15, "1207" after
    // 0:30 is 0:07. A lone "1" leaves the minutes at 00, and no digits leave the time alone.
    const Case cases[] = {{false, {11, 42}, "0905", {9, 5}}, {false, {11, 42}, "930", {9, 30}},
                          {false, {0, 0}, "2359", {23, 59}}, {true, {14, 30}, "1215", {12, 15}},
                          {true, {0, 30}, "1207", {0, 7}},   {true, {9, 0}, "1", {1, 0}},
                          {false, {11, 42}, "", {11, 42}}};
    for (const Case &one : cases) {
        // The field lives for one round and takes itself off the page when it is destroyed, before
        // the next one is shown.
        TimeField time("Order time", one.start);
        time.setTwelveHours(one.twelveHours);
        show(&time);
        press({Qt::Key_Space});
        type(one.typed);
        press({Qt::Key_Return});
        EXPECT_EQ(time.value(), one.time) << one.typed;
    }
}

TEST_F(PickersTest, aUnitIsOneOfTheUsualOnesNoneOrOnesOwn) {
    UnitField unit("Unit", "KG");
    EXPECT_EQ(unit.unit(), "KG");
    QStringList edited;
    QObject::connect(&unit, &UnitField::edited, &page, [&](const QString &now) { edited << now; });
    show(&unit);
    press({Qt::Key_Tab});
    // The unit's own text is edited in the TextField inside, where the typing goes on after "KG".
    unit.findChild<TextField *>()->setFocus();
    type(" x");
    EXPECT_EQ(unit.unit(), "KG x");
    unit.setUnit("pcs");
    unit.findChild<Field *>()->setFocus();
    // Home goes to the first entry, which stands for no unit.
    press({Qt::Key_Space, Qt::Key_Home, Qt::Key_Return});
    EXPECT_EQ(unit.unit(), "");
    // Each typed character is reported, the blank included, but neither the Tab through the field
    // nor setUnit("pcs") is.
    EXPECT_EQ(edited, QStringList({"KG ", "KG x", ""}));
}

TEST_F(PickersTest, aLongTextIsSavedOrLeftAsItWas) {
    show(new QWidget);
    QStringList saved;
    // The round that isn't saved comes first, so a draft that lived on would show in the text
    // saved by the second.
    for (const bool save : {false, true}) {
        auto *dialog = new LongTextDialog(&page, "Notes", "Thank you");
        QObject::connect(dialog, &LongTextDialog::saved, &page, [&](const QString &text) { saved << text; });
        dialog->open();
        type("Many: ");
        // The text was typed at the start, before "Thank you". One Tab leads to the button that
        // leaves the text as it was, a second one to the button that saves.
        press({Qt::Key_Tab, save ? Qt::Key_Tab : Qt::Key_Return, Qt::Key_Return});
    }
    EXPECT_EQ(saved, QStringList("Many: Thank you"));
}
