#pragma once

#include "core/company/settings_service.h"
#include "ui/session/state/cell.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/overlays/app_error.h"

/// A switch of the company's settings. It reads its setting, stores each change at once, and sets the cell
/// that open pages follow.
class SettingSwitch : public SwitchRow {
    Q_OBJECT

public:
    SettingSwitch(const QString &icon, const QString &title, const QString &line,
                  const Setting<bool> &setting, Cell<bool> *cell = nullptr);
};
