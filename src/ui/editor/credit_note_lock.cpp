#include "ui/editor/credit_note_lock.h"

#include "ui/editor/form_binding.h"

#include <QGraphicsOpacityEffect>

void lockByCreditNote(QWidget *section, EditorModel *model) {
    FormBinding::follow(section, model, [section, model] {
        const bool locked = model->state().lockedByCreditNote;
        if (locked != section->isEnabledTo(section->parentWidget()))
            return;
        section->setEnabled(!locked);
        auto *pale = locked ? new QGraphicsOpacityEffect(section) : nullptr;
        if (pale)
            pale->setOpacity(0.55);
        section->setGraphicsEffect(pale);
    });
}
