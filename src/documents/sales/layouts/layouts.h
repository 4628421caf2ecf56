#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The layouts of a sales document. Each places the same facts in its own way.
Kit::Section buildClassicTemplate(const DocumentContext &document);
Kit::Section buildModernTemplate(const DocumentContext &document);
Kit::Section buildMinimalTemplate(const DocumentContext &document);
Kit::Section buildExecutiveTemplate(const DocumentContext &document);
/// On A6.
Kit::Section buildCompactTemplate(const DocumentContext &document);
/// On any sheet, upright or lying. The program's own line stands in the last frame of a single page, and at
/// the foot of each of several.
PdfDocument drawGridClassic(const DocumentContext &document);
