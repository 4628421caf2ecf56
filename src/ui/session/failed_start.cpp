#include "ui/session/failed_start.h"

#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

namespace {

/// The dialog, and what follows each of its ways.
struct WaysOn {
    DialogFrame *dialog;
    std::function<void()> retry;

    std::function<void()> way(std::function<void(DatabaseHelper &)> work) const {
        return [work = std::move(work), dialog = dialog, retry = retry] {
            changeFile(dialog, work, retry,
                       [dialog](const Failure &failure) { AppError::show(dialog, failure.text); });
        };
    }

    void addMenu(const QString &text, const char *icon, const QList<ListEntry> &entries) const {
        if (!entries.isEmpty())
            dialog->content()->addWidget(
                new MenuButton(Button::Kind::Outlined, text, icon, [entries] { return entries; }));
    }
};

WaysOn dialogFor(QWidget *page, const QString &title, const Failure &failure, std::function<void()> again) {
    auto *dialog = new DialogFrame(page, title);
    dialog->setIcon("error_outline", Tone::Red);
    dialog->content()->addWidget((new Label(failure.text, Text::Control))->wrapped());
    return {dialog, dialog->closing(std::move(again))};
}

QString activeCompanyId() {
    return CompanyRegistryService::getActiveCompanyId().value_or(CompanyRegistryService::firstId);
}

void offerOtherCompanies(const WaysOn &ways) {
    const auto find = [](DatabaseHelper &) {
        QList<CompanyProfile> others = CompanyRegistryService::getRegisteredCompanies();
        others.removeIf([id = activeCompanyId()](const CompanyProfile &other) { return other.id == id; });
        return others;
    };
    const auto offer = [ways](const QList<CompanyProfile> &others) {
        QList<ListEntry> entries;
        for (const CompanyProfile &company : others)
            entries.append({.text = company.name, .run = ways.way([id = company.id](DatabaseHelper &helper) {
                                CompanyRegistryService::switchToCompany(helper, id);
                            })});
        ways.addMenu(AppLocalizations::of().companyMgmtSwitchButton(), "business", entries);
    };
    // When not even the list of companies can be read, trying again is all that is left.
    changeFile(ways.dialog, find, offer, {});
}

/// Those of the lost company, else of the active one.
void offerBackups(const WaysOn &ways, const std::optional<LostCompanyFile> &lost) {
    const auto find = [lost](DatabaseHelper &) {
        QList<BackupInfo> backups = BackupManager::getBackupList(lost ? lost->company.id : activeCompanyId());
        // The other kind has no accounts.
        backups.removeIf([](const BackupInfo &backup) { return backup.type != BackupType::database; });
        return backups;
    };
    const auto offer = [ways, lost](const QList<BackupInfo> &backups) {
        const AppLocalizations &texts = AppLocalizations::of();
        const AppError::Question question{.title = texts.backupRestoreConfirmTitle(),
                                          .message = texts.backupRestoreConfirmBody(),
                                          .confirmLabel = texts.actionConfirm()};
        QList<ListEntry> entries;
        for (const BackupInfo &backup : backups) {
            const auto restore = ways.way([lost, path = backup.path](DatabaseHelper &helper) {
                if (lost)
                    BackupManager::replaceLostFile(lost->company, path);
                else
                    BackupManager::replaceDamagedFile(helper, path);
            });
            entries.append({.text = backup.formattedTime(), .after = backup.formattedSize(), .run = [=] {
                                AppError::confirm(ways.dialog, question, restore);
                            }});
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
    const auto begin = ways.way([company](DatabaseHelper &) { CompanyRegistryService::beginAnew(company); });
    ways.dialog->addFirstButton(question.title, [=] { AppError::confirm(ways.dialog, question, begin); });
}

bool isDamage(const Failure &failure) {
    const std::optional<DatabaseError> error = failure.as<DatabaseError>();
    return error &&
           (error->code == SQLITE_CORRUPT || error->code == SQLITE_NOTADB || error->code == SQLITE_ERROR);
}

} // namespace

void showFailedStart(QWidget *page, const Failure &failure, std::function<void()> startAgain) {
    const std::optional<LostCompanyFile> lost = failure.as<LostCompanyFile>();
    const WaysOn ways = dialogFor(page, "Initialization Error", failure, std::move(startAgain));
    ways.dialog->setClosesOnEscape(false);
    if (lost)
        offerNewBeginning(ways, lost->company);
    ways.dialog->addButton(Button::Kind::Filled, AppLocalizations::of().actionRetry(), ways.retry);
    ways.dialog->open();
    offerOtherCompanies(ways);
    if (lost || isDamage(failure))
        offerBackups(ways, lost);
}

bool offerWaysToLostCompany(QWidget *page, const Failure &failure, std::function<void()> switchAgain) {
    const std::optional<LostCompanyFile> lost = failure.as<LostCompanyFile>();
    if (!lost)
        return false;
    const AppLocalizations &texts = AppLocalizations::of();
    const WaysOn ways = dialogFor(page, lost->company.name, failure, std::move(switchAgain));
    offerNewBeginning(ways, lost->company);
    ways.dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    ways.dialog->addButton(Button::Kind::Filled, texts.actionRetry(), ways.retry);
    ways.dialog->open();
    offerBackups(ways, lost);
    return true;
}
