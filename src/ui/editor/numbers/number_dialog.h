#pragma once

#include "core/sales/invoice_number_service.h"
#include "ui/widgets/overlays/dialog_frame.h"

class EditorModel;
class InvoiceNumberField;

/// Lets the user type a number in place of the automatic one.
class NumberDialog : public DialogFrame {
public:
    NumberDialog(QWidget *page, EditorModel *model);

    /// Opens with an error: the number that was typed earlier can't be used.
    void openRefused(InvoiceNumberIssue issue);

private:
    void check();
    void take(const std::optional<QString> &number);

    EditorModel *m_model;
    const QString m_prefix;
    InvoiceNumberField *m_number;
    Button *m_use;
};
