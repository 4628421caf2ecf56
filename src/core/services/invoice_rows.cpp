/*
 * Writes a document with its lines, and moves the stock of the products on the lines that are
 * stored.
 */
#include "core/services/invoice_rows.h"

#include "core/services/stock.h"

void insertInvoiceRows(Database &db, const Invoice &invoice) {
    insertRecord(db, withAgeOfCustomer(invoice));
    insertInvoiceItems(db, invoice);
}

void insertInvoiceItems(Database &db, const Invoice &invoice) {
    for (InvoiceItem item : invoice.items) {
        // The line is a copy, so the caller's document keeps its own ids.
        item.invoiceId = invoice.id;
        insertRecord(db, item);
    }
}

void moveStockOfItems(Database &db, const QString &invoiceId, Goods goods, bool onlyRestocked) {
    // `IS NOT 0` also accepts a missing mark. Without `onlyRestocked` the second half holds for
    // every line.
    Query items = db.query("SELECT product_id, COALESCE(quantity, 1) FROM invoice_items WHERE invoice_id = ? "
                           "AND (restocked IS NOT 0 OR NOT ?) ORDER BY rowid",
                           invoiceId, onlyRestocked);
    while (items.next()) {
        const auto quantity = items.get<double>(1);
        // Three pieces sold move the stock by -3; otherwise by 3.
        moveStock(db, items.get<QString>(0), goods == Goods::Sold ? -quantity : quantity);
    }
}

Invoice withAgeOfCustomer(Invoice invoice) {
    invoice.customer.age = invoice.customer.ageOn(invoice.date.date());
    return invoice;
}
