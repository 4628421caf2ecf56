/*
 * Takes a drawn PDF to the printer or into a file and keeps a page to one paper at a time. start
 * takes a token from a guard that belongs to the page, and hold binds that token to the document.
 * Whoever keeps a copy of the Paper, such as a print job, a save or a viewer, therefore keeps the
 * page busy until the last copy is gone.
 */
#include "ui/dialogs/papers/paper_output.h"

#include "core/text/app_localizations.h"
#include "platform/platform.h"
#include "ui/widgets/overlays/app_error.h"

#include <QPrinter>

namespace PaperOutput {

ActionGuard::Token start(QWidget *context) {
    const QString name = "papers";
    // The name tells this guard from others of the page, and searching direct children alone
    // leaves out guards of nested widgets. The first call creates it as a child of the page, which
    // then owns it.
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
    // The pointer leads to the document but shares ownership of the whole Holder, so the token is
    // released together with the last Paper.
    return {holder, &holder->document};
}

FailureHandler report(QWidget *context, const QString &failure) {
    return [=](const Failure &cause) { AppError::show(context, failure + cause.text); };
}

void print(QWidget *context, const QString &failure, const Paper &paper, const QString &name) {
    const auto reason = std::make_shared<QString>();
    // An exception is kept as text instead of passing through the platform's printing code. The
    // callback below shows it.
    const auto paint = [paper, reason](QPrinter &printer) {
        try {
            paper->paintTo(printer);
        } catch (const std::exception &cause) {
            *reason = QString::fromUtf8(cause.what());
        }
    };
    const PrintJob job{name, paper->pageLayout(), paper->pageCount(), paint};
    Platform::instance().print(context, job, [=](PrintResult result) {
        // A painting error goes first, as it is more exact than the result. Results other than
        // Failed show nothing.
        if (!reason->isEmpty())
            AppError::show(context, failure + *reason);
        else if (result == PrintResult::Failed)
            AppError::show(context, failure + AppLocalizations::of().printerMissing());
    });
}

void save(QWidget *context, const QString &failure, const Paper &paper, FileToSave file) {
    // Replaces whatever the caller set for the extension and the failure message.
    file.extension = "pdf";
    file.failedMessage = [failure](const QString &reason) { return failure + reason; };
    // The bytes are made when saveFile calls this, and the captured paper keeps the document alive
    // until then.
    saveFile(context, file, [paper] { return paper->toPdf(); });
}

} // namespace PaperOutput

void PaperOutput::saveReport(QWidget *context, const QString &failure, const Paper &paper,
                             const QString &suggestedName) {
    save(context, failure, paper,
         {.title = AppLocalizations::of().reportsSavePdfReportTitle(),
          .suggestedName = suggestedName,
          .fallsBackToDocuments = true});
}

void PDFService::savePdfWithPicker(QWidget *context, const QString &failure, const Paper &paper,
                                   const QString &suggestedName) {
    PaperOutput::save(context, failure, paper,
                      {.title = "Save Invoice PDF", .suggestedName = suggestedName, .opens = true});
}
