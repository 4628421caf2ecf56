#pragma once

#include "core/storage/database.h"

#include <QStringList>

/// Every cell of the table as it is stored, in the order of its key.
inline QStringList storedRows(Database &db, const char *table) {
    QStringList rows;
    for (Query row = db.query(QString("SELECT * FROM %1 ORDER BY 1").arg(table)); row.next();) {
        QStringList cells;
        for (int column = 0; column < row.columnCount(); ++column)
            cells.append(row.isNull(column) ? "NULL" : '\'' + row.get<QString>(column) + '\'');
        rows.append(cells.join(", "));
    }
    return rows;
}
