#pragma once

#include "core/storage/database.h"

#include <QTemporaryDir>

/// A database file in a folder of its own that goes with it.
class TestDatabase {
public:
    Database &operator*() { return m_database; }

    Database *operator->() { return &m_database; }

    QString path() const { return m_database.path(); }

private:
    QTemporaryDir m_folder;
    Database m_database{m_folder.filePath("test.db")};
};
