#pragma once

#include "core/records/invoice.h"
#include "core/storage/jobs/loader.h"
#include "ui/dialogs/sales/payment_fields.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/page_work.h"

class AllocationRows;
class DropDown;
class KeyFigureRow;
class LoadedView;
class NumberField;

/// Distributes one payment of a customer over several open invoices, in one transaction.
class ApplyCustomerPaymentDialog : public DialogFrame {
public:
    /// Starts with the invoices in `currency`, or if there are none, in the currency of the oldest invoice.
    ApplyCustomerPaymentDialog(const PageWork &work, const Customer &customer, const QString &currency);

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    QWidget *buildForm();
    void show(const QList<Invoice> &open, const QString &currency);
    void showCurrency();
    void showTotals();
    /// Distributes the received sum over the invoices. False if it isn't a valid amount.
    bool allocate();
    bool isRight();
    /// False if more is allocated than was received, or less although the received sum was corrected last.
    bool isCovered();
    void apply();

    /// The rows of the chosen currency.
    AllocationRows *rows() const;
    QString symbol() const;
    double allocated() const;
    double outstanding() const;

    const PageWork m_work;
    const PaymentDetails m_details;
    Loader m_loader;
    QMap<QString, AllocationRows *> m_rowsByCurrency;

    LoadedView *m_view;
    DropDown *m_currency;
    KeyFigureRow *m_totals;
    NumberField *m_received;
    Label *m_heading;
    QVBoxLayout *m_invoices;
    Button *m_apply;
    /// The received sum was typed after the shares were.
    bool m_isReceivedNew = false;
};
