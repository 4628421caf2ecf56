#pragma once

#include "ui/invoices/actions/document_work.h"

/// What ends a document's life in its list, and the trash that it can come back from. Only administrators
/// reach the trash and void credit notes; everybody can cancel a sale.

void softDelete(const DocumentWork &work, const Invoice &document);
void declineInvoice(const DocumentWork &work, const Invoice &sale);
void voidCreditNote(const DocumentWork &work, const Invoice &note);
/// Documents of every type, whichever list opens it.
void showTrashDialog(const DocumentWork &work, const QString &datePattern);

/// The question before documents go to the trash. For sales it says that their goods stay sold.
AppError::Question trashQuestion(const QString &question, const QList<Invoice> &documents);
