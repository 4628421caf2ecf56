#pragma once

#include <QList>
#include <QString>

/// A file or an empty folder inside a ZIP file.
struct ZipEntry {
    /// With "/" between folders. No two entries have the same.
    QString name;
    /// Where the file's content lies; empty for a folder.
    QString path = {};
};

/// Packs the entries in their order, or throws and leaves at `zipPath` what was there. Without entries there
/// is no file.
void writeZip(const QString &zipPath, const QList<ZipEntry> &entries);
