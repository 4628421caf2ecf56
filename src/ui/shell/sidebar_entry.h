#pragma once

#include "ui/widgets/controls/painted_button.h"

/// One line of the sidebar: icon and label. Collapsed, it shows the icon. The tooltip has what isn't shown of
/// the label.
class SidebarEntry : public PaintedButton {
    Q_OBJECT

public:
    enum class Kind {
        Page,
        InGroup,
        Group,
        Action,
        Menu, ///< framed; a press opens a menu
    };

    SidebarEntry(const QString &icon, const QString &label, Kind kind = Kind::Page);

    /// Shown as given: "&" doesn't make a mnemonic.
    void setLabel(const QString &label);
    void setCollapsed(bool collapsed);
    /// Whether the pages of a group are shown below it.
    void setOpen(bool open);

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    const QString m_icon;
    const Kind m_kind;
    QString m_label;
    bool m_collapsed = false;
    bool m_open = false;
};
