/*
 * Turns a refusal by the invoice code into a message for the user. refused() lets a caller test
 * and report in one step: it returns false for none, else shows the text from refusalText() and
 * returns true, so the caller can stop.
 */
#include "ui/invoices/actions/document_work.h"

QString refusalText(DocumentRefusal refusal, DocumentAction action, const Invoice &document) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString number = document.displayNumber();
    switch (refusal) {
    case DocumentRefusal::hasNotes:
        // Credit notes block several actions, but only declining has its own wording.
        return action == DocumentAction::decline ? texts.invoiceMgmtDeclineHasCreditNotesMessage(number)
                                                 : texts.invoiceMgmtHasCreditNotesMessage(number);
    case DocumentRefusal::hasDraftNotes:
        return texts.invoiceMgmtHasDraftNotesMessage(number);
    case DocumentRefusal::hasPayments:
        return texts.invoiceMgmtDeclineHasPaymentsMessage(number);
    case DocumentRefusal::numberTaken:
        return texts.invoiceNumberIssueDuplicate();
    case DocumentRefusal::correctedGone:
        // Names the corrected document by its number, else by its id, else by nothing.
        return texts.invoiceMgmtDebitNoteRestoreBlocked(
            document.originalInvoiceNumber.value_or(document.originalInvoiceId.value_or(QString())));
    default:
        return texts.refusalChanged('#' + number);
    }
}

bool DocumentWork::refused(DocumentRefusal refusal, DocumentAction action, const Invoice &document) const {
    if (refusal == DocumentRefusal::none)
        return false;
    MessageBars::of(page).show({.text = refusalText(refusal, action, document),
                                .look = Message::Look::Error,
                                .aboutDocument = true});
    return true;
}
