/*
 * Keeps the list of companies and the active id in the preferences and reads them afresh instead
 * of holding them in memory. At the start, files in the folder are matched with the list by the id
 * in their names, missing entries are added, and the active company's file is opened. Names stand
 * both in the list and in each file's details; when a file is opened, its own name is copied to
 * the list. Changes read the whole list, alter a copy and write it back, so two of them must not
 * overlap.
 */
#include "core/company/company_registry_service.h"

#include "core/company/backup_files.h"
#include "core/company/company_info_service.h"
#include "core/company/draft_file.h"
#include "core/company/settings_service.h"
#include "core/records/new_id.h"
#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_localizations.h"

#include <QDir>
#include <QRegularExpression>

// The creation time has two columns of the same name: the first is never written and serves
// reading, the second writes the longer text.
template <>
inline constexpr auto recordTable<CompanyProfile> = table(
    "", column("id", &CompanyProfile::id), column("name", &CompanyProfile::name),
    column("dbFileName", &CompanyProfile::dbFileName),
    column("createdAt", &CompanyProfile::createdAt, Written::Never),
    // With six decimals, as earlier versions wrote it.
    column("createdAt", [](const auto &profile) { return AppDate::toText(profile.createdAt) + "000"; }));

using CompanyRegistryService::firstId;

namespace {

constexpr const char *registryKey = "company_registry";
constexpr const char *activeIdKey = "active_company_id";
constexpr const char *installationIdKey = "installation_id";

constexpr const char *firstFile = "invoice_manager.db";
constexpr const char *fallbackName = "My Company";

QString pathOf(const QString &fileName) {
    return QDir(Folders::applicationSupport()).filePath(fileName);
}

/// None for what is no company's file.
std::optional<QString> idOfFile(const QString &fileName) {
    // "invoice_manager.db" gives "default", and "invoice_manager_" with an id and ".db" gives that
    // id. The pattern must fit the whole name, so a "-journal" file beside a database is not taken
    // for a company.
    static const QRegularExpression pattern(QRegularExpression::anchoredPattern(
        "invoice_manager(_([[:xdigit:]]{8}(-[[:xdigit:]]{4}){3}-[[:xdigit:]]{12}))?\\.db"));
    const QRegularExpressionMatch match = pattern.match(fileName);
    if (!match.hasMatch())
        return std::nullopt;
    return match.hasCaptured(2) ? match.captured(2) : firstId;
}

// A missing or empty list is a new beginning and gives no companies; text that can't be read, or
// one bad entry, throws.
QList<CompanyProfile> readRegistry() {
    const QString text = Preferences::read(registryKey).value_or(QString());
    if (text.isEmpty())
        return {};
    const auto profiles = TextForm<QList<CompanyProfile>>::read(text);
    // The id must be the one in the file name, so an entry can't point to another company's file.
    const auto isComplete = [](const CompanyProfile &profile) {
        return idOfFile(profile.dbFileName) == profile.id && profile.createdAt.isValid();
    };
    if (!profiles || !std::ranges::all_of(*profiles, isComplete))
        throw Refusal("The list of companies is damaged: " + QDir::toNativeSeparators(Preferences::path()));
    return *profiles;
}

void writeRegistry(const QList<CompanyProfile> &profiles) {
    Preferences::write(registryKey, TextForm<QList<CompanyProfile>>::write(profiles));
}

// An `id` of none equals no profile's id, so callers can pass an unset active id as it is.
std::optional<CompanyProfile> find(const QList<CompanyProfile> &profiles, const std::optional<QString> &id) {
    const auto found = std::ranges::find(profiles, id, &CompanyProfile::id);
    return found == profiles.end() ? std::nullopt : std::optional(*found);
}

/// What `read` finds in the first company's file, whichever file is open. None when there is no such file or
/// it can't be understood; one that can't be opened may be readable next time, so that throws.
template <class Read>
std::optional<QString> readFirstFile(Read read) {
    if (!QFile::exists(pathOf(firstFile)))
        return std::nullopt;
    try {
        Database db(pathOf(firstFile), Database::Mode::ReadOnly);
        return read(db);
    } catch (const DatabaseError &error) {
        if (error.code == SQLITE_CANTOPEN)
            throw;
        return std::nullopt;
    }
}

/// As its details give it. A file that can't tell must not hide the other companies.
std::optional<QString> ownName(Database &db) {
    // An empty name and the placeholder both count as no name, so neither replaces the one in the
    // list.
    try {
        const QString name = CompanyInfoService::getCompanyInfo(db).value_or(CompanyInfo()).name;
        if (!name.isEmpty() && name != Schema::placeholderCompanyName)
            return name;
    } catch (const DatabaseError &error) {
        qWarning("A company's name could not be read: %s", error.what());
    }
    return std::nullopt;
}

QString nameInFile(const QString &fileName) {
    try {
        // Opened for writing: after a power cut, SQLite must first undo an unfinished change, even to read.
        Database db(pathOf(fileName));
        return ownName(db).value_or(fallbackName);
    } catch (const DatabaseError &) {
        return fallbackName;
    }
}

// In order of name "invoice_manager.db" comes before the files with an id, since "." sorts before
// "_". In a list rebuilt from nothing the first company therefore stands first.
QList<CompanyProfile> unregisteredFiles(const QList<CompanyProfile> &known) {
    QList<CompanyProfile> found;
    for (const QString &fileName : QDir(Folders::applicationSupport()).entryList(QDir::Files, QDir::Name))
        if (const std::optional<QString> id = idOfFile(fileName); id && !find(known, id))
            found.append({*id, nameInFile(fileName), fileName, AppDate::now()});
    return found;
}

// A damaged list counts as empty here, so every company file that is found gets a new entry, named
// by its own details. Unlike the other readers of the list, this one doesn't pass the refusal on.
void registerCompanies() {
    QList<CompanyProfile> known;
    try {
        known = readRegistry();
    } catch (const Refusal &damaged) {
        qWarning("%s", damaged.what());
    }
    QList<CompanyProfile> all = known + unregisteredFiles(known);
    // With neither a list nor a file, the first company is listed before its file exists.
    if (all.isEmpty())
        all.append({firstId, fallbackName, firstFile, AppDate::now()});
    if (all != known)
        writeRegistry(all);
    // Also covers an active id whose company is no longer listed. Opening relies on finding the
    // active company afterwards.
    if (!find(all, CompanyRegistryService::getActiveCompanyId()))
        Preferences::write(activeIdKey, all.first().id);
}

/// What a new file of the company calls it. The first company is asked for its name.
QString nameInNewFile(const CompanyProfile &profile) {
    // The placeholder is ignored wherever names are taken over, so it doesn't reach the list.
    return profile.id == firstId ? Schema::placeholderCompanyName : profile.name;
}

// A missing file has the size 0, so one test covers missing and empty files. Without backups the
// company passes as a new one.
void refuseLostFile(const CompanyProfile &profile) {
    // SQLite takes a file of one byte for an empty one.
    if (QFileInfo(profile.path()).size() <= 1 && BackupFiles::exist(profile.id))
        throw LostCompanyFile(profile);
}

/// Fails for damage that would let nobody sign in.
void readForSignIn(Database &db) {
    // The results are dropped: the reads are there to throw if these tables can't be read.
    CompanyInfoService::getCompanyInfo(db);
    db.values<QString>("SELECT password FROM users");
}

/// A restore or an import may have brought another name along. The company is open, whatever becomes of this.
void listUnderOwnName(Database &db) {
    try {
        const QString id = CompanyRegistryService::getOpenCompanyId(db);
        const std::optional<QString> name = ownName(db);
        // Compares first, so that an ordinary opening doesn't rewrite the preferences.
        if (const auto listed = find(readRegistry(), id); listed && name && listed->name != *name)
            CompanyRegistryService::renameCompany(id, *name);
    } catch (const std::exception &error) {
        qWarning("A company's name could not be stored: %s", error.what());
    }
}

} // namespace

LostCompanyFile::LostCompanyFile(const CompanyProfile &lost)
    : Refusal(AppLocalizations::of().errorCompanyFileLost(QDir::toNativeSeparators(lost.path()))),
      company(lost) {}

QString CompanyProfile::path() const {
    return pathOf(dbFileName);
}

namespace CompanyRegistryService {

// Registering comes first, because it makes sure that the active id has an entry; without one,
// `value()` would throw. The check for a lost file comes before the database is asked for, so that
// a company with backups is not quietly begun anew.
void openActiveCompany(DatabaseHelper &helper) {
    registerCompanies();
    const CompanyProfile active = find(readRegistry(), getActiveCompanyId()).value();
    helper.setActiveFile(active.dbFileName, nameInNewFile(active));
    refuseLostFile(active);
    readForSignIn(helper.database());
    listUnderOwnName(helper.database());
}

void switchToCompany(DatabaseHelper &helper, const QString &id) {
    const std::optional<CompanyProfile> profile = find(readRegistry(), id);
    if (!profile)
        throw Refusal("Unknown company id: " + id);
    refuseLostFile(*profile);
    try {
        // The active id is written only after the sign-in reads have succeeded. If they throw, the
        // preferences still name the former company.
        helper.switchToFile(profile->dbFileName, nameInNewFile(*profile), [&](Database &db) {
            readForSignIn(db);
            Preferences::write(activeIdKey, id);
        });
    } catch (const DatabaseError &error) {
        // Damage is thrown on together with the profile, so that the caller knows which company it
        // concerns; other database errors pass unchanged.
        if (error.isDamage())
            throw DamagedCompanyFile(*profile, error);
        throw;
    }
    listUnderOwnName(helper.database());
}

// Doesn't look for backups, since the caller has already decided to do without them. The database
// that is returned is dropped and so closed at once.
void beginAnew(const CompanyProfile &company) {
    openCompanyFile(company.path(), nameInNewFile(company));
}

std::optional<QString> getActiveCompanyId() {
    return Preferences::read(activeIdKey);
}

QString getActiveCompanyDbFileName() {
    const std::optional<CompanyProfile> active = find(readRegistry(), getActiveCompanyId());
    return active ? active->dbFileName : firstFile;
}

QList<CompanyProfile> getRegisteredCompanies() {
    return readRegistry();
}

// Compares full paths, so the answer depends on the file that is open and not on the active id in
// the preferences.
QString getOpenCompanyId(Database &db) {
    const QList<CompanyProfile> profiles = readRegistry();
    const auto open = std::ranges::find(profiles, db.path(), &CompanyProfile::path);
    return open == profiles.end() ? QString() : open->id;
}

// Only the returned copy gets the name from the details; the stored list stays as it is.
QList<CompanyProfile> listCompanies(Database &db) {
    QList<CompanyProfile> profiles = readRegistry();
    const QString openId = getOpenCompanyId(db);
    if (const std::optional<QString> name = ownName(db))
        for (CompanyProfile &profile : profiles)
            if (profile.id == openId)
                profile.name = *name;
    return profiles;
}

QString getActiveCompanyName(Database &db) {
    const std::optional<CompanyProfile> active = find(listCompanies(db), getOpenCompanyId(db));
    return active ? active->name : fallbackName;
}

CompanyProfile createCompany(const QString &name, const std::function<void(Database &)> &complete) {
    const QString id = newId();
    const CompanyProfile profile{id, name, "invoice_manager_" + id + ".db", AppDate::now()};
    const DraftFile draft(profile.path());
    // The database lives only as long as this statement, so it is closed before the file is
    // renamed. If `complete` throws, the company is neither renamed into place nor listed.
    if (const std::unique_ptr<Database> db = openCompanyFile(draft.path(), name); complete)
        complete(*db);
    Files::rename(draft.path(), profile.path());
    // If the list can't be written, the finished file must go as well, or the next start would
    // find it and register it.
    try {
        writeRegistry(readRegistry() << profile);
    } catch (...) {
        QFile::remove(profile.path());
        throw;
    }
    return profile;
}

void renameCompany(const QString &id, const QString &name) {
    // Callers may pass on whatever name they have: a blank one or the placeholder leaves the list
    // alone. An unknown id changes no name either.
    if (name.trimmed().isEmpty() || name == Schema::placeholderCompanyName)
        return;
    QList<CompanyProfile> profiles = readRegistry();
    for (CompanyProfile &profile : profiles)
        if (profile.id == id)
            profile.name = name;
    writeRegistry(profiles);
}

void deleteCompany(const QString &id) {
    // The active id must keep naming a listed company, and at least one company must remain.
    if (getActiveCompanyId() == id)
        throw Refusal("Cannot delete the active company.");
    const QList<CompanyProfile> profiles = readRegistry();
    if (profiles.size() <= 1)
        throw Refusal("Cannot delete the only remaining company.");
    const std::optional<CompanyProfile> profile = find(profiles, id);
    if (!profile)
        return;
    // The file goes last, so that no company is ever listed without one.
    QList<CompanyProfile> others = profiles;
    others.removeOne(*profile);
    writeRegistry(others);
    // A file that is already gone counts as deleted, so only its entry disappears.
    if (QFile file(profile->path()); file.exists() && !file.remove()) {
        // Another program has the file open. The company stays in the list, so that deleting it can be
        // repeated.
        writeRegistry(profiles);
        // The user reads it in another company, so it begins with the name of this one.
        if (Files::isOpenElsewhere(profile->path()))
            throw Refusal(profile->name + ": " + AppLocalizations::of().refusalFileOpenElsewhere());
        throw FileError(file.fileName(), file.errorString());
    }
    // SQLite's rollback journal would otherwise be left over without its database.
    QFile::remove(profile->path() + "-journal");
}

// Looks in the preferences first, then in the first company's settings, and makes a new id only if
// both have none; an empty text counts as none.
QString getOrCreateInstallationId() {
    if (const QString known = Preferences::read(installationIdKey).value_or(QString()); !known.isEmpty())
        return known;
    // If the file exists but can't be opened, this throws before anything is written, so an id
    // that it may hold isn't replaced by a new one.
    QString id = readFirstFile([](Database &db) {
                     return StoredSettings(db).text(SettingKey::installationId.key);
                 }).value_or(QString());
    if (id.isEmpty())
        id = newId();
    Preferences::write(installationIdKey, id);
    return id;
}

} // namespace CompanyRegistryService
