#pragma once

#include "core/records/invoice.h"

/// Documents of one type as a CSV file.
namespace InvoiceCsv {

/// In the order of their ids.
QByteArray file(QList<Invoice> documents, const QString &type, bool withGstin);
/// Such as "credit_notes_1766190000000.csv".
QString suggestedName(const QString &type);

} // namespace InvoiceCsv
