#pragma once

#include "core/records/invoice.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/dialog_frame.h"

class LoadedView;
class PaymentFields;
class PaymentSummaryCard;
class TextField;

/// All payments of one document, with a form for the next one and buttons to delete wrong ones. Read-only for
/// a void document.
class ApplyPaymentDialog : public DialogFrame {
    Q_OBJECT

public:
    /// `onChanged` runs after each payment that was recorded or deleted, also when the dialog is closed by
    /// then.
    ApplyPaymentDialog(QWidget *page, const Invoice &document, std::function<void()> onChanged);

private:
    enum class Amount { BecomesBalance, Stays };

    QWidget *summary();
    QWidget *history();
    QWidget *form();

    void load(Amount amount = Amount::BecomesBalance);
    void show(const Invoice &stored, Amount amount);
    void showTax();
    void record();
    void remove(const InvoicePayment &payment);
    QString money(double amount) const;

    /// The document as last read.
    Invoice m_document;
    bool m_readOnly = false;
    const std::function<void()> m_onChanged;
    bool m_loadedBefore = false;
    ActionGuard m_guard;
    Loader m_loader;
    Table<InvoicePayment> *m_table;
    LoadedView *m_history;
    PaymentSummaryCard *m_totalCard;
    PaymentSummaryCard *m_paidCard;
    PaymentSummaryCard *m_outstandingCard;
    QWidget *m_paidBanner;
    QWidget *m_form;
    PaymentFields *m_fields;
    TextField *m_tax;
    Button *m_record;
};
