/*
 * Works out what a credit note takes back from a sale and keeps the form in line with it.
 * `CorrectedSale::read` gathers all that is needed from the database, so `takeBack` can fill form
 * and state without it. `followLines` recomputes the discount from the current lines and needs the
 * link and the amounts left that `takeBack` stores.
 */
#include "ui/editor/notes/note_rules.h"

#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/sales/notes/return_service.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/quantities.h"
#include "ui/editor/model/editor_document.h"

std::optional<CorrectedSale> CorrectedSale::read(Database &db, const QString &id, const QString &noteId) {
    const std::optional<Invoice> stored = InvoiceService::getInvoiceById(db, id);
    if (!stored)
        return std::nullopt;
    // What is left of the sale and the form's `againstInvoice` come from this converted copy, not
    // from the stored record.
    const Invoice document = withDeductionsAsDiscount(*stored);
    QStringList products;
    for (const InvoiceItem &item : document.items)
        products.append(item.product.id);
    const QList<Invoice> notes = ReturnService::getNotesForInvoice(db, id);
    // If the note with `noteId` is the sale's only credit note, `hasOtherCreditNote` is false,
    // just as for a first credit note. Debit notes don't count.
    return CorrectedSale{
        .document = document,
        .returned = ReturnService::getReturnedQtyByLine(db, id),
        .returnedLines = ReturnService::getReturnedLines(db, id),
        .left = leftOf(document, notes),
        .hasOtherCreditNote = std::ranges::any_of(
            notes,
            [&](const Invoice &note) { return note.type == DocumentType::creditNote && note.id != noteId; }),
        .productMetadata = ProductService::getProductMetadataForIds(db, products)};
}

bool takeBack(EditorState &state, const CorrectedSale &sale) {
    const Invoice note = creditNoteFor(sale.document, sale.returnedLines, !sale.hasOtherCreditNote);
    // Nothing may be written to `state` before this check.
    if (note.items.isEmpty())
        return false;
    EditorForm &form = state.form;
    takeAmounts(form, note);
    form.againstInvoice = sale.document;
    form.returnReason = "Goods returned";
    // `canReduceInvoice` reads `againstInvoice`, so the link must be set by now. An invoice with
    // an open balance gets that reduced; a receipt or a paid invoice leads to a refund.
    form.settlement = canReduceInvoice(form) ? CreditSettlement::reduceInvoice : CreditSettlement::refund;
    state.returnedQtyByProduct = sale.returned;
    // Merged, unlike the returned quantities: the entries of other products stay for lines and
    // search results.
    state.productMetadata.insert(sale.productMetadata);
    state.leftOfCorrected = sale.left;
    state.linesLeftOfCorrected = note.items;
    // Must be set before `followLines`, which otherwise leaves the discount alone.
    state.discountFollowsLines = true;
    followLines(state);
    return true;
}

void followLines(EditorState &state) {
    const std::optional<Invoice> &sale = state.form.againstInvoice;
    if (state.discountFollowsLines && sale && state.form.invoiceType == DocumentType::creditNote)
        setInvoiceDiscount(state.form,
                           Quantities::rounded(discountFor(documentOf(state), *sale, state.leftOfCorrected)));
}

void clearCorrected(EditorState &state) {
    state.form.againstInvoice.reset();
    state.returnedQtyByProduct.clear();
    // Only this settlement needs a linked invoice. A refund or customer credit stays as chosen.
    if (state.form.settlement == CreditSettlement::reduceInvoice)
        state.form.settlement = CreditSettlement::customerCredit;
}

bool canReduceInvoice(const EditorForm &form) {
    const std::optional<Invoice> &corrected = form.againstInvoice;
    return corrected && corrected->type == DocumentType::invoice &&
           corrected->outstandingBalance() > zeroAmount;
}

QString referenceText(const Invoice &document) {
    return '#' + document.displayNumber() + "  ·  " + AppFormatters::formatShortDate(document.date) +
           "  ·  " + AmountFormat::withSymbol(document.currencySymbol, document.total(), SymbolGap::None);
}
