/*
 * Tests a view that covers its content with a failure, a notice or a wait, depending on what its
 * loader reports. Both tests open a database file first, since the jobs are handed a Database.
 * Atomic flags let the test decide when a job fails or finishes while it runs on another thread.
 */
#include "core/storage/jobs/ask.h"
#include "support/controls.h"
#include "support/settle.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/text_field.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QTest>

#include <thread>

TEST(LoadedView, aFailureStandsInPlaceOfTheRowsUntilRetryBringsThem) {
    QObject asker;
    changeFile(
        &asker, [](DatabaseHelper &helper) { helper.switchToFile("test.db"); }, [] {},
        [](const Failure &failure) { FAIL() << failure.text.toStdString(); });
    settle();

    Loader loader;
    auto *rows = new QLabel("rows");
    LoadedView view(&loader, rows, "Failed to load invoices");
    view.show();
    // Static, so that the job can read it without capturing anything.
    static std::atomic_bool works = false;
    const auto job = [](Database &) {
        if (!works)
            throw std::runtime_error("The file is busy");
        return 1;
    };
    loader.load(job, [&](int) { view.setEmpty(std::nullopt); });
    settle();
    // The view's own heading stands above the text of the exception, and the rows are hidden.
    EXPECT_EQ(labelsIn(view), (QStringList{"Failed to load invoices", "The file is busy"}));

    works = true;
    // Retry runs the same job again, which now returns, and setEmpty(std::nullopt) leaves the rows
    // showing.
    view.findChild<Button *>()->click();
    settle();
    EXPECT_EQ(labelsIn(view), QStringList{"rows"});

    loader.load(job,
                [&](int) { view.setEmpty(NoticeText{.icon = "search_off", .title = "No invoices found"}); });
    settle();
    EXPECT_EQ(labelsIn(view), QStringList{"No invoices found"});
}

TEST(LoadedView, TheContentTakesNoInputBeforeTheFirstAnswer) {
    QWidget window;
    auto *content = new QWidget;
    auto *rows = new QVBoxLayout(content);
    auto *amount = new TextField("Amount");
    auto *allocate = new Button(Button::Kind::Filled, "Allocate");
    rows->addWidget(amount);
    rows->addWidget(allocate);
    int allocated = 0;
    QObject::connect(allocate, &Button::clicked, [&] { ++allocated; });
    Loader loader;
    (new QVBoxLayout(&window))->addWidget(new LoadedView(&loader, content, "Failed"));
    changeFile(
        &window, [](DatabaseHelper &helper) { helper.switchToFile("test.db"); }, [] {}, {});
    settle();

    static std::atomic_bool answers;
    answers = false;
    loader.load(
        [](Database &) {
            // Holds the first answer back until the test has tried to type and click.
            while (!answers)
                std::this_thread::yield();
            return 1;
        },
        [](int) {});
    window.show();
    window.activateWindow();
    amount->setFocus();
    const auto use = [&] {
        QTest::keyClick(window.windowHandle(), Qt::Key_5);
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {},
                          allocate->mapTo(&window, allocate->rect().center()));
    };
    use();
    EXPECT_EQ(amount->text(), "");
    EXPECT_EQ(allocated, 0);
    answers = true;
    settle();
    // The focus asked for during the wait has reached the field after all.
    EXPECT_TRUE(amount->hasFocus());
    use();
    EXPECT_EQ(amount->text(), "5");
    EXPECT_EQ(allocated, 1);
    // A later load doesn't block the content: the key typed before settle() turns "5" into "55".
    loader.retry();
    use();
    EXPECT_EQ(amount->text(), "55");
    settle();
}
