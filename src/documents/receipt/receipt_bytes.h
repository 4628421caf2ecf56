#pragma once

#include "documents/sales/document_context.h"

/// What a receipt printer is sent for the document, from its reset to the cut.
QByteArray buildReceiptBytes(SalesDocument document);
