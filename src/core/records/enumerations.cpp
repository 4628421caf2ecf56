/*
 * Settles which invoice template fits a page size, how large PDF text is, and which labels and
 * separators go with a country or currency.
 */
#include "core/records/enumerations.h"

namespace {

// Each template returned here must support its page size in `supportsPageSize`, as the result
// isn't checked again.
InvoiceTemplate fallbackFor(PageSize pageSize) {
    switch (pageSize) {
    case PageSize::a4:
        return InvoiceTemplate::classic;
    case PageSize::a5:
        return InvoiceTemplate::gridClassic;
    case PageSize::a6:
        return InvoiceTemplate::compact;
    case PageSize::thermal80:
    case PageSize::thermal58:
        break;
    }
    return InvoiceTemplate::thermal;
}

} // namespace

bool supportsPageSize(InvoiceTemplate invoiceTemplate, PageSize pageSize) {
    switch (invoiceTemplate) {
    case InvoiceTemplate::gridClassic:
        return pageSize == PageSize::a4 || pageSize == PageSize::a5 || pageSize == PageSize::a6;
    case InvoiceTemplate::compact:
        return pageSize == PageSize::a6;
    case InvoiceTemplate::thermal:
        return pageSize == PageSize::thermal80 || pageSize == PageSize::thermal58;
    // Templates without a case of their own fit A4 alone.
    default:
        return pageSize == PageSize::a4;
    }
}

// Classic on A6 isn't supported and becomes compact, while gridClassic on A6 stays.
InvoiceTemplate effectiveInvoiceTemplateForPageSize(InvoiceTemplate invoiceTemplate, PageSize pageSize) {
    return supportsPageSize(invoiceTemplate, pageSize) ? invoiceTemplate : fallbackFor(pageSize);
}

double pdfFontScale(PdfFontSize size) {
    // Indexed by the enumerator's value, so the order must follow `PdfFontSize`, and a new size
    // needs an entry here.
    constexpr double scales[] = {0.9, 1.0, 1.2, 1.4};
    return scales[size_t(size)];
}

double pdfSectionScale(const QString &stored, double documentScale) {
    // A text that names no size gives none, and the section then follows the document.
    const std::optional<PdfFontSize> size = fromStoredText<PdfFontSize>(stored);
    return size ? pdfFontScale(*size) : documentScale;
}

AmountSeparator defaultAmountSeparator(const QString &currencyCode) {
    return currencyCode == "INR" ? AmountSeparator::indian : AmountSeparator::international;
}

bool isIndiaCountry(const QString &country) {
    return country.isEmpty() || country.toLower() == "india";
}

QString taxLabel(const QString &country) {
    // An empty country counts as India.
    if (country.isEmpty() || country == "India")
        return "GSTIN";
    return country == "Nepal" ? "VAT Registration Number" : "Tax/VAT No";
}

QString panLabel(const QString &country) {
    return country.isEmpty() || country == "India" || country == "Nepal" ? "PAN" : "TIN";
}
