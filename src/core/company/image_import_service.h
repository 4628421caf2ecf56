#pragma once

#include "core/text/app_localizations.h"

#include <QByteArray>
#include <QSize>

#include <optional>
#include <stdexcept>

/// What a picture is for.
enum class ImageKind { logo, signature, watermark, productPhoto };

struct ImageImportResult {
    /// PNG or JPEG.
    QByteArray bytes;
    /// As the file holds it, before it was turned upright.
    QSize decodedSize;
    QSize size;

    /// The form in which settings keep pictures.
    QString base64() const { return QString::fromLatin1(bytes.toBase64()); }
};

enum class ImageImportError { fileTooLarge, unpacksTooLarge, unreadable };

struct ImageImportException : std::runtime_error {
    explicit ImageImportException(ImageImportError error)
        : std::runtime_error("The picture can't be imported."), error(error) {}

    ImageImportError error;
};

/// Makes of any picture one that is upright, sharp enough for its purpose and small.
namespace ImageImportService {

inline constexpr qsizetype largestFile = 40 * 1024 * 1024;

/// Takes its time with a large picture, so it belongs on a thread of its own.
ImageImportResult prepare(const QByteArray &file, ImageKind kind);

/// False for a picture that may look blurry when it is printed.
bool isSharpEnough(ImageKind kind, const ImageImportResult &result);
/// The advice beside a button that picks a picture.
QString recommendation(const AppLocalizations &texts, ImageKind kind);
/// What the user reads about a picture that came in.
QString outcome(const AppLocalizations &texts, ImageKind kind, const ImageImportResult &result);
QString outcome(const AppLocalizations &texts, ImageImportError error);

} // namespace ImageImportService
