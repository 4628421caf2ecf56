/*
 * Joins the check of a payment and its writing in one transaction, so that both work on the same
 * stored rows. The page's copy serves to find the document again; the stored one decides the
 * balance and is what `PaymentService` or `ReturnService` receives. A thrown `Refusal` ends the
 * whole action, whereas `markAsPaid` leaves out documents that don't qualify and goes on.
 */
#include "core/sales/payments/paying.h"

#include "core/records/payment_limit.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"

InvoicePayment Paying::payInvoice(Database &db, const Invoice &known, const PaymentEntry &entry) {
    return db.transaction([&] {
        const Invoice stored = StoredDocument::requireInForce(db, known);
        // A draft gets past this line; `addPayment` is what refuses it.
        refuseWrongPayment(entry.amount, stored.outstandingBalance(), stored.displayNumber());
        return PaymentService::addPayment(db, stored, entry);
    });
}

QList<InvoicePayment> Paying::payInvoices(Database &db, const QList<PaymentAllocation> &allocations,
                                          QDate date, const std::optional<QString> &method,
                                          const std::optional<QString> &notes) {
    return db.transaction([&] {
        QList<PaymentAllocation> checked;
        QHash<QString, double> allocated;
        for (const auto &[known, amount] : allocations) {
            if (amount <= zeroAmount)
                continue;
            const Invoice stored = StoredDocument::requireInForce(db, known);
            // The stored balance doesn't fall during this loop, as payments are written after it.
            // The parts are therefore added up by document: one that is listed with 60 and then 50
            // is checked for 60, then for 110.
            refuseWrongPayment(allocated[stored.id] += amount, stored.outstandingBalance(),
                               stored.displayNumber());
            checked.append({stored, amount});
        }
        return PaymentService::applyPaymentAcrossInvoices(db, checked, date, method, notes);
    });
}

double Paying::payWithCredit(Database &db, const Invoice &known, double amount) {
    return db.transaction([&] {
        const Invoice stored = StoredDocument::requireInForce(db, known);
        const double balance = stored.outstandingBalance();
        if (balance == 0)
            throw Refusal(AppLocalizations::of().refusalPaidInFull(stored.displayNumber()));
        // The balance caps the request: asking for 80 where 50 is open requests 50.
        return ReturnService::applyCustomerCreditToInvoice(db, stored, std::min(amount, balance));
    });
}

int Paying::markAsPaid(Database &db, const QList<Invoice> &known, QDate date) {
    return db.transaction([&] {
        QList<Invoice> open;
        // If the page showed 30 open, a document that now owes 20 is paid with 20, but one that
        // now owes 50 is left out, since nobody agreed to that sum. Drafts may enter the list and
        // are skipped by `addPaymentBatch`.
        for (const Invoice &one : known)
            if (const auto stored = StoredDocument::findAgain(db, one);
                stored && !StoredDocument::isVoid(*stored) &&
                !exceedsBalance(stored->outstandingBalance(), one.outstandingBalance()))
                open.append(*stored);
        return PaymentService::addPaymentBatch(db, open, date);
    });
}
