#include "core/storage/disk/files.h"

#include "core/text/app_localizations.h"

#include <QDir>
#include <QSaveFile>

#include <cstring>
#ifdef Q_OS_WIN
#include <io.h>
#include <windows.h>
#else
#include <fcntl.h>
#include <unistd.h>
#endif

namespace {

constexpr qint64 pieceBytes = 1 << 20;

#ifdef Q_OS_WIN
// It syncs only what may be written.
constexpr QIODevice::OpenMode openForSync = QIODevice::ReadWrite | QIODevice::ExistingOnly;
const auto fsync = _commit;
#else
constexpr QIODevice::OpenMode openForSync = QIODevice::ReadOnly;
#endif

/// Qt takes it for a success when only a part of the bytes found room. The rest is tried again here, which
/// either succeeds or tells why not.
class WholeFile : public QSaveFile {
public:
    using QSaveFile::QSaveFile;

protected:
    qint64 writeData(const char *data, qint64 size) override {
        for (qint64 done = 0; done < size;) {
            const qint64 written = QSaveFile::writeData(data + done, size - done);
            if (written < 0) {
                // What is still buffered found room in part; only the second try says why not for the rest.
                flush();
                return written;
            }
            done += written;
        }
        return size;
    }
};

/// Returns when the content is on the disk.
void sync(const QFileDevice &file) {
    if (fsync(file.handle()) != 0)
        throw FileError(file.fileName(), QString::fromLocal8Bit(std::strerror(errno)));
}

/// Returns when a renaming is on the disk. The file has its new name already, so a failure isn't reported.
void syncName(const QString &path) {
#ifdef Q_OS_WIN
    // Folders can't be synced there; a file takes its name with it.
    if (QFile file(path); file.open(openForSync))
        fsync(file.handle());
#else
    const int folder = ::open(QFile::encodeName(QFileInfo(path).path()).constData(), O_RDONLY | O_CLOEXEC);
    if (folder < 0)
        return;
    fsync(folder);
    ::close(folder);
#endif
}

/// Windows itself says no more than "Access denied" of a file that is open elsewhere.
QString whyRefused(const QString &path, const QString &reason) {
    return Files::isOpenElsewhere(path) ? AppLocalizations::of().errorFileOpenElsewhere() : reason;
}

} // namespace

FileError::FileError(const QString &path, const QString &reason)
    : std::runtime_error((QFileInfo(path).fileName() + ": " + reason).toStdString()) {}

namespace Files {

void write(const QString &path, const std::function<void(QIODevice &)> &write) {
    WholeFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        throw FileError(path, file.errorString());
    write(file);
    // This version of Qt commits although the last buffered bytes found no room. It knows the reason only
    // when not one more does.
    if (!file.flush())
        file.flush();
    if (file.error() != QFile::NoError)
        throw FileError(path, file.errorString());
    // Qt does it too, but takes no notice of a refusal.
    sync(file);
    if (!file.commit())
        throw FileError(path, whyRefused(path, file.errorString()));
    syncName(path);
}

void write(const QString &path, const QByteArray &bytes) {
    write(path, [&](QIODevice &file) { file.write(bytes); });
}

void copy(const QString &from, const QString &to) {
    QFile source(from);
    if (!source.open(QIODevice::ReadOnly))
        throw FileError(from, whyRefused(from, source.errorString()));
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
    if (QFile file(from); file.open(openForSync))
        sync(file);
    else
        throw FileError(from, file.errorString());
    std::error_code error;
    std::filesystem::rename(QFileInfo(from).filesystemFilePath(), QFileInfo(to).filesystemFilePath(), error);
    if (error)
        throw FileError(to, whyRefused(to, QString::fromLocal8Bit(error.message().c_str())));
    syncName(to);
}

bool isOpenElsewhere([[maybe_unused]] const QString &path) {
#ifdef Q_OS_WIN
    const std::wstring name = QDir::toNativeSeparators(path).toStdWString();
    constexpr DWORD sharedWithNobody = 0;
    const HANDLE file =
        CreateFileW(name.c_str(), GENERIC_READ, sharedWithNobody, nullptr, OPEN_EXISTING, 0, nullptr);
    if (file == INVALID_HANDLE_VALUE)
        return GetLastError() == ERROR_SHARING_VIOLATION;
    CloseHandle(file);
#endif
    return false;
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
