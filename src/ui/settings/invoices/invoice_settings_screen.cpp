/*
 * Shows the invoice settings one section at a time and stores them all together. Once the values
 * are loaded into `m_values`, `buildContent` creates a rail and a row of chips, which both lead to
 * `showSection`. That builds the widgets of the chosen section and puts them in place of the
 * previous card. The widgets work on the screen's values through `m_controls`, so what was entered
 * outlives the card it was entered in, and `save` takes the values from there.
 */
#include "ui/settings/invoices/invoice_settings_screen.h"

#include "core/text/formatters.h"
#include "ui/settings/invoices/invoice_settings.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/panel_and_column.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/rail.h"

#include <QScrollBar>

namespace {

struct Section {
    QString title;
    const char *icon;
    InvoiceSections::Parts (*build)(SettingControls &);
};

// The position in this list is the index that the rail, the chips and `m_section` use.
// `showSection` looks it up in a newly made list, so the order must be the same at each call.
QList<Section> sections() {
    using namespace InvoiceSections;
    const AppLocalizations &texts = AppLocalizations::of();
    return {{texts.invoiceSettingsSectionGeneral(), "settings", general},
            {texts.invoiceSettingsSectionBranding(), "image", branding},
            {texts.invoiceSettingsSectionTax(), "percent", tax},
            {texts.invoiceSettingsSectionItems(), "list", items},
            {texts.invoiceSettingsSectionCustomer(), "person", customer},
            {texts.invoiceSettingsSectionColumns(), "table_chart", columns},
            {"Custom Fields", "dashboard_customize", customFields}};
}

} // namespace

InvoiceSettingsScreen::InvoiceSettingsScreen(std::function<void()> onOpenCustomization)
    : SettingsForm(AppLocalizations::of().invoiceSettingsAppBarTitle()),
      m_onOpenCustomization(std::move(onOpenCustomization)) {
    // The getter stores the default fields of a new company, which `load` may not do. If that fails, the page
    // shows them all the same.
    change(
        this, [](Database &db) { SettingsService::getCustomFieldDefs(db); }, [] {}, [](const Failure &) {});
    load([](Database &db) { return InvoiceSettings::read(db); },
         [this](const SettingTexts &values) {
             // `m_controls` was set up with `m_values`, so the loaded values go into that object
             // before any section widget is built.
             m_values = values;
             return buildContent();
         });
}

QWidget *InvoiceSettingsScreen::buildContent() {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<Rail::Entry> entries;
    QList<ChipRow::Entry> titles;
    for (const Section &section : sections()) {
        entries.append({section.title, section.icon});
        // The size before appending is the index of the new chip: 0 for the first, 1 for the
        // second.
        titles.append({section.title, int(titles.size())});
    }
    m_rail = new Rail(entries);
    m_chips = new ChipRow(titles);
    connect(m_rail, &Rail::chosen, this, &InvoiceSettingsScreen::showSection);
    connect(m_chips, &ChipRow::chosen, this, [this](const QVariant &index) { showSection(index.toInt()); });
    m_column = new SettingsColumn;
    m_card = new QWidget;
    m_column->rows()->addWidget(m_card);
    showSection(0);

    QWidget *promo =
        SettingsParts::promo({"tune", texts.invoiceSettingsPromoTitle(), texts.invoiceSettingsPromoBody(),
                              texts.invoiceSettingsPromoButton()},
                             m_onOpenCustomization);
    addSaveButton(texts.actionSave(), [this] { save(); });
    return new PanelAndColumn({.column = m_column, .top = m_rail, .narrowTop = m_chips, .note = promo},
                              wideFrom);
}

void InvoiceSettingsScreen::showSection(int index) {
    // The user stays in the section until its invalid numbers are corrected.
    const bool isRight = areNumbersRight(m_card);
    if (isRight)
        m_section = index;
    // Also runs when the change is refused: if section 2 has an invalid number and 4 is pressed,
    // both selectors are set back to 2.
    m_rail->setCurrent(m_section);
    m_chips->setValue(m_section);
    if (!isRight)
        return;
    const Section section = sections()[index];
    auto *card = new SectionCard(section.title);
    card->content()->setSpacing(Gap::cards);
    for (QWidget *part : section.build(m_controls))
        card->content()->addWidget(part);
    // The focused widget is about to be deleted, so the focus first moves to whichever selector is
    // visible.
    if (m_card->isAncestorOf(QApplication::focusWidget()))
        (m_rail->isVisible() ? static_cast<QWidget *>(m_rail) : m_chips)->setFocus();
    // `replaceWidget` hands the old layout item to the caller but leaves the old widget alive, so
    // each is deleted on its own.
    delete m_column->rows()->replaceWidget(m_card, card);
    delete std::exchange(m_card, card);
    card->show();
    m_column->verticalScrollBar()->setValue(0);
}

void InvoiceSettingsScreen::save() {
    // The lambdas hold copies, so edits made while storing is under way change neither what is
    // stored nor the formats set afterwards.
    store([values = m_values](Database &db) { InvoiceSettings::store(db, values); },
          [this] { AppError::showPlain(this, AppLocalizations::of().invoiceSettingsSavedMessage()); },
          [values = m_values] {
              AmountFormat::setStyle(values.choice(SettingKey::amountSeparator));
              AppFormatters::setDatePattern(toStoredText(values.choice(SettingKey::dateFormat)));
          });
}
