#pragma once

#include "ui/theme/palette.h"

#include <QWidget>

class Label;

/// A tip or a warning that belongs to the page, with an icon in front.
class HintBox : public QWidget {
public:
    HintBox(const QString &icon, const QString &text, Tone tone = Tone::Blue);

    void setText(const QString &text);
    /// Has screen readers read it out.
    void announce();

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    Tone m_tone;
    Label *m_text;
};
