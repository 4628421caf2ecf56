#pragma once

#include <QColor>

#include <functional>

class QWidget;

/// A dialog with a colour wheel. `show` is called with each colour that is tried, and with std::nullopt after
/// Cancel.
void pickColor(QWidget *asker, const QColor &first, std::function<void(const std::optional<QColor> &)> show);
