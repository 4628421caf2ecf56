#pragma once

#include "ui/theme/sizes.h"

#include <QWidget>

class Label;

/// Layouts and small parts of the settings pages; their controls come from `SettingControls`.
namespace SettingsParts {

Label *title(const QString &text);

/// One below the other.
QWidget *stacked(const QList<QWidget *> &parts, int spacing = Gap::inner, int indent = 0);
/// In as many equal columns as fit, up to `most`.
QWidget *columns(const QList<QWidget *> &parts, int leastWidth = 232, int most = 2, int spacing = Gap::cards);
/// In a frame of their own.
QWidget *boxed(const QList<QWidget *> &parts);
/// Aligns a button or switch with a field's frame, whatever text is below the frame.
QLayout *besideField(QWidget *control);

struct Promo {
    QString icon;
    QString title;
    QString text;
    QString button;
};

/// A card that points to custom work by the program's maker.
QWidget *promo(const Promo &promo, std::function<void()> pressed);

} // namespace SettingsParts
