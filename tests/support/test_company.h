#pragma once

#include "core/company/settings_service.h"
#include "core/storage/schema/company_file.h"

#include <QTemporaryDir>

/// A new company's file in a folder of its own that goes with it.
class TestCompany {
public:
    Database &operator*() { return *m_database; }

    Database *operator->() { return m_database.get(); }

    /// For services, which get a `Database &`.
    operator Database &() { return *m_database; }

    operator StoredSettings() { return *m_database; }

private:
    QTemporaryDir m_folder;
    std::unique_ptr<Database> m_database = openCompanyFile(m_folder.filePath("company.db"));
};
