/*
 * Shows the dialogs for a start, an import or a switch of company that failed, with ways to go on.
 * dialogFor() pairs the dialog with the action that follows it, and the offer functions add other
 * companies, backups or a new beginning. The lists of companies and backups are read by jobs, so
 * their menus are added after the dialog has opened. A way that succeeds runs `retry`; one that
 * fails shows its reason over the dialog.
 */
#include "ui/session/failed_start.h"

#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"
#include "ui/widgets/overlays/message_text.h"

namespace {

/// The dialog, and what runs after each of its choices.
struct WaysOn {
    DialogFrame *dialog;
    std::function<void()> retry;

    // Turns `work` into an action for a button or menu entry. It captures copies of the dialog and
    // of `retry` instead of `this`, because it is run long after the WaysOn it was made from may
    // be gone.
    std::function<void()> way(std::function<void(DatabaseHelper &)> work) const {
        return [work = std::move(work), dialog = dialog, retry = retry] {
            changeFile(dialog, work, retry,
                       [dialog](const Failure &failure) { AppError::show(dialog, failure.text); });
        };
    }

    void addMenu(const QString &text, const char *icon, const QList<ListEntry> &entries) const {
        // Without entries no button is added, so the callers needn't check for an empty list.
        if (!entries.isEmpty())
            dialog->content()->addWidget(
                new MenuButton(Button::Kind::Outlined, text, icon, [entries] { return entries; }));
    }
};

WaysOn dialogFor(QWidget *page, const QString &title, const QString &text, std::function<void()> again) {
    auto *dialog = new DialogFrame(page, title);
    dialog->setIcon("error_outline", Tone::Red);
    dialog->content()->addWidget(messageText(text));
    // `again` is wrapped by closing() here, so the retry button and every way that succeeds leave
    // the dialog by the same path.
    return {dialog, dialog->closing(std::move(again))};
}

QString activeCompanyId() {
    // If no company is recorded as active, the first one counts as active.
    return CompanyRegistryService::getActiveCompanyId().value_or(CompanyRegistryService::firstId);
}

void switchTo(const WaysOn &ways, const QString &id) {
    changeFile(
        ways.dialog, [id](DatabaseHelper &helper) { CompanyRegistryService::switchToCompany(helper, id); },
        ways.retry,
        [ways, id](const Failure &failure) {
            // The other company's file may be lost or damaged too. A further dialog then offers
            // the ways for that company, and its retry comes back here with the same id.
            if (!offerWaysToCompany(ways.dialog, failure, [ways, id] { switchTo(ways, id); }))
                AppError::show(ways.dialog, failure.text);
        });
}

void offerOtherCompanies(const WaysOn &ways) {
    const auto find = [](DatabaseHelper &) {
        QList<CompanyProfile> others = CompanyRegistryService::getRegisteredCompanies();
        // The active company is left out, since it is the one that couldn't be opened. With two
        // registered companies one entry remains; with a single one there is no menu.
        others.removeIf([id = activeCompanyId()](const CompanyProfile &other) { return other.id == id; });
        return others;
    };
    const auto offer = [ways](const QList<CompanyProfile> &others) {
        QList<ListEntry> entries;
        for (const CompanyProfile &company : others)
            entries.append({.text = company.name, .run = [ways, id = company.id] { switchTo(ways, id); }});
        ways.addMenu(AppLocalizations::of().companyMgmtSwitchButton(), "business", entries);
    };
    // When not even the list of companies can be read, trying again is all that is left.
    changeFile(ways.dialog, find, offer, {});
}

/// Offers the backups of the given company, or else of the active one.
void offerBackups(const WaysOn &ways, const std::optional<CompanyProfile> &company) {
    const auto find = [company](DatabaseHelper &) {
        return BackupManager::getBackupList(company ? company->id : activeCompanyId());
    };
    const auto offer = [ways, company](const QList<BackupInfo> &backups) {
        const AppLocalizations &texts = AppLocalizations::of();
        QList<ListEntry> entries;
        for (const BackupInfo &backup : backups) {
            // The file to replace has to match the list of backups: that of the given company, or
            // else that of the active one, for which the helper is passed on.
            const auto restore = ways.way([company, path = backup.path](DatabaseHelper &helper) {
                if (company)
                    BackupManager::replaceFileOf(*company, path);
                else
                    BackupManager::replaceDamagedFile(helper, path);
            });
            // Decides the wording of the question and the icon: only a database backup is
            // announced as one that brings its users along.
            const bool withUsers = backup.type == BackupType::database;
            const AppError::Question question{.title = texts.backupRestoreConfirmTitle(),
                                              .message = withUsers ? texts.backupRestoreWithUsersBody()
                                                                   : texts.backupRestoreWithoutUsersBody(),
                                              .confirmLabel = texts.actionConfirm()};
            // Choosing an entry only asks; the restore runs after the confirmation. The entry
            // holds copies of the question and the action, since both variables end with this pass
            // of the loop.
            entries.append({.text = backup.formattedTime(),
                            .icon = withUsers ? "storage" : "code",
                            .after = backup.formattedSize(),
                            .run = [=] { AppError::confirm(ways.dialog, question, restore); }});
        }
        ways.addMenu(texts.backupRestoreConfirmTitle(), "restore", entries);
    };
    changeFile(ways.dialog, find, offer, {});
}

void offerNewBeginning(const WaysOn &ways, const CompanyProfile &company) {
    const AppLocalizations &texts = AppLocalizations::of();
    const AppError::Question question{.title = texts.backupBeginAnewButton(),
                                      .message = texts.backupBeginAnewBody(),
                                      .confirmLabel = texts.actionConfirm()};
    // Like a restore, this runs only after the user has confirmed it, and then goes on with
    // `retry`.
    const auto begin = ways.way([company](DatabaseHelper &) { CompanyRegistryService::beginAnew(company); });
    ways.dialog->addFirstButton(question.title, [=] { AppError::confirm(ways.dialog, question, begin); });
}

} // namespace

void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain) {
    const std::optional<LostCompanyFile> lost = failure.as<LostCompanyFile>();
    const WaysOn ways = dialogFor(page, "Initialization Error", failure.text, std::move(startAgain));
    // Without Escape, the user has to choose one of the ways offered.
    ways.dialog->setClosesOnEscape(false);
    if (lost)
        offerNewBeginning(ways, lost->company);
    ways.dialog->addButton(Button::Kind::Filled, AppLocalizations::of().actionRetry(), ways.retry);
    // Opened before the lists are read, so that a slow or failed read doesn't keep the user from
    // trying again.
    ways.dialog->open();
    offerOtherCompanies(ways);
    const std::optional<DatabaseError> error = failure.as<DatabaseError>();
    // Backups are offered only if the file is lost or damaged. After other failures, trying again
    // and the other companies remain, as replacing the file wouldn't address the cause.
    if (lost)
        offerBackups(ways, lost->company);
    else if (error && error->isDamage())
        offerBackups(ways, std::nullopt);
}

void tellFailedImport(QWidget *page, const QString &reason, std::function<void()> goOn) {
    const AppLocalizations &texts = AppLocalizations::of();
    const WaysOn ways =
        dialogFor(page, texts.commonErrorTitle(), texts.errorLegacyImport(reason), std::move(goOn));
    ways.dialog->setClosesOnEscape(false);
    // `retry` holds `goOn` here, so OK continues and doesn't repeat the import.
    ways.dialog->addButton(Button::Kind::Filled, texts.actionOk(), ways.retry);
    ways.dialog->open();
}

bool offerWaysToCompany(QWidget *page, const Failure &failure, std::function<void()> switchAgain) {
    const std::optional<LostCompanyFile> lost = failure.as<LostCompanyFile>();
    const std::optional<DamagedCompanyFile> damaged = failure.as<DamagedCompanyFile>();
    // The result false means that no dialog was shown, so the caller has to report the failure
    // itself.
    if (!lost && !damaged)
        return false;
    const CompanyProfile company = lost ? lost->company : damaged->company;
    const AppLocalizations &texts = AppLocalizations::of();
    const WaysOn ways = dialogFor(page, company.name, failure.text, std::move(switchAgain));
    // Only a lost file can be begun anew. For a damaged one the dialog offers another try and the
    // backups.
    if (lost)
        offerNewBeginning(ways, company);
    // Unlike in showFailedStart(), the user may cancel, which gives up the switch and runs nothing
    // further.
    ways.dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    ways.dialog->addButton(Button::Kind::Filled, texts.actionRetry(), ways.retry);
    ways.dialog->open();
    offerBackups(ways, company);
    return true;
}
