#pragma once

#include "core/reports/report_scope.h"

/// One entry of a customer's account.
struct CustomerStatementLine {
    /// As it is stored; usually a time.
    QString date;
    /// "Invoice", "Payment", "Credit Note", "Debit Note" or "Refund"
    QString type;
    QString reference;
    QString description;
    /// What the customer owes more, and less, because of it.
    double debit = 0;
    double credit = 0;
    /// What the customer owes afterwards.
    double balance = 0;
};

/// A customer's account in one currency over a period.
struct CustomerStatement {
    QString customerName;
    QString currencyCode;
    QString currencySymbol;
    /// None for all time.
    std::optional<Period> period;
    double openingBalance = 0;
    double invoiced = 0;
    double paid = 0;
    double closingBalance = 0;
    /// What is past its due date, whenever it was invoiced.
    double overdue = 0;
    QList<CustomerStatementLine> lines;
};
