#pragma once

#include "core/storage/database.h"

/// Opens a company's file. A new or empty one gets its tables, an older one is brought to today's schema;
/// after a failure the file is as it was.
std::unique_ptr<Database> openCompanyFile(const QString &path);
