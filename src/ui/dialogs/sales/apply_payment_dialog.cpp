/*
 * Shows the payments of one document, records new ones and deletes old ones. load() reads the
 * document with its payments, and show() fills the cards and the table from them and decides
 * whether the form appears. record() and remove() share one guard, write in a job, tell the page
 * through m_onChanged and then load again, so the balance on show comes from the database. Their
 * callbacks can outlive the dialog and check a QPointer before they use it.
 */
#include "ui/dialogs/sales/apply_payment_dialog.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/sales/notes/customer_credit.h"
#include "core/sales/payments/paying.h"
#include "core/sales/stored_document.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/dialogs/papers/slip_services.h"
#include "ui/dialogs/sales/payment_fields.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/dialogs/sales/payment_summary_card.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int widest = 700;

Label *heading(const QString &text) {
    return new Label(text, Text::Control, Weight::Bold);
}

// A declined document takes no payments, so its dialog is named after the history.
QString titleOf(const Invoice &document) {
    const AppLocalizations &texts = AppLocalizations::of();
    return document.status == DocumentStatus::declined ? texts.paymentDialogHistoryTitle()
                                                       : texts.actionRecordPayment();
}

} // namespace

ApplyPaymentDialog::ApplyPaymentDialog(QWidget *page, const Invoice &document,
                                       std::function<void()> onChanged)
    : DialogFrame(page, titleOf(document), widest), m_document(document), m_onChanged(std::move(onChanged)) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Removes the page's messages about documents, such as the one that record() shows after an
    // earlier payment.
    MessageBars::of(page).clearAboutDocuments();
    setIcon("payments", Tone::Blue);

    content()->addWidget(
        Label::muted(texts.paymentDialogInvoiceRefLabel(document.displayNumber(), document.customer.name))
            ->elided());
    content()->addWidget(summary());
    content()->addWidget(heading(texts.paymentDialogHistoryTitle()));
    content()->addWidget(history());
    m_paidBanner = new HintBox("check_circle", texts.paymentDialogFullyPaidBannerLabel(), Tone::Green);
    content()->addWidget(m_paidBanner);
    m_form = form();
    content()->addWidget(m_form);
    addButton(Button::Kind::Outlined, texts.actionClose());
    m_record = addButton(Button::Kind::Filled, texts.actionRecordPayment(), [this] { record(); });
    m_record->setIcon("check");
    // All three depend on the balance, so they wait for show() to decide. The cast gives the list
    // a single element type.
    for (QWidget *later : {m_paidBanner, m_form, static_cast<QWidget *>(m_record)})
        later->hide();
    // Without a known balance no payment can be recorded.
    connect(&m_loader, &Loader::stateChanged, this, [this](Loader::State state) {
        // This matters above all when a later load fails, because the form may still be visible
        // from the one before, with a balance that is no longer certain.
        if (state == Loader::State::Failed) {
            m_form->hide();
            m_record->hide();
        }
    });
    load();
}

QWidget *ApplyPaymentDialog::summary() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_totalCard = new PaymentSummaryCard(texts.paymentDialogInvoiceTotalLabel(), Tone::Grey);
    m_paidCard = new PaymentSummaryCard(texts.paymentDialogAmountPaidLabel(), Tone::Green);
    m_outstandingCard = new PaymentSummaryCard(texts.dashboardOutstandingLabel(), Tone::Amber);
    auto *cards = new QWidget;
    QHBoxLayout *row = columnsIn(cards);
    for (QWidget *card : {m_totalCard, m_paidCard, m_outstandingCard})
        row->addWidget(card, 1);
    return cards;
}

QWidget *ApplyPaymentDialog::history() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_table = new Table<InvoicePayment>(TableView::Header::Plain);
    // Makes the cell function of an amount column from a pointer to the member it shows, so both
    // amount columns are formatted alike.
    const auto amount = [this](double InvoicePayment::*value, Shade shade) {
        return [=, this](const InvoicePayment &payment) {
            return TableCell(Marks::amount(money(payment.*value), shade, Weight::Regular));
        };
    };
    m_table->setColumns(
        {{.title = texts.paymentDialogReceiptColLabel(),
          .width = 130,
          .cell =
              [](const InvoicePayment &payment) {
                  return TableCell(Marks::text(payment.receiptNumber, &QvPalette::mutedText).uncut());
              }},
         {.title = texts.invoiceMgmtColDate(),
          .width = 90,
          .cell =
              [](const InvoicePayment &payment) {
                  return TableCell(
                      Marks::text(AppFormatters::formatShortDate(payment.datePaid.startOfDay(Qt::UTC)))
                          .uncut());
              }},
         {.title = texts.labelAmount(),
          .share = 1,
          .cell = amount(&InvoicePayment::amountPaid, Tone::Green),
          .alignment = Qt::AlignRight},
         {.title = texts.paymentDialogTaxCoveredLabel(),
          .share = 1,
          .cell = amount(&InvoicePayment::taxAmountPaid, {}),
          .alignment = Qt::AlignRight},
         {.title = texts.paymentDialogMethodColLabel(),
          .width = 100,
          .cell = [&texts](const InvoicePayment &payment) {
              return TableCell(payment.paymentMethod ? paymentMethodLabel(texts, *payment.paymentMethod)
                                                     : QString("—"));
          }}});
    // The function reads m_readOnly when it runs, not when the table is built, since the
    // document's stored status is only known after loading.
    m_table->setActions({.width = 76, .buttons = [this, &texts](const InvoicePayment &payment) {
                             QList<RowAction> actions{
                                 {texts.paymentDialogDownloadReceiptTooltip(), "download", [=, this] {
                                      PaymentReceiptService::printOrDownload(this, m_document, payment);
                                  }}};
                             // A payment made by a credit note is only deleted together with the note.
                             if (!m_readOnly && payment.paymentMethod != notePaymentMethod)
                                 actions.append({texts.paymentDialogDeletePaymentTooltip(), "delete",
                                                 [=, this] { remove(payment); }, Tone::Red});
                             return actions;
                         }});
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(m_table);
    m_history = new LoadedView(&m_loader, card, texts.paymentDialogHistoryTitle());
    m_history->setLeastHeight(0);
    return m_history;
}

QWidget *ApplyPaymentDialog::form() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *widget = new QWidget;
    QVBoxLayout *rows = rowsIn(widget);
    rows->addWidget(heading(texts.paymentDialogNewPaymentTitle()));

    // Made before the payment fields, which place it beside the method. The user can't type here;
    // showTax() fills it whenever the amount changes.
    m_tax = new TextField(texts.paymentDialogTaxCoveredLabel());
    // Disabled, so that Tab passes it on its way to the reference.
    m_tax->setEnabled(false);
    m_tax->setHelp(texts.paymentDialogAutoCalculatedHelper());
    m_fields = new PaymentFields({.symbol = m_document.currencySymbol,
                                  .methods = paymentMethodEntries(),
                                  .notesLabel = texts.paymentDialogNotesFieldLabel(),
                                  .notesHint = texts.paymentDialogNotesHint(),
                                  .besideMethod = m_tax});
    connect(m_fields->amount(), &TextField::textChanged, this, &ApplyPaymentDialog::showTax);
    rows->addWidget(m_fields);
    return widget;
}

// The job works on a copy and returns a fresh document, so m_document stays as it was until show()
// runs. `amount` tells show() whether to put the new balance into the amount field or to leave
// what the user has typed.
void ApplyPaymentDialog::load(Amount amount) {
    m_loader.load(
        [known = m_document](Database &db) {
            Invoice stored = StoredDocument::require(db, known);
            stored.payments = PaymentService::getPaymentsForInvoice(db, known.id);
            return stored;
        },
        [this, amount](const Invoice &stored) { show(stored, amount); });
}

void ApplyPaymentDialog::show(const Invoice &stored, Amount amount) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QList<InvoicePayment> &payments = stored.payments;
    // The document and the read-only state are set before the table gets its rows, because the
    // cells take the currency symbol from the one and the row buttons depend on the other.
    m_document = stored;
    m_readOnly = stored.status == DocumentStatus::declined;
    const double outstanding = stored.outstandingBalance();
    // A remainder up to zeroAmount counts as paid. record() uses the same limit to choose its
    // message, so the two agree.
    const bool open = outstanding > zeroAmount;

    m_table->setRows(payments);
    m_history->setEmpty(payments.isEmpty()
                            ? std::optional(NoticeText{.title = texts.paymentDialogNoPaymentsMessage()})
                            : std::nullopt);
    m_totalCard->setValue(money(stored.total()));
    m_paidCard->setValue(money(stored.amountPaid()));
    // With 40 still open the card shows 40 in amber, and once nothing is open it turns green. A
    // declined document shows a grey dash whatever its balance, as nobody is expected to pay it.
    m_outstandingCard->setContent({.label = texts.dashboardOutstandingLabel(),
                                   .value = m_readOnly ? "—" : money(outstanding),
                                   .tone = m_readOnly ? Tone::Grey
                                           : open     ? Tone::Amber
                                                      : Tone::Green});
    // The banner and the form aren't opposites: a declined document and a credit note with an open
    // balance show neither.
    m_paidBanner->setVisible(!m_readOnly && !open);
    // What a credit note has open is owed by the shop, which pays it as a refund.
    const bool takesMoney = !m_readOnly && open && stored.type != DocumentType::creditNote;
    m_form->setVisible(takesMoney);
    m_record->setVisible(takesMoney);
    // The fields must know the new balance before they are told to offer it.
    m_fields->setOutstanding(outstanding);
    if (amount == Amount::BecomesBalance)
        m_fields->offerBalance();
    // After a payment the amount field holds the remaining balance. With the focus there, a second Enter
    // would pay that too.
    if (std::exchange(m_loadedBefore, true) || !m_form->isVisibleTo(this))
        return focusCancel();
    // Reached only after the first load, and only if there is a form. The check above asks for
    // visibility relative to the dialog, because isVisible() would be false as long as the dialog
    // itself isn't on the screen.
    m_fields->focusAmount();
}

// Gives the payment its proportional share of the tax. On a total of 118 with 18 tax, a payment of
// 59 covers 59 * 18 / 118 = 9. A missing amount counts as 0, and a total of 0 gives 0 instead of a
// division by zero.
void ApplyPaymentDialog::showTax() {
    const double entered = m_fields->amount()->value().value_or(0);
    const double total = m_document.total();
    m_tax->setText(money(total > 0 ? entered * m_document.tax() / total : 0));
}

void ApplyPaymentDialog::record() {
    const AppLocalizations &texts = AppLocalizations::of();
    // Checked before the guard is taken, so an entry that doesn't pass leaves no trace on the
    // button or the guard.
    const std::optional<PaymentEntry> entry = m_fields->checkedEntry();
    if (!entry)
        return;
    // Until the balance has been read again, a second press would pay the same amount twice.
    const ActionGuard::Token token = m_guard.start();
    // The guard covers the writing, and the loader's state covers the reading that follows it.
    // After a failed load the state isn't Idle either, so nothing can be paid against an unknown
    // balance.
    if (!token || m_loader.state() != Loader::State::Idle)
        return;
    m_record->setBusy(true);
    m_record->setText(texts.createInvoiceSavingEllipsisLabel());
    // The page is the context, so its list is updated even if this dialog is closed before the payment is
    // stored.
    QWidget *page = asker();
    const QPointer<ApplyPaymentDialog> dialog(this);
    // Used by both outcomes to give the button back. The token isn't used inside; it is captured
    // to stay alive as long as the callbacks do.
    const auto finish = [dialog, token, &texts] {
        if (!dialog)
            return;
        dialog->m_record->setText(texts.actionRecordPayment());
        dialog->m_record->setBusy(false);
    };
    // The document, the callback and the currency symbol go along as copies, since the dialog's
    // members may no longer exist when these functions run.
    change(
        page,
        [document = m_document, entry](Database &db) { return Paying::payInvoice(db, document, *entry); },
        [=, onChanged = m_onChanged, symbol = m_document.currencySymbol,
         &texts](const InvoicePayment &payment) {
            finish();
            onChanged();
            // The balance is taken from the stored payment, because m_document is still the one
            // from before it. Paying 60 of 100 names the remaining 40, and paying the full 100
            // gives the message that all is paid.
            const QString text =
                payment.balanceAfter > zeroAmount
                    ? texts.paymentDialogRecordedMessage(symbol, AmountFormat::money(payment.balanceAfter))
                    : texts.paymentDialogFullyPaidExclaimMessage();
            MessageBars::of(page).show({.text = text, .look = Message::Look::Success, .aboutDocument = true});
            if (!dialog)
                return;
            // The notes belonged to the payment just stored. The amount isn't cleared here, as it
            // is replaced by the remaining balance after loading.
            dialog->m_fields->clearNotes();
            dialog->load();
        },
        [=, onChanged = m_onChanged, &texts](const Failure &failure) {
            finish();
            // After a refusal the page and the dialog are read again, since what they show may no
            // longer match what is stored. The typed amount stays, so the user can correct it.
            // Other failures leave both as they are.
            if (failure.as<Refusal>()) {
                onChanged();
                if (dialog)
                    dialog->load(Amount::Stays);
            }
            // Shown on the page rather than in the dialog, so the message appears even if the
            // dialog has been closed.
            AppError::show(page, texts.paymentDialogRecordFailedMessage(failure.text));
        });
}

void ApplyPaymentDialog::remove(const InvoicePayment &payment) {
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(this,
                      {.title = texts.paymentDialogDeleteTitle(),
                       .message = texts.paymentDialogDeleteConfirmBody(payment.receiptNumber),
                       .confirmLabel = texts.actionDelete()},
                      [this, id = payment.id] {
                          // Taken only after the user has agreed, so a question that is open or
                          // cancelled doesn't block recording. While another change is running,
                          // nothing is deleted.
                          const ActionGuard::Token token = m_guard.start();
                          if (!token)
                              return;
                          const QPointer<ApplyPaymentDialog> dialog(this);
                          change(
                              asker(), [id](Database &db) { PaymentService::deletePayment(db, id); },
                              [dialog, token, onChanged = m_onChanged] {
                                  // The page is told even if the dialog is gone; only the reload
                                  // needs the dialog.
                                  onChanged();
                                  // Without this payment a balance may be open again, and show()
                                  // then replaces the banner with the form.
                                  if (dialog)
                                      dialog->load();
                              });
                      });
}

// Uses the document's own currency symbol, so after each load the amounts follow the stored
// document.
QString ApplyPaymentDialog::money(double amount) const {
    return AmountFormat::withSymbol(m_document.currencySymbol, amount);
}
