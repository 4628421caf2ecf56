#pragma once

#include "core/storage/failure.h"
#include "core/storage/jobs/database_helper.h"
#include "core/storage/json_form.h"
#include "core/text/app_date.h"

/// A company of this installation.
struct CompanyProfile {
    /// "default" for the first one.
    QString id;
    QString name;
    /// Inside the application-support folder.
    QString dbFileName;
    QDateTime createdAt;

    QString path() const;

    bool operator==(const CompanyProfile &) const = default;
};

/// The company's file is gone or empty although it has backups, so it is no new company.
class LostCompanyFile : public Refusal {
public:
    explicit LostCompanyFile(const CompanyProfile &company);

    CompanyProfile company;
};

/// The company's file was opened for a switch, and is no sound database.
class DamagedCompanyFile : public DatabaseError {
public:
    DamagedCompanyFile(const CompanyProfile &damaged, const DatabaseError &cause)
        : DatabaseError(cause), company(damaged) {}

    CompanyProfile company;
};

/// The companies of this installation, each with its own file, and which of them is the active one. The list
/// stands outside all of these files. Its functions belong on the database thread, one after another.
namespace CompanyRegistryService {

inline constexpr const char *firstId = "default";

/// Where the program starts: gives an entry to each company file in the folder that has none, whatever has
/// become of the list, and opens the active company's file. A new file gets the name under which its company
/// is registered. Both functions throw `LostCompanyFile`.
void openActiveCompany(DatabaseHelper &helper);
/// After a failure the former company is still open and active; a damaged file is a `DamagedCompanyFile`.
void switchToCompany(DatabaseHelper &helper, const QString &id);
/// Makes a new file in place of a lost one; one that has come back stays as it is.
void beginAnew(const CompanyProfile &company);

std::optional<QString> getActiveCompanyId();
QString getActiveCompanyDbFileName();

/// Under the names that they were registered with.
QList<CompanyProfile> getRegisteredCompanies();
/// Whose file `db` is; empty when it has no entry. That is the active company, unless another window of the
/// program has switched since.
QString getOpenCompanyId(Database &db);
/// The open company has the name that its own details give it.
QList<CompanyProfile> listCompanies(Database &db);
QString getActiveCompanyName(Database &db);

/// It is listed when its file is there and `complete` has put into it what it needs besides.
CompanyProfile createCompany(const QString &name, const std::function<void(Database &)> &complete = {});
void renameCompany(const QString &id, const QString &name);
/// Refuses the active company and the last one. Its backups stay.
void deleteCompany(const QString &id);

/// A random id that never changes.
QString getOrCreateInstallationId();

} // namespace CompanyRegistryService
