/*
 * Builds the general section and the tax section, and three fields that other files can use as
 * well. Most widgets are tied to one setting by name through `SettingControls`, which needs no
 * further code here. The rest depend on a second value: the rupee choice on the currency, the
 * default title on the GST switch, and the credit and debit note prefixes on a session cell
 * outside the settings. These use callbacks, so they change while the page is open.
 */
#include "core/records/labels.h"
#include "ui/session/state/state_cells.h"
#include "ui/settings/choices/listed_fields.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/fields/text_area.h"

namespace InvoiceSections {

namespace {

using namespace SettingKey;
using SettingsParts::title;
using enum SettingControls::Written;

// Shown only while the currency is exactly "INR". Another currency hides the choice but doesn't
// reset it here, so it is still there when the user returns to rupees.
QWidget *rupeeChoice(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    QWidget *choice =
        SettingsParts::stacked({title(texts.rupeeSymbolLabel()),
                                controls.segments(rupeeSymbol, texts.rupeeSymbolLabel(),
                                                  {{"Rs. 1,250", "rs"}, {"₹ 1,250", "symbol"}}, AtOnce),
                                Label::note(texts.rupeeSymbolHelp())},
                               Gap::tight);
    controls.showWhile(choice, [](const SettingTexts &values) { return values.text(currency) == "INR"; });
    return choice;
}

// The entries come from the table that maps separators to their stored texts, so a separator added
// to that table appears here too. It also needs a label from `amountSeparatorLabel()`.
QWidget *separatorField(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<ListEntry> entries;
    for (const auto &[separator, stored] : storedTexts<AmountSeparator>)
        entries.append({amountSeparatorLabel(texts, separator), QString(stored)});
    return controls.dropDown(amountSeparator, texts.amountSeparatorLabel(), entries);
}

// The heading, help and list of titles all depend on `showGstFields`, so they start empty and are
// filled in the callback. The stored title is passed to `documentTitles()` each time, so the list
// is built with the present choice known.
QWidget *defaultTitleBox(SettingControls &controls) {
    Label *heading = title({});
    Label *help = Label::note({});
    auto *field = new DropDown;
    controls.follow(field, [=, &controls] {
        const AppLocalizations &texts = AppLocalizations::of();
        const bool gst = controls.values().isOn(showGstFields);
        heading->setText(gst ? texts.invoiceSettingsDefaultGstTitleLabel()
                             : texts.invoiceSettingsDefaultTaxTitleLabel());
        help->setText(gst ? texts.invoiceSettingsGstTitleHelperGst()
                          : texts.invoiceSettingsGstTitleHelperGeneric());
        // Taken from the heading, so this must come after the heading's text is set.
        field->setAccessibleName(heading->text());
        QList<ListEntry> entries;
        // `documentTitles()` gives the stored text first, while a `ListEntry` takes the label
        // first, so the two are swapped here. Both are strings, and the compiler wouldn't notice a
        // mix-up.
        for (const auto &[stored, label] : documentTitles(texts, controls.values().text(defaultInvoiceTitle)))
            entries.append({label, stored});
        field->setEntries(entries);
    });
    return SettingsParts::boxed({heading, help, controls.bind(field, defaultInvoiceTitle, AtOnce)});
}

QWidget *taxModeBox(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The order of the parts matters: "global" is first and so is the one shown for unknown text.
    // Below, a negative index becomes 0, while 1 for "perItem" stays 1.
    Segments *mode = controls.segments(defaultTaxMode, texts.invoiceSettingsTaxModeLabel(),
                                       {{texts.invoiceSettingsTaxModeGlobal(), "global", "percent"},
                                        {texts.invoiceSettingsTaxModePerItem(), "perItem", "list"}});
    // Like the editor, shows the first mode for any unknown stored text.
    controls.follow(mode, [mode] { mode->setCurrentIndex(std::max(0, mode->currentIndex())); });
    return SettingsParts::boxed({title(texts.invoiceSettingsTaxModeLabel()),
                                 Label::note(texts.invoiceSettingsAppliesNewInvoicesOnly()), mode});
}

} // namespace

// Doesn't check whether the number is locked. `general()` does that before it calls this, and
// another caller has to decide for itself.
QWidget *startingNumberField(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    return controls.textField(invoiceStartingNumber, texts.onboardingInvoiceStartingNumberLabel(),
                              texts.invoiceSettingsStartingNumberHelper());
}

QWidget *leadingZerosSwitch(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    return controls.switchRow(invoiceLeadingZeros, "pin", texts.onboardingLeadingZerosLabel(),
                              texts.onboardingLeadingZerosSubtitle());
}

// The result is kept as a `TextField` until the icon and hint are set, then returned as a plain
// widget like the other shared fields.
QWidget *taxRateField(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    TextField *field = controls.textField(defaultTaxRate, texts.onboardingDefaultTaxRateLabel(),
                                          texts.invoiceSettingsTaxRateHelper());
    field->setIcon("percent");
    field->setHint(texts.invoiceSettingsTaxRateHint());
    return field;
}

// The two note prefixes and the quantity field are made before the columns because they are needed
// again by name: the prefixes to be hidden later, the quantity field for its hint. Their place on
// the page comes from the list below, not from the order in which they are made.
Parts general(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    TextField *creditNotes = controls.textField(creditNotePrefix, texts.creditNotePrefixLabel());
    TextField *debitNotes = controls.textField(debitNotePrefix, texts.debitNotePrefixLabel());
    TextField *quantity = controls.textField(quantityLabel, texts.invoiceSettingsQuantityColumnLabel(),
                                             texts.invoiceSettingsQuantityColumnHelper());
    quantity->setHint(texts.invoiceSettingsQuantityColumnHint());
    // The lock on the starting number is read once, while this list is built. If it changes later,
    // the hint or the field stays as it is until the section is built again.
    QWidget *fields = SettingsParts::columns({
        controls.textField(invoicePrefix, texts.invoiceSettingsPrefixLabel()),
        controls.textField(quotationPrefix, texts.quotationPrefixLabel(), texts.prefixSameAsInvoiceHelper()),
        controls.textField(receiptPrefix, texts.receiptPrefixLabel(), texts.prefixSameAsInvoiceHelper()),
        controls.values().isLocked(invoiceStartingNumber)
            ? new HintBox("lock", texts.invoiceSettingsStartingNumberLockedMessage(), Tone::Amber)
            : startingNumberField(controls),
        leadingZerosSwitch(controls),
        creditNotes,
        debitNotes,
        controls.bind(currencyField(), currency),
        rupeeChoice(controls),
        controls.bind(dateFormatField(), dateFormat),
        separatorField(controls),
        controls.dropDown(
            pdfTimeFormat, texts.invoiceSettingsTimeFormatLabel(),
            {{texts.invoiceSettingsTimeFormat24(), "24"}, {texts.invoiceSettingsTimeFormat12(), "12"}}),
        controls.switchRow(showTimeInPdf, "schedule", texts.invoiceSettingsShowTimeInPdfLabel(),
                           texts.invoiceSettingsShowTimeInPdfSubtitle()),
        quantity,
    });
    // Only the visibility follows the cell. Hidden prefixes keep their stored text and their place
    // in the columns, so they come back unchanged. The lambda copies the two pointers, which stay
    // valid as long as the fields are on the page.
    stateCells().returnsEnabledProvider.follow(fields, [=](bool on) {
        creditNotes->setVisible(on);
        debitNotes->setVisible(on);
    });
    return {fields, controls.textArea(additionalInfo, texts.invoiceSettingsAdditionalInfoLabel()),
            controls.textArea(thankYouNote, texts.invoiceSettingsThankYouNoteLabel()),
            controls.switchRow(hideInvoiceNumberByDefault, "visibility_off",
                               texts.invoiceSettingsHideInvoiceNumberLabel(),
                               texts.invoiceSettingsHideInvoiceNumberSubtitle())};
}

// The parts appear in this order. The GST switch also acts on the box right after it: turning it
// on changes that box's heading and help text and fills its list of titles again. The other
// switches here affect no other part of this section.
Parts tax(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {SettingsParts::columns({taxRateField(controls)}),
            controls.switchRow(showTaxButtonInInvoicePage, "percent", texts.invoiceSettingsTaxEnabledLabel(),
                               texts.invoiceSettingsTaxEnabledSubtitle()),
            taxModeBox(controls),
            controls.switchRow(showGstFields, "receipt_long", texts.invoiceSettingsShowGstFieldsLabel(),
                               texts.invoiceSettingsShowGstFieldsSubtitle()),
            defaultTitleBox(controls),
            controls.switchRow(showRoundOff, "currency_rupee", texts.invoiceSettingsShowRoundOffLabel(),
                               texts.invoiceSettingsShowRoundOffSubtitle())};
}

} // namespace InvoiceSections
