/*
 * Writes bytes through QSaveFile, which replaces the target only on commit; a failure throws
 * instead.
 */
#include "core/storage/whole_file.h"

#include <QSaveFile>

#include <stdexcept>

void writeWholeFile(const QString &path, const QByteArray &bytes) {
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.commit())
        throw std::runtime_error(file.errorString().toStdString());
}
