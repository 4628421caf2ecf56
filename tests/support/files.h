/*
 * Puts content on disk and brings it back as bytes or string lists that a test can compare; a file
 * or archive that can't be opened reads as empty, like one without content.
 */
#pragma once

#include <QDir>

#include <gtest/gtest.h>
#include <zip.h>

/// Makes the folders above it too.
inline void writeFile(const QString &path, const QByteArray &content) {
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    // A failure here ends only this function; the calling test goes on.
    ASSERT_TRUE(file.open(QIODevice::WriteOnly)) << qPrintable(path);
    file.write(content);
}

inline QByteArray readFile(const QString &path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

inline QStringList namesIn(const QString &folder) {
    return QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot,
                                  QDir::Name);
}

/// "name=content" of each entry; of a long content only the beginning.
inline QStringList zipContent(const QString &path) {
    QStringList entries;
    // The consistency check refuses an inconsistent archive, which then gives an empty list.
    zip_t *archive = zip_open(qUtf8Printable(path), ZIP_RDONLY | ZIP_CHECKCONS, nullptr);
    if (!archive)
        return entries;
    for (zip_uint64_t i = 0; i < zip_uint64_t(zip_get_num_entries(archive, 0)); ++i) {
        char beginning[6];
        zip_file_t *file = zip_fopen_index(archive, i, 0);
        // Up to six bytes without a closing zero, hence the explicit size below: "hello world" in
        // a.txt gives "a.txt=hello ".
        const zip_int64_t size = zip_fread(file, beginning, sizeof beginning);
        zip_fclose(file);
        entries.append(zip_get_name(archive, i, 0) + ('=' + QString::fromUtf8(beginning, size)));
    }
    zip_discard(archive);
    return entries;
}
