#pragma once

#include "ui/widgets/controls/painted_button.h"

/// A large button for one option: icon, title, a line of text, and an arrow.
class OptionTile : public PaintedButton {
public:
    OptionTile(const QString &icon, const QString &title, const QString &line);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QRect textArea(int width) const;

    const QString m_icon;
    const QString m_title;
    const QString m_line;
};
