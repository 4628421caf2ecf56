#pragma once

#include "core/records/enumerations.h"

#include <QColor>

/// The layouts of documents in the order in which they are offered.
const QList<InvoiceTemplate> &templateCatalog();

QString templateName(InvoiceTemplate invoiceTemplate);
QString templateDescription(InvoiceTemplate invoiceTemplate);
/// What it prints in while the company has chosen no colour.
QColor templateColor(InvoiceTemplate invoiceTemplate);
