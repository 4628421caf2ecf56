#include "documents/return_info.h"

#include "core/sales/return_service.h"

void attachReturnInfo(Database &db, Invoice &invoice) {
    const bool isCreditNote = invoice.type == "Credit Note";
    if (!isCreditNote && invoice.type != "Debit Note")
        return;
    if (invoice.originalInvoiceId)
        invoice.originalDocumentType = ReturnService::getDocumentType(db, *invoice.originalInvoiceId);
    if (isCreditNote)
        invoice.refunds = ReturnService::getRefundsForCreditNote(db, invoice.id);
}
