/*
 * Builds the section where a company defines its own fields, with an editor beside a preview. The
 * two don't know each other: the editor's list is written to the setting as text, and the preview
 * follows the settings and parses that text again. A label being typed therefore reaches the
 * preview through the setting. `definitionsEditor()` takes the setting's name and the options as
 * arguments, so the same wiring works for another list of definitions.
 */
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/invoices/sample_picture.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/settings_parts.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/cards/turning_row.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"

namespace InvoiceSections {

namespace {

constexpr int sideBySideFrom = 700;

/// The labels three to a row, as documents print them.
class FieldsTable : public QWidget {
public:
    // The extra pixel leaves room for the bottom line, since `drawRect()` with a thin pen reaches
    // one pixel beyond the rectangle's height. The height depends on the number of rows, so it is
    // set again with each new list.
    void setDefinitions(const QList<CustomFieldDef> &definitions) {
        m_definitions = definitions;
        setFixedHeight(rows() * rowHeight() + 1);
        update();
    }

protected:
    // Draws whole rows, so four fields give six cells, the last two with a frame and no text. One
    // pixel of the width is kept for the right line: a width of 301 gives cells of 100, and the
    // last line falls on pixel 300.
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        const int cellWidth = (width() - 1) / perRow;
        QPainter painter(this);
        for (int index = 0; index < rows() * perRow; ++index) {
            const QRect cell(index % perRow * cellWidth, index / perRow * rowHeight(), cellWidth,
                             rowHeight());
            painter.setPen(colors.thinLine);
            painter.drawRect(cell);
            if (index >= m_definitions.size())
                continue;
            // The label and the sample share this rectangle, one at its top and one at its bottom.
            // They don't overlap because `rowHeight()` leaves exactly two lines between the gaps.
            const QRect inside = cell.adjusted(Gap::inner, Gap::inner, -Gap::tight, -Gap::inner);
            Draw::elided(painter, inside, m_definitions[index].label,
                         Fonts::font(Text::Smallest, Weight::Bold), colors.text, Qt::AlignTop);
            Draw::text(painter, inside, "Sample value", Fonts::font(Text::Smallest), colors.mutedText,
                       Qt::AlignBottom);
        }
    }

private:
    static constexpr int perRow = 3;

    static int rowHeight() { return 2 * Fonts::lineHeight(Text::Smallest) + 2 * Gap::inner; }

    // Rounds up: 3 fields give 5 / 3 = 1 row, 4 give 6 / 3 = 2, and none give 2 / 3 = 0.
    int rows() const { return int(m_definitions.size() + perRow - 1) / perRow; }

    QList<CustomFieldDef> m_definitions;
};

QWidget *preview(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *card = new SectionCard(texts.createInvoicePreviewLabel(), Gap::controls);
    auto *table = new FieldsTable;
    Label *none = Label::note("Add a field to see the preview.");
    card->content()->addWidget(table);
    card->content()->addWidget(none);
    card->content()->addWidget(Label::note(texts.pdfSettingsPreviewDisclaimer()));
    // The table and the note take turns, so an empty list shows the note and not a bare line.
    controls.follow(card, [=, &controls] {
        const auto definitions =
            InvoiceSettings::fieldDefs(controls.values().text(SettingKey::customFieldDefs));
        table->setDefinitions(definitions);
        table->setVisible(!definitions.isEmpty());
        none->setVisible(definitions.isEmpty());
    });
    return SettingsParts::stacked({card});
}

} // namespace

// The setting is read once, when the editor is built. Afterwards data goes only from the editor to
// the setting, so storing a change doesn't rebuild the row in which the user is typing.
QWidget *definitionsEditor(SettingControls &controls, SettingName setting,
                           const CustomFieldDefsEditor::Options &options) {
    auto *editor =
        new CustomFieldDefsEditor(InvoiceSettings::fieldDefs(controls.values().text(setting)), options);
    QObject::connect(editor, &CustomFieldDefsEditor::changed, &controls,
                     [setting, &controls](const QList<CustomFieldDef> &definitions) {
                         controls.set(setting, InvoiceSettings::fieldDefsText(definitions));
                     });
    return editor;
}

// The options give only an id prefix and a hint, so this editor has no limit and no print buttons.
// Turning the switch off hides the editor and the preview, but nothing here clears the
// definitions.
Parts customFields(SettingControls &controls) {
    auto *both = new TurningRow(sideBySideFrom, Gap::cards);
    both->row()->addWidget(
        definitionsEditor(controls, SettingKey::customFieldDefs, {"cf", "e.g. Vehicle No"}), 3);
    both->row()->addWidget(preview(controls), 2);
    controls.showWhileOn(both, SettingKey::customFieldsEnabled);
    return {SettingsParts::stacked(
                {Label::note("Define fields once here (e.g. Vehicle No, Delivery Note), then fill their "
                             "values on each invoice. Not tied to the customer."),
                 Label::note(AppLocalizations::of().invoiceSettingsCustomFieldsPageSupportNote()),
                 new SamplePicture("images/grid_classic_additional_fields.png"),
                 Label::note("Tap to view full size")}),
            controls.switchRow(SettingKey::customFieldsEnabled, "dashboard_customize", "Enable Custom Fields",
                               "Show a Custom Fields section on the create-invoice screen"),
            both};
}

} // namespace InvoiceSections
