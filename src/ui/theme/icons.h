#pragma once

#include "ui/theme/palette.h"

#include <QIcon>

/// Icons are named as in the Material Icons font ("check_circle") and drawn in any size and colour.
namespace Icons {

void paint(QPainter &painter, const QString &name, const QRectF &area, const QColor &color);

/// An icon for Qt's own controls. It takes its colour while it is painted, so it follows the theme.
QIcon icon(const QString &name, Shade shade = &QvPalette::mutedText);

/// False for a name that the font lacks.
bool exists(const QString &name);

} // namespace Icons
