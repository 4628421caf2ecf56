#include "core/company/company_registry_service.h"

#include "core/company/backup_files.h"
#include "core/company/company_info_service.h"
#include "core/company/settings_service.h"
#include "core/records/new_id.h"
#include "core/storage/disk/folders.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_localizations.h"

#include <QDir>
#include <QRegularExpression>

template <>
inline constexpr auto recordTable<CompanyProfile> = table(
    "", column("id", &CompanyProfile::id), column("name", &CompanyProfile::name),
    column("dbFileName", &CompanyProfile::dbFileName),
    column("createdAt", &CompanyProfile::createdAt, Written::Never),
    // To the microsecond, as it always was.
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

QList<CompanyProfile> readRegistry() {
    const QString text = Preferences::read(registryKey).value_or(QString());
    if (text.isEmpty())
        return {};
    const auto profiles = TextForm<QList<CompanyProfile>>::read(text);
    const auto isComplete = [](const CompanyProfile &profile) {
        // Both become part of paths.
        static const QRegularExpression plainName(QRegularExpression::anchoredPattern("[\\w-][\\w.-]*"));
        return profile.id.contains(plainName) && profile.dbFileName.contains(plainName) &&
               profile.createdAt.isValid();
    };
    if (!profiles || !std::ranges::all_of(*profiles, isComplete))
        throw Refusal("The list of companies is damaged: " + QDir::toNativeSeparators(Preferences::path()));
    return *profiles;
}

void writeRegistry(const QList<CompanyProfile> &profiles) {
    Preferences::write(registryKey, TextForm<QList<CompanyProfile>>::write(profiles));
}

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
        Database db(pathOf(fileName), Database::Mode::ReadOnly);
        return ownName(db).value_or(fallbackName);
    } catch (const DatabaseError &) {
        return fallbackName;
    }
}

QList<CompanyProfile> unregisteredFiles(const QList<CompanyProfile> &known) {
    static const QRegularExpression pattern(
        "^invoice_manager_([[:xdigit:]]{8}(?:-[[:xdigit:]]{4}){3}-[[:xdigit:]]{12})\\.db$");
    QList<CompanyProfile> found;
    for (const QString &fileName : QDir(Folders::applicationSupport()).entryList(QDir::Files, QDir::Name))
        if (const QString id = pattern.match(fileName).captured(1); !id.isEmpty() && !find(known, id))
            found.append({id, nameInFile(fileName), fileName, AppDate::now()});
    return found;
}

void ensureDefaultCompanyRegistered() {
    if (!readRegistry().isEmpty())
        return;
    QString name = readFirstFile([](Database &db) {
                       const std::optional<CompanyInfo> info = CompanyInfoService::getCompanyInfo(db);
                       return info ? std::optional(info->name) : std::nullopt;
                   }).value_or(QString());
    if (name.isEmpty())
        name = fallbackName;
    // The list may have been lost, while the files of further companies are still there.
    writeRegistry(QList<CompanyProfile>{{firstId, name, firstFile, AppDate::now()}} + unregisteredFiles({}));
    Preferences::write(activeIdKey, firstId);
}

/// What a new file of the company calls it. The first company is asked for its name.
QString nameInNewFile(const CompanyProfile &profile) {
    return profile.id == firstId ? Schema::placeholderCompanyName : profile.name;
}

void refuseLostFile(const CompanyProfile &profile) {
    // SQLite takes a file of one byte for an empty one.
    if (QFileInfo(profile.path()).size() <= 1 && BackupFiles::exist(profile.id))
        throw LostCompanyFile(profile);
}

} // namespace

LostCompanyFile::LostCompanyFile(const CompanyProfile &lost)
    : Refusal(AppLocalizations::of().errorCompanyFileLost(QDir::toNativeSeparators(lost.path()))),
      company(lost) {}

QString CompanyProfile::path() const {
    return pathOf(dbFileName);
}

namespace CompanyRegistryService {

void openActiveCompany(DatabaseHelper &helper) {
    ensureDefaultCompanyRegistered();
    const std::optional<CompanyProfile> active = find(readRegistry(), getActiveCompanyId());
    helper.setActiveFile(getActiveCompanyDbFileName(),
                         active ? nameInNewFile(*active) : Schema::placeholderCompanyName);
    if (active)
        refuseLostFile(*active);
    helper.database();
}

void switchToCompany(DatabaseHelper &helper, const QString &id) {
    const std::optional<CompanyProfile> profile = find(readRegistry(), id);
    if (!profile)
        throw Refusal("Unknown company id: " + id);
    refuseLostFile(*profile);
    helper.switchToFile(profile->dbFileName, nameInNewFile(*profile),
                        [&] { Preferences::write(activeIdKey, id); });
}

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

QString getOpenCompanyId(Database &db) {
    const QList<CompanyProfile> profiles = readRegistry();
    const auto open = std::ranges::find(profiles, db.path(), &CompanyProfile::path);
    return open == profiles.end() ? QString() : open->id;
}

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

void registerCompanyFiles() {
    const QList<CompanyProfile> known = readRegistry();
    if (const QList<CompanyProfile> found = unregisteredFiles(known); !found.isEmpty())
        writeRegistry(known + found);
}

CompanyProfile createCompany(const QString &name) {
    const QString id = newId();
    const CompanyProfile profile{id, name, "invoice_manager_" + id + ".db", AppDate::now()};
    writeRegistry(readRegistry() << profile);
    return profile;
}

void renameCompany(const QString &id, const QString &name) {
    if (name.trimmed().isEmpty() || name == Schema::placeholderCompanyName)
        return;
    QList<CompanyProfile> profiles = readRegistry();
    for (CompanyProfile &profile : profiles)
        if (profile.id == id)
            profile.name = name;
    writeRegistry(profiles);
}

void deleteCompany(const QString &id) {
    if (getActiveCompanyId() == id)
        throw Refusal("Cannot delete the active company.");
    QList<CompanyProfile> profiles = readRegistry();
    if (profiles.size() <= 1)
        throw Refusal("Cannot delete the only remaining company.");
    const std::optional<CompanyProfile> profile = find(profiles, id);
    if (!profile)
        return;
    // The file goes first: when something holds it, the company is still listed and can be deleted again.
    // A write that was cut off has left its journal.
    for (const QString &fileName : {profile->dbFileName, profile->dbFileName + "-journal"})
        if (QFile file(pathOf(fileName)); file.exists() && !file.remove())
            throw std::runtime_error((fileName + ": " + file.errorString()).toStdString());
    profiles.removeOne(*profile);
    writeRegistry(profiles);
}

QString getOrCreateInstallationId() {
    if (const QString known = Preferences::read(installationIdKey).value_or(QString()); !known.isEmpty())
        return known;
    QString id = readFirstFile([](Database &db) {
                     return StoredSettings(db).text(SettingKey::installationId.key);
                 }).value_or(QString());
    if (id.isEmpty())
        id = newId();
    Preferences::write(installationIdKey, id);
    return id;
}

} // namespace CompanyRegistryService
