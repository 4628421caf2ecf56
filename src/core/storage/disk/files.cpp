#include "core/storage/disk/files.h"

#include <QDir>
#include <QSaveFile>

namespace {

constexpr qint64 pieceBytes = 1 << 20;

} // namespace

FileError::FileError(const QString &path, const QString &reason)
    : std::runtime_error((QFileInfo(path).fileName() + ": " + reason).toStdString()) {}

namespace Files {

void write(const QString &path, const std::function<void(QIODevice &)> &write) {
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        throw FileError(path, file.errorString());
    write(file);
    // This version of Qt commits although the last buffered bytes found no room.
    if (file.error() != QFile::NoError || !file.flush() || !file.commit())
        throw FileError(path, file.errorString());
}

void write(const QString &path, const QByteArray &bytes) {
    write(path, [&](QIODevice &file) { file.write(bytes); });
}

void copy(const QString &from, const QString &to) {
    QFile source(from);
    if (!source.open(QIODevice::ReadOnly))
        throw FileError(from, source.errorString());
    copy(source, to);
}

void copy(QFile &from, const QString &to) {
    write(to, [&](QIODevice &target) {
        QByteArray piece(pieceBytes, Qt::Uninitialized);
        while (const qint64 size = from.read(piece.data(), pieceBytes)) {
            if (size < 0)
                throw FileError(from.fileName(), from.errorString());
            if (target.write(piece.constData(), size) != size)
                throw FileError(to, target.errorString());
        }
    });
}

void rename(const QString &from, const QString &to) {
    std::error_code error;
    std::filesystem::rename(QFileInfo(from).filesystemFilePath(), QFileInfo(to).filesystemFilePath(), error);
    if (error)
        throw FileError(to, QString::fromLocal8Bit(error.message().c_str()));
}

QString ensureDirectory(const QString &path) {
    if (!QDir().mkpath(path))
        throw FileError(path, "The folder can't be made");
    return path;
}

QDateTime modified(const QFileInfo &file) {
    const QDateTime local = file.lastModified();
    return {local.date(), local.time(), Qt::UTC};
}

} // namespace Files
