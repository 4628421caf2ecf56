#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The layouts of a sales document on A4. Each places the same facts in its own way.
Kit::Section buildClassicTemplate(const DocumentContext &document);
Kit::Section buildModernTemplate(const DocumentContext &document);
Kit::Section buildMinimalTemplate(const DocumentContext &document);
Kit::Section buildExecutiveTemplate(const DocumentContext &document);
