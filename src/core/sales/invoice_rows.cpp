/*
 * Writes documents with their lines, moves stock by the lines that are stored, and removes the
 * payment that belongs to a credit note. Nothing here opens a transaction, so callers that combine
 * these steps must do it, as `insertInvoice` does.
 */
#include "core/sales/invoice_rows.h"

#include "core/products/stock.h"
#include "core/sales/notes/customer_credit.h"

void insertInvoiceRows(Database &db, const Invoice &invoice) {
    insertRecord(db, withAgeOfCustomer(invoice));
    insertInvoiceItems(db, invoice);
}

void insertInvoiceItems(Database &db, const Invoice &invoice) {
    for (InvoiceItem item : invoice.items) {
        // Whatever document the line named before, it is stored under this one.
        item.invoiceId = invoice.id;
        insertRecord(db, item);
    }
}

void moveStockOfItems(Database &db, const QString &invoiceId, Goods goods, bool onlyRestocked) {
    // Reads the stored lines, so they must be written before goods are sold and still exist when
    // goods come back. A line whose `restocked` is NULL counts as restocked.
    Query items = db.query("SELECT product_id, COALESCE(quantity, 1) FROM invoice_items WHERE invoice_id = ? "
                           "AND (restocked IS NOT 0 OR NOT ?) ORDER BY rowid",
                           invoiceId, onlyRestocked);
    while (items.next()) {
        const auto quantity = items.get<double>(1);
        moveStock(db, items.get<QString>(0), goods == Goods::Sold ? -quantity : quantity);
    }
}

// The payment is recognized by its notes: the payment method, a space and the note's number. The
// oldest "changed" entry in the log holds the number from before any change; without one the
// present number counts, then the id. If several payments match, one from the note's day is
// preferred, and only one is deleted.
void deletePaymentOfCreditNote(Database &db, const QString &noteId) {
    // The payment names the number that the note had when it was written.
    db.run("DELETE FROM invoice_payments WHERE id = ("
           "SELECT payment.id FROM invoices AS note "
           "JOIN invoice_payments AS payment ON payment.invoice_id = note.original_invoice_id "
           "WHERE note.id = ?1 AND note.credit_settlement = 'reduce_invoice' "
           "AND payment.payment_method = ?2 AND payment.notes = ?2 || ' ' || "
           "COALESCE((SELECT old_number FROM invoice_number_log WHERE invoice_id = note.id "
           "AND action = 'changed' ORDER BY id LIMIT 1), note.invoice_number, note.id) "
           "ORDER BY payment.date_paid = SUBSTR(note.date, 1, 10) DESC, payment.rowid LIMIT 1)",
           noteId, notePaymentMethod);
}

Invoice withAgeOfCustomer(Invoice invoice) {
    // The age is worked out for the document's date, not for today.
    invoice.customer.age = invoice.customer.ageOn(invoice.date.date());
    return invoice;
}
