#pragma once

#include "ui/theme/palette.h"
#include "ui/widgets/controls/painted_button.h"

#include <optional>

/// An icon with its name below.
class CaptionButton : public PaintedButton {
public:
    /// With a tone it is a large tile in that colour.
    CaptionButton(const QString &icon, const QString &caption, const QString &tooltip,
                  std::optional<Tone> tone = {});

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    int iconSide() const;
    const QFont &font() const;

    QString m_icon;
    QString m_caption;
    std::optional<Tone> m_tone;
};
