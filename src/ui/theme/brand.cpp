/*
 * Paints the program's mark from plain shapes, so that the window icon and the lockup share one
 * drawing at any size. The lockup measures and paints its name with the same font, which keeps its
 * fixed size right.
 */
#include "ui/theme/brand.h"

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

namespace Brand {

void paintMark(QPainter &painter, const QRectF &area) {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(area.topLeft());
    // The shapes below are laid out on a 40 by 40 grid; an area that isn't square stretches them.
    painter.scale(area.width() / 40, area.height() / 40);
    painter.setPen(Qt::NoPen);
    // The light palette is named outright, so the tile keeps its colour in the dark theme.
    painter.setBrush(BrenkTokens::palette(false).primary);
    painter.drawRoundedRect(QRectF(0, 0, 40, 40), 9, 9);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(Qt::white, 5, Qt::SolidLine, Qt::RoundCap));
    painter.drawEllipse(QPointF(20, 19), 9.5, 9.5);
    painter.drawLine(QPointF(22, 22), QPointF(29, 29.5));
    painter.restore();
}

QIcon windowIcon() {
    QIcon icon;
    for (const int size : {16, 32, 48, 256}) {
        QPixmap picture(size, size);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        paintMark(painter, picture.rect());
        icon.addPixmap(picture);
    }
    return icon;
}

} // namespace Brand

namespace {

constexpr int lockupMark = 48;

QFont lockupFont() {
    QFont font = Fonts::font(Text::Title);
    font.setPixelSize(28);
    return font;
}

} // namespace

BrandLockup::BrandLockup() {
    // The width is 48 for the mark, 16 for the gap, then the name and one spare pixel.
    setFixedSize(lockupMark + Gap::cards + QFontMetrics(lockupFont()).horizontalAdvance("Quorvanite") + 1,
                 lockupMark);
}

void BrandLockup::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    Brand::paintMark(painter, {0, 0, lockupMark, lockupMark});
    painter.setFont(lockupFont());
    painter.setPen(BrenkTokens::of().text);
    painter.drawText(rect().adjusted(lockupMark + Gap::cards, 0, 0, 0), Qt::AlignVCenter, "Quorvanite");
}
