#pragma once

#include "core/records/enumerations.h"

#include <QColor>

/// The layouts of documents in the order in which they are offered.
const QList<InvoiceTemplate> &templateCatalog();

QString templateName(InvoiceTemplate invoiceTemplate);
QString templateDescription(InvoiceTemplate invoiceTemplate);
/// The template's colour, used while the company has chosen none.
QColor templateColor(InvoiceTemplate invoiceTemplate);
