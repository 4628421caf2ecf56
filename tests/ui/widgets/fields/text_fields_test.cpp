/*
 * Types, pastes and composes text in the fields and checks what stays in them, where the cursor
 * ends up and what undo brings back. Events are sent to a field's focus proxy, the editor inside
 * it, because that is what a user's keys reach. Text set by the program is kept as it is, while
 * typing and pasting go through the field's rules. Number fields take any key but have a value
 * only if the text is a proper number.
 */
#include "support/user_input.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/fields/text_area.h"

#include <QApplication>
#include <QBoxLayout>
#include <QClipboard>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTest>

namespace {

// Goes through the application's clipboard and Ctrl+V, as a user would, so the text takes the same
// path through the rules. What the clipboard held before is replaced.
void paste(QWidget *field, const QString &text) {
    QApplication::clipboard()->setText(text);
    QTest::keyClick(field->focusProxy(), Qt::Key_V, Qt::ControlModifier);
}

TypingRule digits(int limit) {
    return TypingRule::allowed([](QChar c) { return c.isDigit(); }, limit);
}

} // namespace

TEST(TextFieldTest, limitAndAllowedCharactersActOnTypingAndPastingAlone) {
    TextField field("Phone");
    field.setRule(digits(5));
    // Fifteen characters with a plus and blanks break both parts of the rule, yet stay, since the
    // program set them.
    field.setText("+91 98000 00417");
    EXPECT_EQ(field.text(), "+91 98000 00417");

    field.selectAll();
    QTest::keyClicks(field.focusProxy(), "12a");
    EXPECT_EQ(field.text(), "12");
    // The dashes go first, which leaves 345678, and then the limit leaves room for three: "12"
    // becomes "12345". Cutting before filtering would lose digits that fit.
    paste(&field, "34-56-78");
    EXPECT_EQ(field.text(), "12345");
    QTest::keyClicks(field.focusProxy(), "9");
    EXPECT_EQ(field.text(), "12345");

    auto *line = qobject_cast<QLineEdit *>(field.focusProxy());
    // Delete at 1 turns "12345" into "1345". One place is free, so a single 7 goes in at the
    // cursor, which ends up behind it; the digits after it aren't pushed out.
    line->setCursorPosition(1);
    QTest::keyClick(line, Qt::Key_Delete);
    paste(&field, "77");
    EXPECT_EQ(field.text(), "17345");
    EXPECT_EQ(line->cursorPosition(), 2);
}

TEST(TextFieldTest, aTextThatIsTooLongStaysWholeWhenItsEndIsDeletedAndComesBackWithUndo) {
    TextField field("Name");
    field.setLimit(5);
    field.setText("Lakshmi Nair");
    // Twelve characters exceed the limit of 5. Backspace takes one of them and must not cut the
    // rest down to the limit, nor may undo do so later.
    QTest::keyClick(field.focusProxy(), Qt::Key_Backspace);
    EXPECT_EQ(field.text(), "Lakshmi Nai");
    field.selectAll();
    QTest::keyClick(field.focusProxy(), Qt::Key_Delete);
    QTest::keyClick(field.focusProxy(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(field.text(), "Lakshmi Nai");
}

TEST(TextFieldTest, pastedLinesBecomeOne) {
    TextField field("Name");
    // A "\r\n" counts as one break and becomes one blank, not two.
    paste(&field, "Red\r\nApple\n500g");
    EXPECT_EQ(field.text(), "Red Apple 500g");
}

TEST(TextFieldTest, whatNobodySeesIsLeftOutOfWhatComesIn) {
    // The marks for text direction are to vanish, the no-break space and the tab to become plain
    // blanks. The joiner U+200D between the Devanagari letters can't be seen either, but it shapes
    // them and has to stay.
    const QString pasted = "\u202a+91\u00a098250\t12345\u202c \u0915\u094d\u200d\u0937";
    const QString plain = "+91 98250 12345 \u0915\u094d\u200d\u0937";
    TextField field("Phone", "\u200e98");
    EXPECT_EQ(field.text(), "\u200e98") << "stored before";
    paste(&field, pasted);
    EXPECT_EQ(field.text(), "\u200e98" + plain);
    field.selectAll();
    QInputMethodEvent composed;
    // Input methods deliver text by this event and not by keys, so it needs the same cleaning. The
    // one undo after it has to bring back all that the text replaced.
    composed.setCommitString(pasted);
    QApplication::sendEvent(field.focusProxy(), &composed);
    EXPECT_EQ(field.text(), plain);
    QTest::keyClick(field.focusProxy(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(field.text(), "\u200e98" + plain);

    field.setText("Hello");
    QTest::keyClick(field.focusProxy(), Qt::Key_Left);
    // The cursor stands before the "o". The paste inserts "X" without its mark, undo takes it out
    // in one step, and "Z" lands in the same place: "HellZo".
    paste(&field, "X\u200e");
    QTest::keyClick(field.focusProxy(), Qt::Key_Z, Qt::ControlModifier);
    QTest::keyClicks(field.focusProxy(), "Z");
    EXPECT_EQ(field.text(), "HellZo");
    field.selectAll();
    paste(&field, "Hell\u200e");
    EXPECT_EQ(field.text(), "Hell");
    QTest::keyClick(field.focusProxy(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(field.text(), "HellZo");
    // Undo also restored the selection that the paste had replaced, so "Y" takes the place of the
    // whole text.
    QTest::keyClicks(field.focusProxy(), "Y");
    EXPECT_EQ(field.text(), "Y");

    PasswordField password("Password");
    // A password has to match to the last character, so nothing is cleaned out of it, not even
    // what can't be seen.
    paste(&password, pasted);
    EXPECT_EQ(password.text(), pasted);
}

TEST(TextAreaTest, limitAndAllowedCharactersActOnTypingAndPastingAlone) {
    TextArea field("Notes");
    field.setLimit(6);
    field.setText("Thank you");
    EXPECT_EQ(field.text(), "Thank you");
    field.clear();
    QTest::keyClicks(field.focusProxy(), "abc");
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    // "abc" and the break make four characters, so two more fit: "d" and the next break, as "\r\n"
    // counts as one. "ef" is left out, and so is whatever follows.
    paste(&field, "d\r\nef");
    EXPECT_EQ(field.text(), "abc\nd\n");
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    QTest::keyClicks(field.focusProxy(), "x");
    EXPECT_EQ(field.text(), "abc\nd\n");
}

TEST(NumberFieldTest, takesEveryKeySinceOneLeftOutWouldMakeAnotherNumber) {
    // Dropping the comma from "37,50" would make 3750, and dropping the slash from "1/2" would
    // make 12. So the text stays as typed, has no value, and problem() says why.
    for (const char *typed : {"37,50", "1/2", "12.345", "2k", "99999999999999"}) {
        NumberField field("Price");
        QTest::keyClicks(field.focusProxy(), typed);
        EXPECT_EQ(field.text(), typed);
        EXPECT_EQ(field.value(), std::nullopt) << typed;
        EXPECT_NE(field.problem(), "") << typed;
    }
    NumberField field("Price");
    // A currency sign, blanks around the number and a comma between thousands are no obstacle,
    // unlike the comma in "37,50".
    paste(&field, "₹ 1,250.50 ");
    EXPECT_EQ(field.value(), 1250.5);
}

TEST(NumberFieldTest, whatWasFilledInStaysRightUntilItIsChanged) {
    NumberField field("Tax", {.decimals = 0, .most = 100});
    // 112.5 breaks both limits, with a decimal and by being above 100, but a filled in number
    // counts while its text is the same. Typing "1" changes it and ends that; Backspace restores
    // the text and with it the value.
    field.setValue(112.5);
    EXPECT_EQ(field.value(), 112.5);
    QTest::keyClicks(field.focusProxy(), "1");
    EXPECT_EQ(field.value(), std::nullopt);
    QTest::keyClick(field.focusProxy(), Qt::Key_Backspace);
    EXPECT_EQ(field.value(), 112.5);
}

TEST(NumberFieldTest, whatIsTypedAfterAClickReplacesTheNumber) {
    const struct {
        const char *what;
        int clicks;
        bool isLastDouble;
        const char *refusal;
        // The text expected after typing "3": alone if the click selected the number, in front of
        // 918.25 if it placed the cursor.
        const char *then;
    } cases[] = {{"first click", 1, false, "", "3"},
                 {"second click, which places the cursor", 2, false, "", "3918.25"},
                 {"double click", 1, true, "", "3"},
                 {"double click later", 3, true, "", "3"},
                 {"click into a refused number, which is corrected", 1, false, "Too much", "3918.25"}};
    for (const auto &[what, clicks, isLastDouble, refusal, then] : cases) {
        QWidget page;
        auto *field = new NumberField("Amount");
        field->setText("918.25");
        field->setError(refusal);
        auto *rows = new QVBoxLayout(&page);
        // A field above takes the first focus, so that the click is what brings it into the
        // amount.
        rows->addWidget(new QLineEdit);
        rows->addWidget(field);
        page.show();
        page.activateWindow();
        QCoreApplication::processEvents();
        QWidget *line = field->focusProxy();
        // The left edge, where a placed cursor stands before the 9.
        const QPoint start(0, 5);
        // A double click is the last of `clicks`: with 3 there are two single clicks and then the
        // double one. It goes to the window, so that the press is delivered the way a real one is.
        for (int click = 1; click <= clicks; ++click)
            if (isLastDouble && click == clicks)
                QTest::mouseDClick(page.windowHandle(), Qt::LeftButton, {}, line->mapTo(&page, start));
            else
                UserInput::click(line, start);
        UserInput::type(page, "3");
        EXPECT_EQ(field->text(), then) << what;
    }
}

TEST(NumberFieldTest, theFirstWrongOneGetsTheCursorAndHiddenOnesAreNotAsked) {
    QWidget page;
    auto *rows = new QVBoxLayout(&page);
    QList<NumberField *> fields;
    for (const char *text : {"5", "1/2", "1,5"}) {
        fields.append(new NumberField("Amount"));
        fields.last()->setText(text);
        rows->addWidget(fields.last());
    }
    // Fields that are hidden aren't asked, so the page has to be shown or none would be.
    page.show();
    EXPECT_FALSE(areNumbersRight(&page));
    // The cursor goes to "1/2", the first wrong one, but "1,5" gets its message as well, so that
    // all problems can be seen at once.
    EXPECT_EQ(page.focusWidget(), fields[1]->focusProxy());
    EXPECT_EQ(fields[0]->focusProxy()->accessibleDescription(), "");
    EXPECT_EQ(fields[2]->focusProxy()->accessibleDescription(), fields[2]->problem());
    fields[1]->hide();
    fields[2]->hide();
    EXPECT_TRUE(areNumbersRight(&page));
}

TEST(NumberFieldTest, itsValueIsANumberOrNothing) {
    NumberField field("Price");
    EXPECT_EQ(field.value(), std::nullopt);
    field.setValue(1850);
    EXPECT_EQ(field.text(), "1850");
    field.setValue(0.5);
    EXPECT_EQ(field.value(), 0.5);
    // A lone point is the start of a number and not zero.
    field.setText(".");
    EXPECT_EQ(field.value(), std::nullopt);
}

TEST(SearchFieldTest, searchesOnceAfterThePauseAndAtOnceWhenCleared) {
    // Set on the class and not on this field, so it holds for search fields made later too.
    SearchField::setPauses(true);
    SearchField field("Search", 30);
    QStringList searched;
    QObject::connect(&field, &SearchField::searched, &field, [&](const QString &text) { searched << text; });
    // Five keys in quick succession restart the pause of 30 and lead to one search.
    QTest::keyClicks(field.focusProxy(), "meena");
    EXPECT_TRUE(searched.isEmpty());
    EXPECT_TRUE(QTest::qWaitFor([&] { return !searched.isEmpty(); }));
    // "meena" was searched already, so Return doesn't repeat it; Escape clears the field and
    // searches for the empty text without a pause.
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    QTest::keyClick(field.focusProxy(), Qt::Key_Escape);
    EXPECT_EQ(searched, QStringList({"meena", ""}));
}
