#include "ui/dialogs/exchange/import_flow.h"

#include "core/text/app_localizations.h"
#include "platform/platform.h"
#include "ui/dialogs/exchange/import_dialogs.h"
#include "ui/session/save_file.h"
#include "ui/widgets/overlays/progress_dialog.h"

#include <QFile>
#include <QTimer>

namespace {

/// In milliseconds. Most checks end sooner, so that no dialog flashes up.
constexpr int progressDelay = 300;
constexpr qint64 largestFile = 32 * 1024 * 1024;

QByteArray bytesOf(const QString &path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error(file.errorString().toStdString());
    if (file.size() > largestFile)
        throw Refusal(AppLocalizations::of().errorFileTooLarge());
    return file.readAll();
}

void saveSample(QWidget *page, const CsvImport &import) {
    const AppLocalizations &texts = AppLocalizations::of();
    saveFile(
        page,
        {.title = texts.customerMgmtSaveSampleCsvDialogTitle(),
         .suggestedName = import.sampleName,
         .extension = "csv",
         .savedMessage = [&texts](const QString &) { return texts.customerMgmtSampleSavedMessage(); },
         .green = true,
         .failedMessage =
             [&texts](const QString &reason) { return texts.customerMgmtErrorSavingSampleMessage(reason); }},
        import.sampleFile);
}

void write(const PageWork &work, const CsvImport &import, const ImportPlan &plan,
           const QList<bool> &overwrite) {
    const QString done =
        (AppLocalizations::of().*import.imported)(plan.newCount + int(overwrite.count(true)));
    work.write(
        [write = plan.write, overwrite](Database &db) { write(db, overwrite); },
        [page = work.page, done] { AppError::showSuccess(page, done); },
        [](const QString &reason) { return AppLocalizations::of().customerMgmtImportErrorMessage(reason); });
}

/// Opens the dialog after a short delay, and closes it when the last copy of the returned pointer is gone.
std::shared_ptr<void> showProgress(QWidget *page, const CsvImport &import, int rows) {
    const QPointer dialog = new ProgressDialog(
        page, import.progressTitle, AppLocalizations::of().customerMgmtValidatingRowsMessage(rows), rows);
    auto *pause = new QTimer(dialog);
    pause->setSingleShot(true);
    pause->callOnTimeout(dialog.data(), &Overlay::open);
    pause->start(progressDelay);
    return {nullptr, [dialog](void *) { delete dialog; }};
}

void check(const PageWork &work, const CsvImport &import, const QString &path) {
    const ActionGuard::Token token = work.guard->start();
    if (!token)
        return;
    QWidget *page = work.page;
    const FailureHandler complain = [page, token](const Failure &failure) {
        AppError::show(page, failure.as<Refusal>()
                                 ? failure.text
                                 : AppLocalizations::of().customerMgmtCsvReadErrorMessage(failure.text));
    };
    inBackground(
        page, [path, format = import.format] { return CsvTable(bytesOf(path), format); },
        [=](const CsvTable &table) {
            ask(
                page, [table, check = import.check](Database &db) { return check(db, table); },
                [=, progress = showProgress(page, import, table.rowCount())](const ImportPlan &plan) mutable {
                    progress.reset();
                    showImportPreview(page, import, plan, [=](const QList<bool> &overwrite) {
                        write(work, import, plan, overwrite);
                    });
                },
                complain);
        },
        complain);
}

} // namespace

void importCsv(const PageWork &work, const CsvImport &import) {
    showImportHelp(
        work.page, import, [=] { saveSample(work.page, import); },
        [=] {
            Platform::instance().chooseFile(work.page, import.chooseTitle, {"csv"},
                                            [=](const FileChoice &choice) {
                                                if (choice)
                                                    check(work, import, choice.path);
                                            });
        });
}
