/*
 * Builds the column of options that depend on the chosen template. Each option is bound to its
 * setting through SettingControls and paired with the templates it applies to; a rule given to
 * showWhile() then shows or hides it from the current values. Hidden options keep their values, as
 * hiding changes no setting. The text sizes form a card of their own, with one overall size, a
 * size for each section and a reset button.
 */
#include "ui/settings/appearance/display_options.h"

#include "ui/settings/appearance/pdf_appearance.h"
#include "ui/settings/setting_controls.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/controls/expander.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace {

using namespace SettingKey;
using namespace SettingsParts;
using PdfAppearance::sectionSizes;

QList<ListEntry> textSizes() {
    return sizeEntries({"small", "medium", "large", "xlarge"});
}

// Labels and settings are matched by position, so the labels must stay in the order of
// PdfAppearance::sectionSizes. The first entry of each list stands for the overall size, the
// others are the same sizes as in the overall field.
QWidget *sectionSizeFields(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString labels[sectionSizes.size()] = {
        texts.pdfSettingsCompanyNameSizeLabel(), texts.pdfSettingsDocTitleSizeLabel(),
        texts.pdfSettingsTableHeaderSizeLabel(), texts.pdfSettingsTableItemsSizeLabel(),
        texts.pdfSettingsTotalsSizeLabel()};
    const auto entries = QList<ListEntry>{{texts.pdfFontSizeSameAsOverallLabel(), QString("")}} + textSizes();
    QList<QWidget *> fields;
    for (size_t section = 0; section < sectionSizes.size(); ++section)
        fields.append(controls.dropDown(sectionSizes[section], labels[section], entries));
    return stacked(fields);
}

// The reset button takes the overall size and the section sizes back together, and shows only
// while there is something to take back.
QWidget *textSizeCard(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The default in the form in which settings hold it, so that it can be both written and
    // compared as text. The lambdas copy it because they outlive this function.
    const QString usual = toStoredText(pdfFontSize.initial);
    auto *reset = new Button(Button::Kind::Text, texts.actionReset());
    QObject::connect(reset, &Button::clicked, &controls, [usual, &controls] {
        controls.set(pdfFontSize, usual);
        for (const SettingName section : sectionSizes)
            controls.set(section, "");
    });
    // True if the overall size differs from its default or at least one section has a size of its
    // own. A section size alone is enough, even while the overall size is at its default.
    controls.showWhile(reset, [usual](const SettingTexts &values) {
        return values.text(pdfFontSize) != usual ||
               std::ranges::any_of(sectionSizes,
                                   [&](SettingName section) { return !values.text(section).isEmpty(); });
    });
    auto *overall = new QWidget;
    auto *row = new QHBoxLayout(overall);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(controls.dropDown(pdfFontSize, texts.pdfSettingsFontSizeLabel(), textSizes()), 1);
    row->addWidget(reset);

    QWidget *sections = sectionSizeFields(controls);

    return boxed({overall, new Expander(texts.pdfSettingsSectionSizesLabel(), sections), sections});
}

} // namespace

QWidget *displayOptions(SettingControls &controls) {
    using enum InvoiceTemplate;
    const AppLocalizations &texts = AppLocalizations::of();
    // An option that applies to another template needs only a change in its list here. With
    // `thermal` the total quantity, the item layout and the company name size remain; with
    // `gridClassic` the total quantity, the orientation and the text size card. The name size for
    // `thermal` is a separate setting from the one in that card, though both have the same label.
    const struct {
        QWidget *option;
        QList<InvoiceTemplate> templates;
    } options[] = {
        {controls.switchRow(showTotalQuantity, {}, texts.pdfSettingsShowTotalQtyRowLabel()),
         {compact, gridClassic, thermal}},
        {boxed({title(texts.pdfSettingsOrientationLabel()),
                controls.segments(pdfLandscape, texts.pdfSettingsOrientationLabel(),
                                  {{texts.pdfSettingsOrientationPortrait(), "false"},
                                   {texts.pdfSettingsOrientationLandscape(), "true"}})}),
         {gridClassic}},
        {boxed({title(texts.pdfSettingsItemLayoutLabel()),
                controls.segments(thermalItemLayout, texts.pdfSettingsItemLayoutLabel(),
                                  {{texts.pdfSettingsItemLayoutTableLabel(), "table", "table_rows"},
                                   {texts.pdfSettingsItemLayoutDetailedLabel(), "detailed", "view_agenda"}}),
                Label::note(texts.pdfSettingsItemLayoutHelpText())}),
         {thermal}},
        {controls.dropDown(thermalCompanyNameSize, texts.pdfSettingsCompanyNameSizeLabel(),
                           sizeEntries({"xsmall", "small", "medium", "large"})),
         {thermal}},
        {textSizeCard(controls), {classic, modern, minimal, executive, compact, gridClassic}}};

    QList<QWidget *> parts{Label::groupHeading(texts.pdfSettingsDisplayOptionsLabel())};
    for (const auto &row : options) {
        // The list is copied into the rule, because `options` is gone once this function returns
        // while the rule is asked again later.
        controls.showWhile(row.option, [templates = row.templates](const SettingTexts &values) {
            return templates.contains(values.choice(invoiceTemplate));
        });
        parts.append(row.option);
    }
    return stacked(parts, Gap::controls);
}
