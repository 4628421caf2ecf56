#pragma once

#include <QWidget>

class RailColumn;
class SettingsColumn;

/// A settings page with a column of cards and a panel beside it. In a narrow window, the panel's parts move
/// into the column.
class PanelAndColumn : public QWidget {
public:
    struct Parts {
        SettingsColumn *column;
        /// At the top of the panel.
        QWidget *top;
        /// Replaces `top` in a narrow window, at the top of the column.
        QWidget *narrowTop = nullptr;
        /// At the bottom of the panel, or in a narrow window at the end of the column.
        QWidget *note = nullptr;
    };

    PanelAndColumn(const Parts &parts, int wideFrom);

    QSize minimumSizeHint() const override { return {0, 0}; }

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void arrange();

    const Parts m_parts;
    const int m_wideFrom;
    bool m_wide = true;
    RailColumn *m_panel;
};
