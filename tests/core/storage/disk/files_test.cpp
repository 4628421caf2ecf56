/*
 * Runs each way of writing a file against a disk that fills up halfway, and expects a FileError,
 * the older content untouched and no leftover beside it. The writers are kept in a table, so they
 * all pass through the same checks.
 */
#include "core/storage/disk/files.h"
#include "core/storage/disk/zip_writer.h"
#include "support/files.h"
#include "support/full_disk.h"

#include <QRandomGenerator>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

#ifdef Q_OS_UNIX
TEST(Files, AFullDiskLeavesTheOlderFileAndIsNamed) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("file");
    const QString source = folder.filePath("source");
    // It can't be packed either.
    QByteArray bytes(100'000, Qt::Uninitialized);
    // The fixed seed makes each run alike. Random bytes don't shrink when packed, so the zip
    // exceeds the limit of 50,000 too.
    QRandomGenerator(1).generate(bytes.begin(), bytes.end());
    writeFile(source, bytes);

    const std::pair<const char *, std::function<void()>> writers[] = {
        {"at once", [&] { Files::write(path, bytes); }},
        {"in pieces",
         [&] {
             // The callback ignores what write returns, so Files::write has to notice the failure
             // itself. The next writer throws its own error from inside the callback, and the one
             // with 50,100 bytes fails only in its last 100.
             Files::write(path, [&](QIODevice &file) {
                 for (int i = 0; i < bytes.size(); i += 1000)
                     file.write(bytes.constData() + i, 1000);
             });
         }},
        {"in pieces, each looked at",
         [&] {
             Files::write(path, [&](QIODevice &file) {
                 for (int i = 0; i < bytes.size(); i += 1000)
                     if (file.write(bytes.constData() + i, 1000) < 0)
                         throw FileError(path, file.errorString());
             });
         }},
        {"only the end lacks room", [&] { Files::write(path, bytes.first(50'100)); }},
        {"a copy", [&] { Files::copy(source, path); }},
        {"packed",
         [&] {
             writeZip(path, {{"a", source}});
         }},
    };
    for (const auto &[name, write] : writers) {
        SCOPED_TRACE(name);
        writeFile(path, "old");
        const FullDisk disk(50'000);
        try {
            write();
            ADD_FAILURE() << "reported as written";
        } catch (const FileError &error) {
            EXPECT_THAT(error.what(), testing::HasSubstr("File too large"));
        }
        EXPECT_EQ(readFile(path), "old");
        // A temporary file left behind would appear as a third name.
        EXPECT_EQ(namesIn(folder.path()), QStringList({"file", "source"}));
    }
}
#endif

} // namespace
