/*
 * Decides which actions a document's row offers and how they look. One table, listActions(), gives
 * each action its icon, label, condition and place; offeredActions() walks it in order for one
 * document's flags and asks the caller's runner for the function behind each offered action.
 * documentButtons() and documentMenu() are the two halves of that walk, so in a wide row an action
 * is in one of them but not in both. The order of the table must match that of the ListAction
 * enum, since the divider is found by comparing enum values.
 */
#include "ui/invoices/actions/document_actions.h"

#include "core/records/document_type.h"

namespace {

using Flags = DocumentFlags;
using Texts = AppLocalizations;

// A named function fits the table's plain function pointer just as its lambdas do; those convert
// because they capture nothing.
bool always(const Flags &) {
    return true;
}

bool finished(const Flags &flags) {
    return !flags.draft;
}

// Leaves out the status the quotation already has, but lets it move between the others. An
// accepted quotation can still be marked as sent or declined, a converted one can't be marked at
// all.
bool isOpenQuotation(const Flags &flags, const char *notYet) {
    return flags.type == DocumentType::quotation && !flags.draft &&
           flags.status != DocumentStatus::converted && flags.status != notYet;
}

/// The menu has a divider after the actions from `firstThatCloses` to `lastOfFirstGroup`.
constexpr ListAction lastOfFirstGroup = ListAction::MarkDeclined;
constexpr ListAction firstThatCloses = ListAction::CancelSale;

// Goes through the table once per call. An action ends up with a function, as a gap without one,
// or left out; `listed` matters only for the choice between the last two.
QList<RowAction> offeredActions(const Flags &flags, const ListActionRunner &run, bool buttons,
                                const QList<Flags> &listed = {}) {
    const Texts &texts = Texts::of();
    QList<RowAction> actions;
    std::optional<ListAction> previous;
    for (const ListActionEntry &entry : listActions()) {
        const bool isButton = entry.button && flags.wide;
        // In a narrow row isButton is false for every entry, so the buttons come out empty and the
        // menu takes the whole table.
        if (isButton != buttons)
            continue;
        RowAction action{entry.label(texts, flags), entry.icon, {}};
        // The runner is asked only for offered actions and may still return an empty function,
        // which then counts like an action that isn't offered.
        if (entry.offered(flags))
            action.run = run(entry.action);
        if (entry.red)
            action.tone = Tone::Red;
        // A void document can still offer Pay if it has payments, and then the icon matches the
        // history label from the table. Void is tested first, so a void document that is also paid
        // doesn't turn green; in the menu, paid documents don't either.
        if (entry.action == ListAction::Pay && flags.isVoid)
            action.icon = "history";
        else if (entry.action == ListAction::Pay && flags.paid && buttons)
            action.tone = Tone::Green;
        // Keeps an entry without a function if some listed document meets its condition. For
        // example, a draft quotation can't be downloaded, but next to a final one in the list its
        // Download stays as a gap. With an empty list none_of is true, so the entry is dropped.
        if (!action.run && std::ranges::none_of(listed, entry.offered))
            continue;
        // Marks the first action shown after the group, whichever it is. For a final invoice in a
        // wide row, the menu goes from CancelSale to ReadAloud, which gets the divider; Remind
        // then follows ReadAloud and gets none. If nothing of the group was shown, previous is
        // empty or lies before CancelSale, and there is no divider.
        action.divided = previous && *previous >= firstThatCloses && *previous <= lastOfFirstGroup &&
                         entry.action > lastOfFirstGroup;
        // Set only for entries that are kept, so skipped ones can't cause a divider.
        previous = entry.action;
        actions.append(action);
    }
    return actions;
}

} // namespace

const QList<ListActionEntry> &listActions() {
    // Built on the first call and shared afterwards. The labels are functions rather than strings,
    // so each call uses the texts passed to it and can choose by the document's flags.
    static const QList<ListActionEntry> actions{
        {ListAction::View, "visibility", [](const Texts &t, const Flags &) { return t.actionView(); }, always,
         true},
        {ListAction::Edit, "edit", [](const Texts &t, const Flags &) { return t.actionEdit(); },
         [](const Flags &f) { return (!f.isNote() || f.draft) && !f.isVoid; }, true},
        {ListAction::Pay, "payments",
         [](const Texts &t, const Flags &f) {
             return f.isVoid ? t.paymentDialogHistoryTitle() : t.actionApplyPayment();
         },
         [](const Flags &f) { return f.isSale(false) || f.hasPayments; }, true},
        {ListAction::CancelSale, "cancel",
         [](const Texts &t, const Flags &) { return t.invoiceMgmtCancelVoidAction(); },
         [](const Flags &f) { return f.isSale(true); }, false, true},
        {ListAction::Convert, "swap_horiz",
         [](const Texts &t, const Flags &) { return t.createInvoiceConvertTitle(); },
         [](const Flags &f) { return f.type == DocumentType::quotation && !f.draft; }},
        {ListAction::MarkSent, "send",
         [](const Texts &t, const Flags &) { return t.invoiceMgmtMarkAsSent(); },
         [](const Flags &f) { return isOpenQuotation(f, DocumentStatus::sent); }},
        {ListAction::MarkAccepted, "check_circle",
         [](const Texts &t, const Flags &) { return t.invoiceMgmtMarkAsAccepted(); },
         [](const Flags &f) { return isOpenQuotation(f, DocumentStatus::accepted); }},
        {ListAction::MarkDeclined, "cancel",
         [](const Texts &t, const Flags &) { return t.invoiceMgmtMarkAsDeclined(); },
         [](const Flags &f) { return isOpenQuotation(f, DocumentStatus::declined); }, false, true},
        {ListAction::ReadAloud, "volume_up", [](const Texts &t, const Flags &) { return t.speakReadAloud(); },
         [](const Flags &f) { return !f.isNote(); }},
        {ListAction::Remind, "notifications_active",
         [](const Texts &t, const Flags &) { return t.paymentReminderAction(); },
         [](const Flags &f) { return f.isSale(false) && f.outstanding; }},
        {ListAction::WhatsApp, "chat", [](const Texts &t, const Flags &) { return t.whatsAppShareAction(); },
         [](const Flags &f) { return !f.draft && !f.isVoid; }},
        {ListAction::Duplicate, "content_copy",
         [](const Texts &t, const Flags &) { return t.actionDuplicate(); }, always},
        {ListAction::CreditNote, "assignment_return",
         [](const Texts &t, const Flags &f) {
             // Without returnsEnabled the action remains under another label, while DebitNote
             // disappears.
             return f.returnsEnabled ? t.actionCreateCreditNoteSalesReturn() : t.actionReturnItems();
         },
         [](const Flags &f) { return f.isSale(true); }},
        {ListAction::DebitNote, "note_add",
         [](const Texts &t, const Flags &) { return t.actionCreateDebitNote(); },
         [](const Flags &f) { return f.isSale(false) && f.returnsEnabled; }},
        {ListAction::ApplyCredit, "account_balance_wallet",
         [](const Texts &t, const Flags &) { return t.returnApplyCustomerCreditAction(); },
         [](const Flags &f) { return f.isSale(false) && f.outstanding; }},
        {ListAction::Preview, "picture_as_pdf",
         [](const Texts &t, const Flags &) { return t.actionPdfPreview(); }, always, true},
        {ListAction::Download, "download",
         [](const Texts &t, const Flags &) { return t.actionDownloadPdf(); }, finished, true},
        {ListAction::Print, "print", [](const Texts &t, const Flags &) { return t.actionPrint(); }, finished,
         true},
        {ListAction::Refund, "currency_exchange",
         [](const Texts &t, const Flags &) { return t.actionRefund(); },
         [](const Flags &f) { return f.type == DocumentType::creditNote && !f.draft; }},
        {ListAction::RefundVouchers, "receipt_long",
         [](const Texts &t, const Flags &) { return t.actionPrintRefundVoucher(); },
         [](const Flags &f) { return f.type == DocumentType::creditNote && !f.draft; }},
        {ListAction::VoidNote, "block", [](const Texts &t, const Flags &) { return t.actionCancelVoid(); },
         [](const Flags &f) { return f.type == DocumentType::creditNote && !f.draft && f.admin; }, false,
         true},
        {ListAction::Trash, "delete",
         [](const Texts &t, const Flags &) { return t.invoiceMgmtMoveToTrashTitle(); },
         [](const Flags &f) { return f.admin && (f.type != DocumentType::creditNote || f.draft); }, false,
         true},
        {ListAction::ChangeNumber, "pin",
         [](const Texts &t, const Flags &) { return t.invoiceNumberChangeAction(); },
         [](const Flags &f) { return !f.draft && !f.isNote() && f.canChangeNumber; }},
    };
    return actions;
}

QList<RowAction> documentButtons(const DocumentFlags &flags, const ListActionRunner &run,
                                 const QList<DocumentFlags> &listed) {
    return offeredActions(flags, run, true, listed);
}

QList<RowAction> documentMenu(const DocumentFlags &flags, const ListActionRunner &run) {
    // Without `listed`, a menu has no gaps.
    return offeredActions(flags, run, false);
}
