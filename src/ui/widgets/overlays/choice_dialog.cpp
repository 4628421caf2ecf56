/*
 * Asks a question with several answers and runs one function once the dialog has closed. A click
 * doesn't run its answer: it puts it in a shared slot that starts out with `unanswered`, and the
 * `closed` signal runs what the slot then holds. Closing without an answer therefore needs no case
 * of its own. `askAboutUnsaved` is such a question with three fixed choices.
 */
#include "ui/widgets/overlays/choice_dialog.h"

#include "core/text/app_localizations.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

void askToChoose(QWidget *context, const QString &title, const QString &message, const QList<Choice> &choices,
                 std::function<void()> unanswered) {
    auto *dialog = new DialogFrame(context, title, 540);
    dialog->setClosesOnPressBeside(true);
    dialog->content()->addWidget((new Label(message, Text::Control))->wrapped());
    const auto answer = std::make_shared<std::function<void()>>(std::move(unanswered));
    for (const Choice &choice : choices) {
        const auto choose = [dialog, answer, run = choice.run] {
            *answer = run;
            dialog->close();
        };
        // Without `run` the button gets an empty action, so `addButton` makes it the one that
        // cancels, and the slot keeps `unanswered`.
        Button *button =
            dialog->addButton(choice.kind, choice.label, choice.run ? choose : std::function<void()>());
        button->setIcon(choice.icon);
        if (choice.destroys)
            button->setTone(Tone::Red);
    }
    // With `context` as the receiver, Qt drops the connection when it is destroyed. Emptying the
    // slot keeps a repeated signal from running the answer twice.
    QObject::connect(dialog, &Overlay::closed, context, [answer] {
        if (const std::function<void()> run = std::exchange(*answer, {}))
            run();
    });
    dialog->open();
    // What somebody still types must neither save nor destroy anything.
    if (std::ranges::any_of(choices, &Choice::destroys))
        dialog->focusCancel();
}

void askAboutUnsaved(QWidget *form, const QString &message, const QString &saveLabel,
                     std::function<void()> save, std::function<void(bool)> answer) {
    const AppLocalizations &texts = AppLocalizations::of();
    askToChoose(form, texts.createInvoiceUnsavedChangesTitle(), message,
                {{Button::Kind::Outlined, texts.createInvoiceKeepEditingButton()},
                 {.kind = Button::Kind::Outlined,
                  .label = texts.actionDiscard(),
                  .run = [answer] { answer(true); },
                  .destroys = true},
                 {Button::Kind::Filled, saveLabel, std::move(save), "save"}},
                [answer] { answer(false); });
}
