#pragma once

#include "core/records/invoice.h"
#include "ui/widgets/overlays/page_work.h"

/// Exports documents of one type: as a CSV file, or as PDFs in a folder or a ZIP file. Drafts are never
/// exported.
namespace DocumentExports {

/// These let the user choose the documents.
void askForCsv(const PageWork &work, const QString &type, const QString &datePattern);
void askForPdfs(const PageWork &work, const QString &type);

void tickedAsCsv(const PageWork &work, const QString &type, QList<Invoice> ticked);
void tickedAsPdfs(const PageWork &work, QList<Invoice> ticked);

} // namespace DocumentExports
