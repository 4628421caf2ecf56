#pragma once

#include <QIcon>
#include <QWidget>

/// The program's mark: a Q on a blue tile.
namespace Brand {

void paintMark(QPainter &painter, const QRectF &area);
QIcon windowIcon();

} // namespace Brand

/// The mark with the program's name beside it.
class BrandLockup : public QWidget {
public:
    BrandLockup();

protected:
    void paintEvent(QPaintEvent *event) override;
};
