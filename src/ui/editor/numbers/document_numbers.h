#pragma once

#include "ui/editor/model/editor_state.h"

/// How new documents of a type are numbered.
struct DocumentNumbers {
    QString next;
    /// The prefix of a typed number.
    QString prefix;
    CustomNumberAccess access = CustomNumberAccess::off;

    static DocumentNumbers read(Database &db, const QString &type);
};

/// Sets the number to show: the next automatic one, or that of a stored final document.
void setNumbers(EditorState &state, const DocumentNumbers &numbers);

/// Whether the user may type the document's number instead of the automatic one.
bool canTypeNumber(const EditorState &state);
