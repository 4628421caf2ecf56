/*
 * Fills the trash dialog with one row for each deleted document and runs the two actions of a row.
 * Both write through the DocumentWork of the list behind, so that list reloads, while the dialog
 * only removes the finished row from its own records. Since a write can finish after the dialog
 * has closed, its answers reach the dialog through a QPointer.
 */
#include "ui/invoices/actions/trash_dialog.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/sales/stored_document.h"
#include "core/sales/trashing.h"
#include "core/text/formatters.h"

namespace {

// The first line has the number and the customer, the second the date and the type. Number and
// date are marked uncut, unlike the name and the badge.
TableCell documentCell(const Invoice &document, const QString &datePattern) {
    // Only invoices get the grey badge. Each other type is amber, so it stands out among them.
    const Tone tone = document.type == DocumentType::invoice ? Tone::Grey : Tone::Amber;
    return TableCell({{Marks::text('#' + document.displayNumber(), {}, Weight::Bold).uncut(),
                       Marks::text("— " + document.customer.name, {}, Weight::Bold)},
                      {Marks::smallText(AppFormatters::formatShortDate(document.date, datePattern)).uncut(),
                       Marks::badge(invoiceTypeLabel(AppLocalizations::of(), document.type), tone)}})
        .after(Marks::icon("receipt_long"));
}

} // namespace

TrashDialog::TrashDialog(const DocumentWork &list, const QList<Invoice> &trashed, const QString &datePattern)
    : TrashFrame(list.page), m_work(list) {
    // Both functions are called when rows are shown, after this constructor's arguments may be
    // gone, so the date pattern is captured by value.
    setRecords(
        trashed, [datePattern](const Invoice &document) { return documentCell(document, datePattern); },
        [this](const Invoice &document) { return actions(document); });
}

TableCell TrashDialog::actions(const Invoice &document) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<Mark> buttons;
    // A finished credit note can't be restored, so its row has only the delete button. A draft
    // credit note has both, like documents of other types.
    if (document.type != DocumentType::creditNote || document.isDraft)
        buttons.append(Marks::textButton("restore", texts.actionRestore(), Tone::Green,
                                         [=, this] { restore(document); }));
    buttons.append(Marks::textButton("delete_forever", texts.actionDelete(), Tone::Red,
                                     [=, this] { permanentDelete(document); }));
    return QList<QList<Mark>>{buttons};
}

// The row stays if the restore is refused. On success it goes, and the page shows the message.
void TrashDialog::restore(const Invoice &document) {
    if (!m_work.user.isAdmin())
        return;
    m_work.write(
        [document, actor = m_work.user.id](Database &db) { return Trashing::restore(db, actor, document); },
        [document, work = m_work, here = QPointer(this)](DocumentRefusal refusal) {
            if (work.refused(refusal, DocumentAction::restore, document))
                return;
            if (here)
                here->remove(document.id);
            AppError::showSuccess(work.page, AppLocalizations::of().invoiceMgmtInvoiceRestoredMessage());
        });
}

// Checks first, then asks, then erases. `erase` is defined before the check because the question
// needs it as its last argument.
void TrashDialog::permanentDelete(const Invoice &document) {
    if (!m_work.user.isAdmin())
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    const auto erase = [=, this] {
        m_work.write([document, actor = m_work.user.id](
                         Database &db) { Trashing::deleteFromTrash(db, actor, document); },
                     [id = document.id, here = QPointer(this)] {
                         // The vanished row is the only sign of success, since no message is
                         // shown.
                         if (here)
                             here->remove(id);
                     });
    };
    m_work.readFor(
        this,
        [document](Database &db) {
            // The result isn't used: the call makes the job fail, before the rules are asked, if
            // the document is no longer in the trash.
            StoredDocument::requireInTrash(db, document);
            return InvoiceService::refusalFor(db, DocumentAction::permanentDelete, document.id);
        },
        [=, this, &texts](DocumentRefusal refusal) {
            if (!m_work.refused(refusal, DocumentAction::permanentDelete, document))
                AppError::confirm(
                    this,
                    {.title = texts.invoiceMgmtPermanentlyDeleteTitle(),
                     .message = texts.invoiceMgmtPermanentlyDeleteBody(document.displayNumber()),
                     .confirmLabel = texts.actionDelete()},
                    erase);
        });
}
