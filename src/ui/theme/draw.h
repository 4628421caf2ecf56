#pragma once

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"

#include <QPainter>

#include <functional>

/// What several controls paint the same way.
namespace Draw {

/// A rounded box whose line lies inside the area.
void box(QPainter &painter, const QRectF &area, qreal corner, const QColor &fill,
         const QColor &line = Qt::transparent, qreal lineWidth = 1);

/// The focus ring of a control: a line 2 pixels wide along its own edge.
void focusRing(QPainter &painter, const QRectF &area, qreal corner);

/// The soft shadow of pop-ups and message bars.
void shadow(QPainter &painter, const QRectF &area, qreal corner);

/// One line that is meant to fit; where it doesn't, it ends in an ellipsis. True when it was cut.
bool text(QPainter &painter, const QRectF &area, const QString &text, const QFont &font, const QColor &color,
          Qt::Alignment alignment = Qt::AlignLeft | Qt::AlignVCenter);

/// The same for texts of any length, such as names, where an ellipsis is expected.
bool elided(QPainter &painter, const QRectF &area, const QString &text, const QFont &font,
            const QColor &color, Qt::Alignment alignment = Qt::AlignLeft | Qt::AlignVCenter);

/// In two rows, each half as high as the area. True when the second was cut.
bool elidedInTwoRows(QPainter &painter, const QRectF &area, const QString &text, const QFont &font,
                     const QColor &color, Qt::Alignment alignment);

/// Called for each line of text that is drawn. `cut` is true when it was meant to fit and didn't.
using TextWatcher = std::function<void(const QPainter &, const QRectF &place, const QString &text, bool cut)>;
void watchTexts(TextWatcher watcher);

int textWidth(const QFont &font, const QString &text);

/// A progress ring: three quarters of a circle.
void ring(QPainter &painter, const QRectF &area, const QColor &color, int angle, qreal lineWidth = 2);

} // namespace Draw
