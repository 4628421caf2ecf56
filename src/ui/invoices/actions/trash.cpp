/*
 * Moves documents to the trash, declines sales, voids credit notes and opens the trash dialog.
 * Trashing and declining take three steps: a read that asks whether a rule refuses the action, a
 * question to the user, and a write that can still be refused. Voiding a credit note goes straight
 * to the question. Later steps are passed along as functions because the reads and writes answer
 * later.
 */
#include "ui/invoices/actions/trash.h"

#include "core/sales/stored_document.h"
#include "core/sales/trashing.h"
#include "ui/invoices/actions/trash_dialog.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

// One item with limited stock is enough. A sale without items gives false, so the question about
// returned goods is left out.
bool hasStockLines(const Invoice &sale) {
    return std::any_of(sale.items.begin(), sale.items.end(),
                       [](const InvoiceItem &item) { return !item.product.unlimitedStock; });
}

/// Asks for confirmation and, if the sale has goods with stock, whether they were returned.
void askToDecline(const DocumentWork &work, const Invoice &sale) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(work.page, texts.invoiceMgmtDeclineInvoiceTitle(), 468);
    dialog->setIcon("cancel", Tone::Red);
    dialog->content()->addWidget(
        (new Label(texts.invoiceMgmtDeclineInvoiceBody(sale.displayNumber()), Text::Control))->wrapped());
    // Stays null when there are no goods with stock, and the handler below takes that as not
    // restocking.
    CheckBox *comesBack = nullptr;
    if (hasStockLines(sale)) {
        comesBack = new CheckBox(texts.invoiceMgmtDeclineReturnStockLabel(),
                                 texts.invoiceMgmtDeclineReturnStockHint(), true);
        dialog->content()->addWidget(comesBack);
    }
    dialog->addButton(Button::Kind::Outlined, texts.createInvoiceGoBackButton());
    const auto decline = [=, &texts] {
        // Read before the dialog closes, because the box belongs to it. The job and the message
        // then use the plain value and never touch the widget.
        const bool restock = comesBack && comesBack->isChecked();
        dialog->close();
        work.write(
            [sale, restock](Database &db) {
                // Takes the id from the stored sale, so a sale that can't be found fails here and
                // nothing is declined.
                return InvoiceService::declineInvoice(db, StoredDocument::require(db, sale).id, restock);
            },
            [=, &texts](DocumentRefusal refusal) {
                // The rules were already asked before the dialog opened, but the sale may have
                // changed while it was open. `refused` shows the reason itself, so only success
                // needs a message.
                if (!work.refused(refusal, DocumentAction::decline, sale))
                    AppError::showSuccess(work.page, restock ? texts.invoiceMgmtDeclinedSuccessMessage()
                                                             : texts.invoiceMgmtDeclinedNoStockMessage());
            });
    };
    dialog->addButton(Button::Kind::Filled, texts.invoiceMgmtCancelVoidAction(), decline)->setTone(Tone::Red);
    dialog->open();
}

/// Calls `next` unless a business rule refuses the action.
void unlessRefused(const DocumentWork &work, DocumentAction action, const Invoice &document,
                   std::function<void()> next) {
    // The check is a job of its own and is over before the user answers. It therefore saves a
    // pointless question but doesn't protect the write, which has to handle a refusal again.
    work.read([action, id = document.id](Database &db) { return InvoiceService::refusalFor(db, action, id); },
              [=, next = std::move(next)](DocumentRefusal refusal) {
                  if (!work.refused(refusal, action, document))
                      next();
              });
}

} // namespace

// Used for one document and for many, so the caller brings the question in the right number and
// the list from which the stock hint is made. Title and confirm button share one text.
AppError::Question trashQuestion(const QString &question, const QList<Invoice> &documents) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.title = texts.invoiceMgmtMoveToTrashTitle(),
            .message = Trashing::withStockHint(question, documents),
            .confirmLabel = texts.invoiceMgmtMoveToTrashTitle(),
            .tone = Tone::Amber,
            .destroys = true};
}

// Does nothing for users who aren't administrators. Otherwise the refusal check, the question and
// `move` follow each other, each started by the one before.
void softDelete(const DocumentWork &work, const Invoice &document) {
    if (!work.user.isAdmin())
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    const auto move = [=, &texts] {
        work.write([document, actor = work.user.id](
                       Database &db) { return Trashing::moveToTrash(db, actor, document); },
                   [=, &texts](DocumentRefusal refusal) {
                       // The list has reloaded by now, also after a refusal, because `write`
                       // reloads before it answers.
                       if (!work.refused(refusal, DocumentAction::trash, document))
                           AppError::showSuccess(work.page, texts.invoiceMgmtMovedToTrashMessage());
                   });
    };
    unlessRefused(work, DocumentAction::trash, document, [=, &texts] {
        AppError::confirm(
            work.page, trashQuestion(texts.invoiceMgmtMoveToTrashBody(document.displayNumber()), {document}),
            move);
    });
}

// Unlike the other actions here, this one doesn't ask for an administrator.
void declineInvoice(const DocumentWork &work, const Invoice &sale) {
    unlessRefused(work, DocumentAction::decline, sale, [=] { askToDecline(work, sale); });
}

// Asks no rule beforehand. The job returns no value, so its answer takes none, and a failure
// reaches the user through the handler with its own text.
void voidCreditNote(const DocumentWork &work, const Invoice &note) {
    if (!work.user.isAdmin())
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(
        work.page,
        {.title = texts.voidCreditNoteTitle(),
         .message = texts.voidCreditNoteBody(note.displayNumber()),
         .confirmLabel = texts.actionCancelVoid(),
         .cancelLabel = texts.voidCreditNoteKeep()},
        [=, &texts] {
            work.write(
                [note, actor = work.user.id](Database &db) { Trashing::voidCreditNote(db, actor, note); },
                [=, &texts] { AppError::showPlain(work.page, texts.creditNoteCancelledMessage()); },
                [](const QString &reason) { return AppLocalizations::of().creditNoteCancelError(reason); });
        });
}

void showTrashDialog(const DocumentWork &work, const QString &datePattern) {
    if (!work.user.isAdmin())
        return;
    // The service function is itself the job and takes only the database, so the list that opens
    // the dialog can't narrow the result.
    work.read(&InvoiceService::getDeletedInvoices,
              [=](const QList<Invoice> &trashed) { (new TrashDialog(work, trashed, datePattern))->open(); });
}
