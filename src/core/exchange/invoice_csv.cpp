/*
 * Writes documents as a quoted CSV file, one line each below a header. Cells and titles meet by
 * position alone, so the header in file() and the list in rowOf() have to change together. The
 * GSTIN column is built in any case and cut from the header and all rows when it isn't wanted.
 */
#include "core/exchange/invoice_csv.h"

#include "core/records/document_type.h"
#include "core/text/csv.h"
#include "core/text/quantities.h"

namespace InvoiceCsv {

namespace {

QString amount(double value) {
    return Numbers::toFixed(value, 2);
}

// Puts all items in one cell, separated by semicolons, each with name, quantity, currency code and
// effective price; without items the cell is empty.
QString itemsText(const Invoice &document) {
    QStringList lines;
    for (const InvoiceItem &item : document.items)
        lines.append(item.product.name + " x" + Quantities::text(item.quantity) + " @" +
                     document.currencyCode + ' ' + amount(item.effectivePrice()));
    return lines.join("; ");
}

QList<CsvCell> rowOf(const Invoice &document) {
    const InvoiceTotals totals = document.totals();
    return {document.id,
            AppDate::format(document.date),
            document.dueDate ? AppDate::format(*document.dueDate) : QString(),
            document.customer.name,
            document.customer.phone,
            document.customer.address,
            document.customer.gstin,
            document.type,
            document.status.value_or(document.type == DocumentType::quotation ? DocumentStatus::draft : ""),
            amount(totals.subtotal),
            amount(totals.tax),
            amount(totals.total()),
            document.currencyCode,
            document.upiId.value_or(QString()),
            itemsText(document),
            document.displayNumber()};
}

} // namespace

QByteArray file(QList<Invoice> documents, const QString &type, bool withGstin) {
    // Counts from 0 in both the header and rowOf(), so a column put in before it moves it.
    constexpr int gstinColumn = 6;
    // Sorts the function's own copy; the caller's list keeps its order.
    std::ranges::sort(documents, {}, &Invoice::id);
    QList<QList<CsvCell>> lines{{type + " ID", "Date", "Due Date", "Customer", "Phone", "Address",
                                 "Customer GSTIN", "Type", "Status", "Subtotal", "Tax", "Total", "Currency",
                                 "UPI", "Items", type + " Number"}};
    for (const Invoice &document : documents)
        lines.append(rowOf(document));
    if (!withGstin)
        for (QList<CsvCell> &line : lines)
            line.removeAt(gstinColumn);
    return csvFile(buildQuotedCsv(lines));
}

QString suggestedName(const QString &type) {
    return type.toLower().replace(' ', '_') + "s_" + QString::number(AppDate::now().toMSecsSinceEpoch()) +
           ".csv";
}

} // namespace InvoiceCsv
