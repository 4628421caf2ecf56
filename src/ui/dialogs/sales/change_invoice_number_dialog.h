#pragma once

#include "core/records/invoice.h"
#include "core/records/user.h"
#include "core/sales/invoice_number_service.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/overlays/dialog_frame.h"

class InvoiceNumberField;
class PasswordField;
class TextArea;

/// Changes the number of a final document, with a reason and the user's password, and lists its earlier
/// numbers.
class ChangeInvoiceNumberDialog : public DialogFrame {
    Q_OBJECT

public:
    /// `prefix` is the number prefix of the document's type.
    ChangeInvoiceNumberDialog(QWidget *page, const Invoice &document, const QString &prefix,
                              const User &user);

Q_SIGNALS:
    /// Emitted after the dialog has closed.
    void changed(const QString &number);

private:
    void showHistory(const QList<InvoiceNumberChange> &changes);
    void save();
    void showFailure(const Failure &failure);

    const Invoice m_document;
    const QString m_prefix;
    const User m_user;
    InvoiceNumberField *m_number;
    TextArea *m_reason;
    PasswordField *m_password;
    Label *m_failure;
    QVBoxLayout *m_history;
    ActionGuard m_storing;
};
