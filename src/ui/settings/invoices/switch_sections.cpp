/*
 * Builds the sections for items, customers and columns, mainly from constant tables in which each
 * entry describes one switch. `switches` walks through a table, has `switchOf` create each widget
 * and ties dependent rows to the setting of the row directly above. The state isn't kept in the
 * widgets but in the values behind `SettingControls`, which other parts can follow.
 * `detailColumns` stands apart, because its switches share a single stored text that has to be
 * taken apart and put together again.
 */
#include "core/records/product_fields.h"
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"

namespace InvoiceSections {

namespace {

using namespace SettingKey;
using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;

constexpr int mostCustomerFields = 5;

// Title and line are pointers to member functions of the localizations, not texts. This lets the
// tables be constants, while the words are fetched when the widget is built.
struct Row {
    /// How the row depends on the switch above it.
    enum Need { Nothing, ShownWhileOn, EnabledWhileOn };

    /// nullptr for something that is always on.
    const Setting<bool> *setting;
    const char *icon;
    Message title;
    Message line;
    Need need = Nothing;
};

// The missing setting makes `switchOf` create a switch that is on and can't be changed. A row that
// depends on the one above must not follow such a row, since there would be no setting to depend
// on.
constexpr Row always(Message title) {
    return {nullptr, "check_circle", title, &Texts::invoiceSettingsColumnRequiredSubtitle<>};
}

// Belongs directly below the switch of the customer field it is about, because it is shown only
// while that one is on.
constexpr Row printed(const Setting<bool> &setting) {
    return {&setting, "print", &Texts::invoiceSettingsPrintOnPdfLabel<>,
            &Texts::invoiceSettingsPrintOnPdfSubtitle<>, Row::ShownWhileOn};
}

constexpr Row itemRows[] = {
    {&showAliasNameInPdf, "translate", &Texts::invoiceSettingsShowAliasNameLabel<>,
     &Texts::invoiceSettingsShowAliasNameSubtitle<>},
    {&fractionalQuantity, "pin", &Texts::invoiceSettingsAllowFractionalQtyLabel<>,
     &Texts::invoiceSettingsAllowFractionalQtySubtitle<>},
    {&showTypeTag, "label", &Texts::invoiceSettingsShowTypeTagLabel<>,
     &Texts::invoiceSettingsShowTypeTagSubtitle<>},
    {&allowDuplicateInvoiceItems, "content_copy", &Texts::invoiceSettingsAllowDuplicateItemsLabel<>,
     &Texts::invoiceSettingsAllowDuplicateItemsSubtitle<>},
    {&showPreviousBalance, "account_balance_wallet", &Texts::invoiceSettingsShowPrevBalanceLabel<>,
     &Texts::invoiceSettingsShowPrevBalanceSubtitle<>}};

constexpr Row customerRows[] = {
    {&showCustomerBusinessNameInPdf, "business", &Texts::invoiceSettingsShowCustomerBusinessNameLabel<>,
     &Texts::invoiceSettingsShowCustomerBusinessNameSubtitle<>},
    {&showCustomerAddressInPdf, "location_on", &Texts::invoiceSettingsShowCustomerAddressLabel<>,
     &Texts::invoiceSettingsShowCustomerAddressSubtitle<>},
    {&showCustomerPhoneInPdf, "phone", &Texts::invoiceSettingsShowCustomerPhoneLabel<>,
     &Texts::invoiceSettingsShowCustomerPhoneSubtitle<>},
    {&showCustomerEmailInPdf, "email", &Texts::invoiceSettingsShowCustomerEmailLabel<>,
     &Texts::invoiceSettingsShowCustomerEmailSubtitle<>},
    {&showCustomerGstinInPdf, "badge", &Texts::invoiceSettingsShowCustomerGstinLabel<>,
     &Texts::invoiceSettingsShowCustomerGstinSubtitle<>}};

// The order carries meaning: each `printed` row is tied to the entry before it. Moving
// `printed(showCustomerDobInPdf)` below the age switch, for example, would make it appear and
// vanish with the age.
constexpr Row customerFieldRows[] = {
    {&shippingAddressEnabled, "local_shipping", &Texts::invoiceSettingsShippingAddressLabel<>,
     &Texts::invoiceSettingsShippingAddressSubtitle<>},
    printed(showShipToInPdf),
    {&customerDobEnabled, "cake", &Texts::invoiceSettingsCustomerDobLabel<>,
     &Texts::invoiceSettingsCustomerDobSubtitle<>},
    printed(showCustomerDobInPdf),
    {&customerAgeEnabled, "numbers", &Texts::invoiceSettingsCustomerAgeLabel<>,
     &Texts::invoiceSettingsCustomerAgeSubtitle<>},
    printed(showCustomerAgeInPdf),
    {&customerGenderEnabled, "people", &Texts::invoiceSettingsCustomerGenderLabel<>,
     &Texts::invoiceSettingsCustomerGenderSubtitle<>},
    printed(showCustomerGenderInPdf),
    {&customerCustomFieldsEnabled, "dashboard_customize", &Texts::invoiceSettingsCustomerCustomFieldsLabel<>,
     &Texts::invoiceSettingsCustomerCustomFieldsSubtitle<>}};

// Two rows depend on their predecessor: the new line for descriptions is shown only with the
// description column, and the tax split can be switched only while the tax column is on. A new
// column must not be put between such a pair.
constexpr Row columnRows[] = {{&showSlNoInPdf, "format_list_numbered", &Texts::invoiceSettingsShowSlNoLabel<>,
                               &Texts::invoiceSettingsShowSlNoSubtitle<>},
                              always(&Texts::invoiceSettingsColumnItemNameLabel<>),
                              {&showDescriptionInPdf, "notes", &Texts::invoiceSettingsShowDescriptionLabel<>,
                               &Texts::invoiceSettingsShowDescriptionSubtitle<>},
                              {&descriptionNewLineInPdf, "subdirectory_arrow_right",
                               &Texts::invoiceSettingsDescriptionNewLineLabel<>,
                               &Texts::invoiceSettingsDescriptionNewLineSubtitle<>, Row::ShownWhileOn},
                              {&showGstFields, "receipt_long", &Texts::invoiceSettingsColumnHsnLabel<>,
                               &Texts::invoiceSettingsColumnHsnSubtitle<>},
                              {&showQuantity, "pin", &Texts::invoiceSettingsShowQuantityLabel<>,
                               &Texts::invoiceSettingsShowQuantitySubtitle<>},
                              always(&Texts::invoiceSettingsColumnPriceLabel<>),
                              {&showTaxColumn, "percent", &Texts::invoiceSettingsColumnTaxLabel<>,
                               &Texts::invoiceSettingsColumnTaxSubtitle<>},
                              {&showCgstSgst, "call_split", &Texts::invoiceSettingsSplitCgstSgstLabel<>,
                               &Texts::invoiceSettingsSplitCgstSgstSubtitle<>, Row::EnabledWhileOn},
                              {&showDiscount, "discount", &Texts::invoiceSettingsShowDiscountLabel<>,
                               &Texts::invoiceSettingsShowDiscountSubtitle<>},
                              always(&Texts::invoiceSettingsColumnTotalLabel<>)};

QWidget *indented(QWidget *part) {
    return SettingsParts::stacked({part}, 0, Gap::sections);
}

QWidget *switchOf(SettingControls &controls, const Row &row) {
    const QString title = (Texts::of().*row.title)();
    const QString line = (Texts::of().*row.line)();
    if (row.setting)
        return controls.switchRow(*row.setting, row.icon, title, line);
    // This switch isn't connected to any setting; it only tells the user that the column is always
    // there.
    auto *fixed = new SwitchRow(row.icon, title, line);
    fixed->setOn(true);
    fixed->setEnabled(false);
    return fixed;
}

QWidget *switches(SettingControls &controls, std::span<const Row> rows) {
    Parts parts;
    // The setting of the previous row. It is still null at the first row, so a table can't begin
    // with a dependent one.
    const Setting<bool> *above = nullptr;
    for (const Row &row : rows) {
        QWidget *part = switchOf(controls, row);
        // Indenting comes before the tie, so that the wrapper is hidden or disabled together with
        // the switch inside it.
        if (row.need != Row::Nothing)
            part = indented(part);
        if (row.need == Row::ShownWhileOn)
            controls.showWhileOn(part, *above);
        // `above` is captured by value, so the lambda keeps the setting of this row's predecessor
        // when the loop moves on.
        if (row.need == Row::EnabledWhileOn)
            controls.follow(part, [=, &controls] { part->setEnabled(controls.values().isOn(*above)); });
        parts.append(part);
        // Moves on at dependent rows as well. Two dependent rows in succession would therefore
        // form a chain, with the second following the first and not the switch above both.
        above = row.setting;
    }
    return SettingsParts::stacked(parts);
}

// Creates one switch for each product detail, all working on the same setting. The text is parsed
// again whenever it is needed, so no switch holds a list of its own that could become outdated.
QWidget *detailColumns(SettingControls &controls) {
    const Texts &texts = Texts::of();
    const auto printedOf = [](const SettingTexts &values) {
        return InvoiceSettings::printedDetails(values.text(invoicePdfMetadataColumns));
    };
    Parts rows;
    for (const ProductField &field : ProductFields::details()) {
        auto *row = new SwitchRow({}, (texts.*field.label)());
        row->setOn(printedOf(controls.values()).contains(field.key));
        QObject::connect(row, &SwitchRow::switched, &controls, [=, &controls](bool on) {
            // Begins with the current keys, so that changes by the other switches are kept.
            // Removing the key first avoids a duplicate: from [a, b], switching b off gives [a],
            // and switching c on then gives [a, c].
            QStringList keys = printedOf(controls.values());
            keys.removeAll(field.key);
            if (on)
                keys.append(field.key);
            controls.set(invoicePdfMetadataColumns, InvoiceSettings::printedDetailsText(keys));
        });
        rows.append(row);
    }
    auto *warning = new HintBox("warning_amber", texts.pdfSettingsMetadataColumnsWarning(), Tone::Amber);
    // The warning is visible as long as at least one detail is printed in a column of its own.
    controls.showWhile(warning, [=](const SettingTexts &values) { return !printedOf(values).isEmpty(); });
    constexpr int leastColumn = 200;
    return SettingsParts::boxed({SettingsParts::title(texts.pdfSettingsMetadataColumnsLabel()),
                                 Label::note(texts.pdfSettingsMetadataColumnsHint()),
                                 (new Label(texts.invoiceSettingsMetadataColumnsGridClassicNote(),
                                            Text::Small, Weight::Bold, Tone::Red))
                                     ->wrapped(),
                                 SettingsParts::columns(rows, leastColumn, 3, Gap::inner), warning});
}

} // namespace

Parts items(SettingControls &controls) {
    return {switches(controls, itemRows)};
}

Parts customer(SettingControls &controls) {
    const Texts &texts = Texts::of();
    // The editor is indented and tied to `customerCustomFieldsEnabled` by hand, since it isn't an
    // entry of a table. The switch for that setting is the last of `customerFieldRows`, and the
    // editor is returned right after those rows, so it looks like one more dependent row.
    QWidget *ownFields =
        indented(definitionsEditor(controls, customerCustomFieldDefs,
                                   {.idPrefix = "ccf",
                                    .newFieldHint = texts.invoiceSettingsCustomerCustomFieldHint(),
                                    .showPdfToggle = true,
                                    .maxFields = mostCustomerFields}));
    controls.showWhileOn(ownFields, customerCustomFieldsEnabled);
    return {Label::note(texts.invoiceSettingsCustomerSectionHint()), switches(controls, customerRows),
            SettingsParts::stacked({Label::groupHeading(texts.invoiceSettingsCustomerFieldsHeader()),
                                    Label::note(texts.invoiceSettingsCustomerFieldsHint())},
                                   Gap::tight),
            switches(controls, customerFieldRows), ownFields};
}

Parts columns(SettingControls &controls) {
    return {Label::note(Texts::of().invoiceSettingsColumnsSectionHint()), switches(controls, columnRows),
            detailColumns(controls)};
}

} // namespace InvoiceSections
