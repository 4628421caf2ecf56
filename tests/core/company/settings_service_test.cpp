/*
 * Pins down how a company's settings are read back from stored text. storeText plants raw text
 * under a key, setSetting writes a typed value, and getSetting turns what is stored into the type
 * that belongs to the SettingKey or, for several keys, falls back to a default. Above them stand
 * readers that combine settings, such as getUpiIds, getCurrency and CustomerFieldSettings::load.
 * The steps of a test share one TestCompany and build on one another, so their order matters.
 */
#include "core/company/settings_service.h"
#include "core/storage/failure.h"
#include "support/test_company.h"

using namespace SettingsService;

namespace {

class SettingsServiceTest : public testing::Test {
protected:
    // gtest builds the fixture anew for each test, so nothing stored by one is seen by the next.
    TestCompany db;
};

TEST_F(SettingsServiceTest, OnlyTheExactWordTurnsASwitch) {
    const struct {
        const char *text;
        bool onByDefault;
        bool offByDefault;
    } cases[] = {
        {"true", true, true}, {"false", false, false}, {"TRUE", true, false}, {" false", true, false}};

    // Nothing is stored yet, so these are the bare defaults. The loop uses one switch of either
    // default to tell a text that was understood from one that fell back: "TRUE" leaves the first
    // on and the second off, and " false" isn't trimmed.
    EXPECT_TRUE(getSetting(db, SettingKey::showPhone));
    EXPECT_FALSE(getSetting(db, SettingKey::showUpiQr));
    for (const auto &[text, onByDefault, offByDefault] : cases) {
        storeText(db, "show_phone", text);
        storeText(db, "show_upi_qr", text);
        EXPECT_EQ(getSetting(db, SettingKey::showPhone), onByDefault) << text;
        EXPECT_EQ(getSetting(db, SettingKey::showUpiQr), offByDefault) << text;
    }
}

TEST_F(SettingsServiceTest, TextsThatDontFitCountAsNone) {
    // "nan" is a number to converters such as strtod, so a successful conversion proves nothing
    // for the opacity. NaN equals nothing, not even itself, and would spoil later comparisons.
    for (const char *key : {"watermark_opacity", "invoice_template", "date_format", "page_size"})
        storeText(db, key, "nan");
    EXPECT_EQ(getSetting(db, SettingKey::watermarkOpacity), 0.12);
    EXPECT_EQ(getSetting(db, SettingKey::invoiceTemplate), InvoiceTemplate::classic);
    EXPECT_EQ(getSetting(db, SettingKey::dateFormat), DateFormatOption::ddmmyyyy);
    EXPECT_EQ(getSetting(db, SettingKey::pageSize), PageSize::a4);
}

TEST_F(SettingsServiceTest, EveryKindComesBackAsItWasStored) {
    // Quotes would break SQL or JSON put together by hand, %1 would be swallowed by QString::arg,
    // and the last sign takes two UTF-16 units.
    const QString awkward = "100% \"Śhop's\"\n%1 नमस्ते 😀";
    const QList<BankAccount> accounts{{.label = awkward, .codeLabel = "BSB", .isDefault = true}, {}};
    const ProductColumnsConfig columns{.taxRate = false, .stockEditAdminOnly = true};
    setSetting(db, SettingKey::thankYouNote, awkward);
    setSetting(db, SettingKey::defaultTaxRate, 18);
    setSetting(db, SettingKey::amountSeparator, AmountSeparator::indian);
    setSetting(db, SettingKey::bankAccounts, accounts);
    setSetting(db, SettingKey::productColumnsConfig, columns);
    setSetting(db, SettingKey::productListColumnsConfig, {{"stock", true}, {"hsn", false}});

    EXPECT_EQ(getSetting(db, SettingKey::thankYouNote), awkward);
    // Read as raw text to hold the stored form: the whole number 18 is written with a decimal
    // place.
    EXPECT_EQ(StoredSettings(db).text("default_tax_rate"), "18.0");
    EXPECT_EQ(getSetting(db, SettingKey::amountSeparator), AmountSeparator::indian);
    EXPECT_EQ(getSetting(db, SettingKey::bankAccounts), accounts);
    EXPECT_EQ(getSetting(db, SettingKey::productColumnsConfig), columns);
    EXPECT_EQ(getSetting(db, SettingKey::productListColumnsConfig),
              (QMap<QString, bool>{{"stock", true}, {"hsn", false}}));
}

TEST_F(SettingsServiceTest, ADamagedListIsNotTakenForAnEmptyOne) {
    // Broken JSON, an object in place of the list, and a label of the wrong type. An empty answer
    // to any of them could later be saved over the accounts.
    for (const char *text : {"[{", "{}", R"([{"label": 5}])"}) {
        storeText(db, "bank_accounts", text);
        EXPECT_ANY_THROW(getSetting(db, SettingKey::bankAccounts)) << text;
    }
    // Column settings are read more leniently: null for "stock" means its default, while "unit"
    // beside it still counts.
    storeText(db, "product_columns_config", R"({"stock": null, "unit": false})");
    EXPECT_EQ(getSetting(db, SettingKey::productColumnsConfig), (ProductColumnsConfig{.unit = false}));
}

TEST_F(SettingsServiceTest, DocumentFieldsAreMadeOnceAndStayAway) {
    const QList<CustomFieldDef> usual = getCustomFieldDefs(db);
    ASSERT_EQ(usual.size(), 13);
    // Ids count from 1 and positions from 0, so the thirteenth field is cf-13 at position 12.
    EXPECT_EQ(usual.last(), (CustomFieldDef{"cf-13", "Terms of Delivery", 12, true}));
    EXPECT_EQ(getSetting(db, SettingKey::customFieldDefs), usual);
    // Any stored text, even an empty or damaged one, stops the usual thirteen from coming back.
    // Here damage reads as an empty list, unlike the bank accounts, where it throws.
    for (const char *text : {"", "[]", "damaged"}) {
        storeText(db, "custom_field_defs", text);
        EXPECT_TRUE(getCustomFieldDefs(db).isEmpty()) << text;
    }
}

TEST_F(SettingsServiceTest, TheOlderUpiIdCountsOnlyWithoutAList) {
    EXPECT_TRUE(getUpiIds(db).isEmpty());
    storeText(db, "upi_id", " shop@bank ");
    // The single id is trimmed and becomes a list of one, without a label and marked as default.
    EXPECT_EQ(getUpiIds(db), (QList<UpiEntry>{{"", "shop@bank", true}}));
    // An empty list that was stored still outranks the older id, or removing the last entry would
    // bring that id back.
    setSetting(db, SettingKey::upiIds, {});
    EXPECT_TRUE(getUpiIds(db).isEmpty());
}

TEST_F(SettingsServiceTest, OnlyTheRupeeHasAChoiceOfSigns) {
    EXPECT_EQ(getCurrency(db).symbol, "Rs.");
    setSetting(db, SettingKey::rupeeSymbol, "symbol");
    EXPECT_EQ(getCurrency(db).symbol, "₹");
    // The choice of sign is still stored but doesn't touch the Nepalese rupee.
    setSetting(db, SettingKey::currency, "NPR");
    EXPECT_EQ(getCurrency(db).symbol, "Rs.");
    // Codes are matched by their exact case, and an unknown one gives INR.
    setSetting(db, SettingKey::currency, "usd");
    EXPECT_EQ(getCurrency(db).code, "INR");
    // fromCode gets no company, so it can't know the chosen sign and answers with the plain one.
    EXPECT_EQ(SupportedCurrencies::fromCode("INR").symbol, "Rs.");
}

TEST_F(SettingsServiceTest, ThemeColours) {
    EXPECT_EQ(getPdfThemeColor(db), std::nullopt);
    setPdfThemeColor(db, " #1a2b3c ");
    EXPECT_EQ(getPdfThemeColor(db), "#1A2B3C");
    // "#123456\n7" holds a valid colour before its line break, which a check that stops at the
    // line's end would let through.
    for (const char *text : {"", "#abc", "#12345G", "#123456\n7", "##123456"})
        EXPECT_THROW(setPdfThemeColor(db, text), Refusal) << text;
    // The refused texts have left the earlier colour in place.
    EXPECT_EQ(getPdfThemeColor(db), "#1A2B3C");
    clearPdfThemeColor(db);
    EXPECT_EQ(getPdfThemeColor(db), std::nullopt);
}

TEST_F(SettingsServiceTest, CustomerFieldsComeInTheirOrder) {
    setSetting(db, SettingKey::customerCustomFieldsEnabled, true);
    // Switched on without a definition there is nothing to show.
    EXPECT_FALSE(CustomerFieldSettings::load(db).any());
    setSetting(db, SettingKey::customerCustomFieldDefs, {{"ccf-1", "Route", 2}, {"ccf-2", "Zone", 1}});
    const CustomerFieldSettings settings = CustomerFieldSettings::load(db);
    EXPECT_TRUE(settings.any());
    // Zone has position 1 and comes before Route with 2, though it was stored after it.
    EXPECT_EQ(settings.customDefs.first().label, "Zone");
}

} // namespace
