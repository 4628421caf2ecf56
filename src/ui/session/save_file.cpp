#include "ui/session/save_file.h"

#include "core/storage/folders.h"
#include "core/storage/whole_file.h"
#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

void complain(QWidget *context, const FileToSave &file, const QString &reason) {
    AppError::show(context, file.failedMessage ? file.failedMessage(reason) : reason);
}

} // namespace

void saveFile(QWidget *context, const FileToSave &file, std::function<QByteArray()> bytes) {
    askWhereToSave(context, file, [=](const QString &path) {
        // What `bytes` holds ends on the window's thread: the job lets go of it before its answer does.
        inBackground(
            context, [path, make = bytes]() mutable { writeWholeFile(path, std::exchange(make, {})()); },
            [context, file, path, bytes] { announceSaved(context, file, path); },
            [=](const Failure &failure) { complain(context, file, failure.text); });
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
            complain(context, file, "The system's dialog can't be opened.");
    };
    Platform::instance().chooseSavePath(context, file.title, file.suggestedName, file.extension, answer);
}

void announceSaved(QWidget *context, const FileToSave &file, const QString &path) {
    const AppLocalizations &texts = AppLocalizations::of();
    Message message{.text = file.savedMessage ? file.savedMessage(path) : texts.reportsSavedAtMessage(path),
                    .look = file.green ? Message::Look::Success : Message::Look::Plain,
                    .stays = file.messageStays};
    if (file.messageStays)
        message.action = {texts.actionOk(), [] {}};
    MessageBars::of(context).show(message);
    if (file.opens)
        Platform::instance().openFile(path);
    if (file.saved)
        file.saved(path);
}
