/*
 * Chooses the layout of a sales document and names its file. The context is worked out once, and
 * the template in the settings decides which builder gets it.
 */
#include "documents/sales/invoice_pdf.h"

#include "core/records/document_type.h"
#include "documents/receipt/thermal_template.h"
#include "documents/sales/layouts/layouts.h"
#include "documents/slips.h"

#include <QRegularExpression>

PdfDocument PDFService::generateInvoicePDFWithSettings(const SalesDocument &document) {
    const DocumentContext context(document);
    switch (document.settings.invoiceTemplate) {
    case InvoiceTemplate::modern:
        return PdfDocument({buildModernTemplate(context)});
    case InvoiceTemplate::minimal:
        return PdfDocument({buildMinimalTemplate(context)});
    case InvoiceTemplate::executive:
        return PdfDocument({buildExecutiveTemplate(context)});
    case InvoiceTemplate::compact:
        return PdfDocument({buildCompactTemplate(context)});
    // This builder makes the whole PdfDocument itself; what the others return is wrapped here.
    case InvoiceTemplate::gridClassic:
        return drawGridClassic(context);
    case InvoiceTemplate::thermal:
        return PdfDocument({buildThermalTemplate(context)});
    // Leaves the switch for the return below it, which also serves a value outside the cases.
    case InvoiceTemplate::classic:
        break;
    }
    return PdfDocument({buildClassicTemplate(context)});
}

QString PDFService::buildPdfFilename(const Invoice &invoice) {
    static const QRegularExpression blanks("\\s+", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression others("[^a-z0-9_]");
    constexpr int longestName = 100;
    // A document without a number is named by its id.
    const QString number = formatInvoiceNumberForDisplay(invoice.invoiceNumber.value_or(invoice.id), false);
    // Blanks become underscores before other characters are removed, or words would run together:
    // "Blue Lotus & Co." gives "blue_lotus__co". A name in another script can end up empty.
    const QString customer =
        invoice.customer.name.trimmed().toLower().replace(blanks, "_").remove(others).left(longestName);
    // Each type counts its own numbers.
    const QString type =
        invoice.type == DocumentType::invoice ? "inv" : invoice.type.toLower().replace(' ', '_');
    return type + '-' + safeFileName(number) + '-' + customer + '-' + invoice.date.toString("yyyyMMdd") +
           ".pdf";
}
