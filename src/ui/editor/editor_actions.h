#pragma once

#include "core/records/invoice.h"

class QWidget;

/// An action for the stored document. Unsaved changes in the form don't count.
struct EditorAction {
    enum Kind { View, Preview, Download, Print, WhatsApp };

    Kind kind;
    const char *icon;
    /// Whether drafts have this action, too.
    bool forDrafts;
    void (*run)(QWidget *page, const Invoice &document);

    bool isOffered(const std::optional<Invoice> &document) const {
        return document && (forDrafts || !document->isDraft);
    }
};

extern const EditorAction editorActions[5];

/// Does nothing if the action isn't offered for this document.
void runEditorAction(EditorAction::Kind kind, QWidget *page, const std::optional<Invoice> &document);
