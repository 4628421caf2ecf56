/*
 * Tests a stack of pages and the guard that asks before one is left. Pages are pushed as builders,
 * which the stack runs to get the widget, and each is a line edit that holds its own name. The
 * guard hands out an answer callback, which the tests keep and call later to play the user who
 * takes time to decide.
 */
#include "ui/widgets/pages/page_stack.h"

#include <QLabel>
#include <QLineEdit>
#include <QTest>

namespace {

class PageStackTest : public testing::Test {
protected:
    PageStackTest() {
        stack.push(page("first"));
        stack.show();
    }

    PageStack::Builder page(const QString &name) {
        return [this, name] {
            auto *made = new QLineEdit(name);
            built.append(name);
            return made;
        };
    }

    // The cast holds only for pages made by page(), not for the one that reports a failed build.
    QString shown() const { return static_cast<QLineEdit *>(stack.currentWidget())->text(); }

    QStringList built;
    PageStack stack;
};

TEST_F(PageStackTest, ShowsTheUppermostPage) {
    stack.push(page("second"));
    // "third" takes the place of "second", so one step back leads to "first", where a further step
    // does nothing.
    stack.replace(stack.currentWidget(), page("third"));
    EXPECT_EQ(shown(), "third");
    stack.back();
    EXPECT_EQ(shown(), "first");
    stack.back();
    EXPECT_EQ(shown(), "first");
    stack.push(page("fourth"));
    stack.replaceAll(page("fifth"));
    EXPECT_EQ(shown(), "fifth");
    EXPECT_FALSE(stack.canGoBack());
}

TEST_F(PageStackTest, AsksOnceBeforeAPageIsLeft) {
    stack.push(page("form"));
    QList<LeaveGuard::Answer> questions;
    stack.setLeaveQuestion(stack.currentWidget(),
                           [&](LeaveGuard::Answer answer) { questions.append(std::move(answer)); });
    stack.back();
    // A second way to go back while the question is open mustn't ask again.
    QTest::keyClick(&stack, Qt::Key_Left, Qt::AltModifier);
    ASSERT_EQ(questions.size(), 1);
    EXPECT_EQ(shown(), "form");
    // A refusal also ends the question, so the next attempt may ask anew.
    questions[0](false);
    EXPECT_EQ(shown(), "form");

    bool closed = false;
    stack.askToLeaveAll([&] { closed = true; });
    ASSERT_EQ(questions.size(), 2);
    EXPECT_FALSE(closed);
    questions[1](true);
    EXPECT_TRUE(closed);
}

TEST(LeaveGuardTest, EachAskerGetsOneAnswer) {
    QObject owner;
    LeaveGuard guard;
    LeaveGuard::Answer open;
    guard.set(&owner, [&](LeaveGuard::Answer answer) { open = std::move(answer); });
    QStringList answers;
    const auto ask = [&](const QString &who) {
        guard.ask([&answers, who](bool mayLeave) { answers.append(who + (mayLeave ? " goes" : " stays")); });
    };
    ask("first");
    // Refused at once, because the first question is still open. That is why "second stays" comes
    // first in the list.
    ask("second");
    open(true);
    // A question takes one answer; this second one is ignored.
    open(false);
    ask("dismissed");
    // Dropping the callback without calling it counts as a no.
    open = nullptr;
    EXPECT_EQ(answers, QStringList({"second stays", "first goes", "dismissed stays"}));
}

TEST_F(PageStackTest, ALowerPageShowsWhileItAsks) {
    LeaveGuard::Answer answer;
    stack.setLeaveQuestion(stack.currentWidget(),
                           [&](LeaveGuard::Answer given) { answer = std::move(given); });
    stack.push(page("terms"));
    // The question belongs to the lower page, so that one is brought up until the answer is given.
    stack.askToLeaveAll([] {});
    EXPECT_EQ(shown(), "first");
    answer(false);
    QCoreApplication::processEvents();
    EXPECT_EQ(shown(), "terms");
}

TEST_F(PageStackTest, AnAnswerAfterThePageHasGoneDoesNothing) {
    stack.push(page("form"));
    LeaveGuard::Answer answer;
    stack.setLeaveQuestion(stack.currentWidget(),
                           [&](LeaveGuard::Answer given) { answer = std::move(given); });
    stack.back();
    stack.replaceAll(page("sign-in"));
    // The form that asked has gone, so a late yes mustn't remove the page that took its place.
    answer(true);
    EXPECT_EQ(shown(), "sign-in");
}

TEST_F(PageStackTest, APageThatCannotBeBuiltSaysSo) {
    // The stack catches the exception and shows a page with a label instead, which can be left
    // like any other.
    stack.push([]() -> QWidget * { throw std::runtime_error("no such table"); });
    EXPECT_TRUE(stack.currentWidget()->findChild<QLabel *>());
    stack.back();
    EXPECT_EQ(shown(), "first");
}

} // namespace
