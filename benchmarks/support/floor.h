#pragma once

#include "core/storage/database.h"

#include <QTemporaryDir>

#include <functional>

/// What a call costs at least: its SQL statements alone, prepared and run again on a copy of the file as it
/// was before the call.
class Floor {
public:
    /// Runs the statements once more on a fresh copy; answers the seconds they took.
    double run() const;

private:
    friend Floor floorOf(Database &db, const std::function<void()> &call);

    std::shared_ptr<QTemporaryDir> m_folder;
    QStringList m_statements;
};

/// Runs `call` and notes the statements that reach `db`.
Floor floorOf(Database &db, const std::function<void()> &call);
