/*
 * Holds a table of actions for a document and runs one by its kind. The kind is the index into the
 * table, so the rows must stay in the order of the kind's values.
 */
#include "ui/editor/document_actions.h"

#include "ui/dialogs/invoice_details.h"
#include "ui/dialogs/invoice_pdf_services.h"

const DocumentAction documentActions[5] = {
    {DocumentAction::View, "visibility", true,
     [](QWidget *page, const Invoice &document) { InvoicePdfServices::showInvoiceDetails(page, document); }},
    {DocumentAction::Preview, "picture_as_pdf", true, &InvoicePdfServices::previewPDF},
    {DocumentAction::Download, "download", false, &PDFService::downloadPDF},
    {DocumentAction::Print, "print", false, &InvoicePdfServices::generatePDF},
    {DocumentAction::WhatsApp, "chat", false, nullptr}};

void runDocumentAction(DocumentAction::Kind kind, QWidget *page, const std::optional<Invoice> &document) {
    // The action is asked whether it is offered before the optional document is dereferenced.
    if (const DocumentAction &action = documentActions[kind]; action.isOffered(document))
        action.run(page, *document);
}
