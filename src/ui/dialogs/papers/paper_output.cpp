#include "ui/dialogs/papers/paper_output.h"

#include "core/storage/folders.h"
#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

#include <QPrinter>

namespace PaperOutput {

ActionGuard::Token start(QWidget *context) {
    const QString name = "papers";
    auto *guard = context->findChild<ActionGuard *>(name, Qt::FindDirectChildrenOnly);
    if (!guard) {
        guard = new ActionGuard(context);
        guard->setObjectName(name);
    }
    return guard->start();
}

Paper hold(PdfDocument document, const ActionGuard::Token &token) {
    struct Holder {
        PdfDocument document;
        ActionGuard::Token token;
    };
    const auto holder = std::make_shared<Holder>(Holder{std::move(document), token});
    return {holder, &holder->document};
}

FailureHandler report(QWidget *context, const QString &failure) {
    return [=](const Failure &cause) { AppError::show(context, failure + cause.text); };
}

void print(QWidget *context, const QString &failure, const Paper &paper, const QString &name) {
    const auto reason = std::make_shared<QString>();
    const auto paint = [paper, reason](QPrinter &printer) {
        try {
            paper->paintTo(printer);
        } catch (const std::exception &cause) {
            *reason = QString::fromUtf8(cause.what());
        }
    };
    Platform::instance().print(context, {name, paper->pageLayout(), paint}, [=](PrintResult result) {
        if (!reason->isEmpty())
            AppError::show(context, failure + *reason);
        else if (result == PrintResult::Failed)
            AppError::show(context, failure + "The printer stopped.");
    });
}

} // namespace PaperOutput

void PaperOutput::save(QWidget *context, const QString &failure, const Paper &paper, const QString &path,
                       std::function<void()> saved) {
    inBackground(
        context, [=] { paper->save(path); },
        [=] {
            AppError::showPlain(context, AppLocalizations::of().reportsSavedAtMessage(path));
            if (saved)
                saved();
        },
        report(context, failure));
}

void PaperOutput::saveReport(QWidget *context, const QString &failure, const Paper &paper,
                             const QString &suggestedName) {
    const auto save = [=](const FileChoice &choice) {
        if (choice)
            PaperOutput::save(context, failure, paper, choice.path);
        else if (choice.result == FileChoice::Result::NotOpened)
            PaperOutput::save(context, failure, paper, Folders::documents() + '/' + suggestedName);
    };
    Platform::instance().chooseSavePath(context, AppLocalizations::of().reportsSavePdfReportTitle(),
                                        suggestedName, "pdf", save);
}

void PDFService::savePdfWithPicker(QWidget *context, const QString &failure, const Paper &paper,
                                   const QString &suggestedName) {
    const auto save = [=](const FileChoice &choice) {
        if (choice)
            PaperOutput::save(context, failure, paper, choice.path,
                              [path = choice.path] { Platform::instance().openFile(path); });
        else if (choice.result == FileChoice::Result::NotOpened)
            AppError::show(context, failure + "The system's dialog can't be opened.");
    };
    Platform::instance().chooseSavePath(context, "Save Invoice PDF", suggestedName, "pdf", save);
}
