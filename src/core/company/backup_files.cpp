/*
 * Tells backups apart by their file extension and finds the folders in which a company's backups
 * may lie, so that others can ask whether there are any.
 */
#include "core/company/backup_files.h"

#include "core/company/company_registry_service.h"
#include "core/storage/disk/folders.h"

#include <QDir>

namespace BackupFiles {

QString extensionOf(BackupType type) {
    return type == BackupType::database ? "invoicedb" : "json";
}

std::optional<BackupType> typeOf(const QString &path) {
    // The dot belongs to the comparison, and so does the case: "a.json" is known, "ajson" and
    // "a.JSON" are not.
    for (const BackupType type : {BackupType::database, BackupType::json})
        if (path.endsWith('.' + extensionOf(type)))
            return type;
    return std::nullopt;
}

QString ownFolder(const QString &companyId) {
    return Folders::applicationSupport() + "/backups/" + companyId;
}

QStringList olderFolders(const QString &companyId) {
    // Only the first company can have backups in these folders, so any other id gets an empty
    // list.
    if (companyId != CompanyRegistryService::firstId)
        return {};
    return {Folders::applicationSupport() + "/backups", Folders::documents() + "/backups"};
}

bool exist(const QString &companyId) {
    // A folder that doesn't exist lists no files, so it needs no check of its own.
    const auto holds = [](const QString &folder, BackupType type) {
        return !QDir(folder).entryList({"*." + extensionOf(type)}, QDir::Files).isEmpty();
    };
    // A JSON file among the user's documents may be any program's.
    return holds(ownFolder(companyId), BackupType::json) ||
           std::ranges::any_of(olderFolders(companyId) << ownFolder(companyId),
                               [&](const QString &folder) { return holds(folder, BackupType::database); });
}

} // namespace BackupFiles
