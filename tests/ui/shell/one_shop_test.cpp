#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "support/program_test.h"
#include "ui/editor/model/editor_model.h"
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
                  SettingKey::onboardingCompleted})
                SettingsService::setSetting(db, key, true);
            SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                        ProductColumnsConfig{.purchasePriceAdminOnly = true});
        });
        QApplication::setActiveWindow(&page);
        start();
    }

    void signIn(const QString &name) {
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

    void sellTea(const char *quantity) {
        go(MainPage::Invoices);
        go(MainPage::Editor);
        press(texts.createInvoiceSelectExistingCustomerButton());
        key(Qt::Key_Return);
        key(Qt::Key_F, Qt::ControlModifier);
        for (const char *typed : {"Tea", quantity}) {
            UserInput::type(page, typed);
            key(Qt::Key_Return);
        }
        key(Qt::Key_S, Qt::ControlModifier);
    }

    /// Sells for 354 and 236; 100 are paid, and one tea comes back for 118.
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

        go(MainPage::Invoices);
        act("Return Items");
        page.findChild<EditorModel *>()->edit([](EditorState &state) { state.form.items[0].quantity = 1; });
        key(Qt::Key_S, Qt::ControlModifier);

        go(MainPage::CashExchange);
        press(texts.cashExchangeUpiToCash());
        type(texts.cashExchangeAmountLabel(), "500");
        type(texts.cashExchangeFeeLabel(), "10");
        press("Save");
    }

    void openBackups() {
        go(MainPage::Settings);
        press("Backup");
    }

    const AppLocalizations &texts = AppLocalizations::of();
};

TEST_F(OneShopTest, EveryPageTellsTheSameAfterARestore) {
    signIn("owner");
    stockTea();
    trade();
    ASSERT_FALSE(HasFailure()) << shown();
    openBackups();
    press("Create DB Backup");
    press("OK");
    sellTea("4");
    go(MainPage::Dashboard);
    EXPECT_THAT(shown(), HasSubstr("Outstanding, Rs. 844.00"));
    openBackups();
    act("Restore");
    press("Confirm");
    // The program asks to be started again.
    delete Overlay::top(&page);
    start();
    signIn("owner");

    go(MainPage::Dashboard);
    EXPECT_THAT(shown(), HasSubstr("Outstanding, Rs. 372.00"));
    go(MainPage::Invoices);
    EXPECT_THAT(shown(), testing::AllOf(HasSubstr("Partial, Rs. 18.00"), HasSubstr("Unpaid, Rs. 354.00")));
    go(MainPage::Products);
    EXPECT_THAT(shown(), HasSubstr("Rs.61.00, 13,"));
    go(MainPage::Customers);
    EXPECT_THAT(shown(), HasSubstr("Rs. 372.00"));
    act(texts.customerMgmtViewStatementTooltip());
    EXPECT_THAT(shown(), HasSubstr("Closing, Rs. 372.00"));
    const std::pair<const char *, const char *> reports[] = {{"Revenue", "Outstanding, Rs. 372.00"},
                                                             {"Receivables", "Total, Rs. 372.00"},
                                                             {"Tax", "Total Tax Charged, Rs. 72.00"},
                                                             {"Daily Report", "Total Profit, Rs. 166.00"},
                                                             {"Inventory", "Tea, 13, Rs. 61.00"}};
    for (const auto &[tab, figure] : reports) {
        press(tab);
        EXPECT_THAT(shown(), HasSubstr(figure));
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
        EXPECT_THROW(act("Delete"), std::runtime_error) << number;
    }
}

} // namespace
