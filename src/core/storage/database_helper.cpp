/*
 * Keeps at most one company file open for its callers, opening it when database() is first asked
 * for it. A change of file or a close goes through replace(), which destroys the old connection,
 * so a reference from database() must not be kept across it.
 */
#include "core/storage/database_helper.h"

#include "core/storage/company_file.h"
#include "core/storage/folders.h"

#include <QDir>

namespace {

QString pathOf(const QString &fileName) {
    return QDir(Folders::applicationSupport()).filePath(fileName);
}

std::unique_ptr<Database> openFile(const QString &fileName) {
    QDir().mkpath(Folders::applicationSupport());
    return openCompanyFile(pathOf(fileName));
}

} // namespace

DatabaseHelper::DatabaseHelper(QString activeDbFileName) : m_fileName(std::move(activeDbFileName)) {}

QString DatabaseHelper::activeDbPath() const {
    return pathOf(m_fileName);
}

Database &DatabaseHelper::database() {
    if (!m_database)
        m_database = openFile(m_fileName);
    return *m_database;
}

void DatabaseHelper::switchToFile(const QString &fileName) {
    // Opened before anything is changed: if this throws, the current file and its name stay.
    auto opened = openFile(fileName);
    m_fileName = fileName;
    replace(std::move(opened));
}

void DatabaseHelper::reinitialize() {
    // The old connection ends before the file is opened again; if that fails, the next database()
    // call tries anew.
    close();
    m_database = openFile(m_fileName);
}

void DatabaseHelper::close() {
    replace(nullptr);
}

void DatabaseHelper::replace(std::unique_ptr<Database> database) {
    m_database = std::move(database);
    // Counted up before the signal, so that directly connected slots already see the new number.
    ++m_generation;
    Q_EMIT fileChanged();
}
