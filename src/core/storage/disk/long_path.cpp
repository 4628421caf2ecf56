#include "core/storage/disk/long_path.h"

#include <QDir>

QByteArray pathForLibrary(const QString &path) {
#ifdef Q_OS_WIN
    // Windows allows 260 characters. SQLite and libzip also create files beside this one, with longer names.
    constexpr int longestPlain = 240;
    const QString whole = QDir::toNativeSeparators(QDir::cleanPath(QFileInfo(path).absoluteFilePath()));
    if (whole.size() > longestPlain)
        return (whole.startsWith(R"(\\)") ? R"(\\?\UNC)" + whole.mid(1) : R"(\\?\)" + whole).toUtf8();
#endif
    return path.toUtf8();
}
