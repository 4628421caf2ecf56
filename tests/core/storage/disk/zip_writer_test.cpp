/*
 * Checks that a zip keeps its entries in the order given, with names beyond ASCII and empty
 * content, and that a failed write leaves an existing zip as it was.
 */
#include "core/storage/disk/files.h"
#include "core/storage/disk/zip_writer.h"
#include "support/files.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

TEST(ZipWriter, KeepsOrderNamesAndContent) {
    const QTemporaryDir folder;
    writeFile(folder.filePath("a"), "first");
    writeFile(folder.filePath("b"), "");
    // An entry without a path becomes an empty folder, shown as "empty/", unlike b.txt, which is
    // an empty file.
    writeZip(folder.filePath("all.zip"),
             {{"z/बिल.pdf", folder.filePath("a")}, {"empty"}, {"b.txt", folder.filePath("b")}});
    EXPECT_EQ(zipContent(folder.filePath("all.zip")), QStringList({"z/बिल.pdf=first", "empty/=", "b.txt="}));
}

TEST(ZipWriter, AFailureLeavesTheOlderFileAndNothingBesideIt) {
    const QTemporaryDir folder;
    const QString zip = folder.filePath("all.zip");
    const ZipEntry sound{"a", folder.filePath("a")};
    writeFile(sound.path, "first");
    writeZip(zip, {sound});
    // The first entry is sound, so the failure comes when packing has already begun.
    EXPECT_THROW(writeZip(zip, {sound, {"gone", folder.filePath("gone")}}), FileError);
    // Two entries of the same name are refused.
    EXPECT_THROW(writeZip(zip, {sound, sound}), FileError);
    EXPECT_THROW(writeZip(folder.filePath("no/folder.zip"), {sound}), FileError);
    EXPECT_EQ(zipContent(zip), QStringList("a=first"));
    EXPECT_EQ(namesIn(folder.path()), QStringList({"a", "all.zip"}));
}

} // namespace
