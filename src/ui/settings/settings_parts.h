#pragma once

#include "ui/theme/sizes.h"

#include <QWidget>

class Label;

/// What the settings pages are made of, beside their controls.
namespace SettingsParts {

Label *title(const QString &text);

/// One below the other.
QWidget *stacked(const QList<QWidget *> &parts, int spacing = Gap::inner, int indent = 0);
/// In as many equal columns as fit, up to `most`.
QWidget *columns(const QList<QWidget *> &parts, int leastWidth = 232, int most = 2, int spacing = Gap::cards);
/// In a frame of their own.
QWidget *boxed(const QList<QWidget *> &parts);
/// Holds a button or switch at the height of a field's frame, whatever stands below that.
QLayout *besideField(QWidget *control);

struct Promo {
    QString icon;
    QString title;
    QString text;
    QString button;
};

/// Points to what the program's maker can build.
QWidget *promo(const Promo &promo, std::function<void()> pressed);

} // namespace SettingsParts
