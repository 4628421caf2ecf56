#pragma once

#include "ui/invoices/actions/document_work.h"

/// Cancelling sales, voiding credit notes, and the trash. Only administrators can use the trash and void
/// credit notes.

void softDelete(const DocumentWork &work, const Invoice &document);
void declineInvoice(const DocumentWork &work, const Invoice &sale);
void voidCreditNote(const DocumentWork &work, const Invoice &note);
/// Lists deleted documents of all types, whichever list opens it.
void showTrashDialog(const DocumentWork &work, const QString &datePattern);

/// The confirmation before documents go to the trash. For sales it adds that the stock isn't changed.
AppError::Question trashQuestion(const QString &question, const QList<Invoice> &documents);
