#pragma once

#include "core/storage/database.h"

/// Brings the tables and rows of an older company file to today's schema, step by step, and notes each step
/// in `_migration_log`. Belongs inside a transaction: after a failure nothing of it may stay.
void upgradeSchema(Database &db, int oldVersion);
