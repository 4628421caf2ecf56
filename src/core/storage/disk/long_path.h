#pragma once

#include <QByteArray>
#include <QString>

/// The path as SQLite and libzip need it. Unlike Qt, they don't get past Windows' 260 characters by
/// themselves.
QByteArray pathForLibrary(const QString &path);
