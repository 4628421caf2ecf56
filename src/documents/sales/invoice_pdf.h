#pragma once

#include "documents/kit/pdf_document.h"
#include "documents/sales/document_context.h"

namespace PDFService {

/// Draws a sales document as the settings say. May run on any thread.
PdfDocument generateInvoicePDFWithSettings(const SalesDocument &document);

/// Such as "inv-42-blue_lotus-20260305.pdf".
QString buildPdfFilename(const Invoice &invoice);

} // namespace PDFService
