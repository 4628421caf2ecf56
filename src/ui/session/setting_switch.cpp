#include "ui/session/setting_switch.h"

#include "ui/session/as_administrator.h"

SettingSwitch::SettingSwitch(const QString &icon, const QString &title, const QString &line,
                             const Setting<bool> &setting, Cell<bool> *cell)
    : SwitchRow(icon, title, line) {
    ask(
        this, [setting](Database &db) { return SettingsService::getSetting(db, setting); },
        [this](bool on) { setOn(on); });
    connect(this, &SwitchRow::switched, this, [this, setting, cell](bool on) {
        // Asked by the window, so that the cell is set even if this page has been closed meanwhile.
        change(
            window(),
            asAdministrator([setting, on](Database &db) { SettingsService::setSetting(db, setting, on); }),
            [cell, on] {
                if (cell)
                    cell->set(on);
            },
            [row = QPointer(this), window = window(), on](const Failure &failure) {
                if (row)
                    row->setOn(!on);
                AppError::show(window, failure.text);
            });
    });
}
