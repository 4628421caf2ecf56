#pragma once

#include "core/reports/tables/report_table.h"
#include "documents/kit/pdf_document.h"
#include "documents/letterhead.h"

/// The PDF of every report but the statements.
PdfDocument drawReportPaper(const Letterhead &letterhead, const ReportPaper &paper, bool showBranding);
