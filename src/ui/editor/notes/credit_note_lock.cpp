/*
 * Keeps a section enabled or disabled by a condition on the editor's state, from the call until
 * the section is destroyed.
 */
#include "ui/editor/notes/credit_note_lock.h"

#include "ui/editor/model/form_binding.h"

void lockWhile(QWidget *section, EditorModel *model, bool (*isLocked)(const EditorState &)) {
    FormBinding::follow(section, model, [=] { section->setEnabled(!isLocked(model->state())); });
}

void lockByCreditNote(QWidget *section, EditorModel *model) {
    lockWhile(section, model, [](const EditorState &state) { return state.lockedByCreditNote; });
}
