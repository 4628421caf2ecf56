/*
 * Reads how a type of document is numbered and copies that into the editor's state, from which the
 * shown number and the right to type one follow.
 */
#include "ui/editor/numbers/document_numbers.h"

#include "core/sales/invoice_number_service.h"

DocumentNumbers DocumentNumbers::read(Database &db, const QString &type) {
    return {.next = InvoiceService::generateNextInvoiceNumber(db, type),
            .prefix = InvoiceNumberService::prefixFor(db, type),
            .access = InvoiceNumberService::access(db)};
}

void setNumbers(EditorState &state, const DocumentNumbers &numbers) {
    // `isUnfinished()` is true without a stored document, so `editingInvoice` has a value whenever
    // it is dereferenced. A draft gets the next number too.
    state.currentNumber = state.isUnfinished() ? numbers.next : state.editingInvoice->displayNumber();
    state.numberPrefix = numbers.prefix;
    state.numberAccess = numbers.access;
}

bool canTypeNumber(const EditorState &state) {
    return !state.form.isNote() && state.isUnfinished() &&
           InvoiceNumberService::canSetOnNew(state.currentUser, state.numberAccess);
}
