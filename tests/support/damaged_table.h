#pragma once

#include "core/storage/database.h"

#include <QFile>

#include <gtest/gtest.h>

/// Overwrites the table's first page in a file that nobody has open.
inline void damageTable(const QString &path, const QString &table) {
    const int size = Database(path).value<int>("PRAGMA page_size").value();
    const int page =
        Database(path).value<int>("SELECT rootpage FROM sqlite_master WHERE name = ?", table).value();
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.seek(qint64(page - 1) * size));
    file.write(QByteArray(size, 'x'));
}
