/*
 * Fills the return fields of a note from the database. attachReturnInfo reads the type of the
 * corrected document and, for a credit note, refunds and kept credit; attachPrintedReturnInfo runs
 * it first and then adds the printed number.
 */
#include "documents/return_info.h"

#include "core/records/document_type.h"
#include "core/sales/invoice_number_service.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/return_service.h"

void attachReturnInfo(Database &db, Invoice &invoice) {
    const bool isCreditNote = invoice.type == DocumentType::creditNote;
    if (!isCreditNote && invoice.type != DocumentType::debitNote)
        return;
    if (invoice.originalInvoiceId)
        invoice.originalDocumentType = ReturnService::getDocumentType(db, *invoice.originalInvoiceId);
    if (!isCreditNote)
        return;
    invoice.refunds = ReturnService::getRefundsForCreditNote(db, invoice.id);
    invoice.keptCredit = ReturnService::getKeptCredit(db, invoice.id);
}

void attachPrintedReturnInfo(Database &db, Invoice &invoice) {
    attachReturnInfo(db, invoice);
    // A type read by attachReturnInfo means that originalInvoiceId has a value, which is
    // dereferenced below.
    if (!invoice.originalDocumentType)
        return;
    // When the number isn't printed, an empty text replaces one that the invoice brought along.
    if (const auto corrected = InvoiceService::getInvoiceById(db, *invoice.originalInvoiceId))
        invoice.originalInvoiceNumber =
            InvoiceNumberService::printedNumber(db, *corrected).value_or(QString());
}
