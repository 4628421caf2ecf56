#pragma once

#include <QStringList>

/// The rows of a CSV file with the text of each cell as it is written. Quotes out of place are part of the
/// text; what isn't UTF-8 throws.
QList<QStringList> readCsv(const QByteArray &file);
