#pragma once

#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/overlays/dialog_frame.h"

/// Cancel and the button that saves, which it answers. A write can't be taken back, so the dialog can't be
/// cancelled while `guard` is held.
inline Button *addSaveButtons(DialogFrame *dialog, ActionGuard &guard, const QString &text,
                              std::function<void()> save) {
    dialog->addButton(Button::Kind::Outlined, AppLocalizations::of().actionCancel());
    Button *button = dialog->addButton(Button::Kind::Filled, text, std::move(save));
    QObject::connect(&guard, &ActionGuard::activeChanged, button, [=](bool busy) {
        dialog->setClosesOnEscape(!busy);
        for (Button *other : dialog->findChildren<Button *>())
            if (other != button)
                other->setDisabled(busy);
        button->setBusy(busy);
    });
    return button;
}
