#pragma once

#include <QStringList>

#include <optional>

enum class BackupType {
    database, ///< a copy of the company's file
    json,     ///< its tables, without the accounts
};

/// Where a company's backups lie, and how they are known.
namespace BackupFiles {

QString extensionOf(BackupType type);
std::optional<BackupType> typeOf(const QString &path);

/// Where new ones are put. It may not exist yet.
QString ownFolder(const QString &companyId);
/// Where the program kept them while it knew only one company.
QStringList olderFolders(const QString &companyId);

bool exist(const QString &companyId);

} // namespace BackupFiles
