/*
 * Keeps one company database open and swaps it for another. The name set by `setActiveFile` or
 * `switchToFile` decides what `database` opens on first use; later calls return the same
 * connection after a check that its file is still in place. Closing and switching both go through
 * `replace`, which raises the generation that waiting jobs compare.
 */
#include "core/storage/jobs/database_helper.h"

#include "core/storage/disk/folders.h"
#include "core/storage/failure.h"
#include "core/storage/schema/company_file.h"
#include "core/text/app_localizations.h"

#include <QDir>

namespace {

QString pathOf(const QString &fileName) {
    return QDir(Folders::applicationSupport()).filePath(fileName);
}

std::unique_ptr<Database> openFile(const QString &fileName, const QString &newName) {
    QDir().mkpath(Folders::applicationSupport());
    return openCompanyFile(pathOf(fileName), newName);
}

/// Another window may have restored or deleted the company. Windows doesn't let it, and doesn't answer this.
bool hasMoved(Database &db) {
    // Stays 0 where the call isn't answered, so the file then counts as not moved.
    int moved = 0;
    sqlite3_file_control(db.handle(), "main", SQLITE_FCNTL_HAS_MOVED, &moved);
    return moved;
}

} // namespace

DatabaseHelper::DatabaseHelper(QString activeDbFileName) : m_fileName(std::move(activeDbFileName)) {}

void DatabaseHelper::setActiveFile(const QString &fileName, const QString &newName) {
    m_fileName = fileName;
    m_newName = newName;
}

QString DatabaseHelper::activeDbPath() const {
    return pathOf(m_fileName);
}

Database &DatabaseHelper::database() {
    if (!m_database)
        m_database = openFile(m_fileName, m_newName);
    else if (hasMoved(*m_database))
        throw Refusal(AppLocalizations::of().errorCompanyFileGone());
    return *m_database;
}

void DatabaseHelper::switchToFile(const QString &fileName, const QString &newName,
                                  const std::function<void(Database &)> &accept) {
    // A throw here or in `accept` leaves the names, the open database and the generation
    // untouched.
    auto opened = openFile(fileName, newName);
    if (accept)
        accept(*opened);
    setActiveFile(fileName, newName);
    replace(std::move(opened));
}

void DatabaseHelper::close() {
    replace(nullptr);
}

void DatabaseHelper::replace(std::unique_ptr<Database> database) {
    m_database = std::move(database);
    // Opening on first use in `database` doesn't count, so jobs posted before it still run.
    ++m_generation;
}
