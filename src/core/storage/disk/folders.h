#pragma once

#include <QString>

/// Where the program keeps and offers files. Tests point all of it into a folder of their own.
namespace Folders {

/// Company databases, backups, preferences and logs.
QString applicationSupport();
QString documents();
QString downloads();

/// The path of a file that is shipped with the program.
QString asset(const QString &name);

/// From now on every folder lies below `root`; an empty text brings back the system's.
void setRoot(const QString &root);

} // namespace Folders
