/*
 * Lets the user choose a picture file, reads and prepares it in the background, and reports how
 * that went. A usable result is announced in a message bar and handed to the caller, while a
 * failure ends in an error message.
 */
#include "ui/dialogs/pictures/pick_image.h"

#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

#include <QFile>

namespace {

ImageImportResult prepareFile(const QString &path, ImageKind kind) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw ImageImportException(ImageImportError::unreadable);
    // One byte above the limit is enough for `prepare` to see that the file is too large.
    return ImageImportService::prepare(file.read(ImageImportService::largestFile + 1), kind);
}

} // namespace

void ImageImportService::pickAndPrepare(QWidget *page, ImageKind kind,
                                        std::function<void(const ImageImportResult &)> picked) {
    const auto tell = [=](const ImageImportResult &result) {
        // A picture that is not sharp enough is still accepted; only the look of the message
        // differs.
        const bool isSharp = isSharpEnough(kind, result);
        MessageBars::of(page).show({.text = outcome(AppLocalizations::of(), kind, result),
                                    .look = isSharp ? Message::Look::Success : Message::Look::Information});
        picked(result);
    };
    const auto fail = [page](const Failure &failure) {
        // Import errors have their own wording for each cause. Any other failure is shown with the
        // text it brings.
        const auto known = failure.as<ImageImportException>();
        AppError::show(page, known ? outcome(AppLocalizations::of(), known->error) : failure.text);
    };
    Platform::instance().chooseFile(
        page, {}, {"png", "jpg", "jpeg", "webp", "bmp", "gif"}, [=](const FileChoice &choice) {
            // Without a choice nothing is read, no message appears and `picked` is not called.
            if (choice)
                inBackground(
                    page, [path = choice.path, kind] { return prepareFile(path, kind); }, tell, fail);
        });
}
