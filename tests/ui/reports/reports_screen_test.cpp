#include "core/company/settings_service.h"
#include "support/company_page.h"
#include "support/platform_stand_in.h"
#include "support/report_shop.h"
#include "ui/reports/reports_screen.h"
#include "ui/session/save_file.h"
#include "ui/widgets/cards/key_figure.h"
#include "ui/widgets/fields/dates/date_range_picker.h"
#include "ui/widgets/lists/record_picker.h"
#include "ui/widgets/lists/table_view.h"

#include <QSemaphore>

using testing::HasSubstr;
using testing::Not;

namespace {

class ReportsScreenTest : public CompanyPage {
protected:
    ReportsScreenTest() {
        // Periods such as Last 30 days and the time in the file names count from this moment, so
        // the expected figures hold on whatever day the tests run.
        AppDate::setNow(QDateTime(reportDay, QTime(12, 0), Qt::UTC));
        inDatabase(fillReportShop);
    }

    void open(bool isAdmin = true, const QString &customerKey = {}) {
        auto *screen = new ReportsScreen(
            {.id = isAdmin ? "user-001" : "clerk", .userType = isAdmin ? "admin" : "user"}, customerKey);
        // The page now owns the screen and deletes it with itself, unless a test has deleted it
        // before.
        screen->setParent(&page);
        screen->resize(page.size());
        screen->show();
    }

    void hideCosts() {
        inDatabase([](Database &db) {
            SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                        ProductColumnsConfig{.purchasePriceAdminOnly = true});
        });
    }

    // Skips tables that are hidden. The result is null when none is visible, so callers need a tab
    // that shows one.
    TableView *table() {
        for (TableView *table : page.findChildren<TableView *>())
            if (table->isVisible())
                return table;
        return nullptr;
    }

    // Renaming a table makes the loads that read it fail, without losing its rows. There is one
    // spare name, so a table has to be brought back, under its own name, before another can go.
    void setTableGone(const QString &name, bool gone) {
        inDatabase([=](Database &db) {
            db.execute(
                QString(gone ? "ALTER TABLE %1 RENAME TO gone" : "ALTER TABLE gone RENAME TO %1").arg(name));
        });
    }

    /// What pressing the button writes.
    QByteArray exported(const QString &button) {
        const QString path = folder.filePath("report");
        // Removes the file of an earlier export, so that "nothing" really means this press wrote
        // no file.
        QFile::remove(path);
        platform.choices = {{FileChoice::Result::Chosen, path}};
        press(button);
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : "nothing";
    }

    PlatformStandIn platform;
    QTemporaryDir folder;
};

TEST_F(ReportsScreenTest, FiguresFollowTheNewestChoice) {
    open();
    EXPECT_THAT(shown(), HasSubstr("Total Billed, Rs. 342.00"));
    // Clicked without waiting in between, so loads for older choices may still be under way; only
    // the last period, together with all currencies, may be shown.
    for (const char *choice : {"Last FY", "All currencies", "This year"})
        findButton(page, choice)->click();
    EXPECT_THAT(shown(), HasSubstr("Total Billed, 1,382.00"));
    press("Quotations");
    EXPECT_THAT(shown(), HasSubstr("Conversion Rate, 500.0%"));
    press("Last 30 days");
    press("Revenue");
    // The currency choice holds across the tabs: the amount still has no currency sign.
    EXPECT_THAT(shown(), HasSubstr("Total Billed, 112.00"));
}

TEST_F(ReportsScreenTest, ACustomPeriodCountsOnlyOnceItIsChosen) {
    open();
    finish();
    press("Custom…");
    // Closing the picker without a choice has to leave the former period checked.
    Overlay::top(&page)->close();
    finish();
    EXPECT_TRUE(findButton(page, "Last 3 months")->isChecked());
    EXPECT_FALSE(findButton(page, "Custom…")->isChecked());
    press("Custom…");
    // Sends the chosen range directly instead of clicking days. It is longer than a year, so its
    // end is moved to 01/04/2026.
    Q_EMIT page.findChild<DateRangePicker *>()->picked({2025, 4, 1}, reportDay);
    EXPECT_THAT(shown(), HasSubstr("01/04/2025 –\n01/04/2026"));
    EXPECT_THAT(shown(), HasSubstr("Total Billed, Rs. 1,000.00"));
    EXPECT_EQ(messages(), QStringList("Maximum range is 1 year. End date clamped."));
}

TEST_F(ReportsScreenTest, WhoMayNotSeeCostsFindsNone) {
    hideCosts();
    open(false);
    EXPECT_FALSE(findButton(page, "Inventory")) << "not even before the settings are read";
    finish();
    EXPECT_FALSE(findButton(page, "Inventory"));
    const std::pair<const char *, const char *> lastRows[] = {
        {"Revenue", "Total, 2, Rs. 342.00, Rs. 185.00, Rs. 35.00"},
        {"Products", "3, freight, 1, Rs. 10.00, —"},
        {"Daily Report", "20/06/2026, 0, Rs. -50.00"}};
    for (const auto &[tab, lastRow] : lastRows) {
        press(tab);
        // Last 30 days is pressed only on tabs that offer period buttons of this kind.
        if (findButton(page, "Today"))
            press("Last 30 days");
        EXPECT_EQ(table()->rowText(table()->rowCount() - 1), lastRow);
        for (const char *word : {"Profit", "COGS", "purchase price", "Export", "Rank"})
            EXPECT_THAT(shown(), Not(HasSubstr(word))) << tab;
    }
}

TEST_F(ReportsScreenTest, ARightThatGoesTakesTheInventoryWithIt) {
    open(false);
    finish();
    press("Inventory");
    EXPECT_THAT(shown(), HasSubstr("Rs. 71,920.00"));
    // The right goes while the inventory is open. The refresh has to remove the tab and fall back
    // to the revenue figures.
    hideCosts();
    press("Refresh");
    EXPECT_THAT(shown(), HasSubstr("Total Billed"));
    EXPECT_THAT(shown(), Not(HasSubstr("Inventory")));
}

TEST_F(ReportsScreenTest, LoadsAndFilesGoByTheStoredRights) {
    hideCosts();
    // Changes only the stored type. The screen keeps the administrator it was opened with, so what
    // it shows and exports has to follow the database.
    const auto makeOwner = [this](const char *type) {
        inDatabase([type](Database &db) { db.run("UPDATE users SET user_type = ?", type); });
    };
    open();
    finish();
    makeOwner("user");
    EXPECT_EQ(exported("Export CSV"), "nothing");
    EXPECT_THAT(shown(), Not(HasSubstr("Profit")));
    makeOwner("admin");
    press("Refresh");
    EXPECT_THAT(shown(), HasSubstr("Profit"));
    makeOwner("user");
    press("This year");
    EXPECT_THAT(shown(), testing::AllOf(HasSubstr("Rs. 1,342.00"), Not(HasSubstr("Profit"))));
}

TEST_F(ReportsScreenTest, OnlyTheLastFileIsSpokenOfAndAFailureOutlivesThePage) {
    open();
    finish();
    for (const char *name : {"first.csv", "second.csv"}) {
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath(name)}};
        press("Export CSV");
    }
    EXPECT_EQ(messages(), QStringList("Saved: " + folder.filePath("second.csv")));

    platform.choices = {{FileChoice::Result::Chosen, folder.filePath("missing/report.csv")}};
    QSemaphore left;
    auto *screen = page.findChild<ReportsScreen *>();
    // The content waits for the semaphore, which holds the save back until the screen is deleted.
    // It must be made off the main thread, or acquire() would block the very thread that releases
    // it.
    saveFile(screen, {}, [&left] {
        left.acquire();
        return QByteArray();
    });
    // Goes on only once the job is under way, so that the screen is not deleted before the save
    // has begun.
    while (DatabaseJobs::idle())
        QCoreApplication::processEvents();
    delete screen;
    left.release();
    finish();
    EXPECT_THAT(messages().value(0).toStdString(), HasSubstr("report.csv"));
}

TEST_F(ReportsScreenTest, AFailedLoadShowsNoOldFigures) {
    open();
    finish();
    setTableGone("refunds", true);
    press("This year");
    EXPECT_THAT(shown(), Not(HasSubstr("Total Billed")));
    EXPECT_FALSE(findButton(page, "Export CSV"));
    setTableGone("refunds", false);
    press("Retry");
    // Retry repeats the load that failed, with This year still chosen.
    EXPECT_THAT(shown(), HasSubstr("Total Billed, Rs. 1,342.00"));
}

TEST_F(ReportsScreenTest, SavesOneFileForTwoPresses) {
    open();
    finish();
    // The second press comes before anything has been answered.
    findButton(page, "Export PDF")->click();
    // The file asked for here is a CSV, but the PDF pressed first is still being saved and takes
    // the path, so the second press adds nothing.
    EXPECT_TRUE(exported("Export CSV").startsWith("%PDF"));
    // The number is the fixed clock in milliseconds since 1970: 12:00 UTC on 30 June 2026. One
    // entry means that the path was asked for once.
    EXPECT_EQ(platform.asked, QStringList("chooseSavePath revenue_report_1782820800000.pdf"));
    // The three bytes are the UTF-8 byte order mark.
    EXPECT_TRUE(exported("Export CSV").startsWith("\xEF\xBB\xBF\"Month\""));

    messages();
    platform.choices = {{FileChoice::Result::Chosen, folder.filePath("missing/report.csv")}};
    press("Export CSV");
    EXPECT_TRUE(messages().value(0).startsWith("Export failed: "));
    EXPECT_TRUE(findButton(page, "Export CSV")->isEnabled());
}

TEST_F(ReportsScreenTest, ADayOpensItsInvoicesUntilTheRefresh) {
    open();
    finish();
    press("Invoice Status");
    // A filter that matches no invoice. Opening a day has to drop it, or that day's list would be
    // empty.
    press("Overdue (0)");
    press("Daily Report");
    press("Month & Year");
    table()->runFirstAction(1);
    EXPECT_THAT(shown(), HasSubstr("Filtered to 10/06/2026"));
    EXPECT_EQ(table()->rowText(0), "1, 10/06/2026, C, =Ravi, Rs. 212.00, Rs. 212.00, —, Paid");
    press("All currencies");
    // The day survives a change of currency but not a refresh, after which both invoices are
    // listed.
    EXPECT_EQ(table()->rowCount(), 1);
    press("Refresh");
    EXPECT_EQ(table()->rowCount(), 2);
    press("Unpaid (1)");
    EXPECT_THAT(exported("Export CSV").toStdString(),
                testing::EndsWith("\"40.00\",\"0.00\",\"40.00\",\"\",\"\""));
}

TEST_F(ReportsScreenTest, ACustomerWithoutInvoicesGetsNobodyElsesStatement) {
    open(true, "new customer");
    EXPECT_THAT(shown(), AllOf(HasSubstr("No statement activity"), Not(HasSubstr("Closing"))));
}

TEST_F(ReportsScreenTest, WhoWasBilledOnlyInAnotherCurrencyIsFoundThere) {
    // Leaves Ravi without any invoice in the currency the page starts with, so the statement has
    // to turn to dollars by itself.
    run("UPDATE invoices SET currency_code = 'USD', currency_symbol = '$' WHERE customer_name = '=Ravi'");
    open(true, "=Ravi");
    EXPECT_THAT(shown(), HasSubstr("Closing, $ 212.00"));
    press("Current selected currency (Indian Rupee)");
    EXPECT_THAT(shown(), Not(HasSubstr("Closing"))) << "the choice is still the user's";
}

TEST_F(ReportsScreenTest, AStatementIsNeverShownUnderAnotherName) {
    open(true, "asha");
    EXPECT_THAT(shown(), HasSubstr("Closing, ₹ 545.00"));
    press("All currencies");
    EXPECT_FALSE(exported("Export CSV").contains("USD")) << "one currency at a time";

    // Hides the fixture's pick() within this test. It opens the customer field with Return and
    // emits chosen for the entry with the given key, so the picker has to be open by then.
    const auto pick = [&](const QString &key) {
        for (QWidget *field : page.findChildren<QWidget *>())
            if (field->inherits("Field") && field->isVisible() &&
                field->accessibleName().startsWith("Customer"))
                QTest::keyClick(field, Qt::Key_Return);
        finish();
        ASSERT_TRUE(page.findChild<RecordPicker *>());
        auto *list = page.findChild<RecordPicker *>()->findChild<EntryList *>();
        for (int index = 0; index < list->entries().size(); ++index)
            if (list->entries()[index].value == key)
                Q_EMIT list->chosen(index);
        finish();
    };
    setTableGone("refunds", true);
    pick("=Ravi");
    // The load for Ravi failed, and the former customer's statement must not stay under the new
    // name, neither on the page nor in a file.
    EXPECT_THAT(shown(), Not(HasSubstr("Closing")));
    EXPECT_EQ(exported("Export CSV"), "nothing");
    setTableGone("refunds", false);
    press("Retry");
    EXPECT_THAT(shown(), HasSubstr("Refund (Cash)"));

    pick("Void");
    EXPECT_EQ(exported("Export PDF"), "nothing");
    // With no statement to write, the CSV holds just the byte order mark, and no PDF is made.
    EXPECT_EQ(exported("Export CSV"), "\xEF\xBB\xBF");
}

} // namespace
