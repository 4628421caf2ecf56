#pragma once

#include <QAbstractButton>

/// The visible button that carries this text, or has it as tooltip.
inline QAbstractButton *findButton(const QWidget &inside, const QString &text) {
    const QString shown = QString(text).replace('&', "&&");
    for (QAbstractButton *button : inside.findChildren<QAbstractButton *>())
        if (button->isVisible() &&
            (button->text() == shown || button->accessibleName() == text || button->toolTip() == text))
            return button;
    return nullptr;
}
