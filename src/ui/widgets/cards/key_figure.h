#pragma once

#include "ui/theme/palette.h"
#include "ui/widgets/controls/painted_button.h"

/// A figure in a card: icon where there is one, label, value.
class KeyFigure : public PaintedButton {
    Q_OBJECT

public:
    struct Content {
        QString icon;
        QString label;
        QString value;
        /// Muted, below the value.
        QString line = {};
        /// Beside the label, in its tone.
        QString note = {};
        Tone noteTone = Tone::Red;
        /// Colours the icon, and the value too unless it is blue.
        Tone tone = Tone::Blue;
        /// The border has this colour too.
        bool alert = false;
    };

    explicit KeyFigure(const Content &content);

    void setContent(const Content &content);
    void setValue(const QString &value);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    int textsWidth() const;

    Content m_content;
};
