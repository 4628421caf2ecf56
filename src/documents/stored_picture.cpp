/*
 * Decodes Base64 pictures and keeps the latest ones in a list per thread, so repeated drawing
 * skips the decoding and needs no lock.
 */
#include "documents/stored_picture.h"

#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

#include <QBuffer>
#include <QImageReader>
#include <QThreadStorage>

#include <stdexcept>

namespace {

QImage decoded(const QString &base64) {
    const auto bytes = QByteArray::fromBase64Encoding(
        base64.toLatin1(), QByteArray::Base64Encoding | QByteArray::AbortOnBase64DecodingErrors);
    // Only broken Base64 ends here; valid Base64 that isn't an image yields a null picture from
    // the reader, which is remembered like any other.
    if (!bytes)
        throw Refusal(AppLocalizations::of().errorPictureDamaged());
    QBuffer buffer;
    buffer.setData(*bytes);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    return reader.read();
}

} // namespace

QImage storedPicture(const QString &base64) {
    struct Entry {
        QString text;
        QImage picture;
    };
    /// Logo, signature and watermark of the open company.
    constexpr int most = 3;
    static QThreadStorage<QList<Entry>> ofThreads;
    QList<Entry> &latest = ofThreads.localData();

    if (base64.isEmpty())
        return {};
    for (const Entry &entry : std::as_const(latest))
        if (entry.text == base64)
            return entry.picture;
    const QImage picture = decoded(base64);
    // The entry added first goes first; finding a picture again doesn't renew its place.
    if (latest.size() == most)
        latest.removeFirst();
    latest.append({base64, picture});
    return picture;
}
