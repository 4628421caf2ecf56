#pragma once

#include "core/storage/jobs/ask.h"
#include "core/text/app_localizations.h"
#include "ui/widgets/overlays/message_bars.h"

class DialogFrame;

/// Messages and questions to the user. Nothing is shown when `context` is null, such as the QPointer to a
/// closed page.
namespace AppError {

struct Options {
    bool isError = true;
    std::function<void()> onRetry;
};

void show(QWidget *context, const QString &message, const Options &options = {});
void showSuccess(QWidget *context, const QString &message);
/// In a neutral colour and without an icon.
void showPlain(QWidget *context, const QString &message);

struct Question {
    QString title;
    QString message;
    QString confirmLabel = "Delete";
    Tone tone = Tone::Red;
    QString cancelLabel = AppLocalizations::of().actionCancel();
    /// It opens with the focus on Cancel, as every red one does.
    bool destroys = false;
};

/// `yes` runs only for the confirm button, and only while `context` exists. More content can be added to the
/// returned dialog.
DialogFrame *confirm(QWidget *context, const Question &question, std::function<void()> yes);

/// A dialog for what must be read before the user goes on.
void tell(QWidget *context, const QString &title, const QString &message, Tone tone = Tone::Red);

} // namespace AppError

/// `ask` and `change` for pages: a failure is shown as an error message.
template <class Job, class Answer>
void ask(QWidget *page, Job job, Answer answer) {
    ask(page, std::move(job), std::move(answer),
        [page](const Failure &failure) { AppError::show(page, failure.text); });
}

template <class Job, class Answer>
void change(QWidget *page, Job job, Answer answer) {
    change(page, std::move(job), std::move(answer),
           [page](const Failure &failure) { AppError::show(page, failure.text); });
}
