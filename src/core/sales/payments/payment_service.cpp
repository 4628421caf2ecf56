/*
 * Stores payments as rows of `invoice_payments` and works out what each one left to pay. Every new
 * row goes through `addPayment`, which the batch and the spread call once for each document that
 * gets money, inside their own transaction. The paid sum is always added up from the rows, so
 * deleting a payment opens the balance again without another update. The figures stored with a
 * payment describe the moment it was made; `asOfNow` works them out afresh for the present state.
 */
#include "core/sales/payments/payment_service.h"

#include "core/sales/notes/customer_credit.h"

namespace {

// Tax is taken in proportion to the payment: of a total of 110 with 10 tax, a payment of 55
// carries 5. A total of zero or less gives 0, which also avoids a division by zero.
double taxPaidBy(double amount, const InvoiceTotals &totals) {
    return totals.total() > 0 ? amount * (totals.tax / totals.total()) : 0;
}

} // namespace

InvoicePayment PaymentService::addPayment(Database &db, const Invoice &invoice, const PaymentEntry &entry) {
    if (invoice.isDraft)
        throw Refusal("Draft " + invoice.id + " cannot take payments; finalize it first");
    const InvoiceTotals totals = invoice.totals();
    const double total = totals.total();
    // The earlier sum, the receipt numbers and the insert belong in one transaction, because the
    // new row is derived from the rows that are already there.
    return db.transaction([&] {
        // This must be read before the insert, or the payment would count itself as paid earlier.
        // With a total of 100, 30 paid before and 50 now, the row holds 30 as previously paid and
        // a balance worked out from 80.
        const double before = getTotalPaidForInvoice(db, invoice.id);
        const QStringList receipts = db.values<QString>(
            "SELECT receipt_number FROM invoice_payments WHERE invoice_id = ?", invoice.id);
        const InvoicePayment payment{.id = newId(),
                                     .invoiceId = invoice.id,
                                     .invoiceNumber = invoice.invoiceNumber.value_or(invoice.id),
                                     .receiptNumber =
                                         PaymentReceiptNumbers::nextReceiptNumber(receipts, invoice.id),
                                     .amountPaid = entry.amount,
                                     .taxAmountPaid = taxPaidBy(entry.amount, totals),
                                     .previouslyPaid = before,
                                     .balanceAfter = InvoiceCalculator::balance(before + entry.amount, total),
                                     .datePaid = entry.date,
                                     .paymentMethod = entry.method,
                                     .notes = entry.notes};
        insertRecord(db, payment);
        return payment;
    });
}

int PaymentService::addPaymentBatch(Database &db, const QList<Invoice> &invoices, QDate date) {
    return db.transaction([&] {
        int paid = 0;
        for (const Invoice &invoice : invoices) {
            // The paid sum is read again in every round, so a document that is listed twice has
            // its first payment counted when its second turn comes.
            const double balance =
                InvoiceCalculator::balance(getTotalPaidForInvoice(db, invoice.id), invoice.total());
            if (invoice.isDraft || balance == 0)
                continue;
            addPayment(db, invoice, {.amount = balance, .date = date});
            ++paid;
        }
        return paid;
    });
}

QList<InvoicePayment> PaymentService::applyPaymentAcrossInvoices(Database &db,
                                                                 const QList<PaymentAllocation> &allocations,
                                                                 QDate date,
                                                                 const std::optional<QString> &method,
                                                                 const std::optional<QString> &notes) {
    return db.transaction([&] {
        QList<InvoicePayment> payments;
        // Amounts up to `zeroAmount` leave no row, so the result can be shorter than the
        // allocations. A draft with a larger amount makes `addPayment` throw and ends the loop.
        for (const auto &[invoice, amount] : allocations)
            if (amount > zeroAmount)
                payments.append(addPayment(db, invoice, {amount, date, method, notes}));
        return payments;
    });
}

void PaymentService::deletePayment(Database &db, const QString &paymentId) {
    db.transaction([&] {
        // The row has to be read before it is deleted: it alone tells the method, the amount and
        // the document. An unknown id changes nothing.
        const auto payment =
            readRecord<InvoicePayment>(db.query("SELECT * FROM invoice_payments WHERE id = ?", paymentId));
        if (!payment)
            return;
        // Returning the credit and deleting the row share the transaction, so that the customer
        // doesn't have the credit back while the payment still counts.
        if (payment->paymentMethod == creditPaymentMethod)
            giveCreditBack(db, payment->invoiceId, payment->amountPaid);
        db.run("DELETE FROM invoice_payments WHERE id = ?", paymentId);
    });
}

QList<InvoicePayment> PaymentService::getPaymentsForInvoice(Database &db, const QString &invoiceId) {
    // Payments of the same day keep the order in which they were stored, through `rowid`.
    return readRecords<InvoicePayment>(
        db.query("SELECT * FROM invoice_payments WHERE invoice_id = ? ORDER BY date_paid, rowid", invoiceId));
}

double PaymentService::getTotalPaidForInvoice(Database &db, const QString &invoiceId) {
    // SUM over no rows is NULL in SQL, which becomes 0 here.
    return db.value<double>("SELECT SUM(amount_paid) FROM invoice_payments WHERE invoice_id = ?", invoiceId)
        .value_or(0);
}

// Changes its own copy of the payment and stores nothing, so the row keeps its original figures.
InvoicePayment PaymentService::asOfNow(Database &db, const Invoice &invoice, InvoicePayment payment) {
    const InvoiceTotals totals = invoice.totals();
    payment.taxAmountPaid = taxPaidBy(payment.amountPaid, totals);
    // What came before is decided by `rowid`, not by date, which matches `addPayment`: it counts
    // the rows that exist at that moment, whatever their dates. After payments of 30 and 20,
    // deleting the first makes the second one show 0 as previously paid. If the payment's own row
    // is gone, the comparison is with NULL, no row matches and the sum is 0.
    payment.previouslyPaid =
        db.value<double>("SELECT SUM(amount_paid) FROM invoice_payments WHERE invoice_id = ? AND "
                         "rowid < (SELECT rowid FROM invoice_payments WHERE id = ?)",
                         invoice.id, payment.id)
            .value_or(0);
    payment.balanceAfter =
        InvoiceCalculator::balance(payment.previouslyPaid + payment.amountPaid, totals.total());
    return payment;
}
