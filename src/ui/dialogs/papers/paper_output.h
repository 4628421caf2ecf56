#pragma once

#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/ask.h"
#include "documents/kit/pdf_document.h"
#include "ui/session/save_file.h"

/// A finished document on its way to the screen, a printer or a file. While it exists, its page can't start
/// another one.
using Paper = std::shared_ptr<const PdfDocument>;

/// Draws documents: one database job reads the content, a background thread draws it. Failures are shown as
/// an error message: `failure`, such as "Error generating receipt: ", and the reason.
namespace PaperOutput {

/// No token while another paper of this page is being drawn or used.
ActionGuard::Token start(QWidget *context);
Paper hold(PdfDocument document, const ActionGuard::Token &token);
FailureHandler report(QWidget *context, const QString &failure);

/// `read` gets the `Database &`; `draw` gets its result on another thread and returns the PdfDocument.
template <class Read, class Draw>
void draw(QWidget *context, const QString &failure, Read read, Draw draw,
          std::function<void(const Paper &)> show) {
    const ActionGuard::Token token = start(context);
    if (!token)
        return;
    ask(
        context, std::move(read),
        [=](auto content) {
            inBackground(
                context, [=, content = std::move(content)] { return draw(content); },
                [=](PdfDocument document) { show(hold(std::move(document), token)); },
                report(context, failure));
        },
        report(context, failure));
}

/// Opens the print dialog. `name` is the name of the print job.
void print(QWidget *context, const QString &failure, const Paper &paper, const QString &name);

/// Calls `saveFile` with the extension and the failure message filled in.
void save(QWidget *context, const QString &failure, const Paper &paper, FileToSave file);

/// Asks for a file. If the file dialog can't open, it is saved in the documents folder.
void saveReport(QWidget *context, const QString &failure, const Paper &paper, const QString &suggestedName);

} // namespace PaperOutput

namespace PDFService {

/// Asks for a file, writes the document and opens it.
void savePdfWithPicker(QWidget *context, const QString &failure, const Paper &paper,
                       const QString &suggestedName);

} // namespace PDFService
