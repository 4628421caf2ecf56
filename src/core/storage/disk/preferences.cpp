#include "core/storage/disk/preferences.h"

#include "core/storage/disk/files.h"
#include "core/storage/disk/folders.h"
#include "core/storage/json.h"

#include <QDir>
#include <QLockFile>
#include <QMutex>

// The file is as QSettings wrote it in earlier versions: a line for each key, whose text stands in quotes
// when it holds punctuation. QSettings itself takes a file that the disk had no room for as written, and
// stores a refused change with the next one.

namespace {

/// Windows replaces no file that is being read.
QMutex inUse;

QByteArrayList readLines() {
    QFile file(Preferences::path());
    if (!file.exists())
        return {"[General]"};
    if (!file.open(QIODevice::ReadOnly))
        throw FileError(file.fileName(), file.errorString());
    return file.readAll().trimmed().split('\n');
}

QByteArray beginningOf(const QString &key) {
    return key.toUtf8().toPercentEncoding() + '=';
}

} // namespace

namespace Preferences {

QString path() {
    return QDir(Folders::applicationSupport()).filePath("preferences.ini");
}

std::optional<QString> read(const QString &key) {
    const QMutexLocker locker(&inUse);
    const QByteArray beginning = beginningOf(key);
    for (const QByteArray &line : readLines())
        if (line.startsWith(beginning)) {
            const QByteArray text = line.mid(beginning.size()).trimmed();
            const Json quoted = Json::parse(text.toStdString(), nullptr, false);
            return quoted.is_string() ? QString::fromStdString(quoted.get<std::string>())
                                      : QString::fromUtf8(text);
        }
    return std::nullopt;
}

void write(const QString &key, const QString &text) {
    const QMutexLocker locker(&inUse);
    // Another window of the program may be writing. It fails only where nothing can be written.
    QLockFile lock(path() + ".lock");
    lock.lock();
    QByteArrayList lines = readLines();
    const QByteArray beginning = beginningOf(key);
    lines.removeIf([&](const QByteArray &line) { return line.startsWith(beginning); });
    lines.append(beginning + JsonForm::toText(Json(text.toStdString())).toUtf8());
    Files::write(path(), lines.join('\n') + '\n');
}

} // namespace Preferences
