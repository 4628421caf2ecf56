/*
 * Shows a dialog for a start that failed and adds the ways on once they are known. The dialog
 * opens at once with the error and a retry button. findWaysOn() then runs through changeFile(),
 * and offer() turns its result into a menu of other companies and one of backups. A choice there
 * runs through changeFile() as well and ends in the same retry.
 */
#include "ui/shell/failed_start.h"

#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

namespace {

struct WaysOn {
    QList<CompanyProfile> otherCompanies;
    QList<BackupInfo> backups;
};

WaysOn findWaysOn(bool damaged) {
    // With no active company on record the first id is used, so the search for backups and the
    // filter below have an id to work with.
    const QString id = CompanyRegistryService::getActiveCompanyId().value_or(CompanyRegistryService::firstId);
    WaysOn ways{CompanyRegistryService::getRegisteredCompanies(),
                damaged ? BackupManager::getBackupList(id) : QList<BackupInfo>()};
    ways.otherCompanies.removeIf([&](const CompanyProfile &company) { return company.id == id; });
    // The other kind has no accounts.
    ways.backups.removeIf([](const BackupInfo &backup) { return backup.type != BackupType::database; });
    return ways;
}

void addMenu(DialogFrame *dialog, const QString &text, const char *icon, const QList<ListEntry> &entries) {
    // An empty list gets no button, so with a single company and an undamaged file only the retry
    // button remains.
    if (!entries.isEmpty())
        dialog->content()->addWidget(
            new MenuButton(Button::Kind::Outlined, text, icon, [entries] { return entries; }));
}

void offer(DialogFrame *dialog, const WaysOn &ways, const std::function<void()> &retry) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Common to both menus: `retry` follows when the work is done, while a failure is shown over
    // the dialog, which stays open for another choice.
    const auto go = [dialog, retry](std::function<void(DatabaseHelper &)> work) {
        changeFile(dialog, std::move(work), retry,
                   [dialog](const Failure &failure) { AppError::show(dialog, failure.text); });
    };
    QList<ListEntry> companies;
    for (const CompanyProfile &company : ways.otherCompanies)
        companies.append(
            {.text = company.name, .run = [go, id = company.id] {
                 go([id](DatabaseHelper &helper) { CompanyRegistryService::switchToCompany(helper, id); });
             }});
    addMenu(dialog, texts.companyMgmtSwitchButton(), "business", companies);

    const AppError::Question question{.title = texts.backupRestoreConfirmTitle(),
                                      .message = texts.backupRestoreConfirmBody(),
                                      .confirmLabel = texts.actionConfirm()};
    QList<ListEntry> backups;
    for (const BackupInfo &backup : ways.backups) {
        // The path is copied, because the menu outlives `ways`, which belongs to the caller. The
        // file is replaced only after the question is confirmed.
        const auto restore = [go, path = backup.path] {
            go([path](DatabaseHelper &helper) { BackupManager::replaceDamagedFile(helper, path); });
        };
        backups.append({.text = backup.formattedTime(), .after = backup.formattedSize(), .run = [=] {
                            AppError::confirm(dialog, question, restore);
                        }});
    }
    addMenu(dialog, texts.backupRestoreConfirmTitle(), "restore", backups);
}

} // namespace

void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain) {
    auto *dialog = new DialogFrame(page, "Initialization Error");
    dialog->setIcon("error_outline", Tone::Red);
    dialog->setClosesOnEscape(false);
    dialog->content()->addWidget((new Label(failure.text, Text::Control))->wrapped());
    const std::function<void()> retry = [dialog, startAgain = std::move(startAgain)] {
        // Closes first, since another failed start opens a dialog of its own.
        dialog->close();
        startAgain();
    };
    dialog->addButton(Button::Kind::Filled, AppLocalizations::of().actionRetry(), retry);
    dialog->open();

    const std::optional<DatabaseError> error = failure.as<DatabaseError>();
    // A locked file, SQLITE_BUSY, isn't counted as damage, so no backups are offered for it. The
    // same goes for a failure that isn't a DatabaseError.
    const bool damaged = error && (error->code == SQLITE_CORRUPT || error->code == SQLITE_NOTADB ||
                                   error->code == SQLITE_ERROR);
    // When not even the list of companies can be read, trying again is all that is left.
    changeFile(
        dialog, [damaged](DatabaseHelper &) { return findWaysOn(damaged); },
        [dialog, retry](const WaysOn &ways) { offer(dialog, ways, retry); }, {});
}
