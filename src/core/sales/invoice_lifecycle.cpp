#include "core/records/document_type.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_rows.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/customer_credit.h"

namespace {

/// What the rules look at.
struct Document {
    QString id;
    QString type;
    std::optional<QString> number;
    std::optional<QString> status;
    std::optional<QString> correctedId;
    bool isDraft = false;
    bool isInTrash = false;

    bool isNote() const { return DocumentType::isNote(type); }

    bool isFinalCreditNote() const { return type == DocumentType::creditNote && !isDraft; }
};

std::optional<Document> find(Database &db, const QString &id) {
    Query row = db.query("SELECT type, invoice_number, status, original_invoice_id, is_draft, "
                         "deleted_at IS NOT NULL FROM invoices WHERE id = ?",
                         id);
    if (!row.next())
        return std::nullopt;
    return Document{id,
                    row.get<QString>(0),
                    row.get<std::optional<QString>>(1),
                    row.get<std::optional<QString>>(2),
                    row.get<std::optional<QString>>(3),
                    row.get<bool>(4),
                    row.get<bool>(5)};
}

DocumentRefusal refusalByNotes(Database &db, const QString &id) {
    // True when all notes are drafts, false when one is final, NULL when there are none.
    const auto onlyDrafts =
        db.value<bool>("SELECT MIN(COALESCE(is_draft, 0)) FROM invoices WHERE " + DocumentIs::note +
                           " AND deleted_at IS NULL AND original_invoice_id = ?",
                       id);
    if (!onlyDrafts)
        return DocumentRefusal::none;
    return *onlyDrafts ? DocumentRefusal::hasDraftNotes : DocumentRefusal::hasNotes;
}

DocumentRefusal trashRefusal(Database &db, const Document &document) {
    if (document.isInTrash)
        return DocumentRefusal::gone;
    if (document.isFinalCreditNote())
        return DocumentRefusal::finalCreditNote;
    return refusalByNotes(db, document.id);
}

DocumentRefusal restoreRefusal(Database &db, const Document &document) {
    if (!document.isInTrash)
        return DocumentRefusal::gone;
    if (document.isFinalCreditNote())
        return DocumentRefusal::finalCreditNote;
    if (document.isNote() && document.correctedId) {
        const std::optional<Document> corrected = find(db, *document.correctedId);
        if (!corrected || corrected->isInTrash || corrected->status == DocumentStatus::declined)
            return DocumentRefusal::correctedGone;
    }
    if (document.number && InvoiceNumberService::isTaken(db, document.type, *document.number, document.id))
        return DocumentRefusal::numberTaken;
    return DocumentRefusal::none;
}

DocumentRefusal declineRefusal(Database &db, const Document &document) {
    if (document.isInTrash)
        return DocumentRefusal::gone;
    if (document.isDraft || !DocumentType::takesGoods(document.type))
        return DocumentRefusal::notFinalSale;
    if (document.status == DocumentStatus::declined)
        return DocumentRefusal::alreadyDeclined;
    if (*db.value<bool>("SELECT EXISTS (SELECT 1 FROM invoice_payments WHERE invoice_id = ?)", document.id))
        return DocumentRefusal::hasPayments;
    return refusalByNotes(db, document.id);
}

/// The quotation that the document was made from can be converted again.
void unlinkSourceQuotation(Database &db, const QString &id) {
    db.run("UPDATE invoices SET status = ?, converted_to_invoice_id = NULL WHERE " + DocumentIs::quotation +
               " AND converted_to_invoice_id = ?",
           DocumentStatus::accepted, id);
}

/// Runs `work` in one transaction, unless the action is refused.
template <class Work>
DocumentRefusal unlessRefused(Database &db, DocumentAction action, const QString &id, Work work) {
    return db.transaction([&] {
        const DocumentRefusal refusal = InvoiceService::refusalFor(db, action, id);
        if (refusal == DocumentRefusal::none)
            work();
        return refusal;
    });
}

} // namespace

DocumentRefusal InvoiceService::refusalFor(Database &db, DocumentAction action, const QString &id) {
    const std::optional<Document> document = find(db, id);
    if (!document)
        return DocumentRefusal::gone;
    switch (action) {
    case DocumentAction::trash:
        return trashRefusal(db, *document);
    case DocumentAction::restore:
        return restoreRefusal(db, *document);
    case DocumentAction::decline:
        return declineRefusal(db, *document);
    case DocumentAction::permanentDelete:
        break;
    }
    return refusalByNotes(db, id);
}

DocumentRefusal InvoiceService::softDeleteInvoice(Database &db, const QString &id) {
    return unlessRefused(db, DocumentAction::trash, id, [&] {
        db.run("UPDATE invoices SET deleted_at = ? WHERE id = ?", AppDate::now(), id);
        unlinkSourceQuotation(db, id);
    });
}

DocumentRefusal InvoiceService::restoreInvoice(Database &db, const QString &id) {
    return unlessRefused(db, DocumentAction::restore, id, [&] {
        db.run("UPDATE invoices SET deleted_at = NULL WHERE id = ?", id);
        db.run("UPDATE invoices SET status = ?2, converted_to_invoice_id = ?1 "
               "WHERE converted_to_invoice_id IS NULL AND id = (SELECT converted_from_invoice_id "
               "FROM invoices WHERE id = ?1 AND " +
                   DocumentIs::notVoid + ")",
               id, DocumentStatus::converted);
    });
}

void InvoiceService::permanentDeleteInvoice(Database &db, const QString &id) {
    const DocumentRefusal refusal = unlessRefused(db, DocumentAction::permanentDelete, id, [&] {
        unlinkSourceQuotation(db, id);
        const std::optional<Document> document = find(db, id);
        // Moving a note to the trash has already deleted its payment. The payment is found by the note's
        // number, which a newer note may have by now.
        if (document->isFinalCreditNote() && !document->isInTrash)
            deletePaymentOfCreditNote(db, id);
        for (const double amount :
             db.values<double>("SELECT amount_paid FROM invoice_payments WHERE invoice_id = ? AND "
                               "payment_method = ?",
                               id, creditPaymentMethod))
            giveCreditBack(db, id, amount);
        for (const char *sql :
             {"DELETE FROM invoice_items WHERE invoice_id = ?",
              "DELETE FROM invoice_payments WHERE invoice_id = ?",
              "DELETE FROM customer_credits WHERE source_id = ?",
              "DELETE FROM refunds WHERE credit_note_id = ?", "DELETE FROM invoices WHERE id = ?"})
            db.run(sql, id);
    });
    if (refusal == DocumentRefusal::hasNotes || refusal == DocumentRefusal::hasDraftNotes)
        throw Refusal("Invoice " + id + " has credit / debit notes: remove them first");
}

DocumentRefusal InvoiceService::declineInvoice(Database &db, const QString &id, bool restock) {
    return unlessRefused(db, DocumentAction::decline, id, [&] {
        setInvoiceStatus(db, id, DocumentStatus::declined);
        if (restock)
            moveStockOfItems(db, id, Goods::ComeBack);
        unlinkSourceQuotation(db, id);
    });
}

void InvoiceService::setInvoiceStatus(Database &db, const QString &id, const QString &status) {
    db.run("UPDATE invoices SET status = ? WHERE id = ?", status, id);
}

QList<Invoice> InvoiceService::getDeletedInvoices(Database &db) {
    return getInvoices(db, Condition("deleted_at IS NOT NULL"), "deleted_at DESC, rowid DESC");
}

int InvoiceService::getTotalInvoiceCountIncludingTrashed(Database &db) {
    return countRows<Invoice>(db, Condition("is_draft = 0"));
}
