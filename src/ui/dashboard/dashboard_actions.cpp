/*
 * Decides which commands a document's row offers, and runs them. The table actionEntries ties each
 * RowCommand to its icon, text, rule and function; offerOf() and documentActions() look everything
 * up there. A pressed button goes through run(), which reads the stored document and checks the
 * rule again before the entry's function gets it, except for Delete and Duplicate. restockAction()
 * does the like for a product: read it again, ask for the new stock, write it. The buttons refer
 * to the Dashboard they were made with, so it must outlive them.
 */
#include "ui/dashboard/dashboard_actions.h"

#include "core/accounts/user_administration.h"
#include "core/company/settings_service.h"
#include "core/products/product_service.h"
#include "core/sales/stored_document.h"
#include "core/sales/trashing.h"
#include "core/text/app_localizations.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/dialogs/sales/apply_payment_dialog.h"
#include "ui/dialogs/sales/clone_dialog.h"
#include "ui/dialogs/sales/invoice_details.h"
#include "ui/widgets/fields/number_field.h"

namespace {

using Texts = AppLocalizations;
using enum RowCommand;

constexpr int titleWidth = 300;

Offer always(const Invoice &, bool) {
    return Offer::Enabled;
}

// Drafts get Absent instead of Disabled, which documentActions() turns into an entry that is
// neither marked as disabled nor able to run.
Offer unlessDraft(const Invoice &document, bool) {
    return document.isDraft ? Offer::Absent : Offer::Enabled;
}

Offer enabledIf(bool enabled) {
    return enabled ? Offer::Enabled : Offer::Disabled;
}

// A declined document can't be edited, and a note only as long as it is a draft. So an issued
// invoice is enabled, while an issued note is disabled.
Offer whenEditable(const Invoice &document, bool) {
    return enabledIf(document.status != DocumentStatus::declined &&
                     (document.isDraft || !DocumentType::isNote(document.type)));
}

// A document with payments stays enabled whatever its type or status, so that they can still be
// reached: a declined invoice with one payment is enabled. Without payments, only an issued
// invoice that isn't declined qualifies, so a draft invoice is disabled.
Offer whenPayable(const Invoice &document, bool) {
    return enabledIf(!document.payments.isEmpty() ||
                     (document.type == DocumentType::invoice && !document.isDraft &&
                      document.status != DocumentStatus::declined));
}

// Takes the target as a template argument, so that each use is a plain function with the signature
// of ActionEntry::run and fits into the table.
template <void (*show)(QWidget *, const Invoice &)>
void onPaper(const Dashboard &dashboard, const Invoice &document) {
    show(dashboard.work.page, document);
}

void showPayments(const Dashboard &dashboard, const Invoice &document) {
    (new ApplyPaymentDialog(dashboard.work.page, document, dashboard.work.reload))->open();
}

// Only asks; the deletion is in the handler, which runs after this function has returned. It
// therefore holds copies of the work and the document instead of references.
void showDeleteDialog(const Dashboard &dashboard, const Invoice &document) {
    const Texts &texts = Texts::of();
    const QString sure = texts.dashboardDeleteInvoiceBody(document.displayNumber());
    const AppError::Question question{.title = texts.dashboardDeleteInvoiceTitle(),
                                      .message = Trashing::withStockHint(sure, {document}),
                                      .confirmLabel = texts.actionDelete()};
    AppError::confirm(dashboard.work.page, question, [work = dashboard.work, document] {
        InvoicePdfServices::deleteInvoice(work.page, document);
        // Jobs run in order, so this reads after the deletion, even if that is refused.
        work.reload();
    })->setClosesOnPressBeside(true);
}

// The text is a pointer to a member function, called when a button is built, so the table itself
// holds no text in a fixed language. A rule sees just the document and the admin flag, which lets
// run() repeat it on the stored document.
struct ActionEntry {
    RowCommand action;
    const char *icon;
    QString (Texts::*text)() const;
    Offer (*offer)(const Invoice &document, bool isAdmin);
    void (*run)(const Dashboard &dashboard, const Invoice &document);
};

// Payment and RecordPayment share icon, rule and dialog, and differ here only in their text.
const ActionEntry actionEntries[] = {
    {View, "visibility", &Texts::actionView<>, always,
     [](const Dashboard &dashboard, const Invoice &document) {
         MessageBars::of(dashboard.work.page).clearAboutDocuments();
         InvoicePdfServices::showInvoiceDetails(dashboard.work.page, document);
     }},
    {Edit, "edit", &Texts::actionEdit<>, whenEditable,
     [](const Dashboard &dashboard, const Invoice &document) {
         dashboard.callbacks.onEditInvoice(document);
     }},
    {Duplicate, "content_copy", &Texts::actionDuplicate<>, always,
     [](const Dashboard &dashboard, const Invoice &document) {
         showCloneDialog(dashboard.work, document, dashboard.callbacks.onCloneInvoice);
     }},
    {Preview, "picture_as_pdf", &Texts::actionPdfPreview<>, always, onPaper<InvoicePdfServices::previewPDF>},
    {Download, "download", &Texts::actionDownloadPdf<>, unlessDraft, onPaper<PDFService::downloadPDF>},
    {Print, "print", &Texts::actionPrint<>, unlessDraft, onPaper<InvoicePdfServices::generatePDF>},
    {Payment, "payments", &Texts::actionPayment<>, whenPayable, showPayments},
    {RecordPayment, "payments", &Texts::actionRecordPayment<>, whenPayable, showPayments},
    {Delete, "delete", &Texts::actionDelete<>,
     [](const Invoice &, bool isAdmin) { return enabledIf(isAdmin); }, showDeleteDialog},
};

// Each RowCommand needs an entry in the table: the result of the search is used without a check
// for the end. The reference stays valid, as the table is static, so callbacks may keep it.
const ActionEntry &entryOf(RowCommand action) {
    return *std::ranges::find(actionEntries, action, &ActionEntry::action);
}

/// The page may be open all day, so the document is read again before an action runs.
void run(const Dashboard &dashboard, const ActionEntry &entry, const Invoice &shown) {
    // Deleting compares the stored document with the shown one itself. Duplicating reads the document itself,
    // and couldn't start while this read is running.
    if (entry.action == Delete || entry.action == Duplicate)
        return entry.run(dashboard, shown);
    // The first function works on the database and captures copies; the second gets its result and
    // opens the page's dialogs with it.
    dashboard.work.read(
        [&entry, shown, isAdmin = dashboard.user.isAdmin()](Database &db) {
            const Invoice stored = StoredDocument::require(db, shown);
            // The rule is applied to the stored state, not to the shown one. If an invoice was
            // declined after the row was built, whenEditable() now gives Disabled, and Edit ends
            // in a refusal instead of opening the editor.
            if (entry.offer(stored, isAdmin) != Offer::Enabled)
                throw Refusal(AppLocalizations::of().refusalChanged(StoredDocument::nameOf(shown)));
            return stored;
        },
        [&dashboard, &entry](const Invoice &stored) { entry.run(dashboard, stored); });
}

// Asks for the new total, not for a difference: the field starts with the current stock, and what
// is typed replaces it.
void showUpdateStockDialog(const Dashboard &dashboard, const Product &product) {
    const Texts &texts = Texts::of();
    // No decimals and at most the largest int, so the conversion to int below neither cuts off nor
    // overflows.
    auto *field =
        new NumberField(texts.dashboardNewStockQuantityLabel(), {.kind = TypedNumbers::Kind::Quantity,
                                                                 .decimals = 0,
                                                                 .most = std::numeric_limits<int>::max(),
                                                                 .isRequired = true});
    field->setValue(product.stock);
    field->setIcon("add_box");
    // A long product name is shortened to titleWidth, so that it can't stretch the dialog.
    const QString title =
        QFontMetrics(Fonts::font(Text::Heading)).elidedText(product.name, Qt::ElideRight, titleWidth);
    auto *dialog = new DialogFrame(dashboard.work.page, title);
    dialog->setIcon("inventory_2", Tone::Red);
    dialog->content()->addWidget(field);
    closeOnPressBesideUntilTyped(dialog);
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(
        Button::Kind::Filled, texts.actionUpdate(), [&dashboard, dialog, field, id = product.id] {
            // Must come before the value is read: the field may be empty, and the write below
            // dereferences its value.
            if (!areNumbersRight(dialog))
                return field->selectAll();
            // The number is taken from the field now, so the job itself doesn't touch a widget.
            dashboard.work.write(
                [id, stock = int(*field->value()), actor = dashboard.user.id](Database &db) {
                    // Checked within the write too, because the setting or the user's rights may
                    // have changed since the button was built.
                    if (SettingsService::getSetting(db, SettingKey::productColumnsConfig).stockEditAdminOnly)
                        UserAdministration::requireAdmin(db, actor);
                    // Called only for its check, as the product may have gone while the dialog was
                    // open.
                    ProductService::requireProduct(db, id);
                    ProductService::updateProductStock(db, id, stock);
                },
                [open = QPointer(dialog)] {
                    // The user may have closed the dialog before the write was done; the QPointer
                    // is null once it is deleted.
                    if (open)
                        open->close();
                });
        });
    dialog->open();
}

} // namespace

Offer offerOf(RowCommand action, const Invoice &document, bool isAdmin) {
    return entryOf(action).offer(document, isAdmin);
}

// Gives exactly one entry for each command, in the given order, even for those that aren't
// offered.
QList<RowAction> documentActions(const Dashboard &dashboard, const Invoice &document,
                                 const QList<RowCommand> &actions) {
    QList<RowAction> shown;
    for (const RowCommand action : actions) {
        const ActionEntry &entry = entryOf(action);
        const Offer offer = entry.offer(document, dashboard.user.isAdmin());
        RowAction &button = shown.emplaceBack(RowAction{(Texts::of().*entry.text)(), entry.icon, {}});
        button.disabled = offer == Offer::Disabled;
        // Only an enabled action gets a function. It keeps its own copy of the document, since the
        // caller's may be gone when the button is pressed.
        if (offer == Offer::Enabled)
            button.run = [&dashboard, &entry, document] { run(dashboard, entry, document); };
        // Delete is red even while disabled. Only Payment turns green for a paid document;
        // RecordPayment keeps its tone.
        if (action == Delete)
            button.tone = Tone::Red;
        else if (action == Payment && document.paymentStatus() == PaymentStatus::paid)
            button.tone = Tone::Green;
    }
    return shown;
}

// The lock is the one found by the last load. Only the id is kept, so the dialog starts with the
// stock at the time of the press, not with the one in the list.
RowAction restockAction(const Dashboard &dashboard, const Product &product) {
    RowAction action{Texts::of().actionUpdateStock(), "add_box", {}};
    if (!dashboard.data.stockEditLocked)
        action.run = [&dashboard, id = product.id] {
            dashboard.work.read(
                [id](Database &db) { return ProductService::requireProduct(db, id).product; },
                [&dashboard](const Product &stored) { showUpdateStockDialog(dashboard, stored); });
        };
    return action;
}
