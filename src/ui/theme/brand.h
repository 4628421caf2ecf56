#pragma once

#include <QIcon>

/// The program's mark: a Q on a blue tile.
namespace Brand {

void paintMark(QPainter &painter, const QRectF &area);
QIcon windowIcon();

} // namespace Brand
