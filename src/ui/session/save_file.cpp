#include "ui/session/save_file.h"

#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/text/app_localizations.h"
#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

#include <QDir>

namespace {

/// Owns the message that stays until "OK": deleting it removes that message before the next one is shown.
QPointer<QObject> ownerOfLastMessage;

void complain(QWidget *context, const FileToSave &file, const QString &reason) {
    delete ownerOfLastMessage;
    AppError::show(context, file.failedMessage ? file.failedMessage(reason) : reason);
}

} // namespace

void saveFile(QWidget *context, const FileToSave &file, std::function<QByteArray()> bytes) {
    askWhereToSave(context, file, [=](const QString &path) {
        // The job drops its copy of `bytes` before the answer does, so what that captured is destroyed on the
        // window's thread. The window shows a failure, since the page may have been closed.
        QWidget *window = MessageBars::of(context).window();
        inBackground(
            window, [path, make = bytes]() mutable { Files::write(path, std::exchange(make, {})()); },
            [page = QPointer(context), file, path, bytes] {
                if (page)
                    announceSaved(page, file, path);
            },
            [=](const Failure &failure) { complain(window, file, failure.text); });
    });
}

void askWhereToSave(QWidget *context, const FileToSave &file, std::function<void(const QString &)> write) {
    const auto answer = [=](const FileChoice &choice) {
        if (choice)
            return write(choice.path);
        if (choice.result != FileChoice::Result::NotOpened)
            return;
        if (file.fallsBackToDocuments)
            write(Folders::documents() + '/' + file.suggestedName);
        else
            complain(context, file, AppLocalizations::of().errorFileDialog());
    };
    Platform::instance().chooseSavePath(context, file.title, file.suggestedName, file.extension, answer);
}

void announceSaved(QWidget *context, const FileToSave &file, const QString &path) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString shown = QDir::toNativeSeparators(path);
    Message message{.text = file.savedMessage ? file.savedMessage(shown) : texts.reportsSavedAtMessage(shown),
                    .look = file.green ? Message::Look::Success : Message::Look::Plain,
                    .stays = file.messageStays};
    delete ownerOfLastMessage;
    if (file.messageStays) {
        message.action = {texts.actionOk(), [] {}};
        message.owner = ownerOfLastMessage = new QObject(qApp);
    }
    MessageBars::of(context).show(message);
    if (file.opens)
        Platform::instance().openFile(path);
    if (file.saved)
        file.saved(path);
}
