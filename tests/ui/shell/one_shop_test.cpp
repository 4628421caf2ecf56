/*
 * Plays the trade of a small shop through the real pages, then compares the figures that the
 * dashboard, the lists, the statement and the reports give for it. The order is fixed: stock comes
 * first, then sales, returns and corrections, then a backup, one more sale that the restore must
 * undo, and a new start. After that the figures are read, and at the end a clerk signs in, who
 * must not see costs, profits or backups.
 */
#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "support/program_test.h"
#include "ui/editor/model/editor_model.h"
#include "ui/reports/reports_screen.h"
#include "ui/shell/main_pages.h"

using testing::HasSubstr;
using testing::Not;

// One small shop goes through the pages of the main window; then each of them must tell the same.

namespace {

class OneShopTest : public ProgramTest {
protected:
    OneShopTest() {
        inDatabase([](Database &db) {
            UserService::claimAccount(db, "owner", "owner's");
            UserService::insertUser(
                db, {.id = "clerk", .username = "clerk", .password = "x", .userType = "user"});
            for (const Setting<bool> &key :
                 {SettingKey::enablePurchaseBillsAndSuppliers, SettingKey::cashUpiExchangeEnabled,
                  SettingKey::returnsEnabled, SettingKey::onboardingCompleted})
                SettingsService::setSetting(db, key, true);
            // This keeps the purchase price from the clerk, which the end of the test relies on.
            SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                        ProductColumnsConfig{.purchasePriceAdminOnly = true});
        });
        // Qt gives window shortcuts only to the active window, and the sales are entered with
        // Ctrl+F and Ctrl+S.
        QApplication::setActiveWindow(&page);
        start();
    }

    void signIn(const QString &name) {
        // The account must exist, as the result is dereferenced without a check.
        const User user =
            inDatabase([name](Database &db) { return *UserService::getUserByUsername(db, name); });
        Session::instance().navigateAfterAuth(pages.currentWidget(), user);
        finish();
        if (findButton(page, "Later"))
            press("Later");
    }

    void go(MainPage::Number number) {
        mainWindow()->selectTab(number);
        finish();
    }

    // Leaves 10 + 7 = 17 teas. The later figures count each of them at 61, the price of the bill,
    // and not at an average with the 55 of the product form.
    void stockTea() {
        go(MainPage::Products);
        press("New Product");
        type("Name", "Tea");
        type("Sale Price", "100");
        type("Purchase Price", "55");
        type("Stock", "10");
        press("Save Product");

        go(MainPage::PurchaseBills);
        press("New Purchase Bill");
        press("Walk-in Supplier");
        type("Supplier *", "Mill");
        pick("Search products to add...", "Tea");
        type("Quantity", "7");
        type(texts.purchaseBillMgmtCostPerUnitLabel(), "61");
        press("Add");
        press("Save Purchase Bill");
    }

    /// From any page, also from the editor with the sale before.
    void sellTea(const char *quantity) {
        go(MainPage::Editor);
        // Return takes the first customer in the list, and Asha is the only one.
        press(texts.createInvoiceSelectExistingCustomerButton());
        key(Qt::Key_Return);
        addTea(quantity);
    }

    /// The line that completes the document.
    void addTea(const char *quantity) {
        key(Qt::Key_F, Qt::ControlModifier);
        // Return after the name takes the product found, and Return after the quantity adds the
        // line.
        for (const char *typed : {"Tea", quantity}) {
            UserInput::type(page, typed);
            key(Qt::Key_Return);
        }
        key(Qt::Key_S, Qt::ControlModifier);
    }

    /// By a credit note on the invoice in this row.
    void takeBack(int row, void (*change)(EditorForm &form)) {
        // The newest invoice is in row 0, so in trade() row 0 is the sale of two teas and row 1
        // the sale of three.
        go(MainPage::Invoices);
        act(texts.actionCreateCreditNoteSalesReturn(), row);
        // Changes the form in the model instead of typing into the line. Saving still goes through
        // the page.
        page.findChild<EditorModel *>()->edit([change](EditorState &state) { change(state.form); });
        key(Qt::Key_S, Qt::ControlModifier);
    }

    /// Sells for 354 and 236; 100 of the second are paid, and one of its teas comes back for 118.
    void trade() {
        go(MainPage::Customers);
        press("New Customer");
        type("Name", "Asha");
        type("Phone", "9876543210");
        press("Save Customer");
        sellTea("3");
        sellTea("2");

        go(MainPage::Customers);
        act("Receive Payment");
        type("Amount Received (Rs.)", "100");
        press("Auto-allocate");
        press("Apply Payment");

        // 236 less the 100 paid and the 118 returned leaves 18 open on this invoice.
        takeBack(0, [](EditorForm &form) { form.items[0].quantity = 1; });
        correctFirstInvoice();

        go(MainPage::CashExchange);
        press(texts.cashExchangeUpiToCash());
        type(texts.cashExchangeAmountLabel(), "500");
        type(texts.cashExchangeFeeLabel(), "10");
        press("Save");
    }

    /// One tea comes back for credit, which is spent at once; the other two get 5 cheaper each. A tea more is
    /// charged by a debit note, which is paid.
    void correctFirstInvoice() {
        // As customer credit, the 118 is not taken off the invoice until it is applied below: 354
        // - 118 = 236.
        takeBack(1, [](EditorForm &form) {
            form.items[0].quantity = 1;
            form.settlement = CreditSettlement::customerCredit;
        });
        go(MainPage::Invoices);
        act(texts.returnApplyCustomerCreditAction(), 1);
        press("Apply Rs.118.00 credit");
        // The note starts with the two teas that are left. At 5 each this is 10, or 11.80 with
        // tax, so 236 becomes 224.20. Nothing goes back into stock.
        takeBack(1, [](EditorForm &form) {
            form.items[0].unitPrice = 5;
            form.items[0].restocked = false;
        });
        go(MainPage::Invoices);
        act(texts.actionCreateDebitNote(), 1);
        addTea("1");
        go(MainPage::DebitNotes);
        auto *notes = page.findChild<TableView *>();
        UserInput::click(notes, notes->rowArea(0).topLeft() + QPoint(20, 20));
        press(texts.invoiceMgmtMarkPaidLabel());
        press(texts.invoiceMgmtMarkAsPaidTitle());
    }

    /// The last line of the report's file.
    std::string totalsInFile() {
        // The answer that the next file dialog gets, so it has to be set before the export is
        // pressed.
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath("report.csv")}};
        press("Export CSV");
        QFile file(folder.filePath("report.csv"));
        EXPECT_TRUE(file.open(QIODevice::ReadOnly));
        // Without the quotation marks the columns can be compared as plain text. The file must not
        // end with a line break, or the last part would be empty.
        return file.readAll().replace('"', "").split('\n').last().toStdString();
    }

    void openBackups() {
        go(MainPage::Settings);
        press("Backup");
    }

    const AppLocalizations &texts = AppLocalizations::of();
    QTemporaryDir folder;
};

TEST_F(OneShopTest, EveryPageTellsTheSameAfterARestore) {
    signIn("owner");
    stockTea();
    trade();
    // A failed ASSERT in a helper ends only that helper. Stopping here keeps later figures from
    // failing for the same cause.
    ASSERT_FALSE(HasFailure()) << shown();
    openBackups();
    press("Create DB Backup");
    press("OK");
    go(MainPage::Invoices);
    act("Edit");
    // This sale is not in the backup: 4 × 118 = 472 on top of 242.20 gives 714.20. After the
    // restore it must be gone.
    sellTea("4");
    go(MainPage::Dashboard);
    EXPECT_THAT(shown(), HasSubstr("Outstanding, Rs. 714.20"));
    openBackups();
    act("Restore");
    press("Confirm");
    // The program asks to be started again.
    delete Overlay::top(&page);
    start();
    signIn("owner");

    go(MainPage::Dashboard);
    // Open are 18.00 and 224.20. Collected are the 100 paid on the second invoice and the 118 of
    // the debit note; the credit that was spent is not counted.
    EXPECT_THAT(shown(), testing::AllOf(HasSubstr("Outstanding, Rs. 242.20"),
                                        HasSubstr("Revenue Collected, Rs. 218.00")));
    go(MainPage::Invoices);
    EXPECT_THAT(shown(), testing::AllOf(HasSubstr("Partial, Rs. 18.00"), HasSubstr("Partial, Rs. 224.20")));
    go(MainPage::Products);
    // 17 teas less the five sold, plus the two that came back. The debit note takes none from
    // stock.
    EXPECT_THAT(shown(), HasSubstr("Rs.61.00, 14,"));
    go(MainPage::Customers);
    EXPECT_THAT(shown(), HasSubstr("Rs. 242.20"));
    act(texts.customerMgmtViewStatementTooltip());
    EXPECT_THAT(shown(), HasSubstr("Closing, Rs. 242.20"));
    // Five teas and a debit note of 100 were sold, less two teas and a rebate of 10: 390 without tax. Three
    // teas are gone, for 61 each, and the exchange brought 10.
    const struct {
        const char *tab;
        std::vector<const char *> figures;
        const char *totals;
    } reports[] = {
        {"Revenue",
         {"Total Collected, Rs. 218.00", "Outstanding, Rs. 242.20", "Total Profit, Rs. 207.00",
          "Realized Profit, Rs. 126.95"},
         "Total,2,460.20,218.00,242.20,183.00,207.00,53.1"},
        {"Receivables", {"Total, Rs. 242.20"}, "Total,0.00,0.00,0.00,0.00,0.00,242.20,242.20"},
        {"Tax", {"Total Tax Charged, Rs. 70.20"}, "Total,390.00,70.20,460.20"},
        {"Customers", {"Asha, 2, Rs. 460.20, Rs. 218.00, Rs. 242.20"}, "Total,2,460.20,218.00,242.20"},
        {"Products", {"Tea, 2, Rs. 390.00, —, Rs. 207.00"}, ",Total,2.00,390.00,0.00,207.00,53.1"},
        {"Daily Report", {"Invoice profit, Rs. 207.00", "Total Profit, Rs. 217.00"}, ""},
        {"Inventory", {"Tea, 14, Rs. 61.00"}, ""}};
    for (const auto &[tab, figures, totals] : reports) {
        // The sidebar has some of these names too.
        ::press(*page.findChild<ReportsScreen *>(), tab);
        finish();
        if (button("Overview"))
            press("Overview");
        for (const char *figure : figures)
            EXPECT_THAT(shown(), HasSubstr(figure));
        // Reports with an empty text here are not exported.
        EXPECT_EQ(*totals ? totalsInFile() : "", totals) << tab;
    }

    Session::instance().signOut();
    finish();
    signIn("clerk");
    for (const auto number :
         {MainPage::Dashboard, MainPage::Products, MainPage::Reports, MainPage::Settings}) {
        go(number);
        for (const char *secret : {"61.00", "Profit", "Inventory", "Backup"})
            EXPECT_THAT(shown(), Not(HasSubstr(secret))) << number;
    }
    for (const auto number : {MainPage::Products, MainPage::Customers}) {
        go(number);
        // act() throws when no row offers the action, so the exception shows that the clerk cannot
        // delete.
        EXPECT_THROW(act("Delete"), std::runtime_error) << number;
    }
}

} // namespace
