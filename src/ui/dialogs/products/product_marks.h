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
    /// `list` is repainted when photos have been loaded.
    ProductThumbs(QWidget *list, int side);

    /// std::nullopt for a product without a photo, and while its photo is loading.
    std::optional<Mark> thumb(const QString &productId);
    /// As `thumb`, but with a placeholder instead of std::nullopt, so that the names stay aligned.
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
