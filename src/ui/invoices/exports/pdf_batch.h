#pragma once

#include "core/records/invoice.h"
#include "core/storage/failure.h"

class QObject;

/// The PDFs of many documents on their way into a folder or one ZIP file.
struct PdfBatch {
    enum class Target { Folder, Zip };

    QList<Invoice> documents;
    Target target;
    QString path;

    std::function<void(int done)> progressed;
    std::function<void()> finished;
    /// Once; no further document is begun then.
    std::function<void(const Failure &)> failed;
};

/// Draws on all cores, and never holds more documents than there are cores. It ends when `asker` does.
void writePdfs(QObject *asker, PdfBatch batch);

/// In the order of the documents. The second of one name gets " (2)".
QStringList pdfFileNames(const QList<Invoice> &documents);
