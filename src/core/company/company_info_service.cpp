/*
 * Reads, changes and inserts the single row of company details.
 */
#include "core/company/company_info_service.h"

namespace CompanyInfoService {

std::optional<CompanyInfo> getCompanyInfo(Database &db) {
    return readRecord<CompanyInfo>(db.query("SELECT * FROM company_info LIMIT 1"));
}

bool updateCompanyInfo(Database &db, const CompanyInfo &info) {
    return updateRecord(db, info);
}

qint64 insertCompanyInfo(Database &db, const CompanyInfo &info) {
    insertRecord(db, info);
    // SQLite keeps this per connection, so no other insert may come between the two calls.
    return sqlite3_last_insert_rowid(db.handle());
}

} // namespace CompanyInfoService
