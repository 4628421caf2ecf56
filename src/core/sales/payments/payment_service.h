#pragma once

#include "core/records/invoice.h"
#include "core/storage/failure.h"

/// What somebody enters for a payment or a refund.
struct PaymentEntry {
    double amount = 0;
    QDate date;
    std::optional<QString> method;
    std::optional<QString> notes;
};

/// The part of one payment that goes to one document.
struct PaymentAllocation {
    Invoice invoice;
    double amount = 0;
};

/// Money that customers pay. Nothing here limits an amount: pages go through `Paying`. Documents come with
/// their lines, which decide total and tax.
namespace PaymentService {

/// Refuses drafts.
InvoicePayment addPayment(Database &db, const Invoice &invoice, const PaymentEntry &entry);
/// Pays each document in full; answers how many still had something to pay. Drafts are passed over.
int addPaymentBatch(Database &db, const QList<Invoice> &invoices, QDate date);
/// Spreads one payment over documents; nothing is stored for allocations of nothing.
QList<InvoicePayment> applyPaymentAcrossInvoices(Database &db, const QList<PaymentAllocation> &allocations,
                                                 QDate date, const std::optional<QString> &method,
                                                 const std::optional<QString> &notes);
/// Customer credit that the payment was made from is free again.
void deletePayment(Database &db, const QString &paymentId);

QList<InvoicePayment> getPaymentsForInvoice(Database &db, const QString &invoiceId);
double getTotalPaidForInvoice(Database &db, const QString &invoiceId);
/// The payment with what was paid before it and what it left to pay, by the document as it is now: its total
/// may have changed since, and earlier payments may have been deleted.
InvoicePayment asOfNow(Database &db, const Invoice &invoice, InvoicePayment payment);

} // namespace PaymentService
