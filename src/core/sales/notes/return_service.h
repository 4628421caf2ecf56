#pragma once

#include "core/sales/payments/payment_service.h"

/// Credit that a customer still has, and where it comes from.
struct CustomerCreditSource {
    /// Of the document that the credit note corrected.
    std::optional<QString> againstNumber;
    QString noteNumber;
    double remaining = 0;

    bool operator==(const CustomerCreditSource &) const = default;
};

/// Credit and debit notes, which correct a finished invoice or receipt, and the money that a credit note
/// leaves: refunds, and credit that pays other documents.
namespace ReturnService {

/// Writes a final credit note, settles it and takes the returned goods back into stock. `refund` is what was
/// paid out at once, for notes that are settled so. `replacesDraft` when it was kept as a draft before.
void createCreditNote(Database &db, const Invoice &note, const std::optional<PaymentEntry> &refund = {},
                      bool replacesDraft = false);
void createDebitNote(Database &db, const Invoice &note, bool replacesDraft = false);
/// Undoes the note and moves it to the trash. Refuses when some of its money has gone out.
void voidCreditNote(Database &db, const QString &noteId);

/// The live notes of a document, oldest first; drafts too.
QList<Invoice> getNotesForInvoice(Database &db, const QString &invoiceId);
/// The final ones of many documents, by document.
QHash<QString, QList<Invoice>> getNotesForInvoices(Database &db, const QStringList &invoiceIds);
/// How much of each product the document's credit notes have taken back.
QHash<QString, double> getReturnedQtyByLine(Database &db, const QString &invoiceId);
/// The lines that took it back.
QList<InvoiceItem> getReturnedLines(Database &db, const QString &invoiceId);
/// Finds documents in the trash too.
std::optional<QString> getDocumentType(Database &db, const QString &invoiceId);

Refund recordRefund(Database &db, const Invoice &note, const PaymentEntry &entry);
/// What can still be refunded against the note.
double getRefundableCredit(Database &db, const QString &noteId);
/// What the note left as credit at first, used since or not.
double getKeptCredit(Database &db, const QString &noteId);
QList<Refund> getRefundsForCreditNote(Database &db, const QString &noteId);

/// Pays a document from its customer's credit in its currency; answers how much there was for it.
double applyCustomerCreditToInvoice(Database &db, const Invoice &invoice, double amount);
double getRemainingCustomerCredit(Database &db, const QString &currencyCode, const QString &customerId,
                                  const QString &customerName);
/// Oldest first.
QList<CustomerCreditSource> getCustomerCreditSources(Database &db, const QString &currencyCode,
                                                     const QString &customerId, const QString &customerName);

} // namespace ReturnService
