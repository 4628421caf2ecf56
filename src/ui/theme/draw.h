#pragma once

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"

#include <QPainter>

/// What several controls paint the same way.
namespace Draw {

/// A rounded box whose line lies inside the area.
void box(QPainter &painter, const QRectF &area, qreal corner, const QColor &fill,
         const QColor &line = Qt::transparent, qreal lineWidth = 1);

/// The keyboard focus of a control: a line of 2 on its own edge.
void focusRing(QPainter &painter, const QRectF &area, qreal corner);

/// The soft shadow of pop-ups and message bars.
void shadow(QPainter &painter, const QRectF &area, qreal corner);

/// One line, ended by an ellipsis where the area ends. True when it was cut.
bool text(QPainter &painter, const QRectF &area, const QString &text, const QFont &font, const QColor &color,
          Qt::Alignment alignment = Qt::AlignLeft | Qt::AlignVCenter);

int textWidth(const QFont &font, const QString &text);

/// Three quarters of a circle: something is under way.
void ring(QPainter &painter, const QRectF &area, const QColor &color, int angle, qreal lineWidth = 2);

} // namespace Draw
