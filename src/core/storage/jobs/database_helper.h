#pragma once

#include "core/storage/schema/schema.h"

#include <atomic>
#include <functional>

/// Owns the one open database of the active company. It lives on the database thread; the window reaches it
/// through `ask`, `change` and `changeFile`.
class DatabaseHelper {

public:
    explicit DatabaseHelper(QString activeDbFileName = "invoice_manager.db");

    /// Names the file that is opened next, before any is open. `newName` is what the company is called when
    /// the file has to be made.
    void setActiveFile(const QString &fileName, const QString &newName);

    /// The active company's file inside the application-support folder.
    const QString &activeDbFileName() const { return m_fileName; }

    QString activeDbPath() const;

    /// The open database; opens the active file first when none is open.
    Database &database();

    /// Opens another file and, only when that and `accept` succeeded, lets it take the place of the open one.
    void switchToFile(const QString &fileName, const QString &newName = Schema::placeholderCompanyName,
                      const std::function<void(Database &)> &accept = {});
    void close();

    /// Counts the files that were closed or replaced, so that a job can tell whether its file is still open.
    /// May be asked from any thread.
    int generation() const { return m_generation; }

private:
    void replace(std::unique_ptr<Database> database);

    QString m_fileName;
    QString m_newName = Schema::placeholderCompanyName;
    std::unique_ptr<Database> m_database;
    std::atomic_int m_generation = 0;
};
