#pragma once

class EditorModel;
class QWidget;
struct EditorState;

/// A locked section is paler and takes neither mouse nor keys.
void lockWhile(QWidget *section, EditorModel *model, bool (*isLocked)(const EditorState &state));

/// What a credit note rests on can't be changed.
void lockByCreditNote(QWidget *section, EditorModel *model);
