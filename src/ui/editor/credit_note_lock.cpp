/*
 * Dims and disables a section of the editor while a condition on the editor state holds.
 */
#include "ui/editor/credit_note_lock.h"

#include "ui/editor/form_binding.h"

#include <QGraphicsOpacityEffect>

void lockWhile(QWidget *section, EditorModel *model, bool (*isLocked)(const EditorState &)) {
    FormBinding::follow(section, model, [=] {
        const bool locked = isLocked(model->state());
        // Equal values mean a change is due: locked but still enabled, or the reverse.
        // isEnabledTo() leaves out a disabled ancestor, which would otherwise look like this lock.
        if (locked != section->isEnabledTo(section->parentWidget()))
            return;
        section->setEnabled(!locked);
        auto *pale = locked ? new QGraphicsOpacityEffect(section) : nullptr;
        if (pale)
            pale->setOpacity(0.55);
        section->setGraphicsEffect(pale);
    });
}

void lockByCreditNote(QWidget *section, EditorModel *model) {
    lockWhile(section, model, [](const EditorState &state) { return state.lockedByCreditNote; });
}
