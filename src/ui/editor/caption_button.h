/*
 * A button in two looks; the one chosen at construction stays for good and decides its icon size,
 * font, padding, colours and border.
 */
#pragma once

#include "ui/theme/palette.h"
#include "ui/widgets/controls/painted_button.h"

/// An icon with its name below.
class CaptionButton : public PaintedButton {
public:
    enum class Look { Small, Tile };

    CaptionButton(const QString &icon, const QString &caption, const QString &tooltip,
                  Look look = Look::Small);

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    int iconSide() const;
    const QFont &font() const;

    QString m_icon;
    QString m_caption;
    bool m_isTile;
};
