/*
 * Turns the bytes of a picture file into a PNG or JPEG whose longer side stays within a limit. In
 * `prepare` the file's size is checked first, then `read` checks format and dimensions before it
 * decodes and scales, and `encode` writes the format that purpose and transparency call for.
 * Failures on that path become an ImageImportException, which one `outcome` overload puts into
 * words. A picture that is too small isn't a failure: `prepare` returns it, and `isSharpEnough`
 * and the other `outcome` judge it afterwards.
 */
#include "core/company/image_import_service.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>
#include <array>
#include <mutex>

namespace {

struct Purpose {
    // In pixels, for the longer side. Larger pictures are scaled down to it, smaller ones are
    // never enlarged.
    int maxSide;
    // What the longer side needs after scaling to count as sharp. It must not exceed `maxSide`, or
    // even large pictures would be reported as too small.
    int minSide;
    /// None when the picture stays a PNG unless that gets too large.
    std::optional<int> jpegQuality;
    QString (AppLocalizations::*recommendation)() const;
};

const Purpose &purposeOf(ImageKind kind) {
    static constexpr std::array purposes{
        Purpose{1024, 600, {}, &AppLocalizations::imageImportLogoHint<>},
        Purpose{1000, 400, {}, &AppLocalizations::imageImportSignatureHint<>},
        Purpose{1600, 1200, {}, &AppLocalizations::imageImportWatermarkHint<>},
        Purpose{400, 300, 85, &AppLocalizations::productPhotoHint<>},
    };
    // The enumerator's value is the index, so the table must follow the order of ImageKind:
    // productPhoto is 3 and gets the entry with 400, 300 and 85. A new kind without an entry would
    // read past the end.
    return purposes[size_t(kind)];
}

constexpr int usualQuality = 90;
// 614,400 bytes. A PNG of exactly this size is still kept.
constexpr qsizetype largestPng = 600 * 1024;

// A small file can unpack to gigabytes.
constexpr qint64 mostPixels = 200'000'000;
constexpr int mostMegabytes = 1024;

int longerSide(QSize size) {
    return std::max(size.width(), size.height());
}

QString text(QSize size) {
    return QString("%1×%2").arg(size.width()).arg(size.height());
}

/// The first picture in the file, upright and no larger than `maxSide`.
QImage read(QBuffer &file, int maxSide, QSize &decodedSize) {
    // Other formats could be read too, but files from outside reach only the decoders that are needed.
    const QByteArray format = QImageReader::imageFormat(&file);
    // An unrecognized format has an empty name, which isn't in the list either, so it ends as a
    // null image that `prepare` reports as unreadable.
    if (!QList<QByteArray>{"png", "jpeg", "webp", "bmp", "gif"}.contains(format))
        return {};
    static std::once_flag once;
    // The limit holds for the whole process, and imports may run on several threads, so it is set
    // exactly once.
    std::call_once(once, [] { QImageReader::setAllocationLimit(mostMegabytes); });

    QImageReader reader(&file, format);
    reader.setAutoDetectImageFormat(false);
    reader.setAutoTransform(true);
    decodedSize = reader.size();
    // The size is known before the pixels are unpacked. The product needs 64 bits: 50,000 × 50,000
    // is 2.5 billion, more than an int holds.
    if (decodedSize.isEmpty() || qint64(decodedSize.width()) * decodedSize.height() > mostPixels)
        return {};
    const int bitsPerPixel = QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel();
    // 200 million pixels of 32 bits take 800 million bytes and pass; with 64 bits they take 1.6
    // billion, above the limit of 1,073,741,824, and the user hears that the picture is too large
    // rather than unreadable.
    if (qint64(decodedSize.width()) * decodedSize.height() * bitsPerPixel / 8 > qint64(mostMegabytes) << 20)
        throw ImageImportException(ImageImportError::unpacksTooLarge);
    // With a limit of 1000, 4000×3000 gets the factor 0.25 and becomes 1000×750. A thin 5000×1
    // would round to a height of 0, which the lower bound of 1 prevents.
    if (const double factor = double(maxSide) / longerSide(decodedSize); factor < 1)
        reader.setScaledSize({std::max(1, qRound(decodedSize.width() * factor)),
                              std::max(1, qRound(decodedSize.height() * factor))});
    return reader.read();
}

/// Looks at a grid of points, which is enough to see a background.
bool hasTransparency(const QImage &image) {
    if (!image.hasAlphaChannel())
        return false;
    // A side shorter than 128 pixels gets step 1, so each of its pixels is looked at; 1000 pixels
    // get step 15.
    const int rowStep = std::max(1, image.height() / 64);
    const int columnStep = std::max(1, image.width() / 64);
    for (int y = 0; y < image.height(); y += rowStep)
        for (int x = 0; x < image.width(); x += columnStep)
            if (qAlpha(image.pixel(x, y)) < 255)
                return true;
    return false;
}

QByteArray encode(const QImage &image, const char *format, int quality = -1) {
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    if (!image.save(&buffer, format, quality))
        throw ImageImportException(ImageImportError::unreadable);
    return bytes;
}

} // namespace

namespace ImageImportService {

ImageImportResult prepare(const QByteArray &file, ImageKind kind) {
    if (file.size() > largestFile)
        throw ImageImportException(ImageImportError::fileTooLarge);
    const Purpose &purpose = purposeOf(kind);
    QBuffer buffer;
    buffer.setData(file);
    buffer.open(QIODevice::ReadOnly);
    ImageImportResult result;
    const QImage image = read(buffer, purpose.maxSide, result.decodedSize);
    if (image.isNull())
        throw ImageImportException(ImageImportError::unreadable);

    result.size = image.size();
    const bool isTransparent = hasTransparency(image);
    // The PNG comes first because its size decides the next step. An opaque product photo skips
    // it.
    if (isTransparent || !purpose.jpegQuality)
        result.bytes = encode(image, "PNG");
    // JPEG has no transparency, so a transparent picture stays a PNG of whatever size. An opaque
    // logo whose PNG takes 700,000 bytes is replaced by a JPEG of quality 90.
    if (!isTransparent && (purpose.jpegQuality || result.bytes.size() > largestPng))
        result.bytes = encode(image, "JPEG", purpose.jpegQuality.value_or(usualQuality));
    return result;
}

bool isSharpEnough(ImageKind kind, const ImageImportResult &result) {
    return longerSide(result.size) >= purposeOf(kind).minSide;
}

QString recommendation(const AppLocalizations &texts, ImageKind kind) {
    return (texts.*purposeOf(kind).recommendation)();
}

QString outcome(const AppLocalizations &texts, ImageKind kind, const ImageImportResult &result) {
    if (!isSharpEnough(kind, result))
        return texts.imageImportTooSmallMessage(text(result.size), purposeOf(kind).minSide);
    return result.size == result.decodedSize
               ? texts.imageImportAddedMessage()
               : texts.imageImportResizedMessage(text(result.decodedSize), text(result.size));
}

QString outcome(const AppLocalizations &texts, ImageImportError error) {
    if (error == ImageImportError::unpacksTooLarge)
        return texts.errorPictureTooLarge();
    // The 40 is `largestFile` in megabytes and has to change with it.
    return error == ImageImportError::fileTooLarge ? texts.imageImportFileTooLargeMessage(40)
                                                   : texts.imageImportUnreadableMessage();
}

} // namespace ImageImportService
