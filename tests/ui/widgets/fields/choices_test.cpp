/*
 * Works drop-downs, a menu button and segments with keys, wheel and mouse, then compares what they
 * hold with what they reported. The fixture puts a control on an active page and gives it the
 * focus. Its key presses go to the widget that has the focus at that moment, so a list that has
 * opened gets the keys that follow. Values are read from the control, while reports are gathered
 * in lists through signals or callbacks, which also shows what was reported twice or not at all.
 */
#include "support/rows.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

#include <QApplication>
#include <QBoxLayout>
#include <QLineEdit>
#include <QTest>
#include <QWheelEvent>

namespace {

/// A page with one control that has the focus.
class ChoicesTest : public testing::Test {
protected:
    // The page has to be active and its events handled before the focus is set, because press()
    // relies on QApplication::focusWidget(), which is null while no window is active.
    void show(QWidget *control) {
        auto *layout = new QVBoxLayout(&page);
        layout->addWidget(control);
        page.resize(800, 600);
        page.show();
        page.activateWindow();
        QCoreApplication::processEvents();
        control->setFocus();
    }

    // The focus is looked up anew for each key, since a key may open or close a list and so move
    // it.
    static void press(std::initializer_list<Qt::Key> keys) {
        for (const Qt::Key key : keys)
            QTest::keyClick(QApplication::focusWidget(), key);
    }

    QWidget page;
};

} // namespace

TEST_F(ChoicesTest, onlyAChoiceFromTheOpenListChangesADropDown) {
    // Being a local, the drop-down is destroyed before the page that becomes its parent, so the
    // page doesn't delete it again.
    DropDown companies("Company", {{"Patel Home Store", 1}, {"Joshi Tailors", 2}, {"Shaikh & Sons", 3}});
    companies.setValue(1);
    QList<int> chosen;
    QObject::connect(&companies, &DropDown::chosen, &page, [&](const QVariant &id) { chosen << id.toInt(); });
    show(&companies);

    // One notch of the wheel downwards, sent straight to the closed drop-down, which must not step
    // to the next company.
    QWheelEvent wheel({5, 5}, companies.mapToGlobal(QPoint(5, 5)), {}, {0, -120}, {}, {}, Qt::NoScrollPhase,
                      false);
    QCoreApplication::sendEvent(&companies, &wheel);
    // The first Down opens the list on the current entry, the second moves to entry 2, and Escape
    // drops that move, so the value stays 1.
    press({Qt::Key_Down, Qt::Key_Down, Qt::Key_Escape});
    EXPECT_EQ(companies.value(), 1);

    press({Qt::Key_Down, Qt::Key_Down, Qt::Key_Return});
    EXPECT_EQ(companies.value(), 2);
    // From 2 the letter leads to "Shaikh & Sons", and Return takes it. The two choices made with
    // Return are reported, the move left with Escape isn't.
    QTest::keyClick(QApplication::focusWidget(), 's');
    press({Qt::Key_Return});
    EXPECT_EQ(chosen, QList<int>({2, 3}));
    EXPECT_EQ(QApplication::focusWidget(), &companies);
}

TEST_F(ChoicesTest, aLetterAndTabChooseFromADropDown) {
    auto *method = new DropDown("Method", {{"Cash", 1}, {"Check", 2}, {"UPI", 3}});
    auto *note = new QLineEdit;
    show(method);
    // The note comes after the drop-down, so that Tab has somewhere to go and the test can tell
    // that the focus really left.
    page.layout()->addWidget(note);
    note->show();
    // Clearing the choice first keeps the result of one round from passing for that of the next.
    // Tab both takes the entry the letters led to and moves on to the note.
    const auto chosenBy = [&](const char *letters) {
        method->setCurrentIndex(-1);
        method->setFocus();
        for (const char *letter = letters; *letter; ++letter)
            QTest::keyClick(QApplication::focusWidget(), *letter);
        press({Qt::Key_Tab});
        EXPECT_EQ(QApplication::focusWidget(), note) << letters;
        return method->text();
    };
    EXPECT_EQ(chosenBy("c"), "Cash");
    // Letters typed in a row are read together: "c" alone stops at Cash, "ch" goes on to Check.
    EXPECT_EQ(chosenBy("ch"), "Check");
    EXPECT_EQ(chosenBy("u"), "UPI");
    EXPECT_EQ(chosenBy("x"), "");

    method->setValue(1);
    method->setFocus();
    QTest::keyClick(method, 'c');
    press({Qt::Key_Tab});
    EXPECT_EQ(method->text(), "Cash") << "It was chosen already.";
    method->setCurrentIndex(-1);

    // A list that was only opened chooses nothing.
    method->setFocus();
    press({Qt::Key_Space, Qt::Key_Tab});
    EXPECT_EQ(method->text(), "");
    method->setFocus();
    // Shift on its own isn't a letter, so the list still counts as merely opened and Tab leaves
    // the choice empty.
    press({Qt::Key_Space, Qt::Key_Shift, Qt::Key_Tab});
    EXPECT_EQ(method->text(), "");

    method->setFocus();
    press({Qt::Key_Space, Qt::Key_Shift, Qt::Key_C, Qt::Key_Return});
    EXPECT_EQ(method->text(), "Cash");
    method->setFocus();
    // Starting from Cash, Down leads to Check; the X finds no entry and must not move the mark
    // before Return.
    press({Qt::Key_Space, Qt::Key_Down, Qt::Key_X, Qt::Key_Return});
    EXPECT_EQ(method->text(), "Check") << "A letter that no entry has changes nothing.";
}

TEST_F(ChoicesTest, whatIsTypedAfterAChoiceByMouseIsTheNumberOrNothing) {
    // An empty widget is enough here: show() is called to lay out and activate the page over which
    // the dialog opens.
    show(new QWidget);
    auto *dialog = new DialogFrame(&page, "Payment");
    auto *amount = new NumberField("Amount");
    amount->setText("510.00");
    auto *method = new DropDown("Method", {{"Cash", 1}, {"Online", 2}, {"UPI", 3}});
    // Ties the drop-down to the amount, so that what is typed right after a choice by mouse is
    // meant for that field.
    method->setNumber(amount);
    dialog->content()->addWidget(amount);
    dialog->content()->addWidget(method);
    QStringList stored;
    // The text is noted, not the value, so "510.00" keeps its zeros and a wrong text would show up
    // as it was typed.
    dialog->addButton(Button::Kind::Filled, "Record", [&] { stored << amount->text(); });
    dialog->open();
    const auto typeAfterChoice = [&](const char *text) {
        UserInput::click(method);
        chooseEntry(page, "UPI");
        UserInput::type(page, text);
        press({Qt::Key_Return});
    };
    typeAfterChoice("");
    typeAfterChoice("paid /- o 1");
    typeAfterChoice("300");
    typeAfterChoice("45");
    amount->setText("300");
    UserInput::click(amount->focusProxy());
    UserInput::type(page, "300");
    typeAfterChoice("45");
    // Of five rounds two record something. Neither the words with a 1 in them nor either 45
    // reaches the list, alone or joined to the number that stood there.
    EXPECT_EQ(stored, QStringList({"510.00", "300"}));
    EXPECT_EQ(method->value(), 3);
}

TEST_F(ChoicesTest, aMenuSkipsWhatIsDisabledAndRunsAfterItClosed) {
    QStringList ran;
    auto *button = new MenuButton(Button::Kind::Outlined, "More", "more_horiz", [&] {
        // The name is captured by value, because the returned function runs long after this call;
        // `ran` is a reference to the test's own list.
        const auto entry = [&](const char *name) { return [&ran, name] { ran << name; }; };
        return QList<ListEntry>{
            {.text = "Share", .enabled = false, .run = entry("share")},
            {.text = "Duplicate", .run = entry("duplicate")},
            {.text = "Return", .enabled = false, .run = entry("return")},
            {.text = "Void", .run = [&] { ran << (Overlay::top(&page) ? "still open" : "void"); }}};
    });
    show(button);
    // The first Return opens the menu with the mark on Duplicate, as Share is disabled, and the
    // second runs it. In the next round the second Down passes over Return and stops at Void. The
    // last round ends with Escape and runs nothing.
    press({Qt::Key_Return, Qt::Key_Return});
    press({Qt::Key_Down, Qt::Key_Down, Qt::Key_Return});
    press({Qt::Key_Return, Qt::Key_Up, Qt::Key_Escape});
    // "void" instead of "still open" proves that the overlay was gone before the entry ran, so an
    // entry may open a dialog of its own.
    EXPECT_EQ(ran, QStringList({"duplicate", "void"}));
}

TEST_F(ChoicesTest, arrowKeysMoveThroughSegments) {
    Segments status("Status", {{"Unpaid", "unpaid"}, {"Partial", "partial"}, {"Paid", "paid"}});
    status.setValue("partial");
    QStringList chosen;
    QObject::connect(&status, &Segments::chosen, &page, [&](const QVariant &v) { chosen << v.toString(); });
    show(&status);
    press({Qt::Key_Right});
    EXPECT_EQ(status.value(), "paid");
    EXPECT_EQ(chosen, QStringList({"paid"}));
    // A value that no segment has leaves none chosen, and value() is then an invalid QVariant.
    status.setValue("other");
    EXPECT_FALSE(status.value().isValid());
}
