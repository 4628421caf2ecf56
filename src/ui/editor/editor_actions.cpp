/*
 * Holds a table of actions for a stored document and runs one by its kind. The kind is the index,
 * so the rows must keep the order of the enum.
 */
#include "ui/editor/editor_actions.h"

#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/dialogs/sales/invoice_details.h"
#include "ui/dialogs/sales/sharing.h"

const EditorAction editorActions[5] = {
    {EditorAction::View, "visibility", true,
     [](QWidget *page, const Invoice &document) { InvoicePdfServices::showInvoiceDetails(page, document); }},
    {EditorAction::Preview, "picture_as_pdf", true, &InvoicePdfServices::previewPDF},
    {EditorAction::Download, "download", false, &PDFService::downloadPDF},
    {EditorAction::Print, "print", false, &InvoicePdfServices::generatePDF},
    {EditorAction::WhatsApp, "chat", false, &WhatsAppShareService::share}};

void runEditorAction(EditorAction::Kind kind, QWidget *page, const std::optional<Invoice> &document) {
    // isOffered() is false without a document, which makes the dereference below valid. Printing a
    // draft, for example, ends here.
    if (const EditorAction &action = editorActions[kind]; action.isOffered(document))
        action.run(page, *document);
}
