#pragma once

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"

#include <QLabel>

/// A text in one of the program's sizes and colours. It is never taken for markup.
class Label : public QLabel {
public:
    explicit Label(const QString &text = {}, Text size = Text::Body, Weight weight = Weight::Regular,
                   Shade shade = {});

    static Label *muted(const QString &text, Text size = Text::Body);
    /// A remark beside or below controls: small, muted and wrapped.
    static Label *note(const QString &text);
    /// Above a group of controls: small capitals.
    static Label *groupHeading(const QString &text);

    void setShade(Shade shade);
    /// Has screen readers read out a text that has just appeared.
    void announce();

    /// One line; what doesn't fit ends in an ellipsis and is the tooltip.
    Label *elided();
    /// As many lines as the width asks for.
    Label *wrapped();

    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    Shade m_shade;
    bool m_elided = false;
};
