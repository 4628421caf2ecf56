#include "core/backups/backup_manager.h"

#include "core/backups/json_backup.h"
#include "core/company/company_registry_service.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/storage/failure.h"
#include "core/storage/schema/company_file.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"

#include <QDir>
#include <QRegularExpression>
#include <QScopeGuard>

namespace {

const BackupResult notFound{false, "Backup file not found"};
const BackupResult unsound{false, "Backup file is corrupted or invalid"};
const BackupResult restored{true, "Backup restored successfully"};

QString extensionOf(BackupType type) {
    return type == BackupType::database ? "invoicedb" : "json";
}

std::optional<BackupType> typeOf(const QString &path) {
    for (const BackupType type : {BackupType::database, BackupType::json})
        if (path.endsWith('.' + extensionOf(type)))
            return type;
    return std::nullopt;
}

BackupResult reported(const char *failed, const std::function<BackupResult()> &work) {
    try {
        return work();
    } catch (const std::exception &error) {
        return {false, failed + QString::fromUtf8(error.what())};
    }
}

QString backupDirectory(const QString &companyId) {
    return Files::ensureDirectory(Folders::applicationSupport() + "/backups/" + companyId);
}

QString sanitizeForFilename(QString name) {
    static const QRegularExpression forbidden(R"([<>:"/\\|?*\x00-\x1f])");
    name = name.remove(forbidden).simplified().replace(' ', '_');
    // With time and extension, the longest name of a file must still hold it.
    constexpr qsizetype mostBytes = 150;
    while (name.toUtf8().size() > mostBytes || !name.isValidUtf16())
        name.chop(1);
    return name.isEmpty() ? "company" : name;
}

void copyOpenFile(Database &db, const QString &to) {
    // It is closed last: on Linux that drops every lock that this process holds on the file.
    QFile file(db.path());
    db.reading([&] {
        // Reading takes the lock that keeps another window of the program from writing meanwhile.
        db.value<int>("SELECT count(*) FROM sqlite_master");
        if (!file.open(QIODevice::ReadOnly))
            throw FileError(file.fileName(), file.errorString());
        Files::copy(file, to);
    });
}

/// None for what is damaged.
std::optional<int> versionOfSoundCopy(const QString &path) {
    try {
        Database copy(path, Database::Mode::ReadOnly);
        const int version = copy.value<int>("PRAGMA user_version").value_or(0);
        if (version >= 1 && copy.value<QString>("PRAGMA quick_check") == "ok")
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

BackupResult restoreFromDatabaseBackup(DatabaseHelper &helper, const QString &path) {
    const std::optional<int> version = versionOfSoundCopy(path);
    if (!version)
        return unsound;
    if (*version > Schema::version)
        throw Refusal(QString("This backup was created by a newer version of the app (database v%1). Update "
                              "the app to restore it.")
                          .arg(*version));

    // All that can go wrong happens to a copy beside the company's file, which is replaced in the last step.
    const QString copy = helper.activeDbPath() + ".restoring";
    const auto removeCopy = [&copy] {
        QFile::remove(copy);
        QFile::remove(copy + "-journal");
    };
    removeCopy();
    const QScopeGuard afterwards(removeCopy);
    Files::copy(path, copy);
    if (!isCompany(*openCompanyFile(copy)))
        return unsound;
    helper.close();
    Files::rename(copy, helper.activeDbPath());
    return restored;
}

BackupResult restoreFromJsonBackup(Database &db, const QString &path) {
    const JsonBackup::Findings findings = JsonBackup::inspect(db, path);
    if (!findings.sound)
        return unsound;
    if (!findings.refusal.isEmpty())
        throw Refusal(findings.refusal);
    JsonBackup::restore(db, path);
    return restored;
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
        const QString path = QString("%1/invoice_backup_%2_%3.%4")
                                 .arg(backupDirectory(companyId), sanitizeForFilename(companyName),
                                      AppDate::toText(AppDate::now()).replace(':', '-'), extensionOf(type));
        Database &db = helper.database();
        if (type == BackupType::database)
            copyOpenFile(db, path);
        else
            Files::write(path, [&](QIODevice &file) { JsonBackup::write(db, file); });
        return {true, "Backup created successfully", path};
    });
}

QList<BackupInfo> getBackupList(const QString &companyId) {
    QStringList folders{backupDirectory(companyId)};
    // Where the program kept them while it knew only one company.
    if (companyId == CompanyRegistryService::firstId)
        folders << Folders::applicationSupport() + "/backups" << Folders::documents() + "/backups";
    QList<BackupInfo> backups;
    QSet<QString> names;
    for (const QString &folder : std::as_const(folders))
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
    return reported("Restore failed: ", [&] {
        if (!QFileInfo(path).isFile())
            return notFound;
        const std::optional<BackupType> type = typeOf(path);
        if (!type)
            return unsound;
        return type == BackupType::database ? restoreFromDatabaseBackup(helper, path)
                                            : restoreFromJsonBackup(helper.database(), path);
    });
}

void replaceDamagedFile(DatabaseHelper &helper, const QString &path) {
    helper.close();
    const QString file = helper.activeDbPath();
    const QString kept = file + ".damaged_" + QString::number(QDateTime::currentMSecsSinceEpoch());
    Files::copy(file, kept);
    // It would be played into the sound file.
    QFile::rename(file + "-journal", kept + "-journal");
    if (const BackupResult result = restoreBackup(helper, path); !result.success)
        throw Refusal(result.message);
}

} // namespace BackupManager
