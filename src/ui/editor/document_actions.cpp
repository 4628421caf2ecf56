#include "ui/editor/document_actions.h"

const DocumentAction documentActions[5] = {{DocumentAction::View, "visibility", true, nullptr},
                                           {DocumentAction::Preview, "picture_as_pdf", true, nullptr},
                                           {DocumentAction::Download, "download", false, nullptr},
                                           {DocumentAction::Print, "print", false, nullptr},
                                           {DocumentAction::WhatsApp, "chat", false, nullptr}};

void runDocumentAction(DocumentAction::Kind kind, QWidget *page, const std::optional<Invoice> &document) {
    if (const DocumentAction &action = documentActions[kind]; action.isOffered(document))
        action.run(page, *document);
}
