/*
 * Draws the marks that stand beside product names and turns stored photos into small rounded
 * squares. Asking for a thumbnail answers at once from the cache and notes the product's id if the
 * entry is out of date. The noted ids are read in one database job, the photos are shrunk in the
 * background, and the results go into the cache, after which the list is repainted and can ask
 * again. The background steps work on copies and leave the cache and the noted ids alone.
 */
#include "ui/dialogs/products/product_marks.h"

#include "core/products/product_photo_service.h"
#include "core/records/product_type.h"
#include "core/storage/jobs/ask.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"

#include <QBuffer>
#include <QImageReader>

Mark Marks::quickCode(const QString &code) {
    constexpr int padding = 6;
    QFont font = Fonts::font(Text::Smallest, Weight::Bold);
    font.setLetterSpacing(QFont::AbsoluteSpacing, 0.4);
    // The same font, letter spacing included, serves for measuring and for painting, so the text
    // fits its pill. A code 30 wide gives a mark 42 wide, 6 on each side.
    return {.text = code,
            .size = QSizeF(Draw::textWidth(font, code) + 2 * padding,
                           std::max(Height::pill, Fonts::lineHeight(Text::Smallest))),
            .paint = [code, font](QPainter &painter, const QRectF &area, bool) {
                const QvPalette &colors = BrenkTokens::of();
                Draw::box(painter, area.adjusted(0, 2, 0, -2), Corner::pill, colors.quietFill,
                          colors[Tone::Grey].line);
                Draw::text(painter, area, code, font, colors.text, Qt::AlignCenter);
            }};
}

// `look` decides the shape of the mark, this method only its text and tone. Any type other than a
// service is shown as a product.
Mark Marks::productKind(const QString &type, Mark (*look)(const QString &, Tone)) {
    const AppLocalizations &texts = AppLocalizations::of();
    return type == ProductType::service ? look(texts.labelService(), Tone::Blue)
                                        : look(texts.labelProduct(), Tone::Grey);
}

QImage squarePhoto(const QByteArray &photo, int side, int corner, qreal pixelRatio) {
    const int pixels = qRound(side * pixelRatio);
    QBuffer buffer;
    buffer.setData(photo);
    QImageReader reader(&buffer);
    // The shorter side is made to fit and the longer one hangs over. For side 40 and ratio 2, a
    // photo of 400 x 200 is read as 160 x 80.
    reader.setScaledSize(reader.size().scaled(pixels, pixels, Qt::KeepAspectRatioByExpanding));
    const QImage image = reader.read();
    if (image.isNull())
        return {};
    QImage square(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
    // A new QImage has undefined contents, and the corners outside the rounded rectangle are never
    // painted.
    square.fill(Qt::transparent);
    QPainter painter(&square);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(image);
    // Centres the overhang: 160 x 80 in a square of 80 gives the origin (-40, 0), which cuts 40
    // pixels off the left and the right.
    painter.setBrushOrigin((pixels - image.width()) / 2, (pixels - image.height()) / 2);
    painter.drawRoundedRect(square.rect(), corner * pixelRatio, corner * pixelRatio);
    painter.end();
    // Set after painting, because the painter would otherwise count in logical pixels while
    // everything above is in device pixels.
    square.setDevicePixelRatio(pixelRatio);
    return square;
}

ProductThumbs::ProductThumbs(QWidget *list, int side) : QObject(list), m_list(list), m_side(side) {}

std::optional<Mark> ProductThumbs::thumb(const QString &productId) {
    Thumb &thumb = m_thumbs[productId];
    // The revision is noted when the photo is asked for, not when it arrives, so repaints in
    // between don't ask again. It is one number for all photos, so a new one makes every entry out
    // of date.
    if (const int revision = ProductPhotoService::revision(); thumb.revision != revision) {
        // The old photo stays until the new one is there.
        thumb.revision = revision;
        // Only the first id queues the reading. The call runs after the current event, by which
        // time the other rows have added theirs.
        if (m_wanted.isEmpty())
            QMetaObject::invokeMethod(this, &ProductThumbs::readWanted, Qt::QueuedConnection);
        m_wanted.append(productId);
    }
    if (thumb.photo.isNull())
        return std::nullopt;
    return Mark{.size = QSizeF(m_side, m_side),
                .paint = [photo = thumb.photo](QPainter &painter, const QRectF &area, bool) {
                    painter.drawImage(area.topLeft(), photo);
                }};
}

Mark ProductThumbs::thumbOrPlace(const QString &productId) {
    return thumb(productId).value_or(
        Mark{.size = QSizeF(m_side, m_side), .paint = [](QPainter &painter, const QRectF &area, bool) {
                 const QvPalette &colors = BrenkTokens::of();
                 Draw::box(painter, area, Corner::small, colors.quietFill);
                 QRectF icon(0, 0, IconSize::text, IconSize::text);
                 icon.moveCenter(area.center());
                 Icons::paint(painter, "image", icon, colors.outline);
             }});
}

void ProductThumbs::readWanted() {
    // Empties the list before the job starts, so an id noted while it runs queues a new reading.
    const auto read = [ids = std::exchange(m_wanted, {})](Database &db) {
        QHash<QString, QByteArray> photos;
        for (const QString &id : ids) {
            try {
                photos[id] = ProductPhotoService::get(db, id).value_or(QByteArray());
            } catch (const std::runtime_error &) {
                // A damaged photo is left out, and the others are still shown.
            }
        }
        return photos;
    };
    const auto show = [this](const QHash<QString, QImage> &photos) {
        for (auto photo = photos.begin(); photo != photos.end(); ++photo)
            m_thumbs[photo.key()].photo = *photo;
        m_list->update();
        Q_EMIT arrived();
    };
    const auto shrink = [this, show](const QHash<QString, QByteArray> &files) {
        inBackground(this,
                     [files, side = m_side, ratio = m_list->devicePixelRatioF()] {
                         QHash<QString, QImage> photos;
                         // An empty file is passed on as a null image, which clears the photo of a
                         // product that no longer has one.
                         for (auto file = files.begin(); file != files.end(); ++file)
                             photos[file.key()] =
                                 file->isEmpty() ? QImage() : squarePhoto(*file, side, Corner::small, ratio);
                         return photos;
                     },
                     show, {});
    };
    ask(this, read, shrink, [](const Failure &) {});
}
