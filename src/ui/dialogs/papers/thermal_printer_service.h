#pragma once

#include "core/records/invoice.h"

class QWidget;

namespace ThermalPrinterService {

/// Lets the user choose a USB receipt printer and prints the document. Printing goes on if the page is left,
/// and a failure is still shown.
void printInvoice(QWidget *context, const Invoice &invoice);

} // namespace ThermalPrinterService
