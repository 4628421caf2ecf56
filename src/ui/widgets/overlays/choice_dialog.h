#pragma once

#include "ui/widgets/controls/button.h"

#include <functional>

/// One answer to a question.
struct Choice {
    Button::Kind kind;
    QString label;
    /// After the dialog has closed. Without it this is Cancel, which leaves the question unanswered.
    std::function<void()> run = {};
    QString icon = {};
    bool destroys = false;
};

/// A question with more answers than yes and no. `unanswered` runs when the dialog is closed without one.
/// Nothing runs once `context` is gone.
void askToChoose(QWidget *context, const QString &title, const QString &message, const QList<Choice> &choices,
                 std::function<void()> unanswered = {});
