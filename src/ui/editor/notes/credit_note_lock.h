#pragma once

class EditorModel;
class QWidget;
struct EditorState;

/// Disables and dims the section while `isLocked` is true.
void lockWhile(QWidget *section, EditorModel *model, bool (*isLocked)(const EditorState &state));

/// Locks the section while a final credit note refers to the document.
void lockByCreditNote(QWidget *section, EditorModel *model);
