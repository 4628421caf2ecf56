/*
 * Opens a database and, while its user_version is still 0, makes the tables and stamps the version
 * in one transaction, so a failure leaves neither.
 */
#include "core/storage/company_file.h"

#include "core/storage/schema.h"

namespace {

int storedVersion(Database &db) {
    return db.value<int>("PRAGMA user_version").value_or(0);
}

void fillNewFile(Database &db) {
    // Another window may have done it since the first look.
    if (storedVersion(db) != 0)
        return;
    Schema::create(db);
    db.execute(QString("PRAGMA user_version = %1").arg(Schema::version));
}

} // namespace

std::unique_ptr<Database> openCompanyFile(const QString &path) {
    auto db = std::make_unique<Database>(path);
    // This look outside the transaction spares a stamped file the write lock of BEGIN IMMEDIATE.
    if (storedVersion(*db) == 0)
        db->transaction([&] { fillNewFile(*db); });
    return db;
}
