#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/fields/text_area.h"

#include <QApplication>
#include <QClipboard>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTest>

namespace {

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
    field.setText("+91 98000 00417");
    EXPECT_EQ(field.text(), "+91 98000 00417");

    field.selectAll();
    QTest::keyClicks(field.focusProxy(), "12a");
    EXPECT_EQ(field.text(), "12");
    paste(&field, "34-56-78");
    EXPECT_EQ(field.text(), "12345");
    QTest::keyClicks(field.focusProxy(), "9");
    EXPECT_EQ(field.text(), "12345");

    auto *line = qobject_cast<QLineEdit *>(field.focusProxy());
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
    QTest::keyClick(field.focusProxy(), Qt::Key_Backspace);
    EXPECT_EQ(field.text(), "Lakshmi Nai");
    field.selectAll();
    QTest::keyClick(field.focusProxy(), Qt::Key_Delete);
    QTest::keyClick(field.focusProxy(), Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(field.text(), "Lakshmi Nai");
}

TEST(TextFieldTest, pastedLinesBecomeOne) {
    TextField field("Name");
    paste(&field, "Red\r\nApple\n500g");
    EXPECT_EQ(field.text(), "Red Apple 500g");
}

TEST(TextAreaTest, limitAndAllowedCharactersActOnTypingAndPastingAlone) {
    TextArea field("Notes");
    field.setLimit(6);
    field.setText("Thank you");
    EXPECT_EQ(field.text(), "Thank you");
    field.clear();
    QTest::keyClicks(field.focusProxy(), "abc");
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    paste(&field, "d\r\nef");
    EXPECT_EQ(field.text(), "abc\nd\n");
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    QTest::keyClicks(field.focusProxy(), "x");
    EXPECT_EQ(field.text(), "abc\nd\n");
}

TEST(NumberFieldTest, refusesWhatWouldBreakTheNumber) {
    struct Case {
        NumberField::Form form;
        const char16_t *typed;
        const char *text;
    };

    const Case cases[] = {
        {{}, u"12.345", "12.34"},
        {{}, u"1.2.3", "1.23"},
        {{}, u".5", ".5"},
        {{}, u"-3", "3"},
        {{.negative = true}, u"-3-", "-3"},
        {{.decimals = 0}, u"1.5", "15"},
        {{.decimals = 3}, u"0.1255", "0.125"},
        {{}, u"१२", "12"},
        {{}, u"1e5", "15"},
    };
    for (const Case &one : cases) {
        NumberField field("Price", one.form);
        for (const QChar c : QString::fromUtf16(one.typed))
            QTest::sendKeyEvent(QTest::Click, field.focusProxy(), Qt::Key_unknown, QString(c), {});
        EXPECT_EQ(field.text(), one.text);
    }
}

TEST(NumberFieldTest, findsTheNumberInWhatIsPasted) {
    const std::pair<const char *, const char *> cases[] = {
        {"Rs.500", "500"}, {"₹ 1,250.50 ", "1250.50"}, {"12.999", "12.99"},
        {".75", ".75"},    {"1.250.000", "1.25"},      {"free", ""},
    };
    for (const auto &[pasted, text] : cases) {
        NumberField field("Price");
        paste(&field, pasted);
        EXPECT_EQ(field.text(), text) << pasted;
    }
}

TEST(NumberFieldTest, itsValueIsANumberOrNothing) {
    NumberField field("Price");
    EXPECT_EQ(field.value(), std::nullopt);
    field.setValue(1850);
    EXPECT_EQ(field.text(), "1850");
    field.setValue(0.5);
    EXPECT_EQ(field.value(), 0.5);
    field.setText(".");
    EXPECT_EQ(field.value(), std::nullopt);
}

TEST(SearchFieldTest, searchesOnceAfterThePauseAndAtOnceWhenCleared) {
    SearchField::setPauses(true);
    SearchField field("Search", 30);
    QStringList searched;
    QObject::connect(&field, &SearchField::searched, &field, [&](const QString &text) { searched << text; });
    QTest::keyClicks(field.focusProxy(), "meena");
    EXPECT_TRUE(searched.isEmpty());
    EXPECT_TRUE(QTest::qWaitFor([&] { return !searched.isEmpty(); }));
    QTest::keyClick(field.focusProxy(), Qt::Key_Return);
    QTest::keyClick(field.focusProxy(), Qt::Key_Escape);
    EXPECT_EQ(searched, QStringList({"meena", ""}));
}
