#pragma once

#include <QWidget>

class Switch;

/// A card with a switch at its end; a press anywhere on it turns the switch.
class SwitchRow : public QWidget {
    Q_OBJECT

public:
    SwitchRow(const QString &icon, const QString &title, const QString &line = {});

    bool isOn() const;
    void setOn(bool on);

Q_SIGNALS:
    /// Not emitted when set by code.
    void switched(bool on);

protected:
    void mouseReleaseEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    QString m_icon;
    Switch *m_switch;
};
