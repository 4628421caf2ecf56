#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// The receipt as one page of roll paper, as long as it needs to be. All is black, as its printer is.
Kit::Section buildThermalTemplate(const DocumentContext &document);
