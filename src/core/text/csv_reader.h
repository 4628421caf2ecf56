#pragma once

#include <QStringList>

struct CsvRows {
    /// The first ones, with the text of each cell as it is written.
    QList<QStringList> rows;
    /// Of the whole file.
    int count = 0;
};

/// Quotes out of place, and one that is never closed, are part of the text; what isn't UTF-8 throws. Rows
/// beyond `mostRows` are only counted.
CsvRows readCsv(const QByteArray &file, int mostRows);
