#include "core/company/draft_file.h"

#include "core/storage/disk/folders.h"

#include <QDir>

namespace {

constexpr const char *draftEnding = ".restoring";
constexpr const char *lockEnding = ".restore-lock";

/// Also its journal, and what an interrupted copying has left.
void removeDraftOf(const QString &companyFile) {
    const QFileInfo draft(companyFile + draftEnding);
    QDir folder = draft.dir();
    for (const QString &name : folder.entryList(QDir::Files))
        if (name.startsWith(draft.fileName()))
            folder.remove(name);
}

} // namespace

DraftFile::DraftFile(const QString &companyFile)
    : m_companyFile(companyFile), m_lock(companyFile + lockEnding) {
    // The result isn't needed: this fails only where nothing can be written, and then the copying fails too.
    // A lock that a power cut has left behind is removed when it is old enough, that of a running program
    // never.
    m_lock.lock();
    removeDraftOf(m_companyFile);
}

DraftFile::~DraftFile() {
    removeDraftOf(m_companyFile);
}

QString DraftFile::path() const {
    return m_companyFile + draftEnding;
}

void DraftFile::removeAbandoned() {
    const QDir folder(Folders::applicationSupport());
    for (const QString &name : folder.entryList({QString("*.db%1*").arg(draftEnding)}, QDir::Files)) {
        const QString companyFile = folder.filePath(name.left(name.lastIndexOf(draftEnding)));
        if (QLockFile lock(companyFile + lockEnding); lock.tryLock(0))
            removeDraftOf(companyFile);
    }
}
