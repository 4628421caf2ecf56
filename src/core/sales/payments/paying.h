#pragma once

#include "core/sales/payments/payment_service.h"

/// What pages call to pay. Each action reads the documents again and judges by what is stored: it refuses one
/// that is gone, in the trash, void or a draft, and an amount above its balance. Then nothing is written.
namespace Paying {

InvoicePayment payInvoice(Database &db, const Invoice &known, const PaymentEntry &entry);
/// One payment over several documents; allocations of nothing are passed over. A refusal names the first
/// document that can't take its part.
QList<InvoicePayment> payInvoices(Database &db, const QList<PaymentAllocation> &allocations, QDate date,
                                  const std::optional<QString> &method, const std::optional<QString> &notes);
/// From the customer's credit, at most the amount and at most the balance; answers how much that was.
double payWithCredit(Database &db, const Invoice &known, double amount);

/// Pays in full what can still be paid; passes over the rest, and what owes more than the page showed.
/// Answers how many were paid.
int markAsPaid(Database &db, const QList<Invoice> &known, QDate date);

} // namespace Paying
