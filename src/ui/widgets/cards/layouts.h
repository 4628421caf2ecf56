#pragma once

#include "ui/theme/sizes.h"

#include <QBoxLayout>

/// Gives a widget a layout without margins, in which its parts stand one below the other.
QVBoxLayout *rowsIn(QWidget *widget, int spacing = Gap::controls);
/// The same for parts that stand side by side.
QHBoxLayout *columnsIn(QWidget *widget, int spacing = Gap::controls);
