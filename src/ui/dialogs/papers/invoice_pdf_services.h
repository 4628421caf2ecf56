#pragma once

#include "core/records/invoice.h"

class QWidget;

/// Sales documents on paper, as they are stored now. `context` is the page that asks: failures become its red
/// message, and when it is gone nothing is shown.
namespace InvoicePdfServices {

void generatePDF(QWidget *context, const Invoice &invoice);
/// Shows the document; it can be printed and saved from there unless it is a draft.
void previewPDF(QWidget *context, const Invoice &invoice);
/// For good, not into the trash: only by an administrator, and not what was finalized or paid since it was
/// read.
void deleteInvoice(QWidget *context, const Invoice &invoice);

} // namespace InvoicePdfServices

namespace PDFService {

/// Asks for a file, writes the document and opens it.
void downloadPDF(QWidget *context, const Invoice &invoice);

} // namespace PDFService
