/*
 * Walks through the first-run steps, mostly by keyboard, and compares the stored company and
 * settings. Each step stores its own values before the next one appears, and the callback that
 * ends the run is counted. What was typed is held in a place object outside the screen, so a
 * rebuilt screen can continue from it.
 */
#include "core/company/company_details.h"
#include "core/storage/schema/schema.h"
#include "settings_test.h"
#include "ui/session/state/state_cells.h"
#include "ui/settings/onboarding/onboarding_screen.h"

namespace {

using namespace SettingKey;

class OnboardingScreenTest : public SettingsTest {
protected:
    QWidget *open() {
        return show(new OnboardingScreen(place, [this] { ++finished; }));
    }

    /// To the button, and on.
    void enter() {
        for (int times = 0; times < 2; ++times)
            key(Qt::Key_Return);
    }

    const std::shared_ptr<OnboardingPlace> place = std::make_shared<OnboardingPlace>();
    // A count and not a flag, so a callback that runs twice is noticed too.
    int finished = 0;
};

TEST_F(OnboardingScreenTest, EnterLeadsToACompanyThatCanSell) {
    const QWidget *first = open();
    EXPECT_EQ(field("Company Name")->text(), "");
    // Nothing was clicked, so this relies on the company name having the focus when the screen
    // opens.
    UserInput::type(page, " Shah & Sons");
    delete first;
    open();
    pick("Country", "nep");
    enter();
    EXPECT_EQ(inDatabase(&readCompanyInfo),
              (CompanyInfo{.id = 1, .name = "Shah & Sons", .country = "Nepal"}));

    UserInput::type(page, "usd");
    UserInput::press(page, Qt::Key_Tab);
    choose("Page Size", "Standard A6");
    type("Default Tax Rate (%)", "13");
    type("Invoice Starting Number", "0042");
    enter();
    EXPECT_EQ(stored(onboardingCompleted), "none");
    // Space works on whatever has the focus in the last step; the provider for purchase bills is
    // expected to be on afterwards.
    UserInput::press(page, Qt::Key_Space);
    enter();

    // Some values were not entered directly: USD leads to the international separator and the A6
    // page to the compact template. "none" means the steps wrote nothing for that setting.
    const std::pair<SettingName, const char *> expected[] = {{currency, "USD"},
                                                             {amountSeparator, "international"},
                                                             {invoiceTemplate, "compact"},
                                                             {defaultTaxRate, "13.0"},
                                                             {invoiceStartingNumber, "42"},
                                                             {onboardingCompleted, "true"},
                                                             {pdfFontSize, "none"},
                                                             {companyLogo, "none"}};
    for (const auto &[setting, text] : expected)
        EXPECT_EQ(stored(setting), text) << setting.key;
    EXPECT_EQ(AmountFormat::style(), AmountSeparator::international);
    EXPECT_TRUE(stateCells().enablePurchaseBillsAndSuppliersProvider.value());
    EXPECT_EQ(finished, 1);
}

TEST_F(OnboardingScreenTest, WhatIsStoredStays) {
    inDatabase(
        [](Database &db) { storeCompanyInfo(db, {.name = "Old", .phone = "12", .country = "Kenya"}); });
    store(currency, "KES");
    store(amountSeparator, "none");
    store(pageSize, "a5");
    const CompanyInfo before = inDatabase(&readCompanyInfo);
    open();
    // A blank name must not replace "Old"; the three steps are then confirmed without a change.
    type("Company Name", " ");
    for (int step = 0; step < 3; ++step)
        press("Continue");
    EXPECT_EQ(inDatabase(&readCompanyInfo), before);
    EXPECT_EQ(stored(currency) + stored(pageSize) + stored(invoiceTemplate), "KESa5gridClassic");
    // The separator was stored as "none", a real choice that must not be replaced by one derived
    // from the currency.
    EXPECT_EQ(AmountFormat::style(), AmountSeparator::none);
}

TEST_F(OnboardingScreenTest, AFailedStepStaysAndSkipStoresNothingOfIt) {
    open();
    press("Continue");
    refuse(pageSize);
    type("Currency", "doller");
    press("Continue");
    // The misspelt currency is stopped at its field without a message. With "usd" the input is
    // valid and storing fails, which is reported.
    EXPECT_TRUE(messages().isEmpty());
    type("Currency", "usd");
    press("Continue");
    EXPECT_TRUE(messages().join("").contains("disk is full"));
    EXPECT_TRUE(field("Currency")->text().contains("USD"));
    press("Skip");
    // The page size was refused, so the currency of the same step must not have been stored, and
    // Skip does not try again.
    EXPECT_EQ(stored(currency), "INR");
    EXPECT_EQ(stored(amountSeparator), "indian");
    EXPECT_EQ(finished, 1);
}

TEST_F(OnboardingScreenTest, SkipLeavesNoStrangersAddressToPrint) {
    inDatabase([](Database &db) { db.run("UPDATE company_info SET email = 'shah@x.in'"); });
    open();
    press("Skip");
    // Fields not named here must be empty, so any other sample contact data has to be gone while
    // the email set above stays.
    EXPECT_EQ(inDatabase(&readCompanyInfo),
              (CompanyInfo{.id = 1, .name = Schema::placeholderCompanyName, .email = "shah@x.in"}));
}

} // namespace
