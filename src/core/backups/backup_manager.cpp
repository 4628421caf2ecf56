#include "core/backups/backup_manager.h"

#include "core/backups/json_backup.h"
#include "core/company/draft_file.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/storage/failure.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_localizations.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"

#include <QDir>
#include <QRegularExpression>

using BackupFiles::extensionOf;
using BackupFiles::typeOf;

namespace {

const BackupResult notFound{false, "Backup file not found"};
const BackupResult unsound{false, "Backup file is corrupted or invalid"};
const BackupResult restored{true, "Backup restored successfully"};

BackupResult reported(const char *failed, const std::function<BackupResult()> &work) {
    try {
        return work();
    } catch (const std::exception &error) {
        return {false, failed + QString::fromUtf8(error.what())};
    }
}

QString backupDirectory(const QString &companyId) {
    return Files::ensureDirectory(BackupFiles::ownFolder(companyId));
}

QString sanitizeForFilename(QString name) {
    static const QRegularExpression forbidden(R"([<>:"/\\|?*\x00-\x1f])");
    name = name.remove(forbidden).simplified().replace(' ', '_');
    // A file name holds at most 255 bytes, and the time and the extension are still to come.
    constexpr qsizetype mostBytes = 150;
    while (name.toUtf8().size() > mostBytes || !name.isValidUtf16())
        name.chop(1);
    return name.isEmpty() ? "company" : name;
}

/// Never that of an earlier backup, which may be the one that is being restored.
QString newBackupPath(const QString &companyId, const QString &companyName, BackupType type) {
    for (QDateTime time = AppDate::now();; time = time.addMSecs(1)) {
        const QString path = QString("%1/invoice_backup_%2_%3.%4")
                                 .arg(backupDirectory(companyId), sanitizeForFilename(companyName),
                                      AppDate::toText(time).replace(':', '-'), extensionOf(type));
        if (!QFile::exists(path))
            return path;
    }
}

void copyOpenFile(Database &db, const QString &to) {
    // Declared here so that it is closed last: on Linux, closing a file drops every lock that this process
    // has on it, SQLite's too.
    QFile file(db.path());
    db.reading([&] {
        // A first read makes SQLite lock the file, so that no other window of the program writes meanwhile.
        db.value<int>("SELECT count(*) FROM sqlite_master");
        if (!file.open(QIODevice::ReadOnly))
            throw FileError(file.fileName(), file.errorString());
        Files::copy(file, to);
    });
}

/// None for what is damaged or not ours.
std::optional<int> versionOfSoundCopy(const QString &path) {
    try {
        Database copy(path, Database::Mode::ReadOnly);
        const int version = copy.value<int>("PRAGMA user_version").value_or(0);
        // "PRAGMA quick_check" doesn't compare the indexes with their tables, and queries read from both.
        if (version >= 1 && !Schema::holdsCode(copy) && copy.value<QString>("PRAGMA integrity_check") == "ok")
            return version;
    } catch (const DatabaseError &error) {
        qWarning("A backup could not be read: %s", error.what());
    }
    return std::nullopt;
}

/// It has all that a new file has, and somebody can sign in to it as administrator, or become that.
bool isCompany(Database &db) {
    Database fresh(":memory:");
    Schema::create(fresh);
    for (const QString &table : fresh.values<QString>("SELECT name FROM sqlite_master WHERE type = 'table'"))
        if (!Schema::missingColumns(db, table).isEmpty())
            return false;
    return db.value<int>("SELECT count(*) FROM users WHERE lower(user_type) = 'admin' "
                         "AND (password <> '' OR id = 'user-001')") > 0;
}

bool isSoundCompany(const QString &path) {
    if (versionOfSoundCopy(path) != Schema::version)
        return false;
    Database db(path, Database::Mode::ReadOnly);
    return isCompany(db);
}

/// Beside the company's file, where nobody takes it for a backup.
QString newDamagedPath(const QString &companyFile) {
    return companyFile + ".damaged_" + QString::number(QDateTime::currentMSecsSinceEpoch());
}

/// The company's file must be closed here.
void replaceCompanyFile(const DraftFile &copy, const QString &companyFile) {
    try {
        Files::rename(copy.path(), companyFile);
    } catch (const FileError &) {
        if (Files::isOpenElsewhere(companyFile))
            throw Refusal(AppLocalizations::of().refusalFileOpenElsewhere());
        throw;
    }
}

/// Called when the backup has been checked and nothing is changed yet. An exception from it stops the
/// restore. Empty when the company's file is damaged.
using BeforeReplacing = std::function<void()>;

BackupResult restoreFromDatabaseBackup(DatabaseHelper &helper, const QString &path,
                                       const BeforeReplacing &before) {
    // All that can go wrong happens to a copy beside the company's file, which is replaced in the last step.
    // Only the copy is checked: a backup whose stick was pulled out can't be read, but isn't damaged.
    const DraftFile copy(helper.activeDbPath());
    Files::copy(path, copy.path());
    const std::optional<int> version = versionOfSoundCopy(copy.path());
    if (!version)
        return unsound;
    if (*version > Schema::version)
        throw Refusal(QString("This backup was created by a newer version of the app (database v%1). Update "
                              "the app to restore it.")
                          .arg(*version));
    if (!isCompany(*openCompanyFile(copy.path())))
        return unsound;
    if (before)
        before();
    helper.close();
    replaceCompanyFile(copy, helper.activeDbPath());
    return restored;
}

BackupResult restoreFromJsonBackup(Database &db, const QString &path, const BeforeReplacing &before) {
    const JsonBackup::Findings findings = JsonBackup::inspect(db, path);
    if (!findings.sound)
        return unsound;
    if (!findings.refusal.isEmpty())
        throw Refusal(findings.refusal);
    if (before)
        before();
    JsonBackup::restore(db, path);
    return restored;
}

/// JSON backups hold no accounts, and here there is no file to keep them from: whoever signs in first creates
/// one, as in a new company.
BackupResult restoreIntoNewFile(DatabaseHelper &helper, const QString &path) {
    const DraftFile copy(helper.activeDbPath());
    const BackupResult result = restoreFromJsonBackup(*openCompanyFile(copy.path()), path, {});
    if (result.success)
        replaceCompanyFile(copy, helper.activeDbPath());
    return result;
}

BackupResult restore(DatabaseHelper &helper, const QString &path, const BeforeReplacing &before) {
    return reported("Restore failed: ", [&] {
        if (!QFileInfo(path).isFile())
            return notFound;
        const std::optional<BackupType> type = typeOf(path);
        if (!type)
            return unsound;
        if (type == BackupType::database)
            return restoreFromDatabaseBackup(helper, path, before);
        return before ? restoreFromJsonBackup(helper.database(), path, before)
                      : restoreIntoNewFile(helper, path);
    });
}

} // namespace

QString BackupInfo::formattedSize() const {
    constexpr qint64 kilo = 1024;
    if (size < kilo)
        return QString::number(size) + "B";
    if (size < kilo * kilo)
        return Numbers::toFixed(double(size) / kilo, 1) + "KB";
    return Numbers::toFixed(double(size) / (kilo * kilo), 1) + "MB";
}

QString BackupInfo::formattedTime() const {
    return AppFormatters::formatShortDate(modified, "MMM dd, yyyy HH:mm");
}

namespace BackupManager {

QStringList extensions() {
    return {extensionOf(BackupType::database), extensionOf(BackupType::json)};
}

BackupResult createBackup(DatabaseHelper &helper, const QString &companyId, const QString &companyName,
                          BackupType type) {
    return reported("Backup failed: ", [&]() -> BackupResult {
        const QString path = newBackupPath(companyId, companyName, type);
        Database &db = helper.database();
        if (type == BackupType::database)
            copyOpenFile(db, path);
        else
            Files::write(path, [&](QIODevice &file) { JsonBackup::write(db, file); });
        return {true, "Backup created successfully", path};
    });
}

QList<BackupInfo> getBackupList(const QString &companyId) {
    const QStringList folders =
        QStringList(backupDirectory(companyId)) + BackupFiles::olderFolders(companyId);
    QList<BackupInfo> backups;
    QSet<QString> names;
    for (const QString &folder : folders)
        for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files | QDir::Hidden)) {
            const std::optional<BackupType> type = typeOf(file.fileName());
            if (!type || names.contains(file.fileName()))
                continue;
            names.insert(file.fileName());
            backups.append({file.fileName(), file.filePath(), file.size(), Files::modified(file), *type});
        }
    std::ranges::stable_sort(backups, std::greater(), &BackupInfo::modified);
    return backups;
}

BackupResult downloadBackup(const QString &path) {
    return reported("Download failed: ", [&]() -> BackupResult {
        const QFileInfo file(path);
        if (!file.isFile())
            return notFound;
        const QString folder = Folders::downloads().isEmpty() ? Folders::documents() : Folders::downloads();
        Files::copy(path, Files::ensureDirectory(folder) + '/' + file.fileName());
        return {true, "Backup downloaded to Downloads folder"};
    });
}

bool deleteBackup(const QString &path) {
    return QFile::remove(path);
}

BackupResult verifyBackup(const QString &path) {
    const bool damaged =
        typeOf(path) == BackupType::database && !versionOfSoundCopy(path) && QFile::exists(path);
    return damaged ? unsound : BackupResult{true, {}};
}

BackupResult restoreBackup(DatabaseHelper &helper, const QString &path) {
    return restore(helper, path, [&helper] {
        Database &db = helper.database();
        const BackupResult kept =
            createBackup(helper, CompanyRegistryService::getOpenCompanyId(db),
                         CompanyRegistryService::getActiveCompanyName(db), BackupType::database);
        if (!kept.success)
            throw Refusal(kept.message);
        if (!versionOfSoundCopy(kept.path))
            Files::rename(kept.path, newDamagedPath(db.path()));
    });
}

void replaceDamagedFile(DatabaseHelper &helper, const QString &path) {
    helper.close();
    const QString file = helper.activeDbPath();
    // Nobody has signed in yet, so a sound file must never be replaced. Somebody may have repaired it since
    // the backups were offered.
    if (isSoundCompany(file))
        throw Refusal(AppLocalizations::of().authSomethingWentWrong());
    const QString kept = newDamagedPath(file);
    if (QFileInfo(file).size() > 0)
        Files::copy(file, kept);
    // SQLite would take the journal of the damaged file for that of the restored one, and undo changes in it
    // by the journal. An empty journal does nothing.
    if (QFileInfo(file + "-journal").size() > 0)
        QFile::rename(file + "-journal", kept + "-journal");
    if (const BackupResult result = restore(helper, path, {}); !result.success)
        throw Refusal(result.message);
}

void replaceFileOf(const CompanyProfile &company, const QString &path) {
    DatabaseHelper helper(company.dbFileName);
    replaceDamagedFile(helper, path);
}

} // namespace BackupManager
