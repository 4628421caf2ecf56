#include "core/storage/jobs/ask.h"
#include "support/controls.h"
#include "support/settle.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/pages/loaded_view.h"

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
    static std::atomic_bool works = false;
    const auto job = [](Database &) {
        if (!works)
            throw std::runtime_error("The file is busy");
        return 1;
    };
    loader.load(job, [&](int) { view.setEmpty(std::nullopt); });
    settle();
    EXPECT_EQ(labelsIn(view), (QStringList{"Failed to load invoices", "The file is busy"}));

    works = true;
    view.findChild<Button *>()->click();
    settle();
    EXPECT_EQ(labelsIn(view), QStringList{"rows"});

    loader.load(job,
                [&](int) { view.setEmpty(NoticeText{.icon = "search_off", .title = "No invoices found"}); });
    settle();
    EXPECT_EQ(labelsIn(view), QStringList{"No invoices found"});
}
