#pragma once

#include "core/records/invoice.h"

class QWidget;

/// Shows, prints and saves sales documents as they are stored now. `context` is the calling page: failures
/// are shown there as an error message, and nothing is shown once it is gone.
namespace InvoicePdfServices {

void generatePDF(QWidget *context, const Invoice &invoice);
/// Shows the document; it can be printed and saved from there unless it is a draft.
void previewPDF(QWidget *context, const Invoice &invoice);
/// Deletes the document permanently, not into the trash. Only for administrators, and refused if it was
/// finalized or paid since it was read.
void deleteInvoice(QWidget *context, const Invoice &invoice);

} // namespace InvoicePdfServices

namespace PDFService {

/// Asks for a file, writes the document and opens it.
void downloadPDF(QWidget *context, const Invoice &invoice);

} // namespace PDFService
