#include "core/storage/disk/zip_writer.h"

#include "core/storage/disk/files.h"
#include "core/storage/disk/long_path.h"

#include <zip.h>

namespace {

/// A plain file that everybody may read, where Unix keeps that.
constexpr zip_uint32_t fileAttributes = 0100644u << 16;

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

Archive open(const QString &path) {
    int code = 0;
    Archive archive(zip_open(pathForLibrary(path).constData(), ZIP_CREATE | ZIP_TRUNCATE, &code),
                    &zip_discard);
    if (archive)
        return archive;
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const QString reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw FileError(path, reason);
}

bool add(zip_t *archive, const ZipEntry &entry) {
    const QByteArray name = entry.name.toUtf8();
    if (entry.path.isEmpty())
        return zip_dir_add(archive, name.constData(), ZIP_FL_ENC_UTF_8) >= 0;
    zip_source_t *source = zip_source_file(archive, pathForLibrary(entry.path).constData(), 0, -1);
    if (!source)
        return false;
    const zip_int64_t index = zip_file_add(archive, name.constData(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
        zip_source_free(source);
        return false;
    }
    return zip_file_set_external_attributes(archive, zip_uint64_t(index), 0, ZIP_OPSYS_UNIX,
                                            fileAttributes) == 0;
}

} // namespace

void writeZip(const QString &zipPath, const QList<ZipEntry> &entries) {
    // The library syncs nothing, so it never writes in the place of the older file.
    const QString unsynced = zipPath + ".part";
    Archive archive = open(unsynced);
    for (const ZipEntry &entry : entries)
        if (!add(archive.get(), entry))
            throw FileError(entry.name, zip_strerror(archive.get()));
    // Only now are the files read. The library leaves nothing of an archive that it can't write.
    if (zip_close(archive.get()) != 0)
        throw FileError(zipPath, zip_strerror(archive.get()));
    std::ignore = archive.release();
    try {
        Files::rename(unsynced, zipPath);
    } catch (const FileError &) {
        QFile::remove(unsynced);
        throw;
    }
}
