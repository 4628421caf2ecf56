#pragma once

#include <QColor>

#include <functional>

class QWidget;

/// A dialog with a colour wheel. `show` gets each colour as it is tried, and none when the user cancels.
void pickColor(QWidget *asker, const QColor &first, std::function<void(const std::optional<QColor> &)> show);
