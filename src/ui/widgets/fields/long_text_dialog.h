#pragma once

#include "ui/widgets/overlays/dialog_frame.h"

class TextArea;
class TypedField;

/// A larger view of a text that has grown too long for its field. Its lower right corner can be dragged.
class LongTextDialog : public DialogFrame {
    Q_OBJECT

public:
    LongTextDialog(QWidget *asker, const QString &title, const QString &text, int limit = 0);

    void setHint(const QString &hint);

Q_SIGNALS:
    /// After it closed.
    void saved(const QString &text);

private:
    void setBox(const QSize &size);

    QSize m_box;
    TextArea *m_text;
};

/// A button in the field that opens its text in the dialog.
void addLargerView(TypedField *field, const QString &title, int limit = 0, const QString &hint = {});
