#pragma once

#include "core/reports/queries/customer_statement.h"
#include "documents/kit/pdf_document.h"
#include "documents/letterhead.h"

namespace CustomerStatementPdfService {

/// Each statement begins on a new page.
PdfDocument draw(const Letterhead &letterhead, const QList<CustomerStatement> &statements, bool showBranding);

} // namespace CustomerStatementPdfService
