/*
 * Finds the stored version of a document that a caller already holds, and words the refusal when
 * it can't be used. `findAgain` looks among the documents outside the trash and lets `ifSame`
 * compare identity. The stricter checks build on one another: `require` throws where `findAgain`
 * has none, `requireInForce` adds the test for void ones, and `requireUnchanged` adds the
 * comparison of content. They read without writing, so a caller that writes afterwards should do
 * both in one transaction.
 */
#include "core/sales/stored_document.h"

#include "core/records/labels.h"
#include "core/sales/invoice_service.h"

namespace {

const AppLocalizations &texts() {
    return AppLocalizations::of();
}

/// Without what may differ between two readings of a document that nobody has edited.
Invoice contentOf(Invoice document) {
    // Payments may be added while a document is open elsewhere, and that must not count as a
    // change to it.
    document.payments.clear();
    // Missing notes and empty notes are to compare as equal.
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
    // A document whose stored date can't be read has the present time instead, which would differ each time.
    stored->date =
        db.value<QDateTime>("SELECT date FROM invoices WHERE id = ?", known.id).value_or(known.date);
    // Status, number and draft state are left out on purpose: a document that was voided or
    // finalized meanwhile is still the same one, and the callers judge that themselves.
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
    if (ifSame(db, read(db, Condition("id = ? AND deleted_at IS NOT NULL", known.id)), known))
        return;
    const QString name = nameOf(known);
    // A document that is found outside the trash was restored. In the other cases it counts as
    // deleted, even if its id now belongs to another document.
    throw Refusal(findAgain(db, known) ? texts().refusalRestored(name) : texts().refusalDeleted(name));
}

Invoice StoredDocument::require(Database &db, const Invoice &known) {
    if (const std::optional<Invoice> stored = findAgain(db, known))
        return *stored;
    // There are three outcomes: no row gives none, so the document is deleted; true means that it
    // lies in the trash; false means that a live row has this id but `ifSame` rejected it, so
    // another document took its place.
    const auto isInTrash =
        db.value<bool>("SELECT deleted_at IS NOT NULL FROM invoices WHERE id = ?", known.id);
    const QString name = nameOf(known);
    if (!isInTrash)
        throw Refusal(texts().refusalDeleted(name));
    throw Refusal(*isInTrash ? texts().refusalTrashed(name) : texts().refusalReplaced(name));
}

Invoice StoredDocument::requireInForce(Database &db, const Invoice &known) {
    const Invoice stored = require(db, known);
    if (isVoid(stored))
        throw Refusal(texts().refusalVoided(nameOf(known)));
    return stored;
}

void StoredDocument::requireUnchanged(Database &db, const Invoice &opened) {
    const Invoice stored = requireInForce(db, opened);
    // The particular reasons are tried before the comparison of the whole content, so that the
    // refusal can say what happened and give the present number.
    if (opened.isDraft && !stored.isDraft)
        throw Refusal(texts().refusalFinalized(nameOf(opened), stored.displayNumber()));
    if (opened.invoiceNumber != stored.invoiceNumber)
        throw Refusal(texts().refusalRenumbered(nameOf(opened), stored.displayNumber()));
    if (contentOf(opened) != contentOf(stored))
        throw Refusal(texts().refusalChanged(nameOf(opened)));
}

bool StoredDocument::isVoid(const Invoice &document) {
    // Being declined makes a document void only if its type takes goods; another type with that
    // status still passes `requireInForce`.
    return DocumentType::takesGoods(document.type) && document.status == DocumentStatus::declined;
}

QString StoredDocument::nameOf(const Invoice &document) {
    return document.isDraft ? texts().refusalDraftName()
                            : invoiceTypeLabel(texts(), document.type) + " #" + document.displayNumber();
}
