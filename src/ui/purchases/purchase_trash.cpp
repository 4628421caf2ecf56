/*
 * Asks before moving a record to the trash, and lists trashed records so that they can be
 * restored. Both paths serve different kinds of records through plain function pointers, which run
 * inside database jobs started from the given page. For the trash, reading comes first, and the
 * dialog is built from its result.
 */
#include "ui/purchases/purchase_trash.h"

#include "core/accounts/user_administration.h"
#include "ui/widgets/lists/trash_frame.h"

void moveToTrash(const PageWork &work, const User &user, const QString &question, ChangeById move,
                 const QString &id, const QString &moved) {
    const AppLocalizations &texts = AppLocalizations::of();
    const AppError::Question asked{.title = texts.invoiceMgmtMoveToTrashTitle(),
                                   .message = question,
                                   .confirmLabel = texts.invoiceMgmtMoveToTrashTitle(),
                                   .tone = Tone::Amber,
                                   .destroys = true};
    // Everything is captured by copy, since this function may have returned by the time the user
    // answers.
    AppError::confirm(work.page, asked, [=] {
        work.writeAndSay(
            [move, id, actor = user.id](Database &db) {
                // Checked by id within the job and before `move`, so a refusal leaves the record
                // where it is.
                UserAdministration::requireAdmin(db, actor);
                move(db, id);
            },
            moved);
    });
}

void showPurchaseTrash(const PageWork &work, const PurchaseTrash &trash) {
    work.read(trash.read, [work, trash](const QList<TrashedRecord> &records) {
        auto *dialog = new TrashFrame<TrashedRecord>(work.page);
        const auto cell = [icon = trash.icon](const TrashedRecord &record) {
            return TableCell::named(record.title, record.line).after(Marks::icon(icon));
        };
        const auto actions = [work, trash, dialog](const TrashedRecord &record) {
            // The dialog may be closed before the write ends, hence the QPointer; the success
            // message is shown either way.
            const auto restore = [work = work.outlasting(), trash, id = record.id, open = QPointer(dialog)] {
                work.write([id, restore = trash.restore](Database &db) { restore(db, id); },
                           [=] {
                               if (open)
                                   open->remove(id);
                               AppError::showSuccess(work.page, trash.restored);
                           });
            };
            return TableCell(
                Marks::textButton("restore", AppLocalizations::of().actionRestore(), Tone::Green, restore));
        };
        dialog->setRecords(records, cell, actions);
        dialog->open();
    });
}
