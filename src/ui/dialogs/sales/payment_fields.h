#pragma once

#include "core/sales/payments/payment_service.h"
#include "ui/widgets/controls/entry_list.h"

class DateField;
class DropDown;
class NumberField;
class TextArea;

/// When and how something was paid: three fields, which whoever makes them puts into a layout.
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

/// Amount, date, method and notes of one payment against a balance.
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
    /// Puts that into the amount.
    void offerBalance();
    void focusAmount();
    void clearNotes();

    /// None while the amount is wrong, which its field then says.
    std::optional<PaymentEntry> checkedEntry();

private:
    const QString m_symbol;
    double m_outstanding = 0;
    NumberField *m_amount;
    const PaymentDetails m_details;
};

/// What is wrong with an amount that somebody wants to pay; nothing when it can be recorded.
std::optional<QString> paymentAmountError(std::optional<double> amount, double outstanding);
