/*
 * Writes new documents and rewrites stored ones, keeping the stock in step with their lines.
 * `updateInvoice` first runs every refusal against what is stored, then returns the old goods,
 * replaces the document and its lines, and takes the new goods. That order matters, because stock
 * is moved by the lines in the table at that moment. Each of the two works in one transaction, so
 * document, lines and stock change together.
 */
#include "core/sales/invoice_service.h"

#include "core/records/document_type.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_rows.h"
#include "core/sales/notes/customer_credit.h"
#include "core/sales/payments/payment_service.h"
#include "core/text/app_localizations.h"
#include "core/text/numbers.h"
#include "core/text/quantities.h"

namespace {

// What the row says before it is overwritten. The document passed in may already have another
// type, customer or draft state.
struct StoredState {
    QString type;
    std::optional<QString> status;
    bool isDraft = false;
    QString customerId;

    // A note is closed as soon as it is no draft. A document that takes goods is closed only when
    // it is void, so a final invoice can still be edited.
    bool isFinalOrVoid() const {
        if (DocumentType::isNote(type))
            return !isDraft;
        return DocumentType::takesGoods(type) && status == DocumentStatus::declined;
    }
};

StoredState storedState(Database &db, const QString &id) {
    Query row =
        db.query("SELECT type, status, COALESCE(is_draft, 0), customer_id FROM invoices WHERE id = ?", id);
    if (!row.next())
        throw Refusal("Invoice " + id + " not found");
    return {row.get<QString>(0), row.get<std::optional<QString>>(1), row.get<bool>(2), row.get<QString>(3)};
}

// Asked twice in an update, with the stored state and with the new one. When a draft becomes
// final, nothing comes back and the goods are only taken.
bool movesStock(const QString &type, bool isDraft) {
    return type != DocumentType::quotation && !isDraft;
}

/// Whether both lines sell the same at the same price; a changed charge shows in the total.
bool sellSame(const InvoiceItem &one, const InvoiceItem &other) {
    // The id of the line is left out on purpose of the comparison: a line that was entered again
    // with the same terms still counts as the same.
    const auto terms = [](const InvoiceItem &item) {
        return std::tuple(item.product.id, item.quantity, item.effectivePrice(), item.discount,
                          item.discountPerUnit, item.discountIsPercent);
    };
    return terms(one) == terms(other);
}

// Credit notes that are drafts or in the trash lock nothing.
bool hasFinalCreditNote(Database &db, const QString &id) {
    return *db.value<bool>("SELECT EXISTS (SELECT 1 FROM invoices WHERE " + DocumentIs::creditNote +
                               " AND deleted_at IS NULL AND is_draft = 0 AND original_invoice_id = ?)",
                           id);
}

void refuseWhatIsLocked(Database &db, const Invoice &changed) {
    if (!hasFinalCreditNote(db, changed.id))
        return;
    const std::optional<Invoice> stored = InvoiceService::getInvoiceById(db, changed.id);
    if (!stored)
        return;
    // The order of the lines may change, but each must have its own counterpart: two equal lines
    // don't match a single one. Lists of different length are never the same.
    const bool sameItems = std::is_permutation(stored->items.begin(), stored->items.end(),
                                               changed.items.begin(), changed.items.end(), sellSame);
    // Totals may differ by up to `zeroAmount`, so that rounding noise isn't taken for a change.
    if (stored->customer.id != changed.customer.id || !sameItems ||
        std::abs(stored->total() - changed.total()) > zeroAmount)
        throw Refusal("Invoice " + changed.id + " has credit notes: customer, items and total are locked");
}

/// Deleting a payment from credit gives the credit to the customer of the document. If that had changed, it
/// would be the wrong one.
void refuseCustomerWithoutTheCredit(Database &db, const Invoice &changed) {
    // Without COALESCE, a stored customer that is NULL would make the comparison NULL, and the
    // change would not be refused.
    if (*db.value<bool>(
            "SELECT EXISTS (SELECT 1 FROM invoices JOIN invoice_payments ON invoice_id = invoices.id "
            "WHERE invoices.id = ? AND COALESCE(customer_id, '') <> ? AND payment_method = ?)",
            changed.id, changed.customer.id, creditPaymentMethod))
        throw Refusal(AppLocalizations::of().refusalPaidWithCredit(changed.displayNumber()));
}

/// A note is for the customer of the document that it corrects.
void passNotesOn(Database &db, const Invoice &changed) {
    const Condition notes = Condition(DocumentIs::note).add("original_invoice_id = ?", changed.id);
    for (Invoice note : InvoiceService::getInvoices(db, notes, "rowid")) {
        note.customer = changed.customer;
        // Written directly, as `updateInvoice` would refuse a final note. The age is that on the
        // note's own date, which may differ from the age on the sale.
        updateRecord(db, withAgeOfCustomer(note));
    }
}

/// Lines that can't be read are missing in the document that the user has edited. Saving it would delete
/// them.
void refuseUnreadableItems(Database &db, const QString &id) {
    // The count includes rows that the reader leaves out: three rows but two readable lines mean
    // that one would be lost.
    const auto stored = db.value<int>("SELECT COUNT(*) FROM invoice_items WHERE invoice_id = ?", id);
    if (InvoiceItemService::getInvoiceItemsByInvoiceId(db, id).size() < *stored)
        throw Refusal(AppLocalizations::of().refusalUnreadableLine(id));
}

} // namespace

TotalBelowPaid::TotalBelowPaid(double total, double paid)
    : Refusal("Invoice total " + Numbers::toText(total) + " is below amount paid " + Numbers::toText(paid)),
      paid(paid) {}

void InvoiceService::insertInvoice(Database &db, const Invoice &invoice) {
    db.transaction([&] {
        insertInvoiceRows(db, invoice);
        // The condition on the type means that only a quotation is marked; for any other document
        // the update changes no row.
        if (invoice.convertedFromInvoiceId)
            db.run("UPDATE invoices SET status = ?, converted_to_invoice_id = ? WHERE id = ? AND " +
                       DocumentIs::quotation,
                   DocumentStatus::converted, invoice.id, *invoice.convertedFromInvoiceId);
        if (movesStock(invoice.type, invoice.isDraft))
            moveStockOfItems(db, invoice.id, Goods::Sold);
    });
}

void InvoiceService::updateInvoice(Database &db, const Invoice &invoice) {
    db.transaction([&] {
        const StoredState stored = storedState(db, invoice.id);
        if (stored.isFinalOrVoid())
            throw Refusal(invoice.displayNumber() + " is final or void and can't be edited");
        const double paid = PaymentService::getTotalPaidForInvoice(db, invoice.id);
        // With 100 paid, a total of 80 is refused and one of 100 accepted. The difference is
        // rounded first, so noise in the last digits doesn't count.
        if (const double total = invoice.total(); Quantities::rounded(paid - total) > zeroAmount)
            throw TotalBelowPaid(total, paid);
        // Has to run before the lines are deleted below, when both counts still describe the
        // stored document.
        refuseUnreadableItems(db, invoice.id);
        refuseWhatIsLocked(db, invoice);
        refuseCustomerWithoutTheCredit(db, invoice);

        // Uses the stored type and draft state, because these decided whether goods were taken at
        // the time.
        if (movesStock(stored.type, stored.isDraft))
            moveStockOfItems(db, invoice.id, Goods::ComeBack);
        // Compares ids only, so changed details of the same customer are not passed on to the
        // notes.
        if (stored.customerId != invoice.customer.id)
            passNotesOn(db, invoice);
        updateRecord(db, withAgeOfCustomer(invoice));
        // All lines are replaced rather than matched with the old ones, so removed and reordered
        // lines need no care of their own.
        db.run("DELETE FROM invoice_items WHERE invoice_id = ?", invoice.id);
        insertInvoiceItems(db, invoice);
        if (movesStock(invoice.type, invoice.isDraft))
            moveStockOfItems(db, invoice.id, Goods::Sold);
    });
}

// Marks every line of the document that has this product.
void InvoiceItemService::markProductSaved(Database &db, const QString &invoiceId, const QString &productId) {
    db.run("UPDATE invoice_items SET is_product_saved = 1 WHERE invoice_id = ? AND product_id = ?", invoiceId,
           productId);
}
