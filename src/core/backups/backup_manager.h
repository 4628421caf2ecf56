#pragma once

#include "core/company/backup_files.h"
#include "core/company/company_registry_service.h"

#include <QDateTime>

/// A backup file on the disk.
struct BackupInfo {
    QString fileName;
    QString path;
    qint64 size = 0;
    QDateTime modified;
    BackupType type = BackupType::database;

    /// "512B", "1.5KB", "2.0MB"
    QString formattedSize() const;
    QString formattedTime() const;
};

struct BackupResult {
    bool success = false;
    /// In English.
    QString message;
    /// Of a backup that was made.
    QString path = {};
};

/// Saves the active company's data and brings it back. What answers a `BackupResult` never throws, and after
/// a failure the data is as it was. What takes the helper belongs into a `changeFile`.
namespace BackupManager {

/// Of the files that can be restored.
QStringList extensions();

BackupResult createBackup(DatabaseHelper &helper, const QString &companyId, const QString &companyName,
                          BackupType type);
/// Newest first.
QList<BackupInfo> getBackupList(const QString &companyId);
/// Copies it into the downloads folder.
BackupResult downloadBackup(const QString &path);
/// False when there is no such file, or it stays.
bool deleteBackup(const QString &path);

/// For a backup that was just made: a copy of a damaged database is damaged too. It takes much longer than
/// the copying, and needs no open company.
BackupResult verifyBackup(const QString &path);

/// Checks the file first, then makes a database backup of what it will replace, and doesn't begin without.
/// Damaged data stay beside the company's file instead. After a success the program has to be started again.
BackupResult restoreBackup(DatabaseHelper &helper, const QString &path);
/// For a company whose file is damaged, never a sound one; a copy stays beside it. A failure throws.
void replaceDamagedFile(DatabaseHelper &helper, const QString &path);
/// The company needn't be the active one. A failure throws.
void replaceFileOf(const CompanyProfile &company, const QString &path);

} // namespace BackupManager
