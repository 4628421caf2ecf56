#include "ui/settings/accessibility_settings.h"

#include "core/sales/invoice_number_service.h"
#include "ui/session/as_administrator.h"
#include "ui/session/setting_switch.h"
#include "ui/session/shortcuts.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;

struct Row {
    const char *icon;
    const Setting<bool> &setting;
    Cell<bool> StateCells::*cell;
    Message title;
    Message line = nullptr;
};

const Row rows[] = {
    {"shopping_cart", SettingKey::enablePurchaseBillsAndSuppliers,
     &StateCells::enablePurchaseBillsAndSuppliersProvider, &Texts::settingsPurchaseBillsTitle<>,
     &Texts::dashboardPurchaseBannerSubtitle<>},
    {"admin_panel_settings", SettingKey::purchaseBillsAndSuppliersAdminOnly, nullptr,
     &Texts::settingsPurchaseBillsAdminOnlyTitle<>},
    {"assignment_return", SettingKey::returnsEnabled, &StateCells::returnsEnabledProvider,
     &Texts::returnsSettingTitle<>, &Texts::returnsSettingSubtitle<>},
    {"currency_exchange", SettingKey::cashUpiExchangeEnabled, &StateCells::cashUpiExchangeEnabledProvider,
     &Texts::navServices<>},
    {"bar_chart", SettingKey::reportsAdminOnly, nullptr, &Texts::settingsReportsAdminOnlyTitle<>},
    {"animation", SettingKey::reduceMotion, &StateCells::reduceMotionProvider,
     &Texts::settingsReduceMotionTitle<>},
    {"volume_up", SettingKey::successSound, &StateCells::successSoundProvider,
     &Texts::settingsSuccessSoundTitle<>}};

QWidget *shortcutsCard() {
    auto *card = new SectionCard(Texts::of().dashboardKeyboardShortcutsTitle());
    card->content()->addLayout(AppShortcuts::table());
    return card;
}

} // namespace

AccessibilitySettings::AccessibilitySettings() : SettingsPage(Texts::of().settingsNavAccessibilityLabel()) {
    const Texts &texts = Texts::of();
    auto *switches = new SectionCard;
    for (const Row &row : rows)
        switches->content()->addWidget(
            new SettingSwitch(row.icon, (texts.*row.title)(), row.line ? (texts.*row.line)() : QString(),
                              row.setting, row.cell ? &(stateCells().*row.cell) : nullptr));
    addNumberAccess(switches->content());

    auto *column = new SettingsColumn;
    column->rows()->addWidget(switches);
    column->rows()->addWidget(shortcutsCard());
    body()->addWidget(column, 1);
}

void AccessibilitySettings::addNumberAccess(QVBoxLayout *rows) {
    const Texts &texts = Texts::of();
    const auto entry = [](const QString &text, CustomNumberAccess access) {
        return ListEntry{.text = text, .value = QVariant::fromValue(access)};
    };
    auto *access = new DropDown(texts.settingsCustomNumbersTitle(),
                                {entry(texts.customNumberAccessOff(), CustomNumberAccess::off),
                                 entry(texts.customNumberAccessAdmins(), CustomNumberAccess::admins),
                                 entry(texts.customNumberAccessEveryone(), CustomNumberAccess::everyone)});
    access->setIcon("pin");
    rows->addWidget(access);
    const auto read = [this, access] {
        ask(this, &InvoiceNumberService::access,
            [access](CustomNumberAccess stored) { access->setValue(QVariant::fromValue(stored)); });
    };
    read();
    connect(access, &DropDown::chosen, this, [this, read](const QVariant &value) {
        const auto chosen = value.value<CustomNumberAccess>();
        change(
            this, asAdministrator([chosen](Database &db) { InvoiceNumberService::setAccess(db, chosen); }),
            [] {},
            [this, read](const Failure &failure) {
                read();
                AppError::show(this, failure.text);
            });
    });
}
