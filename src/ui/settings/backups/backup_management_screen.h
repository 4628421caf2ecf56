#pragma once

#include "core/backups/backup_manager.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/settings/settings_page.h"
#include "ui/widgets/lists/table.h"

class LoadedView;

/// The backups of the open company: makes them, lists them and brings one back.
class BackupManagementScreen : public SettingsPage {
public:
    BackupManagementScreen();

private:
    QWidget *makeButtons();
    QWidget *makeList();
    QList<RowAction> actionsOf(const BackupInfo &backup);

    void loadBackups();
    /// Runs a job while the page is busy, and shows the result in a dialog. `failed` makes the text for an
    /// exception.
    void run(std::function<BackupResult(DatabaseHelper &)> job, const QString &succeeded,
             std::function<QString(const QString &reason)> failed);
    void createBackup(BackupType type);
    void importBackup();
    void restoreBackup(const QString &path);
    void shareBackup(const QString &path);
    void deleteBackup(const QString &path);

    Loader m_loader;
    ActionGuard m_guard;
    Table<BackupInfo> *m_table;
    LoadedView *m_view;
};
