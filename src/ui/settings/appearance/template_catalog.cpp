/*
 * Holds one table with the name, description and own colour of each template, and answers the
 * lookups from it. The order of the table is also the order in which templateCatalog() offers
 * them.
 */
#include "ui/settings/appearance/template_catalog.h"

namespace {

using Texts = AppLocalizations;
using enum InvoiceTemplate;

// Names and descriptions are pointers to member functions of the texts, so they are looked up at
// each call and the table itself can be constexpr.
constexpr struct Entry {
    InvoiceTemplate invoiceTemplate;
    QString (Texts::*name)() const;
    QString (Texts::*description)() const;
    QRgb color;
} entries[] = {
    {gridClassic, &Texts::pdfTemplateGridClassicName<>, &Texts::pdfTemplateGridClassicDescription<>,
     0x000000},
    {classic, &Texts::pdfTemplateClassicName<>, &Texts::pdfTemplateClassicDescription<>, 0x121316},
    {modern, &Texts::pdfTemplateModernName<>, &Texts::pdfTemplateModernDescription<>, 0xC8231C},
    {minimal, &Texts::pdfTemplateMinimalName<>, &Texts::pdfTemplateMinimalDescription<>, 0x616161},
    {executive, &Texts::pdfTemplateExecutiveName<>, &Texts::pdfTemplateExecutiveDescription<>, 0x121316},
    {compact, &Texts::pdfTemplateCompactName<>, &Texts::pdfTemplateCompactDescription<>, 0x000000},
    {thermal, &Texts::pdfTemplateThermalName<>, &Texts::pdfTemplateThermalDescription<>, 0x000000}};

// Expects an entry for each template passed in, as the search has no fallback. A new
// InvoiceTemplate value therefore needs its line in the table first.
const Entry &entryOf(InvoiceTemplate invoiceTemplate) {
    return *std::ranges::find(entries, invoiceTemplate, &Entry::invoiceTemplate);
}

} // namespace

const QList<InvoiceTemplate> &templateCatalog() {
    // Built at the first call and then shared, so callers can hold the reference.
    static const QList<InvoiceTemplate> all = [] {
        QList<InvoiceTemplate> templates;
        for (const Entry &entry : entries)
            templates.append(entry.invoiceTemplate);
        return templates;
    }();
    return all;
}

QString templateName(InvoiceTemplate invoiceTemplate) {
    return (Texts::of().*entryOf(invoiceTemplate).name)();
}

QString templateDescription(InvoiceTemplate invoiceTemplate) {
    return (Texts::of().*entryOf(invoiceTemplate).description)();
}

QColor templateColor(InvoiceTemplate invoiceTemplate) {
    // QColor ignores the alpha byte of a QRgb, so 0x000000 becomes opaque black.
    return entryOf(invoiceTemplate).color;
}
