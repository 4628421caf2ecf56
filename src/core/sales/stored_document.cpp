#include "core/sales/stored_document.h"

#include "core/sales/invoice_service.h"

namespace {

[[noreturn]] void refuse(const Invoice &known, const QString &what) {
    throw Refusal(StoredDocument::nameOf(known) + " has been " + what + " in the meantime.");
}

/// Without what may differ between two readings of a document that nobody has edited.
Invoice contentOf(Invoice document) {
    document.payments.clear();
    document.notes = document.notes.value_or(QString());
    for (InvoiceItem &item : document.items)
        item.isProductSaved = false;
    return document;
}

std::optional<Invoice> read(Database &db, const Condition &which) {
    const QList<Invoice> found = InvoiceService::getInvoices(db, which, "id");
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

std::optional<Invoice> ifSame(Database &db, std::optional<Invoice> stored, const Invoice &known) {
    if (!stored)
        return std::nullopt;
    // A date that can't be read is shown as the present moment, which tells nothing.
    stored->date =
        db.value<QDateTime>("SELECT date FROM invoices WHERE id = ?", known.id).value_or(known.date);
    const bool isSame = stored->type == known.type && stored->customer.id == known.customer.id &&
                        stored->date == known.date && stored->currencyCode == known.currencyCode;
    return isSame ? stored : std::nullopt;
}

} // namespace

std::optional<Invoice> StoredDocument::find(Database &db, const QString &id) {
    return read(db, Condition("id = ? AND deleted_at IS NULL", id));
}

std::optional<Invoice> StoredDocument::findAgain(Database &db, const Invoice &known) {
    return ifSame(db, find(db, known.id), known);
}

void StoredDocument::requireInTrash(Database &db, const Invoice &known) {
    if (!ifSame(db, read(db, Condition("id = ? AND deleted_at IS NOT NULL", known.id)), known))
        refuse(known, findAgain(db, known) ? "restored" : "deleted");
}

Invoice StoredDocument::require(Database &db, const Invoice &known) {
    if (const std::optional<Invoice> stored = findAgain(db, known))
        return *stored;
    const auto isInTrash =
        db.value<bool>("SELECT deleted_at IS NOT NULL FROM invoices WHERE id = ?", known.id);
    refuse(known, !isInTrash ? "deleted" : *isInTrash ? "moved to the trash" : "changed or replaced");
}

Invoice StoredDocument::requireInForce(Database &db, const Invoice &known) {
    const Invoice stored = require(db, known);
    if (isVoid(stored))
        refuse(known, "voided");
    return stored;
}

void StoredDocument::requireUnchanged(Database &db, const Invoice &opened) {
    const Invoice stored = requireInForce(db, opened);
    if (opened.isDraft && !stored.isDraft)
        refuse(opened, "finalized as #" + stored.displayNumber());
    if (opened.invoiceNumber != stored.invoiceNumber)
        refuse(opened, "given the number " + stored.displayNumber());
    if (contentOf(opened) != contentOf(stored))
        refuse(opened, "changed");
}

bool StoredDocument::isVoid(const Invoice &document) {
    return DocumentType::takesGoods(document.type) && document.status == DocumentStatus::declined;
}

QString StoredDocument::nameOf(const Invoice &document) {
    return document.isDraft ? "The draft" : document.type + " #" + document.displayNumber();
}
