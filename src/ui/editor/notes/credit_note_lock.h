#pragma once

class EditorModel;
class QWidget;
struct EditorState;

/// A locked section is paler and takes neither mouse nor keys.
void lockWhile(QWidget *section, EditorModel *model, bool (*isLocked)(const EditorState &state));

/// Locks the section while a final credit note refers to the document.
void lockByCreditNote(QWidget *section, EditorModel *model);
