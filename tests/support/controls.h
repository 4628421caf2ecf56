#pragma once

#include <QAbstractButton>
#include <QLabel>
#include <QLineEdit>

/// The visible button that carries this text, or has it as tooltip.
inline QAbstractButton *findButton(const QWidget &inside, const QString &text) {
    const QString shown = QString(text).replace('&', "&&");
    for (QAbstractButton *button : inside.findChildren<QAbstractButton *>())
        if (button->isVisible() &&
            (button->text() == shown || button->accessibleName() == text || button->toolTip() == text))
            return button;
    return nullptr;
}

/// The visible field with this label.
inline QLineEdit *findField(const QWidget &inside, const QString &label) {
    for (QLineEdit *edit : inside.findChildren<QLineEdit *>())
        if (edit->isVisible() && edit->accessibleName() == label)
            return edit;
    return nullptr;
}

/// What the visible labels say.
inline QStringList labelsIn(const QWidget &inside) {
    QStringList texts;
    for (const QLabel *label : inside.findChildren<QLabel *>())
        if (label->isVisible())
            texts.append(label->text());
    return texts;
}

/// Whether the text is a part of what a visible label says.
inline bool shows(const QWidget &inside, const QString &text) {
    return !labelsIn(inside).filter(text).isEmpty();
}
