/*
 * Answers where the program's files lie: in the system's standard locations, or in named
 * subfolders once a root is set. Assets lie beside the executable whatever the root.
 */
#include "core/storage/disk/folders.h"

#include <QCoreApplication>
#include <QDir>
#include <QStandardPaths>

namespace {

QString &chosenRoot() {
    static QString root;
    return root;
}

QString folder(QStandardPaths::StandardLocation location, const QString &nameBelowRoot) {
    // A standard location is returned without being made, so whoever writes there must make it
    // first.
    if (chosenRoot().isEmpty())
        return QStandardPaths::writableLocation(location);
    const QString path = QDir(chosenRoot()).filePath(nameBelowRoot);
    // With the root "/tmp/x", documents() makes and returns "/tmp/x/documents".
    QDir().mkpath(path);
    return path;
}

} // namespace

namespace Folders {

QString applicationSupport() {
    return folder(QStandardPaths::AppDataLocation, "support");
}

QString documents() {
    return folder(QStandardPaths::DocumentsLocation, "documents");
}

QString downloads() {
    return folder(QStandardPaths::DownloadLocation, "downloads");
}

QString asset(const QString &name) {
    return QDir(QCoreApplication::applicationDirPath()).filePath("assets/" + name);
}

void setRoot(const QString &root) {
    // An empty root brings the standard locations back.
    chosenRoot() = root;
}

} // namespace Folders
