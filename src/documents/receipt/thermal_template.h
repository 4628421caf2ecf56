#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The receipt as one page of roll paper, as long as it needs to be.
Kit::Section buildThermalTemplate(const DocumentContext &document);
