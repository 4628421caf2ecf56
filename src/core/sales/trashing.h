#pragma once

#include "core/sales/invoice_service.h"

/// What pages call to take a document away and to bring it back. Each action refuses unless `actorId` is an
/// administrator as stored, and the document is still the one that the page knows, where the page saw it.
namespace Trashing {

/// The question whether to delete these documents. It says so when goods that they sold don't come back.
QString withStockHint(const QString &question, const QList<Invoice> &documents);

DocumentRefusal moveToTrash(Database &db, const QString &actorId, const Invoice &known);
DocumentRefusal restore(Database &db, const QString &actorId, const Invoice &known);
void deleteFromTrash(Database &db, const QString &actorId, const Invoice &known);
void voidCreditNote(Database &db, const QString &actorId, const Invoice &known);

} // namespace Trashing
