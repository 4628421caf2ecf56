/*
 * Drives the company page by field label, presses Save and reads the stored CompanyDetails back.
 * Settings a test depends on are written before open(), because the page takes them in when it is
 * built or retried. The draft of what was typed lives outside the page and is handed to each new
 * one. Refused input is recognised by the stored value staying the same and by the description or
 * focus on the field.
 */
#include "core/company/company_info_service.h"
#include "settings_test.h"
#include "ui/settings/company/company_info_screen.h"

namespace {

using namespace SettingKey;

class CompanyInfoScreenTest : public SettingsTest {
protected:
    QWidget *open() {
        return show(new CompanyInfoScreen(typed, [] {}));
    }

    // Each call presses Save again. When the page refuses, the result is what an earlier save or
    // the setup left in the database, which is how the tests detect a refusal.
    CompanyDetails saved() {
        press("Save");
        return inDatabase(&CompanyDetails::read);
    }

    // The fixture shares ownership, so deleting a page does not delete the draft that the next
    // page picks up.
    const std::shared_ptr<std::optional<CompanyDetails>> typed =
        std::make_shared<std::optional<CompanyDetails>>();
};

TEST_F(CompanyInfoScreenTest, TheCountryDecidesWhatIsAskedFor) {
    open();
    press("Add Bank Account");
    type("Account Number", "1");
    // Typed while India is selected. Germany hides this field, yet the save under Germany must
    // still store "123".
    type("FSSAI Code", "123");
    const std::pair<const char *, QStringList> countries[] = {
        {"nep", {"VAT Registration Number", "PAN", "IBAN"}},
        {"india", {"GSTIN", "PAN", "FSSAI Code"}},
        {"germ", {"Tax/VAT No", "TIN", "IBAN"}}};
    for (const auto &[country, asked] : countries) {
        pick("Country", country);
        QStringList shown{"GSTIN", "VAT Registration Number", "Tax/VAT No", "PAN", "TIN", "FSSAI Code",
                          "IBAN"};
        // What remains are the labels that have a field now, in the order written above; the
        // expected lists have to follow that order.
        shown.removeIf([this](const QString &label) { return !field(label); });
        EXPECT_EQ(shown, asked) << country;
    }
    type("Country", "Atlantis");
    // An unknown country blocks the save, so the stored one is still India. The field returns to
    // the last valid pick, Germany, and carries an explanation until the next save succeeds.
    EXPECT_EQ(saved().info.country, "India");
    EXPECT_EQ(field("Country")->text(), "Germany");
    EXPECT_FALSE(field("Country")->accessibleDescription().isEmpty());
    const CompanyDetails details = saved();
    EXPECT_EQ(details.info.country, "Germany");
    EXPECT_TRUE(field("Country")->accessibleDescription().isEmpty());
    type("Country", "france");
    EXPECT_EQ(saved().info.country, "France");
    EXPECT_EQ(details.info.fssaiCode, "123");
    EXPECT_EQ(details.bankAccounts.size(), 1);
}

TEST_F(CompanyInfoScreenTest, WhatWasTypedOutlivesThePageAndIsStoredAsTyped) {
    // With no row left, the first save has to create one and the second has to update it, which
    // the count at the end confirms.
    inDatabase([](Database &db) { db.run("DELETE FROM company_info"); });
    const QWidget *first = open();
    type("Company Name", " Shah & <Sons> ");
    type("Email", "a+b@d.in, c;d/e@f.in");
    // The "x" before the 5 is no part of a phone number and is dropped; the other signs are kept.
    type("Phone", "+91 (22) x5-6,7/8;9");
    type("Website", "shop.in/~a_b?c=d&e#f+g@h");
    press("Phone: Show on invoice PDF");
    // The page goes before anything was saved, so the next one can know these texts from the draft
    // alone.
    delete first;
    open();
    saved();
    EXPECT_EQ(saved().info, (CompanyInfo{.id = saved().info.id,
                                         .name = " Shah & <Sons> ",
                                         .phone = "+91 (22) 5-6,7/8;9",
                                         .email = "a+b@d.in, c;d/e@f.in",
                                         .website = "shop.in/~a_b?c=d&e#f+g@h"}));
    EXPECT_EQ(stored(showPhone), "false");
    EXPECT_EQ(inDatabase([](Database &db) { return db.value<int>("SELECT COUNT(*) FROM company_info"); }), 1);
}

TEST_F(CompanyInfoScreenTest, ANumberThatIsTooLongIsRefusedAndNotCut) {
    open();
    // These are 63 characters, three more than allowed. The save must keep the old number and
    // leave the typed text whole in the field, while the first 46 characters pass.
    const QString phones = "+91 98765 43210, 080 2345 6789, (022) 4567-8901, +977 1 4567890";
    type("Phone", phones);
    EXPECT_EQ(saved().info.phone, "9876543210");
    EXPECT_EQ(field("Phone")->text(), phones);
    EXPECT_EQ(field("Phone")->accessibleDescription(), "Use at most 60 characters.");
    type("Phone", phones.left(46));
    EXPECT_EQ(saved().info.phone, phones.left(46));
}

TEST_F(CompanyInfoScreenTest, AccountsAreStoredTrimmedWithOneDefault) {
    inDatabase([](Database &db) {
        SettingsService::setSetting(db, upiIds, {{"first", "a@b", true}, {" x ", " c@d ", true}, {" ", " "}});
    });
    open();
    // Two entries are marked as default and the later one keeps the mark. Texts lose their outer
    // blanks and the entry made of blanks disappears.
    EXPECT_EQ(saved().upiIds, (QList<UpiEntry>{{"first", "a@b"}, {"x", "c@d", true}}));
    press("Remove");
    EXPECT_EQ(saved().upiIds, (QList<UpiEntry>{{"x", "c@d", true}}));
    // "x" is the default already, so the button takes the mark away again.
    press("Set as Default");
    EXPECT_EQ(saved().upiIds, (QList<UpiEntry>{{"x", "c@d"}}));
}

TEST_F(CompanyInfoScreenTest, ABankAccountWithoutItsNumberIsAskedForIt) {
    open();
    pick("Country", "germ");
    // The second account stays empty and is left out when saving; the first has an IBAN but no
    // number, which stops the save.
    for (int account = 0; account < 2; ++account)
        press("Add Bank Account");
    type("IBAN", "DE89");
    type("Company Name", "Shah");
    EXPECT_NE(saved().info.name, "Shah");
    EXPECT_TRUE(messages().isEmpty());
    EXPECT_TRUE(field("Account Number")->hasFocus());
    EXPECT_EQ(field("Account Number")->accessibleDescription(),
              AppLocalizations::of().bankAccountNumberMissingMessage());
    // No field is named here: the text goes to the focused one, so this also proves that the
    // refused save put the cursor into the account number.
    UserInput::type(page, "12");
    EXPECT_EQ(saved().bankAccounts, (QList<BankAccount>{{.accountNumber = "12", .iban = "DE89"}}));
}

TEST_F(CompanyInfoScreenTest, AUpiAccountWithoutItsIdIsAskedForIt) {
    open();
    for (int account = 0; account < 2; ++account)
        press("Add UPI Account");
    type("Label", "Shop");
    // A label without its ID stops the save, while the second, wholly empty account is no obstacle
    // and is dropped in the end.
    EXPECT_TRUE(saved().upiIds.isEmpty());
    EXPECT_TRUE(messages().isEmpty());
    EXPECT_TRUE(field("UPI ID")->hasFocus());
    EXPECT_EQ(field("UPI ID")->accessibleDescription(), AppLocalizations::of().upiIdMissingMessage());
    UserInput::type(page, "a@b");
    EXPECT_EQ(saved().upiIds, (QList<UpiEntry>{{"Shop", "a@b"}}));
}

TEST_F(CompanyInfoScreenTest, TheBankDialogWorksOnACopy) {
    const BankAccount account{.accountNumber = "1", .iban = "hidden in India"};
    inDatabase([=](Database &db) { SettingsService::setSetting(db, bankAccounts, {account}); });
    open();
    const auto openLargerView = [this] {
        // The climb of three parents reaches the block around this account, so the test depends on
        // how the page nests its widgets.
        findButton(*field("Account Number")->parentWidget()->parentWidget()->parentWidget(),
                   "Edit in larger view")
            ->click();
    };
    for (const char *answer : {"Cancel", "Save"}) {
        // In the second round this shows that the code kind chosen before Cancel did not leak into
        // the page or the database.
        EXPECT_EQ(saved().bankAccounts, QList{account});
        openLargerView();
        press("Kind of code");
        Q_EMIT Overlay::top(&page)->findChild<EntryList *>()->chosen(3);
        finish();
        press(answer);
    }
    EXPECT_TRUE(field("BSB"));
    openLargerView();
    // With 21 digits the number is too long, so Save has to keep the dialog open, and Cancel
    // leaves the account as it was.
    type("Account Number", "123456789012345678901");
    press("Save");
    EXPECT_TRUE(Overlay::top(&page));
    press("Cancel");
    EXPECT_EQ(saved().bankAccounts.first().codeLabel, "BSB");
}

TEST_F(CompanyInfoScreenTest, AnotherAccountNumberLeavesNoHiddenIban) {
    inDatabase([](Database &db) {
        SettingsService::setSetting(db, bankAccounts, {{.accountNumber = "1", .iban = "hidden in India"}});
    });
    open();
    type("Bank Name", "River Bank");
    // A digit typed and deleted again leaves the number at "1", so the IBAN, which has no field
    // under India, must survive. Replacing the number by "2" means another account, and the IBAN
    // goes while the bank name stays.
    QTest::keyClicks(field("Account Number"), "7\b");
    EXPECT_EQ(saved().bankAccounts.value(0).iban, "hidden in India");
    field("Account Number")->selectAll();
    QTest::keyClicks(field("Account Number"), "2");
    EXPECT_EQ(saved().bankAccounts.value(0), (BankAccount{.bankName = "River Bank", .accountNumber = "2"}));
}

TEST_F(CompanyInfoScreenTest, WhoIsNoAdministratorAnyMoreChangesNothing) {
    store(companyLogo, "AAAA");
    open();
    // The rights are withdrawn while the page is open, so both Save and the logo's removal have to
    // find that out when they store.
    inDatabase([](Database &db) { db.run("UPDATE users SET user_type = 'user'"); });
    type("Company Name", "Thief");
    EXPECT_NE(saved().info.name, "Thief");
    press("Remove Logo");
    EXPECT_EQ(stored(companyLogo), "AAAA");
}

TEST_F(CompanyInfoScreenTest, WhatCannotBeReadCannotBeSaved) {
    // Broken JSON in one setting makes the whole page unreadable; offering Save here could
    // overwrite data that was not loaded. Once the text is repaired, Retry has to bring up a
    // working page.
    store(bankAccounts, "[{");
    open();
    EXPECT_FALSE(findButton(page, "Save"));
    EXPECT_FALSE(field("Company Name"));
    store(bankAccounts, "[]");
    store(companyLogo, "AAAA");
    press("Retry");
    press("Remove Logo");
    EXPECT_EQ(stored(companyLogo), "");
}

} // namespace
