/*
 * Passes the bytes on to the general file writer in one write.
 */
#include "core/storage/disk/whole_file.h"

#include "core/storage/disk/files.h"

void writeWholeFile(const QString &path, const QByteArray &bytes) {
    Files::write(path, [&](QIODevice &file) { file.write(bytes); });
}
