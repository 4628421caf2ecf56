/*
 * Checks how a dialog shares keyboard and focus with the page that asked for it. The fixture
 * focuses a field, creates the dialog from it and leaves it closed, so that a test can add content
 * before open() adds the buttons and shows it. Counters for the page's shortcut and the Delete
 * button tell which side a key reached.
 */
#include "ui/widgets/overlays/dialog_frame.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QShortcut>
#include <QTest>

namespace {

/// A page with a field and a shortcut, and a dialog that was asked from it.
class DialogFrameTest : public testing::Test {
protected:
    DialogFrameTest() : field(&page), shortcut(QKeySequence("Ctrl+S"), &page) {
        QObject::connect(&shortcut, &QShortcut::activated, &page, [this] { ++saved; });
        page.resize(800, 600);
        page.show();
        page.activateWindow();
        // The window has to become active first, or the field couldn't get the focus that the
        // dialog later gives back.
        QCoreApplication::processEvents();
        field.setFocus();
        dialog = new DialogFrame(&field, "Delete?");
    }

    void open() {
        dialog->addButton(Button::Kind::Outlined, "Cancel");
        dialog->addButton(Button::Kind::Filled, "Delete", [this] {
            ++deleted;
            dialog->close();
        });
        dialog->open();
    }

    QWidget page;
    QLineEdit field;
    QShortcut shortcut;
    // Turns null if closing deletes the dialog, so a test can still ask about it afterwards.
    QPointer<DialogFrame> dialog;
    int saved = 0;
    int deleted = 0;
};

} // namespace

TEST_F(DialogFrameTest, enterRunsTheFilledButtonAndTheFocusReturns) {
    open();
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
    EXPECT_EQ(deleted, 1);
    EXPECT_EQ(QApplication::focusWidget(), &field);
}

TEST_F(DialogFrameTest, escapeCancels) {
    open();
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Escape);
    EXPECT_EQ(deleted, 0);
    EXPECT_FALSE(dialog && dialog->isVisible());
}

TEST_F(DialogFrameTest, enterInATextOfSeveralLinesIsALineBreak) {
    auto *notes = new QPlainTextEdit;
    dialog->content()->addWidget(notes);
    open();
    // Content gets the focus ahead of the buttons; otherwise Return would run Delete.
    ASSERT_EQ(QApplication::focusWidget(), notes);
    QTest::keyClick(notes, Qt::Key_Return);
    EXPECT_EQ(deleted, 0);
    EXPECT_EQ(notes->toPlainText(), "\n");
}

TEST_F(DialogFrameTest, thePageBelowGetsNeitherKeysNorFocus) {
    open();
    // Five Tabs outnumber the two buttons from open(), so focus that runs off the end would show.
    for (int i = 0; i < 5; ++i) {
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
        EXPECT_TRUE(dialog->isAncestorOf(QApplication::focusWidget()));
    }
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(saved, 0);
    dialog->close();
    QTest::keyClick(&field, Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(saved, 1);
}

TEST_F(DialogFrameTest, theEndOfASessionClosesItWithoutAWord) {
    int told = 0;
    QObject::connect(dialog, &Overlay::closed, &page, [&told] { ++told; });
    open();
    Overlay::dismissAll(&page);
    EXPECT_FALSE(dialog->isVisible());
    // dismissAll() hides the dialog without sending closed, unlike an answer that someone waits
    // for.
    EXPECT_EQ(told, 0);
}

TEST_F(DialogFrameTest, aLongTextScrollsInASmallWindow) {
    // 3840 characters can't fit into 600 by 400, so the text must give way and not the buttons.
    auto *text = new QLabel(QString("Goods once sold can be exchanged within 7 days. ").repeated(80));
    text->setWordWrap(true);
    dialog->content()->addWidget(text);
    page.resize(600, 400);
    open();
    const auto buttons = dialog->findChildren<Button *>();
    for (const Button *button : buttons)
        EXPECT_TRUE(page.rect().contains(QRect(button->mapTo(&page, QPoint()), button->size())));
}
