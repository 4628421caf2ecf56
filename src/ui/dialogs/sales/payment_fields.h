#pragma once

#include "core/sales/payments/payment_service.h"
#include "ui/widgets/controls/entry_list.h"

class DateField;
class DropDown;
class NumberField;
class TextArea;

/// Date, method and notes of a payment. Whoever creates these fields adds them to a layout.
struct PaymentDetails {
    struct Labels {
        QString date;
        QString method;
        QString methodHint;
        QString notes;
        QString notesHint;
    };

    PaymentDetails(const Labels &labels, const QList<ListEntry> &methods);

    PaymentEntry entry(double amount = 0) const;

    DateField *const date;
    DropDown *const method;
    TextArea *const notes;
};

/// The fields of one payment towards an open balance.
class PaymentFields : public QWidget {
public:
    struct Options {
        QString symbol;
        QList<ListEntry> methods;
        QString notesLabel;
        QString notesHint = {};
        QWidget *besideMethod = nullptr;
    };

    explicit PaymentFields(const Options &options);

    NumberField *amount() const { return m_amount; }

    /// The most that can be paid.
    void setOutstanding(double outstanding);
    /// Fills the outstanding balance into the amount field.
    void offerBalance();
    void focusAmount();
    void clearNotes();

    /// std::nullopt if the amount is wrong; its field then shows the error.
    std::optional<PaymentEntry> checkedEntry();

private:
    const QString m_symbol;
    double m_outstanding = 0;
    NumberField *m_amount;
    const PaymentDetails m_details;
};

/// The error text for an amount, or std::nullopt if it can be recorded.
std::optional<QString> paymentAmountError(std::optional<double> amount, double outstanding);
