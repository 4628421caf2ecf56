#pragma once

#include "core/records/invoice.h"

class QWidget;

namespace ThermalPrinterService {

/// Asks which USB receipt printer to take and sends it the document. Sending goes on when the page is left;
/// its failure becomes the red message.
void printInvoice(QWidget *context, const Invoice &invoice);

} // namespace ThermalPrinterService
