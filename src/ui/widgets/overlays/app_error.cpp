/*
 * Turns short calls into message bars or dialogs. `show`, `showSuccess` and `showPlain` fill a
 * `Message` and pass it through `showMessage` to the bars of the window, while `confirm` and
 * `tell` build and open a `DialogFrame`. Each path tests `context` for null before it creates
 * anything.
 */
#include "ui/widgets/overlays/app_error.h"

#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/message_text.h"

namespace {

void showMessage(QWidget *context, Message message) {
    if (context)
        MessageBars::of(context).show(std::move(message));
}

} // namespace

namespace AppError {

void show(QWidget *context, const QString &message, const Options &options) {
    Message shown{.text = message,
                  .look = options.isError ? Message::Look::Error : Message::Look::Information};
    // The retry may reach into the page, so the page becomes the owner and the bar closes when it
    // is destroyed. Until then no timer closes it.
    if (options.onRetry) {
        shown.action = {"Retry", options.onRetry};
        shown.owner = context;
        shown.stays = true;
    }
    showMessage(context, std::move(shown));
}

void showSuccess(QWidget *context, const QString &message) {
    showMessage(context, {.text = message, .look = Message::Look::Success});
}

void showPlain(QWidget *context, const QString &message) {
    showMessage(context, {.text = message});
}

DialogFrame *confirm(QWidget *context, const Question &question, std::function<void()> yes) {
    if (!context)
        return nullptr;
    auto *dialog = new DialogFrame(context, question.title);
    dialog->setClosesOnPressBeside(true);
    dialog->setIcon("warning_amber", question.tone);
    dialog->content()->addWidget(messageText(question.message));
    dialog->addButton(Button::Kind::Outlined, question.cancelLabel);
    dialog
        ->addButton(Button::Kind::Filled, question.confirmLabel,
                    [dialog, yes = std::move(yes)] {
                        // The copy on the stack outlives the lambda, whose captures would go if
                        // closing destroyed the dialog. Closing comes first, so `yes` can open a
                        // dialog of its own.
                        const std::function<void()> run = yes;
                        dialog->close();
                        run();
                    })
        ->setTone(question.tone);
    dialog->open();
    if (question.destroys)
        dialog->focusCancel();
    // It is already open here, and content added later makes it arrange itself again.
    return dialog;
}

void tell(QWidget *context, const QString &title, const QString &message, Tone tone) {
    if (!context)
        return;
    auto *dialog = new DialogFrame(context, title);
    dialog->setClosesOnPressBeside(true);
    dialog->setIcon(tone == Tone::Green ? "check_circle" : "error_outline", tone);
    dialog->content()->addWidget(messageText(message));
    dialog->addButton(Button::Kind::Filled, AppLocalizations::of().actionOk());
    dialog->open();
}

} // namespace AppError
