/*
 * Shows a table of product fields as switches and saves the choices as one config. Loading fills
 * `m_config` and then builds the card from it. A switch with a field writes its flag back through
 * a pointer to the config's member, so saving never has to read the controls: it stores a copy of
 * `m_config`.
 */
#include "ui/settings/product_columns_settings_screen.h"

#include "core/company/settings_service.h"
#include "core/records/product_fields.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_header.h"

namespace {

using Texts = AppLocalizations;
using Columns = ProductColumnsConfig;
using Message = QString (Texts::*)() const;

/// A row without a field is always on; one without an icon begins a section.
struct Row {
    const char *icon;
    Message title;
    // May be null only in a section heading, since `buildCard` calls it for each row with an icon.
    Message line = nullptr;
    bool Columns::*field = nullptr;
};

// The order here is the order on the page. The row for `productMetadata` has to stay, since
// `buildCard` makes the widget behind `m_details` right after it and later uses that pointer
// without a check.
constexpr Row rows[] = {
    {"label", &Texts::productColumnsNameLabel<>, &Texts::productColumnsAlwaysRequiredSubtitle<>},
    {"currency_rupee", &Texts::productMgmtPriceLabel<>, &Texts::productColumnsAlwaysRequiredSubtitle<>},
    {"inventory_2", &Texts::productColumnsStockLabel<>, &Texts::productColumnsStockSubtitle<>,
     &Columns::stock},
    {nullptr, &Texts::productColumnsProductFieldsSectionTitle<>},
    {"translate", &Texts::productColumnsAliasNameLabel<>, &Texts::productColumnsAliasNameSubtitle<>,
     &Columns::aliasName},
    {"percent", &Texts::productColumnsTaxRateLabel<>, &Texts::productColumnsTaxRateSubtitle<>,
     &Columns::taxRate},
    {"qr_code", &Texts::productMgmtHsnSacLabel<>, &Texts::productColumnsHsnSacSubtitle<>, &Columns::hsncode},
    {"notes", &Texts::productMgmtDescriptionLabel<>, &Texts::productColumnsDescriptionSubtitle<>,
     &Columns::description},
    {"shopping_cart", &Texts::productColumnsPurchasePriceLabel<>,
     &Texts::productColumnsPurchasePriceSubtitle<>, &Columns::purchasePrice},
    {"admin_panel_settings", &Texts::productColumnsPurchasePriceAdminOnlyLabel<>,
     &Texts::productColumnsPurchasePriceAdminOnlySubtitle<>, &Columns::purchasePriceAdminOnly},
    {"inventory_2", &Texts::productColumnsStockEditAdminOnlyLabel<>,
     &Texts::productColumnsStockEditAdminOnlySubtitle<>, &Columns::stockEditAdminOnly},
    {"discount", &Texts::productColumnsDefaultDiscountLabel<>,
     &Texts::productColumnsDefaultDiscountSubtitle<>, &Columns::defaultDiscount},
    {"straighten", &Texts::productColumnsUnitLabel<>, &Texts::productColumnsUnitSubtitle<>, &Columns::unit},
    {"category", &Texts::productColumnsProductServiceTypeLabel<>,
     &Texts::productColumnsProductServiceTypeSubtitle<>, &Columns::type},
    {"more_horiz", &Texts::productColumnsMetadataLabel<>, &Texts::productColumnsMetadataSubtitle<>,
     &Columns::productMetadata},
    {nullptr, &Texts::labelInvoice<>},
    {"add_card", &Texts::productColumnsExtraCostLabel<>, &Texts::productColumnsExtraCostSubtitle<>,
     &Columns::extraCost}};

} // namespace

ProductColumnsSettingsScreen::ProductColumnsSettingsScreen(WayBack wayBack)
    : SettingsForm(Texts::of().productColumnsScreenTitle()) {
    if (wayBack == WayBack::Arrow)
        header()->addBackArrow();
    load([](Database &db) { return SettingsService::getSetting(db, SettingKey::productColumnsConfig); },
         [this](const Columns &config) {
             // Has to come before the build, since the switches take their first state from
             // `m_config`.
             m_config = config;
             return buildContent();
         });
}

// Runs only once the config has been read, so there is no Save button while `m_config` still has
// its start values.
QWidget *ProductColumnsSettingsScreen::buildContent() {
    auto *column = new SettingsColumn;
    column->rows()->addWidget(buildCard());
    addSaveButton(Texts::of().actionSave(), [this] { save(); });
    return column;
}

QWidget *ProductColumnsSettingsScreen::buildCard() {
    const AppLocalizations &texts = Texts::of();
    auto *card = new SectionCard;
    card->content()->addWidget(Label::muted(texts.productColumnsIntroText())->wrapped());
    for (const Row &row : rows) {
        if (!row.icon) {
            card->content()->addWidget(Label::groupHeading((texts.*row.title)()));
            continue;
        }
        auto *control = new SwitchRow(row.icon, (texts.*row.title)(), (texts.*row.line)());
        add(card->content(), row.field, control);
        // The details come directly below the switch that shows and hides them. Rows without a
        // field have a null pointer here, which doesn't match.
        if (row.field == &Columns::productMetadata)
            card->content()->addWidget(buildDetails());
    }
    // Sets the state for the loaded config; from then on the handler in `add` does it.
    m_details->setVisible(m_config.productMetadata);
    return card;
}

QWidget *ProductColumnsSettingsScreen::buildDetails() {
    m_details = new QWidget;
    auto *rows = new QVBoxLayout(m_details);
    rows->setContentsMargins(Gap::sections, 0, 0, 0);
    rows->setSpacing(Gap::inner);
    // The details are flags of the same config, so they go through `add` like the rows of the card
    // and are saved with them.
    for (const ProductField &field : ProductFields::details())
        add(rows, field.isOn, new SwitchRow({}, (Texts::of().*field.label)()));
    return m_details;
}

// Without a `field`, the switch is fixed at on and gets no handler, so it has no effect on
// `m_config`.
void ProductColumnsSettingsScreen::add(QBoxLayout *rows, bool Columns::*field, SwitchRow *row) {
    rows->addWidget(row);
    if (!field) {
        row->setOn(true);
        row->setEnabled(false);
        return;
    }
    // Set before connecting, so that the first state can't reach the handler. That one uses
    // `m_details`, which is still null while the rows up to `productMetadata` are made.
    row->setOn(m_config.*field);
    connect(row, &SwitchRow::switched, this, [this, field](bool on) {
        m_config.*field = on;
        // Runs after a change of any field, though only `productMetadata` alters the result.
        // Hiding the details leaves their flags alone: if one is on when `productMetadata` is
        // switched off, it's saved as on, and is still on when the details are shown again.
        m_details->setVisible(m_config.productMetadata);
    });
}

void ProductColumnsSettingsScreen::save() {
    // The job has its own copy, so a switch that is changed while it runs alters `m_config` but
    // not what is being stored.
    store([config = m_config](
              Database &db) { SettingsService::setSetting(db, SettingKey::productColumnsConfig, config); },
          [this] { AppError::showPlain(this, Texts::of().productColumnsSavedMessage()); });
}
