/*
 * Shows the backups of the open company in a table, with buttons above it that make or import one
 * and a menu on each row. Reading the list goes through m_loader. Creating, downloading and
 * deleting go through run(), while restoring has a similar course of its own; both take a token
 * from m_guard first, so only one such action runs at a time, and the page shows a progress ring
 * meanwhile. Results arrive later, when the user may have left, so the callbacks hold the page
 * stack and a guarded pointer to the page.
 */
#include "ui/settings/backups/backup_management_screen.h"

#include "core/company/company_registry_service.h"
#include "platform/platform.h"
#include "ui/session/company_change.h"
#include "ui/session/restart_dialog.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/lists/header_actions.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_header.h"
#include "ui/widgets/pages/page_stack.h"

#include <QDir>

namespace {

constexpr int leastButtonWidth = 180;
constexpr int menuWidth = 56;

void tellError(QWidget *context, const QString &message) {
    AppError::tell(context, AppLocalizations::of().commonErrorTitle(), message);
}

void confirm(QWidget *context, const QString &title, const QString &message, std::function<void()> yes) {
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(context, {.title = title, .message = message, .confirmLabel = texts.actionConfirm()},
                      std::move(yes));
}

/// Checks a new backup at once, so that a damaged one isn't discovered only when it is needed.
void verify(PageStack *pages, const QString &path) {
    // Silent when the backup is good. A bad one is reported on whichever page is open by then.
    inBackground(
        pages, [path] { return BackupManager::verifyBackup(path); },
        [pages](const BackupResult &result) {
            if (!result.success)
                tellError(pages->currentWidget(),
                          AppLocalizations::of().backupCreateErrorMessage(result.message));
        },
        {});
}

TableCell cellOf(const BackupInfo &backup) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The size and the time share this look, so that the file name stands out.
    const auto small = [](const QString &text) {
        return Marks::text(text, &QvPalette::mutedText, Weight::Regular, Text::Small);
    };
    return TableCell({{Marks::text(backup.fileName, {}, Weight::Bold)},
                      {small(texts.backupSizeLabel(backup.formattedSize()))},
                      {small(texts.backupCreatedLabel(backup.formattedTime()))}})
        .after(backup.type == BackupType::database ? Marks::iconCircle("storage", Tone::Grey)
                                                   : Marks::iconCircle("code", Tone::Green));
}

} // namespace

BackupManagementScreen::BackupManagementScreen()
    : SettingsPage(AppLocalizations::of().backupManagementTitle()) {
    header()->add(new HeaderActions([this] { loadBackups(); }));
    auto *column = new SettingsColumn;
    column->rows()->addWidget(makeButtons());
    column->rows()->addWidget(makeList());
    auto *ring = new ProgressRing;
    body()->addWidget(column, 1);
    body()->addWidget(ring, 1, Qt::AlignCenter);
    ring->hide();
    // The ring takes the place of the whole column, so neither the buttons nor the row menus can
    // be reached during an action.
    connect(&m_guard, &ActionGuard::activeChanged, column, [column, ring](bool busy) {
        column->setVisible(!busy);
        ring->setVisible(busy);
    });
    // Must come after makeList(), which sets the table and the view that the loaded rows go into.
    loadBackups();
}

QWidget *BackupManagementScreen::makeButtons() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *buttons = new QWidget;
    auto *row = new FlowLayout(Gap::cards);
    row->setColumns(leastButtonWidth, 3);
    buttons->setLayout(row);
    const auto add = [&](Button::Kind kind, const QString &text, const char *icon,
                         std::function<void()> run) {
        // The button's click is connected with the page as context, so the action can't run after
        // the page is gone.
        auto *button = new Button(kind, text, icon);
        connect(button, &Button::clicked, this, std::move(run));
        button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
        row->addWidget(button);
    };
    add(Button::Kind::Filled, texts.backupCreateDbButton(), "storage",
        [this] { createBackup(BackupType::database); });
    add(Button::Kind::Outlined, texts.backupExportJsonButton(), "code",
        [this] { createBackup(BackupType::json); });
    add(Button::Kind::Outlined, texts.backupImportButton(), "upload_file", [this] { importBackup(); });
    return buttons;
}

QWidget *BackupManagementScreen::makeList() {
    m_table = new Table<BackupInfo>(TableView::Header::None);
    m_table->setRowHeight(Height::figure + Gap::controls);
    // One column holds everything, as cellOf() stacks the name, size and time in a single cell.
    m_table->setColumns({{.share = 1, .cell = cellOf}});
    m_table->setActions(
        {.width = menuWidth, .menu = [this](const BackupInfo &backup) { return actionsOf(backup); }});
    m_view = new LoadedView(&m_loader, m_table, AppLocalizations::of().backupLoadErrorMessage(QString()));
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(m_view);
    return card;
}

QList<RowAction> BackupManagementScreen::actionsOf(const BackupInfo &backup) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Copied, because the actions run later, when the rows may have been replaced by a new load.
    const QString path = backup.path;
    const auto download = [this, path] {
        // Copying a backup elsewhere goes through run() too, so it needs the same admin check and
        // keeps the page busy.
        run([path](DatabaseHelper &) { return BackupManager::downloadBackup(path); },
            AppLocalizations::of().backupSavedToDownloadsMessage(),
            [](const QString &reason) { return AppLocalizations::of().backupDownloadErrorMessage(reason); });
    };
    return {{texts.actionRestore(), "restore", [this, path] { restoreBackup(path); }},
            {texts.createInvoiceDownloadLabel(), "download", download},
            {texts.actionShare(), "share", [this, path] { shareBackup(path); }},
            {texts.actionDelete(), "delete", [this, path] { deleteBackup(path); }, Tone::Red, true}};
}

void BackupManagementScreen::loadBackups() {
    // The first function reads and the second shows. The company is looked up on each load, so the
    // list belongs to the one that is open at that time.
    m_loader.load(
        [](Database &db) {
            return BackupManager::getBackupList(CompanyRegistryService::getOpenCompanyId(db));
        },
        [this](const QList<BackupInfo> &backups) {
            m_table->setRows(backups);
            const NoticeText none{"backup", AppLocalizations::of().backupNoBackupsFoundMessage()};
            // Passing no notice matters as much as passing one: it removes the notice of an
            // earlier, empty load.
            m_view->setEmpty(backups.isEmpty() ? std::optional(none) : std::nullopt);
        });
}

void BackupManagementScreen::run(std::function<BackupResult(DatabaseHelper &)> job, const QString &succeeded,
                                 std::function<QString(const QString &reason)> failed) {
    // No token means that another action is still running, and this one is dropped without a
    // message. Both callbacks below capture the token without reading it, which holds it until the
    // job has reported back.
    const ActionGuard::Token token = m_guard.start();
    if (!token)
        return;
    // The page stack is the context, so a failure is shown even if the user has left this page.
    PageStack *pages = &PageStack::of(this);
    changeFile(
        pages,
        [check = adminOfOpenCompany(), job = std::move(job)](DatabaseHelper &helper) {
            // Comes before the job, so an exception from the check keeps the job from touching
            // anything. adminOfOpenCompany() itself is called earlier, when this function is set
            // up, and only the check it returned runs here.
            check(helper);
            return job(helper);
        },
        [pages, page = QPointer(this), token, succeeded](const BackupResult &result) {
            // The list is read again after a failure as well, since a job may have changed files
            // before it gave up.
            if (page)
                page->loadBackups();
            // Only a result that names a file is checked. Deleting gives just a success flag and a
            // message, so it skips this step.
            if (!result.path.isEmpty())
                verify(pages, result.path);
            if (result.success)
                AppError::tell(page, AppLocalizations::of().commonSuccessTitle(), succeeded, Tone::Green);
            else
                tellError(pages->currentWidget(), result.message);
        },
        [pages, token, failed = std::move(failed)](const Failure &failure) {
            // For exceptions only. A job that returns an unsuccessful result is handled above and
            // shows its own message, without the text that failed() would put around it.
            tellError(pages->currentWidget(), failed(failure.text));
        });
}

void BackupManagementScreen::createBackup(BackupType type) {
    run(
        [type](DatabaseHelper &helper) {
            Database &db = helper.database();
            // The id and the name are read inside the job, from the same database that is backed
            // up.
            return BackupManager::createBackup(helper, CompanyRegistryService::getOpenCompanyId(db),
                                               CompanyRegistryService::getActiveCompanyName(db), type);
        },
        AppLocalizations::of().backupCreatedSuccessMessage(),
        [](const QString &reason) { return AppLocalizations::of().backupCreateErrorMessage(reason); });
}

void BackupManagementScreen::importBackup() {
    const AppLocalizations &texts = AppLocalizations::of();
    // A chosen file goes the same way as a backup from the list, with its question and admin
    // check. Cancelling and a dialog that fails are told apart by the result.
    const auto chosen = [this, &texts](const FileChoice &choice) {
        if (choice)
            restoreBackup(choice.path);
        else if (choice.result == FileChoice::Result::Cancelled)
            tellError(this, "No file selected");
        else
            tellError(this, texts.backupImportErrorMessage(texts.errorFileDialog()));
    };
    Platform::instance().chooseFile(this, texts.backupImportButton(), BackupManager::extensions(), chosen);
}

void BackupManagementScreen::restoreBackup(const QString &path) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The type is worked out from the path, so this also works for an imported file that has no
    // row in the table. A database backup gets a question of its own.
    const QString question = BackupFiles::typeOf(path) == BackupType::database
                                 ? texts.backupRestoreWithUsersBody()
                                 : texts.backupRestoreConfirmBody();
    confirm(this, texts.backupRestoreConfirmTitle(), question, [this, path] {
        // Taken only after the user has agreed, so the page isn't busy while the question is open
        // and refusing leaves nothing to undo.
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        // The page stack is the context: after restoring, any open page shows old data, even if the user has
        // left this one.
        PageStack *pages = &PageStack::of(this);
        // Doesn't use run(), because success ends differently here: with the restart dialog
        // instead of a message, and without reading the list again.
        changeFile(
            pages,
            [path, check = adminOfOpenCompany()](DatabaseHelper &helper) {
                // As in run(), the check must pass before anything is replaced.
                check(helper);
                return BackupManager::restoreBackup(helper, path);
            },
            [pages, page = QPointer(this), token](const BackupResult &result) {
                const AppLocalizations &texts = AppLocalizations::of();
                // Before it failed, it may have made a backup of what it was to replace.
                if (page && !result.success)
                    page->loadBackups();
                if (result.success)
                    showRestartRequiredDialog(pages, texts.backupRestoreSuccessTitle(),
                                              texts.backupRestoreSuccessBody());
                else
                    tellError(pages->currentWidget(), result.message);
            },
            [pages, token](const Failure &failure) {
                tellError(pages->currentWidget(),
                          AppLocalizations::of().backupRestoreErrorMessage(failure.text));
            });
    });
}

void BackupManagementScreen::shareBackup(const QString &path) {
    // A file that has gone since the list was loaded isn't reported; the list is read again
    // instead. Otherwise the file is shown in its folder, and if that fails the message gives the
    // path, so the user can find it by hand.
    if (!QFile::exists(path))
        loadBackups();
    else if (!Platform::instance().showInFolder(path))
        tellError(this, AppLocalizations::of().backupShareErrorMessage(QDir::toNativeSeparators(path)));
}

void BackupManagementScreen::deleteBackup(const QString &path) {
    const AppLocalizations &texts = AppLocalizations::of();
    confirm(this, texts.backupDeleteConfirmTitle(), texts.backupDeleteConfirmBody(), [this, path] {
        run(
            [path](DatabaseHelper &) {
                // The message is filled in even when deleting worked, but run() reads it only if
                // the flag is false. With true it shows the success text that is passed below.
                return BackupResult{BackupManager::deleteBackup(path),
                                    AppLocalizations::of().backupDeleteFailedMessage()};
            },
            AppLocalizations::of().backupDeletedSuccessMessage(),
            [](const QString &reason) { return AppLocalizations::of().backupDeleteErrorMessage(reason); });
    });
}
