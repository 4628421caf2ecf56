/*
 * Exercises the messages, questions and restart dialog that are laid over a page. Each test shows
 * an 800 by 600 widget and has something put above it. It then presses keys or buttons, or
 * measures labels, and checks which callbacks ran and what still stands.
 */
#include "support/controls.h"
#include "ui/session/restart_dialog.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/overlay.h"

#include <QLabel>
#include <QTest>
#include <QTimer>

namespace {

TEST(AppErrorTest, OnlyTheConfirmButtonMeansYes) {
    QWidget page;
    page.resize(800, 600);
    page.show();
    int confirmed = 0;
    const auto question = [&] { AppError::confirm(&page, {"Delete?", "Shah & Sons"}, [&] { ++confirmed; }); };

    question();
    QTest::keyClick(Overlay::top(&page), Qt::Key_Escape);
    EXPECT_EQ(confirmed, 0);
    EXPECT_FALSE(Overlay::top(&page));
    // No event loop runs here, so a deferred deletion has to be forced, or the search below could
    // find the Delete button of the closed dialog.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);

    question();
    findButton(page, "Delete")->click();
    EXPECT_EQ(confirmed, 1);
    EXPECT_FALSE(Overlay::top(&page));
}

TEST(AppErrorTest, AFourthMessageTakesThePlaceOfTheOldestThatWouldHaveGone) {
    QWidget page;
    page.resize(800, 600);
    page.show();
    int retried = 0;
    AppError::show(&page, "first", {.onRetry = [&] { ++retried; }});
    for (const char *text : {"second", "third", "fourth"})
        AppError::showPlain(&page, text);

    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QStringList shown;
    for (const QLabel *label : MessageBars::of(&page).findChildren<QLabel *>())
        if (!label->text().isEmpty())
            shown.append(label->text());
    // "first" is the oldest but carries a retry, so "second" had to go.
    EXPECT_EQ(shown, (QStringList{"first", "third", "fourth"}));

    findButton(page, "Retry")->click();
    EXPECT_EQ(retried, 1);
}

TEST(AppErrorTest, ALongFileNameStaysInsideTheDialog) {
    QWidget page;
    page.resize(800, 600);
    page.show();
    // These 104 characters hold no space, so wrapping between words couldn't keep the label
    // narrow.
    AppError::tell(&page, "Error", "invoice_backup_" + QString("Sunrise_").repeated(9) + "General.invoicedb");
    for (const QLabel *label : Overlay::top(&page)->findChildren<QLabel *>())
        EXPECT_LT(label->width(), 420);
}

TEST(AppErrorTest, OnlyItsButtonClosesTheRestartDialog) {
    QWidget page;
    page.resize(800, 600);
    page.show();
    showRestartRequiredDialog(&page, "Restored", "Start the program again.");
    QTest::keyClick(Overlay::top(&page), Qt::Key_Escape);
    QTest::mouseClick(Overlay::top(&page), Qt::LeftButton, {}, {5, 5});
    ASSERT_TRUE(Overlay::top(&page));
    // The click waits until exec() runs, because quitting has no effect on a loop that hasn't
    // started.
    QTimer::singleShot(0, &page, [&] { findButton(page, "Close App Now")->click(); });
    EXPECT_EQ(QCoreApplication::exec(), 0);
}

} // namespace
