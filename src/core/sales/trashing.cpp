/*
 * Guards the moves into and out of the trash, and the voiding of credit notes. An action first
 * checks the actor, then the document, and then passes the id to `InvoiceService` or
 * `ReturnService`, which do the work. Both checks throw, so the service isn't reached when one of
 * them fails.
 */
#include "core/sales/trashing.h"

#include "core/accounts/user_administration.h"
#include "core/records/document_type.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"

namespace {

bool isSaleInForce(const Invoice &document) {
    // Drafts and declined documents don't call for the hint about stock.
    return !document.isDraft && DocumentType::takesGoods(document.type) &&
           document.status != DocumentStatus::declined;
}

} // namespace

QString Trashing::withStockHint(const QString &question, const QList<Invoice> &documents) {
    // One sale in force among the documents is enough to add the hint.
    return std::ranges::any_of(documents, isSaleInForce)
               ? question + "\n\n" + AppLocalizations::of().invoiceMgmtTrashNoStockHint()
               : question;
}

DocumentRefusal Trashing::moveToTrash(Database &db, const QString &actorId, const Invoice &known) {
    UserAdministration::requireAdmin(db, actorId);
    // `require` refuses a document that is already in the trash, which is why the actions on
    // trashed ones use `requireInTrash` instead.
    return InvoiceService::softDeleteInvoice(db, StoredDocument::require(db, known).id);
}

DocumentRefusal Trashing::restore(Database &db, const QString &actorId, const Invoice &known) {
    UserAdministration::requireAdmin(db, actorId);
    StoredDocument::requireInTrash(db, known);
    return InvoiceService::restoreInvoice(db, known.id);
}

void Trashing::deleteFromTrash(Database &db, const QString &actorId, const Invoice &known) {
    UserAdministration::requireAdmin(db, actorId);
    StoredDocument::requireInTrash(db, known);
    InvoiceService::permanentDeleteInvoice(db, known.id);
}

void Trashing::voidCreditNote(Database &db, const QString &actorId, const Invoice &known) {
    UserAdministration::requireAdmin(db, actorId);
    ReturnService::voidCreditNote(db, StoredDocument::require(db, known).id);
}
