/*
 * Stores photos as Base64 text and keeps what was read in a cache that these functions share.
 * get() looks at the remembered photos first, then at the set of ids, and only then reads the
 * photo itself. set() and remove() write first, then drop what has become stale and raise the
 * revision.
 */
#include "core/products/product_photo_service.h"

#include "core/text/app_date.h"

#include <atomic>

namespace {

/// Lives on the database thread.
struct Cache {
    quint64 opening = 0;
    QHash<QString, std::optional<QByteArray>> photos;
    std::optional<QSet<QString>> ids;
};

Cache cache;
std::atomic_int changes = 0;

Cache &cacheOf(const Database &db) {
    // A different opening number empties the cache, so photos of the file that was open before
    // aren't served for this one.
    if (cache.opening != db.opening())
        cache = {.opening = db.opening()};
    return cache;
}

std::optional<QByteArray> readPhoto(Database &db, const QString &productId) {
    const auto text = db.value<QString>("SELECT photo FROM product_photos WHERE product_id = ?", productId);
    if (!text)
        return std::nullopt;
    const auto photo =
        QByteArray::fromBase64Encoding(text->toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    // Since this throws, get() doesn't remember a damaged photo, and the next call reads it again.
    if (!photo)
        throw std::runtime_error("The photo of product " + productId.toStdString() + " is damaged.");
    return *photo;
}

/// The change may still be rolled back, so it is read again instead of remembered.
void forget(const QString &productId) {
    cache.photos.remove(productId);
    cache.ids.reset();
    ++changes;
}

} // namespace

std::optional<QByteArray> ProductPhotoService::get(Database &db, const QString &productId) {
    Cache &known = cacheOf(db);
    if (const auto photo = known.photos.constFind(productId); photo != known.photos.constEnd())
        return *photo;
    std::optional<QByteArray> photo;
    // One query for all ids spares a query for each product without a photo.
    if (idsWithPhoto(db).contains(productId))
        photo = readPhoto(db, productId);
    known.photos.insert(productId, photo);
    return photo;
}

// The reference points into the cache: it holds until the next set(), remove() or other opening,
// so copy the set to keep it longer.
const QSet<QString> &ProductPhotoService::idsWithPhoto(Database &db) {
    Cache &known = cacheOf(db);
    if (!known.ids) {
        const QList<QString> ids = db.values<QString>("SELECT product_id FROM product_photos");
        known.ids.emplace(ids.begin(), ids.end());
    }
    return *known.ids;
}

void ProductPhotoService::set(Database &db, const QString &productId, const QByteArray &photo) {
    db.run("INSERT OR REPLACE INTO product_photos (product_id, photo, updated_at) VALUES (?, ?, ?)",
           productId, QString::fromLatin1(photo.toBase64()), AppDate::now());
    forget(productId);
}

void ProductPhotoService::remove(Database &db, const QString &productId) {
    db.run("DELETE FROM product_photos WHERE product_id = ?", productId);
    forget(productId);
}

int ProductPhotoService::revision() {
    return changes;
}
