#include "core/backups/legacy_data_migration.h"

#include "core/company/company_registry_service.h"
#include "core/company/draft_file.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/disk/zip_writer.h"
#include "core/storage/json.h"

#include <QDir>
#include <QScopeGuard>

namespace {

constexpr const char *legacyParentName = "dravik";
constexpr const char *legacyName = "pellaro";
constexpr const char *markerName = ".qv_migration.json";
constexpr const char *logName = "migration.log";
/// Ends the name of a copied database until all files are there.
constexpr QLatin1String waitingEnd(".importing");

constexpr QDir::Filters everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;

/// With six decimals, as earlier versions wrote it.
QString nowText() {
    return AppDate::toText(AppDate::now()) + "000";
}

void log(const QDir &target, const QString &message) {
    QFile file(target.filePath(logName));
    if (file.open(QIODevice::Append))
        file.write((nowText() + "  " + message + '\n').toUtf8());
}

Json readMarker(const QDir &target) {
    QFile file(target.filePath(markerName));
    const Json marker =
        Json::parse(file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "", nullptr, false);
    return marker.is_object() ? marker : Json::object();
}

QString textOf(const Json &marker, const char *key) {
    const Json value = marker.value(key, Json());
    return value.is_string() ? QString::fromStdString(value.get<std::string>()) : QString();
}

MigrationStatus writeMarker(const QDir &target, MigrationStatus status, const Json &fields) {
    Json marker = readMarker(target);
    marker.update(fields);
    marker["status"] = toStoredText(status).toStdString();
    marker["updatedAt"] = nowText().toStdString();
    Files::write(target.filePath(markerName),
                 QByteArray::fromStdString(marker.dump(2, ' ', false, Json::error_handler_t::replace)));
    return status;
}

bool isDatabaseName(const QString &name) {
    return name.startsWith("invoice_manager") && name.endsWith(".db") && !name.contains('/');
}

QStringList databasesIn(const QDir &folder) {
    QStringList names = folder.entryList(QDir::Files | QDir::Hidden | QDir::System);
    names.removeIf(std::not_fn(isDatabaseName));
    return names;
}

/// Whether it is the database of a new company, perhaps half made, with nothing in it but an account.
bool isUntouched(const QString &path) {
    try {
        Database db(path);
        if (db.value<int>("SELECT count(*) FROM sqlite_master") == 0)
            return true;
        const QStringList recordTables = db.values<QString>(
            "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%' "
            "AND name NOT IN ('company_info', 'settings', 'users')");
        return db.value<QString>("SELECT name FROM company_info") == Schema::placeholderCompanyName &&
               std::ranges::none_of(recordTables, [&](const QString &table) {
                   return db.value<int>("SELECT 1 FROM " + table + " LIMIT 1").has_value();
               });
    } catch (const DatabaseError &) {
        return false;
    }
}

QStringList waitingDatabases(const QDir &target) {
    return target.entryList({QString("*.db") + waitingEnd}, QDir::Files);
}

bool isLink(const QFileInfo &entry) {
    return entry.isSymbolicLink() || entry.isJunction();
}

/// Qt takes a Windows shortcut for what it points to; here it is a file like any other.
bool isFolder(const QFileInfo &entry) {
    return entry.isDir() && !entry.isShortcut() && !isLink(entry);
}

/// Every file and folder below `folder`, parents first, without links.
QList<ZipEntry> listTree(const QString &folder, const QString &above = {}) {
    if (!QDir(folder).isReadable())
        throw FileError(folder, "The folder can't be read");
    QList<ZipEntry> tree;
    for (const QFileInfo &entry : QDir(folder).entryInfoList(everything, QDir::Name)) {
        const QString name = above + entry.fileName();
        if (isFolder(entry))
            tree << ZipEntry{name} << listTree(entry.filePath(), name + '/');
        else if (!isLink(entry) && (entry.isFile() || entry.isShortcut()))
            tree << ZipEntry{name, entry.filePath()};
    }
    return tree;
}

/// The files that tell this program how to go on. Those of the earlier program never replace them.
bool isOurOwn(const QString &name) {
    const QStringList own{markerName, QFileInfo(Preferences::path()).fileName()};
    return own.contains(name, Qt::CaseInsensitive);
}

/// Whether the database has triggers or views. In a damaged one none can run; it is copied, so that it can be
/// restored from its backups.
bool holdsCode(const QString &path) {
    try {
        Database db(path, Database::Mode::ReadOnly);
        return Schema::holdsCode(db);
    } catch (const DatabaseError &) {
        return false;
    }
}

/// Existing files are kept, but not empty ones, such as the journal that a database leaves behind.
bool mayBeWritten(const QString &path, bool isDatabase) {
    const QFileInfo present(path);
    return !present.isFile() || present.size() == 0 || (isDatabase && isUntouched(path));
}

/// Adds the paths of the copies to `written`. Copied databases have `waitingEnd` in their names until
/// `nameDatabases` removes it.
void copyTree(const QList<ZipEntry> &tree, const QDir &target, QStringList &written) {
    for (const ZipEntry &entry : tree) {
        const QString path = target.filePath(entry.name);
        const bool isDatabase = isDatabaseName(entry.name);
        if (entry.path.isEmpty()) {
            Files::ensureDirectory(path);
        } else if (!isOurOwn(entry.name) && mayBeWritten(path, isDatabase)) {
            written.append(isDatabase ? path + waitingEnd : path);
            Files::copy(entry.path, written.last());
            if (isDatabase && holdsCode(written.last()))
                throw FileError(path, "The file has triggers or views");
        }
    }
}

void nameDatabases(const QDir &target) {
    for (const QString &name : waitingDatabases(target))
        Files::rename(target.filePath(name), target.filePath(name.chopped(waitingEnd.size())));
}

/// Deletes links, but never what they point to.
void removeTree(const QFileInfo &entry) {
    const QString path = entry.filePath();
    if (isFolder(entry))
        for (const QFileInfo &inside : QDir(path).entryInfoList(everything))
            removeTree(inside);
    if (QFile::remove(path) || QDir().rmdir(path))
        return;
    // Windows keeps a file that is marked as read-only.
    QFile file(path);
    if (isLink(entry) || isFolder(entry) || !file.setPermissions(file.permissions() | QFile::WriteUser) ||
        !file.remove())
        throw FileError(path, "It can't be deleted");
}

MigrationStatus takeOver(const QString &legacy, const QDir &target) {
    const Json from = legacy.toStdString();
    const bool isUsed = !std::ranges::all_of(
        databasesIn(target), [&](const QString &name) { return isUntouched(target.filePath(name)); });
    // If some databases still have `waitingEnd`, the program was stopped while it renamed them, and the
    // others are copies too.
    if (isUsed && waitingDatabases(target).isEmpty()) {
        log(target, "Skipped: Quorvanite data already exists; legacy data at " + legacy + " left untouched.");
        return writeMarker(target, MigrationStatus::skipped, {{"from", from}});
    }
    log(target, "Found legacy data at " + legacy);
    const QList<ZipEntry> tree = listTree(legacy);
    const QString zip = Files::ensureDirectory(target.filePath("backups")) + "/pre-quorvanite-import-" +
                        nowText().replace(':', '-').replace('.', '-') + ".zip";
    QStringList written;
    // After a failure the copies are deleted: the disk may be full.
    auto undo = qScopeGuard([&written, zip] {
        for (const QString &path : written << zip)
            QFile::remove(path);
    });
    writeZip(zip, tree);
    log(target, "Backup zip written: " + zip);
    copyTree(tree, target, written);
    log(target, "Copied " + QString::number(written.size()) + " file(s) into " + target.path());
    writeMarker(target, MigrationStatus::copied,
                {{"from", from},
                 {"backupZip", zip.toStdString()},
                 {"filesCopied", written.size()},
                 {"copiedAt", nowText().toStdString()}});
    nameDatabases(target);
    undo.dismiss();
    return MigrationStatus::copied;
}

/// Why the old folder stays, or nothing.
QString reasonToKeep(const LegacyDataMigration &migration, const Json &marker) {
    const QString legacy = textOf(marker, "from");
    if (!migration.legacyDirs.contains(legacy) || QDir(legacy) == QDir(migration.targetDir))
        return "not a legacy dir.";
    if (databasesIn(migration.targetDir).isEmpty())
        return "no database in the new dir.";
    if (!QFileInfo(textOf(marker, "backupZip")).isFile())
        return "backup zip missing.";
    const std::optional<QDateTime> copiedAt = AppDate::parse(textOf(marker, "copiedAt"));
    if (QFileInfo::exists(legacy))
        for (const ZipEntry &entry : listTree(legacy))
            if (!entry.path.isEmpty() && (!copiedAt || Files::modified(QFileInfo(entry.path)) > *copiedAt))
                return entry.name + " is younger than the copy.";
    return {};
}

} // namespace

LegacyDataMigration LegacyDataMigration::forCurrentPlatform() {
    LegacyDataMigration migration{Folders::applicationSupport(), {}};
    if (const QString roaming = qEnvironmentVariable("APPDATA"); !roaming.isEmpty())
        migration.legacyDirs.append(QDir::cleanPath(roaming + '/' + legacyParentName + '/' + legacyName));
    return migration;
}

MigrationStatus LegacyDataMigration::status() const {
    return TextForm<MigrationStatus>::read(textOf(readMarker(targetDir), "status"))
        .value_or(MigrationStatus::none);
}

MigrationStatus LegacyDataMigration::runCopyPhase() {
    QDir target(targetDir);
    try {
        Files::ensureDirectory(targetDir);
        const MigrationStatus known = status();
        // The program may have been stopped before all copied databases were renamed.
        if (known == MigrationStatus::copied)
            nameDatabases(target);
        if (known != MigrationStatus::none && known != MigrationStatus::failed)
            return known;
        for (const QString &legacy : legacyDirs)
            if (QDir(legacy) != target && !databasesIn(legacy).isEmpty())
                return takeOver(legacy, target);
        return known;
    } catch (const std::exception &error) {
        failure = error.what();
        for (const QString &name : waitingDatabases(target)) {
            target.remove(name);
            // SQLite would apply the journal to the next database of this name.
            target.remove(name.chopped(waitingEnd.size()) + "-journal");
        }
        log(target, QString("FAILED during copy: %1 — legacy data left untouched.").arg(error.what()));
        try {
            writeMarker(target, MigrationStatus::failed, {{"error", error.what()}});
        } catch (const FileError &unwritten) {
            qWarning("%s", unwritten.what());
        }
        return MigrationStatus::failed;
    }
}

MigrationStatus LegacyDataMigration::finalizeAfterSuccessfulOpen() const {
    const QDir target(targetDir);
    try {
        const Json marker = readMarker(target);
        const QString legacy = textOf(marker, "from");
        if (status() != MigrationStatus::copied || legacy.isEmpty())
            return status();
        if (const QString reason = reasonToKeep(*this, marker); !reason.isEmpty()) {
            log(target, "Not deleting " + legacy + ": " + reason);
            return MigrationStatus::copied;
        }
        const QFileInfo folder(legacy);
        if (folder.exists())
            removeTree(folder);
        // This deletes the folder only when it is empty.
        if (folder.dir().dirName() == legacyParentName)
            QDir().rmdir(folder.path());
        log(target, "Database opened fine; deleted legacy dir " + legacy + ". Backup kept at " +
                        textOf(marker, "backupZip"));
        return writeMarker(target, MigrationStatus::done, {{"deletedAt", nowText().toStdString()}});
    } catch (const std::exception &error) {
        log(target,
            QString("Could not delete legacy dir yet (%1); will retry next launch.").arg(error.what()));
        return MigrationStatus::copied;
    }
}

QString openCompanyAtStart(DatabaseHelper &helper) {
    LegacyDataMigration migration = LegacyDataMigration::forCurrentPlatform();
    migration.runCopyPhase();
    CompanyRegistryService::openActiveCompany(helper);
    migration.finalizeAfterSuccessfulOpen();
    DraftFile::removeAbandoned();
    return migration.failure;
}
