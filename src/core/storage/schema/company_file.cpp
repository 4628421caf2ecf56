#include "core/storage/schema/company_file.h"

#include "core/storage/schema/schema_upgrades.h"

#include <QFileInfo>

namespace {

int storedVersion(Database &db) {
    return db.value<int>("PRAGMA user_version").value_or(0);
}

/// Ours get their tables and their version in one step.
bool isOfAnotherProgram(Database &db) {
    return db.value<int>("SELECT 1 FROM sqlite_master, pragma_user_version WHERE user_version = 0")
        .has_value();
}

void bringUpToDate(Database &db, const QString &newName) {
    // Another window may have done it since the first look.
    const int version = storedVersion(db);
    if (version == 0)
        Schema::create(db, newName);
    else if (version < Schema::version)
        upgradeSchema(db, version);
    db.execute(QString("PRAGMA user_version = %1").arg(Schema::version));
}

} // namespace

std::unique_ptr<Database> openCompanyFile(const QString &path, const QString &newName) {
    auto db = std::make_unique<Database>(path);
    if (isOfAnotherProgram(*db))
        throw DatabaseError(QFileInfo(path).fileName(),
                            SQLite::Exception("file is not a company's database", SQLITE_NOTADB));
    // A change is stored when its journal has become invalid. SQLite syncs one that it has emptied, but a
    // deleted one may be back after a power cut, and undo the change: Windows syncs no folders. This also
    // ends the WAL mode that a database tool may have set, in which a copy of the file would lack the latest
    // changes.
    db->execute("PRAGMA journal_mode = TRUNCATE");
    if (storedVersion(*db) != Schema::version)
        db->transaction([&] { bringUpToDate(*db, newName); });
    return db;
}
