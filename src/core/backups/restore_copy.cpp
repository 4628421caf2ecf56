#include "core/backups/restore_copy.h"

#include "core/storage/disk/folders.h"

#include <QDir>

namespace {

constexpr const char *copyEnding = ".restoring";
constexpr const char *lockEnding = ".restore-lock";

/// With its journal, and what a copying that was cut short has written.
void removeCopyOf(const QString &companyFile) {
    const QFileInfo copy(companyFile + copyEnding);
    QDir folder = copy.dir();
    for (const QString &name : folder.entryList(QDir::Files))
        if (name.startsWith(copy.fileName()))
            folder.remove(name);
}

} // namespace

RestoreCopy::RestoreCopy(const QString &companyFile)
    : m_companyFile(companyFile), m_lock(companyFile + lockEnding) {
    // It fails only where nothing can be written, which the copying then tells. A lock that a power cut has
    // left gives way by its age; that of a running program can't be removed.
    m_lock.lock();
    removeCopyOf(m_companyFile);
}

RestoreCopy::~RestoreCopy() {
    removeCopyOf(m_companyFile);
}

QString RestoreCopy::path() const {
    return m_companyFile + copyEnding;
}

void RestoreCopy::removeAbandoned() {
    const QDir folder(Folders::applicationSupport());
    for (const QString &name : folder.entryList({QString("*.db%1*").arg(copyEnding)}, QDir::Files)) {
        const QString companyFile = folder.filePath(name.left(name.lastIndexOf(copyEnding)));
        if (QLockFile lock(companyFile + lockEnding); lock.tryLock(0))
            removeCopyOf(companyFile);
    }
}
