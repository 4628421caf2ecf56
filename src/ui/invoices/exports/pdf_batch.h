#pragma once

#include "core/records/invoice.h"
#include "core/storage/failure.h"

class QObject;

/// A job that writes the PDFs of many documents to a folder or one ZIP file.
struct PdfBatch {
    enum class Target { Folder, Zip };

    QList<Invoice> documents;
    Target target;
    QString path;

    std::function<void(int done)> progressed;
    std::function<void()> finished;
    /// Called at most once. No further documents are started then.
    std::function<void(const Failure &)> failed;
};

/// Draws on all cores, with at most one document per core in memory. Stops when `asker` is destroyed.
void writePdfs(QObject *asker, PdfBatch batch);

/// One name for each document, in their order. Repeated names get " (2)" and so on.
QStringList pdfFileNames(const QList<Invoice> &documents);
