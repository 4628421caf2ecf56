/*
 * Tests how controls, lists and dialogs behave when clicks and keys arrive at the window and Qt
 * decides who gets them. The fixture puts a scrolling column into a 600 by 400 window; add()
 * places a control there, and the input helpers let the window settle after each action. Many
 * tests concern a second click or Enter that follows too quickly and would hit something the first
 * one brought up. Pressing Shift in between makes the next Enter count as a new one. The rest
 * cover the order of Tab, scrolling into sight, and choosing from lists.
 */
#include "support/settle.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/lists/record_picker.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QLineEdit>
#include <QTest>

namespace {

/// A page that scrolls. Mouse and keys come through its window, as real ones do.
class WindowInputTest : public testing::Test {
protected:
    WindowInputTest() {
        (new QVBoxLayout(&window))->addWidget(scroll);
        window.resize(600, 400);
        window.show();
        window.activateWindow();
        settle();
    }

    // Puts the control at the given place, or last for -1, and settles, so that its position can
    // be used at once.
    template <class Control>
    Control *add(Control *control, int place = -1) {
        rows->insertWidget(place, control);
        finish();
        return control;
    }

    // One round can post work for the next, such as a layout that leads to scrolling, so a single
    // settle() may not be enough.
    static void finish() {
        for (int i = 0; i < 6; ++i)
            settle();
    }

    // In the coordinates of the window, since that is where the clicks are sent.
    QRect areaOf(const QWidget *widget) const { return {widget->mapTo(&window, QPoint()), widget->size()}; }

    void click(const QPoint &place) {
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, place);
        finish();
    }

    void doubleClick(const QPoint &place) {
        QTest::mouseDClick(window.windowHandle(), Qt::LeftButton, {}, place);
        finish();
    }

    /// QTest sets its clock on after each click, so that none belongs to the one before.
    void clickAtOnce(const QPoint &place) {
        // Taking the interval off again puts the next press within double-click time of the last
        // one.
        QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
        click(place);
    }

    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
        QTest::keyClick(window.windowHandle(), key, modifiers);
        finish();
    }

    // The visible region leaves out what is clipped or scrolled away, so its bounds equal the
    // whole rectangle only if the widget shows from edge to edge.
    static bool isInSight(const QWidget *widget) {
        return widget->visibleRegion().boundingRect() == widget->rect();
    }

    QWidget window;
    // Members are set up in this order: the layout needs the scroll area's inner widget, and the
    // constructor body then hands the area to the window, which owns it from there on.
    ScrollArea *scroll = new ScrollArea(new QWidget);
    QVBoxLayout *rows = new QVBoxLayout(scroll->widget());
};

TEST_F(WindowInputTest, ADoubleClickPressesAButtonOnceAndATickBoxTwice) {
    int pressed = 0;
    int ticked = 0;
    auto *button = add(new Button(Button::Kind::Filled, "Pay"));
    auto *box = add(new CheckBox("Paid"));
    QObject::connect(button, &Button::clicked, [&] { ++pressed; });
    QObject::connect(box, &CheckBox::clicked, [&] { ++ticked; });
    doubleClick(areaOf(button).center());
    doubleClick(areaOf(box).center());
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(ticked, 2);
    click(areaOf(button).center());
    EXPECT_EQ(pressed, 2);
    doubleClick(areaOf(button).center());
    // Two more quick clicks, the last a few pixels aside, still belong to the double click before
    // them, so the count goes from 2 to 3 and no further.
    clickAtOnce(areaOf(button).center());
    clickAtOnce(areaOf(button).center() + QPoint(9, 3));
    EXPECT_EQ(pressed, 3);
}

TEST_F(WindowInputTest, ADoubleClickOnABinRemovesOneRow) {
    auto *table = new Table<int>(TableView::Header::None);
    table->setColumns({{.share = 1, .cell = [](int row) { return TableCell(QString::number(row)); }}});
    table->setActions({.width = 40, .buttons = [table](int) {
                           return QList<RowAction>{{"Remove", "delete",
                                                    [table] { table->setRows(table->rows().mid(1)); },
                                                    Tone::Red}};
                       }});
    table->setRows({1, 2, 3});
    add(table);
    rows->addStretch();
    finish();
    // 20 pixels from the right edge is the middle of the 40 pixel wide button column, and 20 down
    // is in the first row. Removing row 1 moves row 2 under the mouse, where a second removal
    // would leave only 3.
    doubleClick(areaOf(table).topRight() + QPoint(-20, 20));
    clickAtOnce(areaOf(table).topRight() + QPoint(-28, 22));
    EXPECT_EQ(table->rows(), QList<int>({2, 3}));
    // The button that was clicked mustn't answer to Enter either, now that it would stand for
    // another row.
    press(Qt::Key_Return);
    EXPECT_EQ(table->rows(), QList<int>({2, 3}));
}

TEST_F(WindowInputTest, TheSecondClickDoesntReachTheDialogThatTheFirstOpened) {
    auto *button = add(new Button(Button::Kind::Filled, "Add"));
    QPointer<TextField> quantity;
    QObject::connect(button, &Button::clicked, [&] {
        auto *dialog = new DialogFrame(button, "Line");
        // Makes the test strict: if the second click reached the space beside the dialog, it would
        // close it.
        dialog->setClosesOnPressBeside(true);
        dialog->content()->addWidget(quantity = new TextField("Quantity"));
        dialog->open();
    });
    doubleClick(areaOf(button).center());
    ASSERT_TRUE(quantity && quantity->hasFocus());
    // Just left of the field is still within the dialog, so this press neither closes it nor takes
    // the focus away.
    click(areaOf(quantity).topLeft() - QPoint(12, 0));
    EXPECT_TRUE(quantity && quantity->hasFocus());
    // A control below the dialog asks for the focus, which has to end up in the dialog again.
    button->setFocus();
    finish();
    EXPECT_TRUE(quantity && quantity->hasFocus());
}

TEST_F(WindowInputTest, AHeldEnterSubmitsOnce) {
    int submitted = 0;
    auto *field = add(new TextField("Amount"));
    QObject::connect(field, &TextField::submitted, [&] { ++submitted; });
    field->setFocus();
    // One real press and two automatic repeats, with no release in between, as from a key that is
    // held down.
    for (const bool repeats : {false, true, true})
        QTest::simulateEvent(window.windowHandle(), true, Qt::Key_Return, {}, "\r", repeats);
    EXPECT_EQ(submitted, 1);
}

TEST_F(WindowInputTest, EnterTwiceDoesntAnswerTheQuestionThatItAsks) {
    bool paid = false;
    auto *button = add(new Button(Button::Kind::Filled, "Mark Paid"));
    QObject::connect(button, &Button::clicked, [&] {
        AppError::confirm(button, {.title = "Paid?", .tone = Tone::Green}, [&] { paid = true; });
    });
    button->setFocus();
    // Sent without press(), so that the second Enter follows before the window has settled.
    QTest::keyClick(window.windowHandle(), Qt::Key_Return);
    press(Qt::Key_Return);
    EXPECT_FALSE(paid);
    // Another key in between ends the run of Enters, and the next one may answer the question.
    press(Qt::Key_Shift);
    press(Qt::Key_Return);
    EXPECT_TRUE(paid);
}

TEST_F(WindowInputTest, EnterTwiceDoesntPressTheButtonThatInheritsTheKeyboard) {
    bool printed = false;
    auto *save = add(new Button(Button::Kind::Filled, "Save"));
    auto *print = add(new Button(Button::Kind::Outlined, "Print"));
    // Save hides itself when pressed, so the focus passes to Print while Enter may still be
    // coming.
    QObject::connect(save, &Button::clicked, save, &QWidget::hide);
    QObject::connect(print, &Button::clicked, [&] { printed = true; });
    save->setFocus();
    press(Qt::Key_Return);
    ASSERT_TRUE(print->hasFocus());
    press(Qt::Key_Return);
    EXPECT_FALSE(printed);
    press(Qt::Key_Shift);
    press(Qt::Key_Return);
    EXPECT_TRUE(printed);
}

TEST_F(WindowInputTest, EnterTwiceReachesThePageOnlyUnderADialogForQuickEnters) {
    int submitted = 0;
    auto *field = add(new TextField("Search"));
    QObject::connect(field, &TextField::submitted, [&] { ++submitted; });
    // Both rounds are alike except for RepeatedClicks::allow(), so a difference in the counts
    // comes from that call.
    for (const bool quick : {false, true}) {
        submitted = 0;
        field->setFocus();
        auto *dialog = new DialogFrame(field, "Payment");
        dialog->content()->addWidget(new TextField("Amount"));
        dialog->addButton(Button::Kind::Filled, "Save", dialog->closing([] {}));
        if (quick)
            RepeatedClicks::allow(dialog);
        dialog->open();
        press(Qt::Key_Shift);
        press(Qt::Key_Return);
        ASSERT_FALSE(Overlay::top(&window));
        // The dialog has gone and the field has the focus again. This quick Enter is swallowed in
        // the first round and submits the field in the second.
        press(Qt::Key_Return);
        EXPECT_EQ(submitted, quick ? 1 : 0);
        press(Qt::Key_Shift);
        press(Qt::Key_Return);
        // The Enter after Shift counts in either case: 0 + 1 or 1 + 1.
        EXPECT_EQ(submitted, quick ? 2 : 1);
    }
}

TEST_F(WindowInputTest, TabFollowsThePageAndPassesButtonsInFields) {
    auto *last = add(new Segments("Status", {{"Unpaid"}, {"Paid"}}));
    last->setCurrentIndex(1);
    // The controls are created as last, first, between but laid out as first, between, last. Tab
    // has to follow the layout, and from the last one it starts again at the top.
    auto *first = add(new PasswordField("Password"), 0);
    auto *between = add(new TextField("Added later"), 1);
    first->setFocus();
    for (QWidget *next : std::initializer_list<QWidget *>{between, last, first}) {
        press(Qt::Key_Tab);
        EXPECT_TRUE(next->hasFocus());
    }
    // Tab passes over the button inside the password field, so F4 is the way to show the password
    // by keyboard.
    press(Qt::Key_F4);
    EXPECT_EQ(first->findChild<QLineEdit *>()->echoMode(), QLineEdit::Normal);
    press(Qt::Key_Backtab, Qt::ShiftModifier);
    EXPECT_TRUE(last->hasFocus());
}

TEST_F(WindowInputTest, TheFocusOutlivesItsControl) {
    auto *stays = add(new TextField("Name"));
    auto *goes = add(new TextField("Charge"));
    goes->setFocus();
    // Deleted outright, not hidden, while it has the focus, which must then pass to a control that
    // remains.
    delete goes;
    finish();
    EXPECT_TRUE(stays->hasFocus());
}

TEST_F(WindowInputTest, WhatAChoiceOpensAndWhatIsWrongComeIntoSight) {
    auto *name = add(new TextField("Name"));
    // Together with the space further down, this keeps the name and the amount from fitting into
    // the 400 pixel high window at once.
    rows->addSpacing(280);
    auto *partial = add(new CheckBox("Partial"));
    auto *amount = add(new TextField("Amount"));
    rows->addSpacing(400);
    amount->hide();
    QObject::connect(partial, &CheckBox::toggled, amount, &QWidget::setVisible);
    finish();
    click(areaOf(partial).center());
    EXPECT_TRUE(isInSight(amount));
    EXPECT_FALSE(isInSight(name));
    // The focus moves below the last gap, so both fields are out of sight before their errors are
    // set.
    add(new Button(Button::Kind::Filled, "Save"))->setFocus();
    name->setError("Please enter a name");
    amount->setError("Please enter an amount");
    finish();
    // With two errors at once, the upper field is the one that is shown and focused.
    EXPECT_TRUE(isInSight(name));
    EXPECT_TRUE(name->hasFocus());
}

TEST_F(WindowInputTest, AClosedDialogBringsOnlyControlsIntoSight) {
    rows->addSpacing(200);
    auto *choose = add(new Button(Button::Kind::Filled, "Choose"));
    rows->addSpacing(240);
    auto *figure = add(new Label("Discount"));
    auto *credit = add(new CheckBox("Use credit"));
    rows->addSpacing(400);
    choose->setFocus();
    // The same steps with a label and with a check box. Both appear through the answer, but only
    // the check box is scrolled to; the button that asked stays in sight both times.
    for (QWidget *opened : std::initializer_list<QWidget *>{figure, credit}) {
        opened->hide();
        AppError::confirm(choose, {.title = "Asha?", .tone = Tone::Green}, [=] { opened->show(); });
        // Else the second Enter counts as one pressed too quickly.
        press(Qt::Key_Shift);
        press(Qt::Key_Return);
        EXPECT_TRUE(opened->isVisible());
        EXPECT_EQ(isInSight(opened), opened == credit);
        EXPECT_TRUE(isInSight(choose));
    }
}

TEST_F(WindowInputTest, SuggestionsLeaveTheirFieldsButtonFreeAndStopAtTheirEnds) {
    int cleared = 0;
    auto *field = add(new ChoiceField("Unit", {{"box", 1}, {"bag", 2}}));
    rows->addStretch();
    Button *clear = field->addButton("close", "Clear", [&] { ++cleared; });
    field->setFocus();
    press(Qt::Key_B);
    // The list is open by now, and the click still has to reach the button in the field.
    click(areaOf(clear).center());
    EXPECT_EQ(cleared, 1);
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Return})
        press(key);
    // 2 is "bag", the last entry; the highlight mustn't run on from it to the top of the list.
    EXPECT_EQ(field->value(), 2);
}

TEST_F(WindowInputTest, WhatWasTypedIsTheChoiceThatItMeansHoweverItsFieldIsLeft) {
    auto *field = add(new ChoiceField("Currency", {{"Indian Rupee", "INR", {}, "Rs.", "INR"},
                                                   {"Australian Dollar", "AUD", {}, "A$", "AUD"},
                                                   {"US Dollar", "USD", {}, "$", "USD"},
                                                   {"South Sudanese Pound", "SSP", {}, {}, "SSP"},
                                                   {"Sudanese Pound", "SDG", {}, {}, "SDG"}}));
    // The open list lies over what stands below.
    auto *beside = add(new TextField("Name"), 0);
    rows->addStretch();
    finish();
    const auto leaveByClick = [&] { click(areaOf(beside).center()); };
    // Each case starts with AUD chosen. If AUD is also expected at the end, what was typed wasn't
    // taken.
    struct Case {
        const char *typed;
        QList<Qt::Key> keys; ///< none for a click beside
        const char *chosen;
        const char *refusal = "";
    };
    // "rup" occurs in one name only and means INR. "sudanese pound" also occurs in "South Sudanese
    // Pound", but the entry that it matches entirely wins, SDG. "dollar" fits two entries: Down
    // moves on from the Australian to the US one, while leaving without a choice keeps AUD and
    // names both. An empty text keeps the old choice unless Down picks another.
    const Case cases[] = {{"usd", {Qt::Key_Tab}, "USD"},
                          {"usd", {}, "USD"},
                          {"usd", {Qt::Key_Return}, "USD"},
                          {"usd", {Qt::Key_Escape}, "USD"},
                          {"$", {}, "USD"},
                          {"rup", {}, "INR"},
                          {"sudanese pound", {Qt::Key_Return}, "SDG"},
                          {"sudanese pound", {}, "SDG"},
                          {"dollar", {Qt::Key_Down, Qt::Key_Tab}, "USD"},
                          {"dollar", {}, "AUD", "\"dollar\": Australian Dollar, US Dollar"},
                          {"dolar", {Qt::Key_Tab}, "AUD", "No results for \"dolar\""},
                          {"", {Qt::Key_Tab}, "AUD"},
                          {"", {Qt::Key_Down, Qt::Key_Tab}, "USD"}};
    for (const Case &one : cases) {
        field->setValue("AUD");
        field->setFocus();
        field->selectAll();
        press(Qt::Key_Backspace);
        for (const char *letter = one.typed; *letter; ++letter)
            QTest::keyClick(window.windowHandle(), *letter);
        for (const Qt::Key key : one.keys)
            press(key);
        // Also done after the keys, so a choice made by Tab, Enter or Escape has to survive the
        // field being left.
        leaveByClick();
        EXPECT_EQ(field->value(), one.chosen) << one.typed << one.keys.size();
        EXPECT_TRUE(field->text().contains(one.chosen));
        // The refusal is read from the widget that takes the keyboard, where a screen reader would
        // look for it.
        EXPECT_EQ(field->focusProxy()->accessibleDescription(), one.refusal) << one.typed;
    }
}

TEST_F(WindowInputTest, EnterInAPickerTakesTheHighlightedRecordWhateverWasSearchedBefore) {
    // The picker's search gets a Database, so a file has to be open first.
    changeFile(
        &window, [](DatabaseHelper &helper) { helper.switchToFile("picker.db"); }, [] {}, {});
    finish();
    QVariant chosen;
    auto *picker =
        new RecordPicker(scroll, {}, {.text = "ravi", .listed = ""}, {}, [](Database &, const QString &text) {
            return text.isEmpty() ? QList<ListEntry>{{"Asha", 1}, {"Meena", 2}, {"Ravi", 3}}
                                  : QList<ListEntry>{{"Ravi", 3}};
        });
    QObject::connect(picker, &RecordPicker::chosen, [&](const QVariant &value) { chosen = value; });
    picker->open();
    finish();
    press(Qt::Key_Down);
    press(Qt::Key_Return);
    // Down goes from Asha to Meena, which is 2. That needs the full list: a search for "ravi"
    // would offer nothing but Ravi, 3.
    EXPECT_EQ(chosen, 2);
}

TEST_F(WindowInputTest, EnterOnAQuestionDestroysNothing) {
    bool deleted = false;
    // This question keeps the default tone, and Enter closes it without running the callback. The
    // green questions above are confirmed by Enter.
    AppError::confirm(scroll, {"Delete", "Are you sure?"}, [&] { deleted = true; });
    press(Qt::Key_Return);
    EXPECT_FALSE(deleted);
    EXPECT_FALSE(Overlay::top(&window));
}

TEST_F(WindowInputTest, AMessageStandsAboveTheFootAndGoesWithWhatItWouldRetry) {
    auto *save = new Button(Button::Kind::Filled, "Save");
    // Added to the window's own layout, not to the scrolling rows, so it stays at the foot below
    // the scroll area.
    window.layout()->addWidget(save);
    AppError::show(save, "The disk is full", {.onRetry = [] {}});
    finish();
    const MessageBars &bars = MessageBars::of(&window);
    EXPECT_TRUE(bars.isVisible());
    EXPECT_FALSE(bars.geometry().intersects(areaOf(save)));
    // The message was asked for by this button, and its retry makes no sense once the button has
    // gone.
    delete save;
    finish();
    EXPECT_FALSE(bars.isVisible());
}

TEST_F(WindowInputTest, ATableThatIsTooWideScrollsToItsButtons) {
    bool viewed = false;
    auto *table = new Table<int>(TableView::Header::None);
    const TableColumn<int> amount{.share = 1,
                                  .cell = [](int) { return Marks::amount("Rs. 12,34,56,789.00"); }};
    table->setColumns(QList<TableColumn<int>>(6, amount));
    table->setActions({.width = 40, .buttons = [&](int) {
                           return QList<RowAction>{{"View", "visibility", [&] { viewed = true; }}};
                       }});
    table->setRows({1});
    add(table);
    // The table keeps its place while its columns scroll inside it, so the same point first meets
    // an amount and later the button.
    const QPoint end = areaOf(table).topRight() + QPoint(-20, 20);
    click(end);
    EXPECT_FALSE(viewed);
    // Twenty steps to the right are enough to bring the last column in.
    for (int i = 0; i < 20; ++i)
        press(Qt::Key_Right);
    click(end);
    EXPECT_TRUE(viewed);
}

} // namespace
