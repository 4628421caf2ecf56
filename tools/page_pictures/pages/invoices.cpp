/*
 * Builds the pictures of the document lists and of the dialogs, menus and details opened from
 * them. `list` makes a page for one document type, and `above` adds something that is opened on it
 * once the rows are there. `with` goes a step further: it looks up a stored document that fits a
 * condition and passes it to the function that opens the dialog. `workOf` supplies the page,
 * guard, callback and user that the list's actions expect. Pictures that need a particular state,
 * such as void or partly paid, thus depend on the sample data and on `voidOneInvoice` having run
 * first.
 */
#include "core/records/document_type.h"
#include "core/sales/notes/return_service.h"
#include "steps.h"
#include "support/stored_records.h"
#include "ui/dialogs/sales/apply_payment_dialog.h"
#include "ui/dialogs/sales/invoice_details.h"
#include "ui/invoices/actions/record_refund_dialog.h"
#include "ui/invoices/actions/trash.h"
#include "ui/invoices/invoice_list_dialogs.h"
#include "ui/invoices/invoice_management_screen.h"
#include "ui/widgets/overlays/app_error.h"

#include <QContextMenuEvent>

namespace {

// Tries the invoices in turn and stops at the first one that isn't refused, so at most one becomes
// void. If each is refused, the data stays as it was.
void voidOneInvoice(Database &db) {
    for (const Invoice &invoice : InvoiceService::getInvoicesPaginated(db, {.type = DocumentType::invoice}))
        if (InvoiceService::declineInvoice(db, invoice.id, true) == DocumentRefusal::none)
            break;
}

// With `filled` false nothing is stored and nothing is voided, which gives the empty list and the
// empty trash.
QWidget *list(const QString &type, bool filled = true) {
    if (filled) {
        fillShop();
        onDatabase(voidOneInvoice);
    }
    // The callbacks are empty because the page stands alone here: there is no main window to open
    // an editor in.
    auto *page = new InvoiceManagementScreen(owner, type,
                                             {.onEdit = [](const Invoice &) {},
                                              .onClone = [](const Invoice &, const QString &) {},
                                              .onCreateDocument = [](const QString &, bool) {},
                                              .onConvertQuotation = [](const Invoice &) {}});
    page->setFocus();
    return page;
}

/// A list, and something that is opened above it once it has its rows.
std::function<QWidget *()> above(const QString &type, std::function<void(QWidget *page)> open) {
    // `type` and `open` are copied into both functions, as they are used after `above` has
    // returned. The list itself is built when the picture is asked for, not while the table of
    // pictures is set up.
    return [=] { return after(list(type), [=](QWidget &page) { open(&page); }); };
}

// For types where the state doesn't matter; together with `with` it yields the first document of
// the list.
bool any(const Invoice &) {
    return true;
}

// Drafts and void invoices are left out first, since either may have no payment and would
// otherwise pass as unpaid.
bool isUnpaid(const Invoice &invoice) {
    return !invoice.isDraft && invoice.status != "declined" &&
           invoice.paymentStatus() == PaymentStatus::unpaid;
}

/// Does something with the newest document that fits.
std::function<QWidget *()> with(const QString &type, bool (*fits)(const Invoice &),
                                std::function<void(QWidget *page, const Invoice &document)> open) {
    // The lookup and the opening are two functions: the first gets the database and returns a
    // document by value, and the second receives that document and works on the page.
    return above(type, [=](QWidget *page) {
        ask(
            page,
            [=](Database &db) {
                // Declined documents are included on purpose, or the picture of a void invoice
                // would find none. The search covers one page of 100 documents, so a match further
                // down isn't seen.
                const QList<Invoice> all = InvoiceService::getInvoicesPaginated(
                    db, {.filter = {.hideDeclined = false}, .type = type, .pageSize = 100});
                const auto found = std::find_if(all.begin(), all.end(), fits);
                // If nothing fits, an empty document is passed on and the dialog still opens, so a
                // picture with blank fields means that the sample data has no match.
                return found == all.end() ? Invoice() : *found;
            },
            [=](const Invoice &document) { open(page, document); });
    });
}

// The dialog gets the page as its parent, and its callback is empty because the list needn't be
// refreshed for a picture.
std::function<QWidget *()> payments(bool (*fits)(const Invoice &)) {
    return with("Invoice", fits, [](QWidget *page, const Invoice &document) {
        (new ApplyPaymentDialog(page, document, [] {}))->open();
    });
}

/// Actions as the list gives them.
DocumentWork workOf(QWidget *page) {
    // Each call creates a new guard, which the page owns and deletes along with itself.
    return {{page, new ActionGuard(page), [] {}}, owner};
}

/// The menu of the list's first row.
std::function<QWidget *()> menu(const QString &type) {
    return above(type, [](QWidget *page) {
        // A keyboard request carries no mouse position, so the menu has to be placed by the table
        // itself. The event can live on the stack because `sendEvent` delivers it before returning
        // and doesn't take ownership.
        QContextMenuEvent event(QContextMenuEvent::Keyboard, QPoint(), QPoint());
        QCoreApplication::sendEvent(page->findChild<TableView *>(), &event);
    });
}

// Looks for an invoice together with its notes, a pair that `with` can't deliver. The page is
// returned right after the question is put, and the details are opened by the second function when
// it receives the answer.
QWidget *detailsWithNotes() {
    QWidget *page = list("Invoice");
    ask(
        page,
        [](Database &db) {
            // The ids are gathered first so that the notes of all the invoices can be fetched with
            // one call instead of one per invoice.
            QStringList ids;
            const QList<Invoice> all = allInvoices(db);
            for (const Invoice &invoice : all)
                ids.append(invoice.id);
            const QHash<QString, QList<Invoice>> notes = ReturnService::getNotesForInvoices(db, ids);
            // The first invoice with an entry in `notes` wins. The type is checked as well,
            // because the list may hold other documents.
            for (const Invoice &invoice : all)
                if (invoice.type == DocumentType::invoice && notes.contains(invoice.id))
                    return std::pair(invoice, notes[invoice.id]);
            // Both returns must have exactly the same pair type, as the lambda's return type is
            // deduced from them.
            return std::pair(Invoice(), QList<Invoice>());
        },
        [page](const std::pair<Invoice, QList<Invoice>> &found) {
            InvoicePdfServices::showInvoiceDetails(
                page, found.first, {found.second, [](const auto &) {}, [](const auto &, auto) {}});
        });
    return page;
}

// Gives `with` a function of two parameters; a pointer to `showInvoiceDetails` itself couldn't
// leave out the third.
void showDetails(QWidget *page, const Invoice &document) {
    InvoicePdfServices::showInvoiceDetails(page, document);
}

} // namespace

QList<Picture> invoicePictures() {
    constexpr QSize page = laptopPage;
    return {
        {"invoices", [] { return list("Invoice"); }, page},
        {"invoices-narrow", [] { return list("Invoice"); }, {999, 697}, true},
        {"invoices-empty", [] { return list("Invoice", false); }, page},
        {"quotations", [] { return list("Quotation"); }, page},
        {"receipts", [] { return list("Receipt"); }, page},
        {"credit-notes", [] { return list("Credit Note"); }, page},
        {"debit-notes", [] { return list("Debit Note"); }, page},
        {"invoices-filter",
         above("Invoice",
               [](QWidget *page) {
                   // Opens with the overdue choice already made, so the picture shows a filter in
                   // use.
                   showInvoiceFilter(page, {.dueFilter = DueFilter::overdue}, "dd/MM/yyyy",
                                     [](const auto &) {});
               }),
         laptopPage},
        {"invoices-sort",
         above("Invoice", [](QWidget *page) { press(*page, AppLocalizations::of().invoiceMgmtSortLabel()); }),
         page},
        {"invoices-customer",
         above("Invoice",
               [](QWidget *page) { pickInvoiceCustomer(workOf(page), "Invoice", [](const auto &) {}); }),
         page},
        {"payments-open", payments(isUnpaid), page},
        {"payments-partial",
         payments([](const Invoice &invoice) { return invoice.paymentStatus() == PaymentStatus::partial; }),
         page},
        {"payments-paid", payments([](const Invoice &invoice) {
             // Without the second test, a declined invoice that still reports itself as paid could
             // be picked.
             return invoice.paymentStatus() == PaymentStatus::paid && invoice.status != "declined";
         }),
         page},
        {"payments-void", payments([](const Invoice &invoice) { return invoice.status == "declined"; }),
         page},
        {"invoices-menu", menu("Invoice"), page},
        {"quotations-menu", menu("Quotation"), page},
        {"receipts-menu-narrow", menu("Receipt"), {999, 697}},
        {"credit-notes-menu", menu("Credit Note"), page},
        {"details-notes", detailsWithNotes, page},
        {"details-credit-note", with("Credit Note", any, showDetails), page},
        {"details-draft",
         with(
             "Invoice", [](const Invoice &invoice) { return invoice.isDraft; }, showDetails),
         page},
        {"void",
         with("Invoice", isUnpaid,
              [](QWidget *page, const Invoice &sale) { declineInvoice(workOf(page), sale); }),
         page},
        {"refund",
         with("Credit Note", any,
              [](QWidget *page, const Invoice &note) {
                  (new RecordRefundDialog(workOf(page), note))->open();
              }),
         page},
        {"trash", above("Invoice", [](QWidget *page) { showTrashDialog(workOf(page), "dd/MM/yyyy"); }), page},
        {"trash-empty",
         [] {
             // Opens the trash directly instead of through `above`, which would fill the company
             // and void an invoice first.
             QWidget *page = list("Invoice", false);
             showTrashDialog(workOf(page), "dd/MM/yyyy");
             return page;
         },
         page},
        {"invoices-ticked",
         above("Invoice", [](QWidget *page) { page->findChild<TableView *>()->togglePage(); }), page},
    };
}
