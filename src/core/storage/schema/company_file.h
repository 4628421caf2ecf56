#pragma once

#include "core/storage/schema/schema.h"

/// Opens a company's file. A new or empty one gets its tables, an older one is brought to today's schema;
/// after a failure the file is as it was. `newName` is what the company is called in a new file.
std::unique_ptr<Database> openCompanyFile(const QString &path,
                                          const QString &newName = Schema::placeholderCompanyName);
