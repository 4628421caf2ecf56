#include "core/accounts/company_administration.h"

#include "core/accounts/user_administration.h"
#include "core/accounts/user_service.h"
#include "core/company/company_info_service.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

namespace CompanyAdministration {

bool isNameTaken(const QList<CompanyProfile> &companies, const QString &name) {
    return std::ranges::any_of(companies, [wanted = name.trimmed().toLower()](const CompanyProfile &company) {
        return company.name.trimmed().toLower() == wanted;
    });
}

void createCompany(DatabaseHelper &helper, const NewCompany &company) {
    if (isNameTaken(CompanyRegistryService::listCompanies(helper.database()), company.name))
        throw Refusal(AppLocalizations::of().companyMgmtNameTakenMessage());
    const CompanyProfile profile = CompanyRegistryService::createCompany(company.name, [&](Database &db) {
        UserService::claimAccount(db, company.username, company.password);
    });
    try {
        CompanyRegistryService::switchToCompany(helper, profile.id);
    } catch (...) {
        CompanyRegistryService::deleteCompany(profile.id);
        throw;
    }
}

void renameOpenCompany(Database &db, const QString &actorId, const QString &name) {
    UserAdministration::requireAdmin(db, actorId);
    if (name.trimmed().isEmpty() || name == Schema::placeholderCompanyName)
        return;
    if (std::optional<CompanyInfo> info = CompanyInfoService::getCompanyInfo(db)) {
        info->name = name;
        CompanyInfoService::updateCompanyInfo(db, *info);
    }
    CompanyRegistryService::renameCompany(CompanyRegistryService::getOpenCompanyId(db), name);
}

void deleteOpenCompany(DatabaseHelper &helper, const QString &actorId) {
    Database &db = helper.database();
    UserAdministration::requireAdmin(db, actorId);
    const QString id = CompanyRegistryService::getOpenCompanyId(db);
    if (id.isEmpty())
        throw Refusal(AppLocalizations::of().refusalCompanyDeleted());
    const QList<CompanyProfile> companies = CompanyRegistryService::listCompanies(db);
    const auto other =
        std::ranges::find_if(companies, [&](const CompanyProfile &company) { return company.id != id; });
    if (other == companies.end())
        throw Refusal(AppLocalizations::of().companyMgmtOnlyCompanyTooltip());
    CompanyRegistryService::switchToCompany(helper, other->id);
    CompanyRegistryService::deleteCompany(id);
}

} // namespace CompanyAdministration
