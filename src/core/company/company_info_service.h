#pragma once

#include "core/records/company_info.h"

/// The company's details, of which each file holds one row.
namespace CompanyInfoService {

std::optional<CompanyInfo> getCompanyInfo(Database &db);
/// Answers whether the row was there.
bool updateCompanyInfo(Database &db, const CompanyInfo &info);
/// Answers the id of the new row.
qint64 insertCompanyInfo(Database &db, const CompanyInfo &info);

} // namespace CompanyInfoService
