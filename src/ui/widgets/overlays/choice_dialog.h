#pragma once

#include "ui/widgets/controls/button.h"

#include <functional>

/// One answer to a question.
struct Choice {
    Button::Kind kind;
    QString label;
    /// Runs after the dialog has closed. Without it the button is Cancel, and the question stays unanswered.
    std::function<void()> run = {};
    QString icon = {};
    bool destroys = false;
};

/// A question with more answers than yes and no. `unanswered` runs when the dialog is closed without one.
/// Nothing runs once `context` is gone.
void askToChoose(QWidget *context, const QString &title, const QString &message, const QList<Choice> &choices,
                 std::function<void()> unanswered = {});

/// Asks before a form with unsaved changes is left: keep editing, discard or save. `save` calls `answer`
/// itself once it is done.
void askAboutUnsaved(QWidget *form, const QString &message, const QString &saveLabel,
                     std::function<void()> save, std::function<void(bool mayLeave)> answer);
