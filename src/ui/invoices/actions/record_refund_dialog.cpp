/*
 * Asks for an amount, a method and notes, and records a refund against a credit note. The
 * constructor builds the form with Record disabled and loads the credit that is left; show() then
 * fills in the amount and enables the button. save() checks the entry, takes a token from the
 * page's guard and writes the refund. Its callbacks work on copies and a guarded pointer, since
 * the dialog may be closed before the write ends.
 */
#include "ui/invoices/actions/record_refund_dialog.h"

#include "core/sales/notes/return_service.h"
#include "core/sales/stored_document.h"
#include "core/text/amount_format.h"
#include "core/text/numbers.h"
#include "core/text/optional_text.h"
#include "core/text/quantities.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/invoices/actions/returns.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int dialogWidth = 408;
constexpr int leastHeight = 90;

/// The message stays until the user closes it: the voucher is often needed later, when the customer signs.
void showRecorded(const DocumentWork &work, const Invoice &note, const Refund &refund) {
    // The button's function holds the refund and the window, so it needs neither the dialog nor
    // the page's list.
    const AppLocalizations &texts = AppLocalizations::of();
    MessageBars::of(work.page).show(
        {.text = texts.refundRecordedMessage(
             AmountFormat::withSymbol(note.currencySymbol, refund.amount, SymbolGap::None)),
         .action = Message::Action{texts.returnPrintVoucher(),
                                   [refund, window = work.page->window()] {
                                       voucherAction(window, refund, VoucherAction::Preview);
                                   }},
         .stays = true,
         .aboutDocument = true});
}

} // namespace

RecordRefundDialog::RecordRefundDialog(const DocumentWork &list, const Invoice &note)
    : DialogFrame(list.page, AppLocalizations::of().refundDialogTitle(note.displayNumber()), dialogWidth),
      m_work(list),
      m_note(note),
      m_date(AppDate::now().date()) {
    const AppLocalizations &texts = AppLocalizations::of();
    MessageBars::of(list.page).clearAboutDocuments();
    setIcon("currency_exchange", Tone::Blue);
    auto *view = new LoadedView(&m_loader, form(), texts.refundRecordError(QString()));
    view->setLeastHeight(leastHeight);
    content()->addWidget(view);
    m_cancel = addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    m_record = addButton(Button::Kind::Filled, texts.refundRecordButton(), [this] { save(); });
    m_record->setEnabled(false);
    // Comes last because show() uses the fields made by form() and the Record button.
    m_loader.load(
        [note](Database &db) {
            return ReturnService::getRefundableCredit(db, StoredDocument::require(db, note).id);
        },
        [this](double available) { show(available); });
}

QWidget *RecordRefundDialog::form() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *widget = new QWidget;
    QVBoxLayout *rows = rowsIn(widget);
    m_credit = new Label({}, Text::Control, Weight::Bold);
    m_amount = new NumberField(texts.labelAmount(), {.decimals = TypedNumbers::mostDecimals});
    m_method = new DropDown(texts.paymentDialogMethodColLabel(), refundMethodEntries());
    m_method->setCurrentIndex(0);
    m_method->setNumber(m_amount);
    m_notes = new TextArea(texts.createInvoiceNotesOptionalLabel(), 2);
    for (QWidget *row : {static_cast<QWidget *>(m_credit), static_cast<QWidget *>(m_amount),
                         static_cast<QWidget *>(m_method), static_cast<QWidget *>(m_notes)})
        rows->addWidget(row);
    return widget;
}

// Suggests refunding the whole credit; the text is selected, so typing replaces it.
void RecordRefundDialog::show(double available) {
    m_available = available;
    m_credit->setText(AppLocalizations::of().refundAvailableCredit(
        AmountFormat::withSymbol(m_note.currencySymbol, available, SymbolGap::None)));
    m_amount->setText(Numbers::toFixed(available, 2));
    m_record->setEnabled(true);
    m_amount->setFocus();
    m_amount->selectAll();
}

void RecordRefundDialog::save() {
    if (!areNumbersRight(this))
        return;
    // An empty field counts as 0 and fails the lower bound below.
    const double amount = m_amount->value().value_or(0);
    // The excess is rounded before the comparison so that a tiny binary remainder doesn't refuse a
    // refund of the full credit. If 0.1 was taken from 0.3, the credit is stored slightly below
    // 0.2, and a typed 0.2 exceeds it by about 3e-17.
    if (amount <= zeroAmount || Quantities::rounded(amount - m_available) > zeroAmount)
        return AppError::showPlain(
            this, AppLocalizations::of().refundValidationRange(
                      AmountFormat::withSymbol(m_note.currencySymbol, m_available, SymbolGap::None)));
    // Both callbacks below capture the token, so it is held until the write has succeeded or
    // failed. Without a token nothing is written.
    const ActionGuard::Token token = m_work.guard->start();
    if (!token)
        return;
    // The date was set when the dialog was opened, so a refund saved after midnight keeps the
    // earlier day.
    const PaymentEntry entry{.amount = amount,
                             .date = m_date,
                             .method = m_method->valueAs<QString>(),
                             .notes = unlessBlank(m_notes->text())};
    m_cancel->setEnabled(false);
    m_record->setBusy(true);
    // The page is the context, so its list is updated even if this dialog is closed before the refund is
    // stored.
    change(
        m_work.page,
        [note = m_note, entry](Database &db) {
            // Looks the note up again, since it may have changed while the dialog was open.
            return ReturnService::recordRefund(db, StoredDocument::require(db, note), entry);
        },
        [token, here = QPointer(this), work = m_work, note = m_note](const Refund &refund) {
            work.reload();
            // The QPointer is null once the dialog has been deleted; the list and the message
            // don't depend on it.
            if (here)
                here->close();
            showRecorded(work, note, refund);
        },
        [token, here = QPointer(this), page = m_work.page](const Failure &failure) {
            // Shown on the page, so a failure is reported even if the dialog is gone.
            AppError::show(page, AppLocalizations::of().refundRecordError(failure.text));
            if (!here)
                return;
            // An open dialog keeps its entries, and the user can try again.
            here->m_cancel->setEnabled(true);
            here->m_record->setBusy(false);
        });
}
