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
        /// The value and the icon speak when this isn't blue.
        Tone tone = Tone::Blue;
        /// Its edge has the tone too.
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
