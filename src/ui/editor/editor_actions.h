#pragma once

#include "core/records/invoice.h"

class QWidget;

/// What can be done with the stored document, never with the unsaved form.
struct EditorAction {
    enum Kind { View, Preview, Download, Print, WhatsApp };

    Kind kind;
    const char *icon;
    /// Whether a draft has it, too.
    bool forDrafts;
    void (*run)(QWidget *page, const Invoice &document);

    bool isOffered(const std::optional<Invoice> &document) const {
        return document && (forDrafts || !document->isDraft);
    }
};

extern const EditorAction editorActions[5];

/// Does nothing where it isn't offered.
void runEditorAction(EditorAction::Kind kind, QWidget *page, const std::optional<Invoice> &document);
