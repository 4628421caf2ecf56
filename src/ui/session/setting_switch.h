#pragma once

#include "core/company/settings_service.h"
#include "ui/session/state/cell.h"
#include "ui/widgets/overlays/app_error.h"

class Switch;

/// A card with a switch at its end; a press anywhere on it turns the switch.
class SwitchRow : public QWidget {
    Q_OBJECT

public:
    SwitchRow(const QString &icon, const QString &title, const QString &line = {});

    bool isOn() const;
    void setOn(bool on);

Q_SIGNALS:
    /// Only by the user.
    void switched(bool on);

protected:
    void mouseReleaseEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_icon;
    Switch *m_switch;
};

/// A switch of the company's settings. It reads its setting, stores each change at once, and sets the cell
/// that open pages follow.
class SettingSwitch : public SwitchRow {
    Q_OBJECT

public:
    SettingSwitch(const QString &icon, const QString &title, const QString &line,
                  const Setting<bool> &setting, Cell<bool> *cell = nullptr);
};
