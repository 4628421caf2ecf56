/*
 * Stores credit and debit notes and handles the money that a credit note leaves. A new credit note
 * either pays down the document it corrects or leaves a row in `customer_credits`; refunds and
 * payments of other documents then draw on that row through `takeCredit`. As `applied_amount`
 * counts both uses, the refunds have to be subtracted to see what went to documents. Voiding takes
 * the steps of a final note back, as long as none of its credit was spent. Methods that write in
 * several steps do so in one transaction.
 */
#include "core/sales/notes/return_service.h"

#include "core/sales/document_is.h"
#include "core/sales/invoice_rows.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/customer_credit.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"

namespace {

// Drafts match too, so whoever needs final notes has to sort them out.
const QString isLiveNote = DocumentIs::note + " AND deleted_at IS NULL";

void insertNote(Database &db, Invoice note, bool replacesDraft) {
    if (replacesDraft) {
        // The draft has the id under which the final note is stored, so its rows must go before
        // the insert.
        db.run("DELETE FROM invoice_items WHERE invoice_id = ?", note.id);
        db.run("DELETE FROM invoices WHERE id = ? AND is_draft = 1", note.id);
    }
    // A stored note is final and has no status or conversion links, whatever the caller passed in;
    // `note` is a copy, so the caller's stays as it was.
    note.isDraft = false;
    note.status.reset();
    note.convertedFromInvoiceId.reset();
    note.convertedToInvoiceId.reset();
    insertInvoiceRows(db, note);
}

void insertCredit(Database &db, const Invoice &note, double amount) {
    // A blank id is stored as null, which `creditOfCustomer` treats as having none. `createdAt` is
    // the date of the note, so a backdated note is used up before those with later dates.
    const QString customerId = note.customer.id.trimmed();
    insertRecord<CustomerCredit>(
        db, {.id = newId(),
             .customerId = customerId.isEmpty() ? std::nullopt : std::optional(customerId),
             .customerName = note.customer.name,
             .currencyCode = note.currencyCode,
             .sourceId = note.id,
             .amount = amount,
             .createdAt = note.date});
}

/// Lowers what is open on the corrected document; the rest becomes credit.
void reduceCorrected(Database &db, const Invoice &note) {
    // A note of 120 against a document with 80 open pays 80 there and leaves 40 as credit. If the
    // corrected document isn't found, `applied` stays 0 and the whole 120 becomes credit.
    const double total = note.total();
    double applied = 0;
    const std::optional<Invoice> corrected =
        InvoiceService::getInvoiceById(db, note.originalInvoiceId.value_or(QString()));
    if (corrected)
        applied = std::min(total, corrected->outstandingBalance());
    if (applied > zeroAmount)
        PaymentService::addPayment(
            db, *corrected,
            {.amount = applied,
             .date = note.date.date(),
             .method = notePaymentMethod,
             .notes = notePaymentMethod + QString(' ') + note.invoiceNumber.value_or(note.id)});
    if (total - applied > zeroAmount)
        insertCredit(db, note, total - applied);
}

/// A customer without an id and a name can't have credit.
bool isKnown(const QString &customerId, const QString &customerName) {
    // With both blank, `creditOfCustomer` would look for rows without an id and with an empty
    // name, and so treat different nameless customers as one.
    return !customerId.trimmed().isEmpty() || !customerName.trimmed().isEmpty();
}

} // namespace

void ReturnService::createCreditNote(Database &db, const Invoice &note,
                                     const std::optional<PaymentEntry> &refund, bool replacesDraft) {
    db.transaction([&] {
        insertNote(db, note, replacesDraft);
        // Under a settlement other than `reduceInvoice` the whole total becomes credit, even if it
        // is refunded at once. Without a settlement the note leaves no money, but its goods still
        // come back.
        if (note.creditSettlement == CreditSettlement::reduceInvoice)
            reduceCorrected(db, note);
        else if (note.creditSettlement)
            insertCredit(db, note, note.total());
        // This must follow `insertCredit`, since a refund is taken from the credit row: for a note
        // of 100 with 60 paid out, the row has 100, 60 of it applied.
        if (note.creditSettlement == CreditSettlement::refund && refund && refund->amount > zeroAmount)
            recordRefund(db, note, *refund);
        // This gets just the id, so the lines of the note must be stored by now.
        moveStockOfItems(db, note.id, Goods::ComeBack, true);
    });
}

void ReturnService::createDebitNote(Database &db, const Invoice &note, bool replacesDraft) {
    db.transaction([&] { insertNote(db, note, replacesDraft); });
}

void ReturnService::voidCreditNote(Database &db, const QString &noteId) {
    db.transaction([&] {
        // Nothing is found for an unknown id, another type of document or a note in the trash, so
        // voiding a note twice is refused. A missing draft flag counts as final.
        const auto isDraft = db.value<bool>("SELECT COALESCE(is_draft, 0) FROM invoices WHERE id = ? AND " +
                                                DocumentIs::creditNote + " AND deleted_at IS NULL",
                                            noteId);
        if (!isDraft)
            throw Refusal("Credit note " + noteId + " not found");
        // A draft has no credit, refund or stock movement to undo; it just goes to the trash.
        if (!*isDraft) {
            const double applied =
                db.value<double>("SELECT SUM(applied_amount) FROM customer_credits WHERE source_id = ?",
                                 noteId)
                    .value_or(0);
            const double refunded =
                db.value<double>("SELECT SUM(amount) FROM refunds WHERE credit_note_id = ?", noteId)
                    .value_or(0);
            // With 70 applied and 30 refunded, 40 went to documents and this refuses. With 70 and
            // 70 it passes, and the next check refuses for the refund. What `reduceCorrected` paid
            // isn't in `customer_credits`, so it doesn't block voiding.
            if (applied - refunded > zeroAmount)
                throw Refusal("Cannot void: some of this credit note has already been applied to an invoice");
            if (refunded > zeroAmount)
                throw Refusal("Cannot void: a refund was already paid against this credit note");
            moveStockOfItems(db, noteId, Goods::Sold, true);
            db.run("DELETE FROM refunds WHERE credit_note_id = ?", noteId);
            db.run("DELETE FROM customer_credits WHERE source_id = ?", noteId);
            deletePaymentOfCreditNote(db, noteId);
        }
        // The row stays; the tests for `deleted_at IS NULL` hide it from the lists of notes and
        // the returned quantities.
        db.run("UPDATE invoices SET deleted_at = ? WHERE id = ?", AppDate::now(), noteId);
    });
}

QList<Invoice> ReturnService::getNotesForInvoice(Database &db, const QString &invoiceId) {
    return InvoiceService::getInvoices(db, Condition(isLiveNote).add("original_invoice_id = ?", invoiceId),
                                       "date, rowid");
}

QHash<QString, QList<Invoice>> ReturnService::getNotesForInvoices(Database &db,
                                                                  const QStringList &invoiceIds) {
    QHash<QString, QList<Invoice>> notes;
    if (invoiceIds.isEmpty())
        return notes;
    // `original_invoice_id` has no index. But a final note is always inserted after its document, so only the
    // rows after the first of the documents have to be read.
    const Condition documents = Condition("TRUE").addIn("id", invoiceIds);
    const auto firstRow =
        db.value<qint64>("SELECT MIN(+rowid) FROM invoices WHERE " + documents.text(), documents.values());
    const Condition ofThese = Condition(isLiveNote)
                                  .add("+rowid > ?", firstRow.value_or(0))
                                  .addIn("original_invoice_id", invoiceIds)
                                  .add("is_draft = 0");
    // The condition on `original_invoice_id` lets no null through, so it can be read unchecked.
    // Documents without final notes get no entry in the result.
    for (const Invoice &note : InvoiceService::getInvoices(db, ofThese, "date, rowid"))
        notes[*note.originalInvoiceId].append(note);
    return notes;
}

// The key is the product, not the line: two returned lines of the same product, one with 2 and one
// without a quantity, give 3.
QHash<QString, double> ReturnService::getReturnedQtyByLine(Database &db, const QString &invoiceId) {
    Query rows = db.query(
        "SELECT product_id, SUM(COALESCE(quantity, 1)) FROM invoice_items WHERE invoice_id "
        "IN (SELECT id FROM invoices WHERE " +
            DocumentIs::creditNote +
            " AND deleted_at IS NULL AND is_draft = 0 AND original_invoice_id = ?) GROUP BY product_id",
        invoiceId);
    QHash<QString, double> returned;
    // SQL groups a null `product_id` apart from an empty one, but a null and an empty QString are
    // the same key, so the sums are added and not assigned.
    while (rows.next())
        returned[rows.get<QString>(0)] += rows.get<double>(1);
    return returned;
}

QList<InvoiceItem> ReturnService::getReturnedLines(Database &db, const QString &invoiceId) {
    QList<InvoiceItem> lines;
    for (const Invoice &note : getNotesForInvoice(db, invoiceId))
        if (note.type == DocumentType::creditNote && !note.isDraft)
            lines += note.items;
    return lines;
}

std::optional<QString> ReturnService::getDocumentType(Database &db, const QString &invoiceId) {
    return db.value<QString>("SELECT type FROM invoices WHERE id = ?", invoiceId);
}

Refund ReturnService::recordRefund(Database &db, const Invoice &note, const PaymentEntry &entry) {
    if (entry.amount <= zeroAmount)
        throw Refusal("Refund amount " + Numbers::toText(entry.amount) + " must be positive");
    // `createCreditNote` calls this within its own transaction, so `transaction` has to allow
    // nesting. If anything here throws, the credit isn't left applied without a refund.
    return db.transaction([&] {
        const double available = getRefundableCredit(db, note.id);
        // Doubles leave tiny remainders: 0.3 less 0.1 is a hair under 0.2, and a refund of 0.2
        // must still pass.
        if (Quantities::rounded(entry.amount - available) > zeroAmount)
            throw Refusal("Refund " + Numbers::toText(entry.amount) + " exceeds available credit " +
                          Numbers::toText(available) + " for credit note " + note.displayNumber());
        // Drawn from the credit of this note alone, even when the customer has older credit from
        // others.
        takeCredit(db, Condition("source_id = ?", note.id), entry.amount);
        const QStringList receipts =
            db.values<QString>("SELECT receipt_number FROM refunds WHERE credit_note_id = ?", note.id);
        // The refund carries its share of the tax: 60 out of a note of 120 with 20 tax has 10. A
        // total of zero would divide by zero, so the share is 0 then.
        const InvoiceTotals totals = note.totals();
        const double total = totals.total();
        const Refund refund{.id = newId(),
                            .creditNoteId = note.id,
                            .creditNoteNumber = note.invoiceNumber.value_or(note.id),
                            .receiptNumber = PaymentReceiptNumbers::nextReceiptNumber(receipts, note.id),
                            .amount = entry.amount,
                            .taxAmount = total > zeroAmount ? entry.amount * (totals.tax / total) : 0,
                            .refundMethod = entry.method,
                            .dateRefunded = entry.date,
                            .notes = entry.notes};
        insertRecord(db, refund);
        return refund;
    });
}

// Credit that paid documents lowers this as well: of 100 with 30 used on an invoice and 20
// refunded, 50 is left. A note without a credit row has 0.
double ReturnService::getRefundableCredit(Database &db, const QString &noteId) {
    return db
        .value<double>("SELECT SUM(amount - applied_amount) FROM customer_credits WHERE source_id = ?",
                       noteId)
        .value_or(0);
}

// For a note that lowered its document this is just the rest, such as the 40 of 120 in the example
// at `reduceCorrected`.
double ReturnService::getKeptCredit(Database &db, const QString &noteId) {
    return db.value<double>("SELECT SUM(amount) FROM customer_credits WHERE source_id = ?", noteId)
        .value_or(0);
}

QList<Refund> ReturnService::getRefundsForCreditNote(Database &db, const QString &noteId) {
    return readPage<Refund>(db, Condition("credit_note_id = ?", noteId), "date_refunded, rowid");
}

double ReturnService::applyCustomerCreditToInvoice(Database &db, const Invoice &invoice, double amount) {
    if (amount <= zeroAmount)
        return 0;
    return db.transaction([&] {
        const Condition credits =
            creditOfCustomer(invoice.currencyCode, invoice.customer.id, invoice.customer.name);
        // The payment is for what the rows gave, not for what was asked: 100 asked with 60 of
        // credit pays 60.
        const double taken = takeCredit(db, credits, amount);
        if (taken > zeroAmount)
            PaymentService::addPayment(db, invoice,
                                       {.amount = taken,
                                        .date = invoice.date.date(),
                                        .method = creditPaymentMethod,
                                        .notes = "Applied from credit note(s)"});
        return taken;
    });
}

double ReturnService::getRemainingCustomerCredit(Database &db, const QString &currencyCode,
                                                 const QString &customerId, const QString &customerName) {
    if (!isKnown(customerId, customerName))
        return 0;
    const Condition credits = creditOfCustomer(currencyCode, customerId, customerName);
    return db
        .value<double>("SELECT SUM(amount - applied_amount) FROM customer_credits WHERE " + credits.text(),
                       credits.values())
        .value_or(0);
}

QList<CustomerCreditSource> ReturnService::getCustomerCreditSources(Database &db, const QString &currencyCode,
                                                                    const QString &customerId,
                                                                    const QString &customerName) {
    if (!isKnown(customerId, customerName))
        return {};
    // Rows that are used up but for a rounding remainder are left out.
    const Condition open = creditOfCustomer(currencyCode, customerId, customerName)
                               .add("amount - applied_amount > ?", zeroAmount);
    // The credits are filtered in an inner query because `invoices` also has `currency_code`,
    // `customer_id` and `customer_name`, which would be ambiguous after the join. `place` brings
    // the rowid out for sorting. The LEFT JOIN keeps credit whose note has no row; it then shows
    // `source_id` as the number.
    Query rows = db.query("SELECT note.original_invoice_number, COALESCE(note.invoice_number, source_id), "
                          "amount - applied_amount FROM (SELECT *, rowid AS place FROM customer_credits "
                          "WHERE " +
                              open.text() +
                              ") AS credit LEFT JOIN invoices AS note ON note.id = source_id "
                              "ORDER BY created_at, place",
                          open.values());
    QList<CustomerCreditSource> sources;
    while (rows.next())
        sources.append({rows.get<std::optional<QString>>(0), rows.get<QString>(1), rows.get<double>(2)});
    return sources;
}
