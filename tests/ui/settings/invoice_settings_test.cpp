/*
 * Tests invoice settings at three levels. The first tests read all settings as texts, change one
 * or none, store them and look at the raw text in the database. The page tests then check what
 * waits for Save, what is stored at once and what happens when storing fails. The last ones drive
 * the editor for custom fields, which reports its whole list after a change.
 */
#include "core/text/formatters.h"
#include "settings_test.h"
#include "support/shop.h"
#include "ui/settings/invoices/custom_field_defs_editor.h"
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/invoices/invoice_settings_screen.h"
#include "ui/widgets/controls/slider.h"

namespace {

using namespace SettingKey;

// "none" marks a setting without a stored text, which the tables must tell apart from a stored
// empty text.
QString textIn(Database &db, SettingName setting) {
    return StoredSettings(db).text(setting.key).value_or("none");
}

TEST(InvoiceSettingsTest, SaveMakesOfWhatWasTyped) {
    // The rows build on each other because they share one company. "00042" stores 42, the invalid
    // "0" and "4x" leave that 42, and an empty text returns to 1. An empty tax rate, in contrast,
    // keeps 12.5. The last three settings are not written by this save at all, so they stay at
    // "none".
    const struct {
        SettingName setting;
        const char *typed;
        const char *stored;
    } cases[] = {{invoicePrefix, " A/ ", " A/ "},
                 {invoicePrefix, "", ""},
                 {quotationPrefix, " Q ", "Q"},
                 {creditNotePrefix, "  ", "CN-"},
                 {debitNotePrefix, "", "DN-"},
                 {debitNotePrefix, " D/", "D/"},
                 {invoiceStartingNumber, "00042", "42"},
                 {invoiceStartingNumber, "0", "42"},
                 {invoiceStartingNumber, "4x", "42"},
                 {invoiceStartingNumber, "", "1"},
                 {defaultTaxRate, " 12.5", "12.5"},
                 {defaultTaxRate, "150", "12.5"},
                 {defaultTaxRate, "nan", "12.5"},
                 {defaultTaxRate, "", "12.5"},
                 {quantityLabel, " Hours ", "Hours"},
                 {thankYouNote, " a\n<b> ", " a\n<b> "},
                 {rupeeSymbol, "symbol", "none"},
                 {watermarkImage, "AAAA", "none"},
                 {defaultInvoiceTitle, "Cash Bill", "none"}};
    TestCompany company;
    for (const auto &[setting, typed, stored] : cases) {
        SettingTexts values = InvoiceSettings::read(company);
        values.set(setting, typed);
        InvoiceSettings::store(company, values);
        EXPECT_EQ(textIn(company, setting), stored) << setting.key << " from " << typed;
    }
}

TEST(InvoiceSettingsTest, SaveMakesOfWhatWasStored) {
    // Nothing is edited here, so the table shows what a plain save does to odd stored values.
    // Unreadable ones mostly become the setting's own default: "yes" turns into true for one
    // switch and false for another. A stored rate of 150 stays, although typing it is refused. In
    // the column list the unknown "colour" goes and missing names are added as false.
    const struct {
        SettingName setting;
        const char *before;
        const char *after;
    } cases[] = {
        {logoSize, "huge", "huge"},
        {currency, "XXX", "INR"},
        {showDiscount, "yes", "true"},
        {showRoundOff, "yes", "false"},
        {invoiceStartingNumber, "abc", "1"},
        {defaultTaxRate, "abc", "18.0"},
        {defaultTaxRate, "0.125", "0.125"},
        {defaultTaxRate, "150", "150"},
        {customFieldDefs, "[]", "[]"},
        {customerCustomFieldDefs, "[{", "[{"},
        {invoicePdfMetadataColumns, R"({"notes":true,"colour":true})",
         R"({"storageLocation":false,"containerNumber":false,"batchNumber":false,"expiryDate":false,)"
         R"("manufactureDate":false,"manufactureName":false,"supplierName":false,"skuCode":false,)"
         R"("notes":true})"}};
    TestCompany company;
    for (const auto &[setting, before, after] : cases) {
        SettingsService::storeText(company, setting.key, before);
        InvoiceSettings::store(company, InvoiceSettings::read(company));
        EXPECT_EQ(textIn(company, setting), after) << setting.key;
    }
}

TEST(InvoiceSettingsTest, ADocumentLocksTheStartingNumberAlsoWhileThePageIsOpen) {
    Shop shop;
    SettingsService::setSetting(shop, invoiceStartingNumber, 7);
    // Read while no document exists, so these values count as unlocked. The store must look again:
    // after the quotation is stored, 500 is ignored and 7 stays.
    SettingTexts values = InvoiceSettings::read(shop);
    EXPECT_FALSE(values.isLocked(invoiceStartingNumber));
    values.set(invoiceStartingNumber, "500");
    shop.stored(shop.document("Quotation"));
    InvoiceSettings::store(shop, values);
    EXPECT_EQ(textIn(shop, invoiceStartingNumber), "7");
    EXPECT_TRUE(InvoiceSettings::read(shop).isLocked(invoiceStartingNumber));
}

class InvoiceSettingsScreenTest : public SettingsTest {
protected:
    void open() {
        show(new InvoiceSettingsScreen([] {}));
    }
};

TEST_F(InvoiceSettingsScreenTest, OneSaveStoresAllSections) {
    inDatabase([](Database &db) { SettingsService::setSetting(db, dateFormat, DateFormatOption::mmddyyyy); });
    open();
    EXPECT_TRUE(stored(customFieldDefs).contains("Terms of Delivery"));
    type("Invoice Prefix", "BILL");
    // An unknown currency holds back the whole save, so the valid prefix typed before it is not
    // stored either.
    type("Currency", "doubloon");
    press("Save");
    EXPECT_NE(stored(invoicePrefix), "BILL");
    choose("Number format", "Indian  (12,34,567.89)");
    EXPECT_TRUE(findButton(page, "₹ 1,250"));
    pick("Currency", "usd");
    // The choice of rupee sign makes no sense for dollars and leaves the page with the pick,
    // before any save.
    EXPECT_FALSE(findButton(page, "₹ 1,250"));
    press("Invoice Columns");
    press("HSN/SAC column");
    press("Batch Number");
    press("Tax & GST");
    // The HSN/SAC column pressed in another section and this switch follow the same setting, so
    // both must show it off.
    EXPECT_FALSE(isOn("Show GST Fields"));
    choose("Default TAX Invoice Title", "Cash Bill");
    // The title is stored as soon as it is chosen, while the currency picked earlier still waits
    // for Save.
    EXPECT_EQ(stored(defaultInvoiceTitle), "Cash Bill");
    EXPECT_EQ(stored(currency), "INR");

    press("Save");
    EXPECT_EQ(stored(invoicePrefix), "BILL");
    EXPECT_EQ(stored(currency), "USD");
    EXPECT_EQ(stored(showGstFields), "false");
    EXPECT_EQ(InvoiceSettings::printedDetails(stored(invoicePdfMetadataColumns)), QStringList{"batchNumber"});
    // Amount style and date format are held outside the page, so Save has to apply them there as
    // well as store them.
    EXPECT_EQ(AmountFormat::style(), AmountSeparator::indian);
    EXPECT_EQ(AppFormatters::formatShortDate(QDateTime(QDate(2026, 1, 5), QTime(), Qt::UTC)), "01/05/2026");
}

TEST_F(InvoiceSettingsScreenTest, AWrongNumberIsNotForgottenByItsSection) {
    open();
    press("Tax & GST");
    type("Default Tax Rate (%)", "180");
    // The second press folds the section with the wrong 180 inside. Save has to open it again,
    // since a hidden field can't take the focus.
    press("Tax & GST");
    press("Save");
    EXPECT_EQ(messages(), QStringList());
    EXPECT_TRUE(field("Default Tax Rate (%)")->hasFocus());
}

TEST_F(InvoiceSettingsScreenTest, AFailedSaveStoresNothingAndKeepsTheValues) {
    open();
    const QString before = stored(invoicePrefix);
    // One setting out of many fails to be written. The prefix must then be undone as well, and the
    // number style must not change.
    refuse(customerCustomFieldsEnabled);
    type("Invoice Prefix", "BILL");
    choose("Number format", "Indian  (12,34,567.89)");
    press("Save");
    EXPECT_TRUE(messages().join("").contains("disk is full"));
    EXPECT_EQ(stored(invoicePrefix), before);
    EXPECT_EQ(field("Invoice Prefix")->text(), "BILL");
    EXPECT_EQ(AmountFormat::style(), AmountSeparator::none);
    EXPECT_TRUE(findButton(page, "Save")->isEnabled());
}

TEST_F(InvoiceSettingsScreenTest, WhatIsStoredAtOnceGoesBackWhenThatFails) {
    open();
    press("₹ 1,250");
    EXPECT_EQ(stored(rupeeSymbol), "symbol");
    refuse(rupeeSymbol);
    press("Rs. 1,250");
    EXPECT_TRUE(messages().join("").contains("disk is full"));
    // The second choice could not be stored, so the page returns to the one that is in the
    // database.
    EXPECT_TRUE(isOn("₹ 1,250"));
}

TEST_F(InvoiceSettingsScreenTest, TheOpacityIsStoredAfterKeysAndClicks) {
    store(watermarkImage, "damaged");
    store(watermarkOpacity, "0.13");
    open();
    press("Branding");
    // A save without touching the slider must write 0.13 back unrounded. One key press then adds
    // 0.01, and a click at the far right gives the upper end, 0.6.
    press("Save");
    EXPECT_EQ(stored(watermarkOpacity), "0.13");
    auto *slider = page.findChild<Slider *>();
    QTest::keyClick(slider, Qt::Key_Right);
    EXPECT_EQ(stored(watermarkOpacity), "0.14");
    QTest::mouseClick(slider, Qt::LeftButton, {}, slider->rect().bottomRight());
    EXPECT_EQ(stored(watermarkOpacity), "0.6");
    press("Remove");
    EXPECT_EQ(stored(watermarkImage), "");
    EXPECT_FALSE(slider->isVisible());
}

class CustomFieldDefsEditorTest : public SettingsTest {
protected:
    CustomFieldDefsEditorTest() {
        // The last argument is the limit: with three fields the entry for a new one is disabled,
        // and it opens up after a deletion. The editor's reports are copied into definitions,
        // where the tests look.
        auto *editor = show(new CustomFieldDefsEditor(definitions, {"ccf", {}, true, 3}));
        QObject::connect(editor, &CustomFieldDefsEditor::changed,
                         [this](const QList<CustomFieldDef> &now) { definitions = now; });
    }

    // Joins label and sort order, so the initial list reads "A0 B1 C2".
    QString summary() const {
        QStringList all;
        for (const CustomFieldDef &definition : definitions)
            all.append(definition.label + QString::number(definition.sortOrder));
        return all.join(' ');
    }

    QList<CustomFieldDef> definitions{{"a", "A", 0}, {"b", "B", 1}, {"c", "C", 2}};
};

TEST_F(CustomFieldDefsEditorTest, OnlyAMoveRenumbers) {
    EXPECT_FALSE(field("New field label")->isEnabled());
    press("Delete field");
    type("New field label", "  ");
    press("Add");
    // Deleting A leaves the gap in the numbers and a blank label adds nothing. D then gets 2, the
    // length of the list at that moment, the same number as C. Moving B down numbers the list
    // afresh from 0.
    EXPECT_EQ(summary(), "B1 C2");
    type("New field label", " D ");
    press("Add");
    EXPECT_EQ(summary(), "B1 C2 D2");
    EXPECT_TRUE(QRegularExpression("^ccf-\\d{16}$").match(definitions.last().id).hasMatch());
    EXPECT_FALSE(field("New field label")->isEnabled());
    press("Move down");
    EXPECT_EQ(summary(), "C0 B1 D2");
}

TEST_F(CustomFieldDefsEditorTest, TheCursorStaysWhereALabelIsTyped) {
    // From position 0 in "A", typing "x" gives "xA" with the cursor after the x. If focus and
    // cursor survive the move, "y " lands there and makes "xy A".
    field("Field label")->setCursorPosition(0);
    field("Field label")->setFocus();
    UserInput::type(page, "x");
    press("Move down");
    UserInput::type(page, "y ");
    press("Printed on PDF — click to hide");
    EXPECT_EQ(definitions[1], (CustomFieldDef{"a", "xy A", 1, false}));
}

} // namespace
