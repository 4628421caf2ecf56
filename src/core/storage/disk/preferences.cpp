#include "core/storage/disk/preferences.h"

#include "core/storage/disk/folders.h"

#include <QDir>
#include <QSettings>

#include <stdexcept>

namespace {

template <class Use>
auto withFile(Use use) {
    QSettings file(Preferences::path(), QSettings::IniFormat);
    const auto result = use(file);
    file.sync();
    if (file.status() != QSettings::NoError)
        throw std::runtime_error(file.fileName().toStdString() + ": the preferences can't be " +
                                 (file.status() == QSettings::FormatError ? "understood." : "opened."));
    return result;
}

} // namespace

namespace Preferences {

QString path() {
    return QDir(Folders::applicationSupport()).filePath("preferences.ini");
}

std::optional<QString> read(const QString &key) {
    return withFile([&](const QSettings &file) {
        return file.contains(key) ? std::optional(file.value(key).toString()) : std::nullopt;
    });
}

void write(const QString &key, const QString &text) {
    withFile([&](QSettings &file) {
        file.setValue(key, text);
        return true;
    });
}

} // namespace Preferences
