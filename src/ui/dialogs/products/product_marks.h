#pragma once

#include "ui/widgets/controls/mark.h"

#include <QImage>
#include <QPointer>

namespace Marks {

/// The short code of a product, beside its name.
Mark quickCode(const QString &code);

/// "Product" or "Service".
Mark productKind(const QString &type, Mark (*look)(const QString &, Tone) = pill);

} // namespace Marks

/// A photo that fills a square with round corners. May be made on any thread.
QImage squarePhoto(const QByteArray &photo, int side, int corner, qreal pixelRatio);

/// The small photos beside the names of products in a list. Each is read when it is first asked for, and
/// again after photos have changed.
class ProductThumbs : public QObject {
    Q_OBJECT

public:
    /// Painted again whenever photos have arrived.
    ProductThumbs(QWidget *list, int side);

    /// None for a product without a photo, and until its photo is there.
    std::optional<Mark> thumb(const QString &productId);
    /// An empty box in its place, so that names stay in a column.
    Mark thumbOrPlace(const QString &productId);

Q_SIGNALS:
    void arrived();

private:
    struct Thumb {
        int revision = -1;
        QImage photo;
    };

    void readWanted();

    QWidget *m_list;
    int m_side;
    QHash<QString, Thumb> m_thumbs;
    QStringList m_wanted;
};
