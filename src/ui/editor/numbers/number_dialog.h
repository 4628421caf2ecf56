#pragma once

#include "ui/widgets/overlays/dialog_frame.h"

class EditorModel;
class InvoiceNumberField;

/// Takes a number of the user's own in place of the automatic one.
class NumberDialog : public DialogFrame {
public:
    NumberDialog(QWidget *page, EditorModel *model);

private:
    void check();
    void take(const std::optional<QString> &number);

    EditorModel *m_model;
    const QString m_prefix;
    InvoiceNumberField *m_number;
    Button *m_use;
};
