/*
 * Declares a painted text button whose text, icon, look and size are fixed at construction, as its
 * fields are const.
 */
#pragma once

#include "ui/theme/fonts.h"
#include "ui/widgets/controls/painted_button.h"

/// A small text that leads somewhere else.
class Link : public PaintedButton {
    Q_OBJECT

public:
    // Primary has the primary colour without a line, Underlined the muted colour with one.
    enum class Look { Primary, Underlined };

    explicit Link(const QString &text, Look look = Look::Primary, const QString &icon = {},
                  Text size = Text::Small);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    const QString m_text;
    const QString m_icon;
    const Look m_look;
    const Text m_size;
};
