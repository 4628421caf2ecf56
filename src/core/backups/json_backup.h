#pragma once

#include "core/storage/database.h"

class QIODevice;

/// A company's tables as one JSON object, without its accounts. In both directions the rows pass through one
/// by one, so the size of the company doesn't matter.
namespace JsonBackup {

void write(Database &db, QIODevice &file);

/// What one reading of a file has found.
struct Findings {
    /// It can be parsed and, as an object, holds at least one of the company's tables.
    bool sound = false;
    /// Why it can't be restored all the same.
    QString refusal;
};

/// The names in the file are compared with the tables and columns of `db`.
Findings inspect(Database &db, const QString &path);

/// In one transaction: replaces everything but the accounts. A table that an older backup doesn't know stays.
void restore(Database &db, const QString &path);

} // namespace JsonBackup
