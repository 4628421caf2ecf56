/*
 * Saves the document in the editor and tells the user how it went. The public entry points get a
 * token from start(), which store() and its callbacks pass along, so that one save covers any
 * questions in between. store() checks the form and runs the database job; its result goes to
 * take(), which updates the model, and its failure to explain(), which shows a message or asks
 * about stock and calls store() again. keepAsDraft() is apart from this: it takes no token and
 * reports to the window, not the page. Callers that wait for the end learn from m_stored whether
 * the document was saved.
 */
#include "ui/editor/editor_saving.h"

#include "core/records/labels.h"
#include "core/sales/notes/credit_note_rules.h"
#include "core/sales/notes/customer_credit.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/trashing.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/quantities.h"
#include "core/text/typed_numbers.h"
#include "ui/dialogs/papers/slip_services.h"
#include "ui/dialogs/sales/invoice_number_field.h"
#include "ui/editor/lines/line_rows.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/editor_opening.h"
#include "ui/editor/numbers/number_dialog.h"
#include "ui/session/speech.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/choice_dialog.h"

namespace {

constexpr int shortTime = 2000;
constexpr int longTime = 8000;
// Amounts closer than this count as equal in take(), so a balance of 0.004 raises no message.
constexpr double leastMissing = 0.005;

/// The message is removed by the next save, or when another document is opened.
void showBar(QWidget *page, const QString &text, Message::Look look, int milliseconds = 0) {
    MessageBars::of(page).show(
        {.text = text, .look = look, .milliseconds = milliseconds, .aboutDocument = true});
}

double paidFromCredit(const Invoice &document) {
    double paid = 0;
    for (const InvoicePayment &payment : document.payments)
        if (payment.paymentMethod == creditPaymentMethod)
            paid += payment.amountPaid;
    return paid;
}

/// The message for required data that is missing, or empty.
QString missingIn(const EditorState &state, SaveStep step) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Changing a document that is still unfinished leaves it a draft, so it may lack items just
    // like one saved with the draft step. The customer's name is required in every case.
    const bool staysDraft = step == SaveStep::Draft || (step == SaveStep::Change && state.isUnfinished());
    if (state.form.customer.name.isEmpty())
        return texts.createInvoiceCustomerNameRequiredMessage();
    if (state.form.items.isEmpty() && !staysDraft)
        return texts.createInvoiceAtLeastOneItemRequiredMessage();
    return {};
}

/// The names of fields that are filled in but not stored with a draft.
QStringList notInDraft(const EditorState &state) {
    const AppLocalizations &texts = AppLocalizations::of();
    QStringList fields;
    if (state.form.manualNumber)
        fields.append('"' + texts.invoiceNumberDialogTitle() + '"');
    // Payment matters for invoices alone. Customer credit counts as a payment even while the
    // status is unpaid.
    if (state.form.invoiceType == DocumentType::invoice &&
        (state.form.paymentStatus != PaymentStatus::unpaid || creditToUse(state) > 0))
        fields.append('"' + texts.createInvoicePaymentSectionLabel() + '"');
    // The comparison is with a freshly made form, so a refund method that was left at its default
    // isn't reported as lost.
    if (state.form.invoiceType == DocumentType::creditNote &&
        state.form.settlement == CreditSettlement::refund &&
        state.form.refundMethod != EditorForm().refundMethod)
        fields.append('"' + texts.returnRefundMethodLabel() + '"');
    return fields;
}

QString draftSavedText(const EditorState &state) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QStringList notKept = notInDraft(state);
    return notKept.isEmpty() ? texts.createInvoiceDraftSavedMessage()
                             : texts.createInvoiceDraftSavedWithoutMessage(notKept.join(", "));
}

// Collects everything the database job needs into one value, so the job doesn't read the model
// while the user goes on typing. A payment amount that can't be read becomes 0, and a new document
// has an empty invoice as the opened one.
DocumentToSave documentToSave(const EditorState &state, SaveStep step, bool sellsMissingStock) {
    const EditorForm &form = state.form;
    return {.document = documentOf(state),
            .opened = state.editingInvoice.value_or(Invoice()),
            .corrected = form.isNote() ? form.againstInvoice : std::nullopt,
            .quotation = state.convertedQuotation,
            .step = step,
            .manualNumber = form.manualNumber,
            .payment = {.status = form.paymentStatus,
                        .method = form.paymentMethod,
                        .amount = TypedNumbers::read(form.paymentAmount).value_or(0),
                        .credit = creditToUse(state)},
            .refundMethod = form.refundMethod,
            .user = state.currentUser,
            .sellsMissingStock = sellsMissingStock};
}

void trashQuotation(QWidget *window, const QString &actorId, const Invoice &quotation) {
    // The job captures copies of the id and the quotation, because the references end with this
    // function.
    change(
        window, [=](Database &db) { return Trashing::moveToTrash(db, actorId, quotation); },
        [window, id = quotation.id](DocumentRefusal refusal) {
            const AppLocalizations &texts = AppLocalizations::of();
            if (refusal == DocumentRefusal::none) {
                Cell<int> &changes = stateCells().documentChanges;
                // The counter is raised so that its value differs from before for whoever watches
                // the cell.
                changes.set(changes.value() + 1);
                AppError::showPlain(window, texts.createInvoiceQuotationTrashedMessage());
            } else {
                AppError::show(window, texts.invoiceMgmtHasCreditNotesMessage(id));
            }
        });
}

} // namespace

// What the database job hands back. The members depend on their order: the document is saved
// first, then the numbers are read for the type it was saved with. Both happen within the same
// job, so the numbers already take the new document into account.
struct EditorSaving::Saved {
    Invoice document;
    DocumentNumbers numbers;
    /// Of a credit note that was paid out.
    std::optional<Refund> refund;

    Saved(Database &db, const DocumentToSave &save)
        : document(saveDocument(db, save)), numbers(DocumentNumbers::read(db, document.type)) {
        const QList<Refund> refunds = ReturnService::getRefundsForCreditNote(db, document.id);
        // If the note has several refunds, the last of the list is used for the voucher.
        if (!refunds.isEmpty())
            refund = refunds.last();
    }
};

EditorSaving::EditorSaving(EditorModel *model, QWidget *page) : QObject(page), m_model(model), m_page(page) {
    // The list of waiting callers is emptied before they are called. An answer that calls
    // whenEnded() again then can't change the list that is being walked through.
    connect(&m_guard, &ActionGuard::activeChanged, this, [this](bool active) {
        Q_EMIT busyChanged(active);
        if (!active)
            for (const auto &answer : std::exchange(m_waiting, {}))
                answer(m_stored);
    });
}

// Begins a save, or returns an empty token if the guard refuses one. m_stored is reset here, so a
// save that is given up on the way, by a check or by the user, ends as not stored.
EditorSaving::Token EditorSaving::start() {
    const Token token = m_guard.start();
    if (token) {
        m_stored = false;
        m_model->followMidnight();
        MessageBars::of(m_page).clearAboutDocuments();
    }
    return token;
}

// A stored draft is finished after the question about its date; another stored document is
// changed; without a stored one, a new document is finished directly.
void EditorSaving::finish() {
    const Token token = start();
    if (!token)
        return;
    const std::optional<Invoice> &held = m_model->state().editingInvoice;
    if (held && held->isDraft)
        askForDate(token);
    else
        store(token, held ? SaveStep::Change : SaveStep::Finish);
}

void EditorSaving::saveDraft() {
    if (const Token token = start())
        store(token, SaveStep::Draft);
}

// Unlike finish(), this saves an open draft as a change. It stays a draft, and no question about
// the date holds up the leaving.
void EditorSaving::saveToLeave() {
    if (const Token token = start())
        store(token, m_model->state().editingInvoice ? SaveStep::Change : SaveStep::Finish);
}

// Keeps unfinished work without asking. It does nothing if there are no unsaved changes, if the
// document is already finished, or if it comes from a quotation.
void EditorSaving::keepAsDraft() {
    const EditorState &state = m_model->state();
    if (!m_model->hasUnsavedChanges() || !state.isUnfinished() || state.convertedQuotation)
        return;
    m_model->followMidnight();
    // The name is filled in on this copy, so the form still shows what the user typed. A name of
    // spaces is replaced, too.
    DocumentToSave save = documentToSave(state, SaveStep::Draft, false);
    save.keepsDiscounts = true;
    if (QString &name = save.document.customer.name; name.trimmed().isEmpty())
        name = AppLocalizations::of().quickBillCustomerName();
    // The message stays until the user is back.
    const auto tell = [window = m_page->window()](const QString &text, Message::Look look) {
        MessageBars::of(window).show({.text = text, .look = look, .stays = true, .aboutDocument = true});
    };
    // The job and both callbacks hold on to the window and to copies, not to this object, which
    // may go away with its page. For the same reason the text about the draft is worked out now,
    // while the state is at hand.
    change(
        m_page->window(), [save](Database &db) { saveDocument(db, save); },
        [tell, text = draftSavedText(state)] { tell(text, Message::Look::Information); },
        [tell](const Failure &failure) {
            tell(AppLocalizations::of().createInvoiceErrorCreatingMessage(failure.text),
                 Message::Look::Error);
        });
}

// While a save is running the answer is kept until it ends. Otherwise it is called at once with
// the outcome of the last save, which is false if there was none that stored anything.
void EditorSaving::whenEnded(std::function<void(bool)> answer) {
    if (isBusy())
        m_waiting.append(std::move(answer));
    else
        answer(m_stored);
}

void EditorSaving::askForDate(const Token &token) {
    // Only the day is compared: a draft dated earlier today is finished without a question.
    const QDateTime &date = m_model->form().invoiceDate;
    if (date.date() >= AppDate::now().date())
        return store(token, SaveStep::Finish);
    const AppLocalizations &texts = AppLocalizations::of();
    const QString day = AppFormatters::formatShortDate(date, m_model->settings().dateFormatPattern);
    // The callback carries the token, since no call here ends the action explicitly. Cancel has no
    // callback, so nothing is stored then.
    const auto goOn = [this, token] { store(token, SaveStep::Finish); };
    askToChoose(m_page, texts.createInvoiceFinalizeDateTitle(), texts.createInvoiceFinalizeDateMessage(day),
                {{Button::Kind::Outlined, texts.actionCancel()},
                 {Button::Kind::Outlined, texts.createInvoiceFinalizeKeepDateButton(day), goOn},
                 {Button::Kind::Filled, texts.createInvoiceFinalizeUseTodayButton(), [this, goOn] {
                      // The time of day is kept and only the date moves, with milliseconds
                      // dropped. A draft of 3 May, 14:25:10.300, finished on 9 May gets 9 May,
                      // 14:25:10.
                      const QTime time = m_model->form().invoiceDate.time();
                      const QDateTime today(AppDate::now().date(),
                                            QTime(time.hour(), time.minute(), time.second()), Qt::UTC);
                      // The model must be changed before goOn(), because store() builds the
                      // document from the state.
                      m_model->edit([&](EditorState &state) { moveTo(state.form, today); });
                      goOn();
                  }}});
}

// Checks the form, then saves it in a database job. Each failed check returns before the job
// starts, which leaves m_stored false. `sellsMissingStock` is true only for the repeated attempt
// after the user agreed to it.
void EditorSaving::store(const Token &token, SaveStep step, bool sellsMissingStock) {
    if (const QString missing = missingIn(m_model->state(), step); !missing.isEmpty()) {
        showBar(m_page, missing, Message::Look::Error);
        if (m_model->form().customer.name.isEmpty())
            Q_EMIT customerNameMissing();
        return;
    }
    // A draft may have customer data that isn't right yet; its numbers must be right all the same.
    if (!m_model->areNumbersRight() || (step != SaveStep::Draft && !m_model->isCustomerRight()))
        return;
    // The document and the form are copied when the lambdas are made. take() thus gets the form as
    // it was sent, not as it may look after further typing during the save.
    change(
        m_page,
        [save = documentToSave(m_model->state(), step, sellsMissingStock)](Database &db) {
            return Saved(db, save);
        },
        [this, token, step, form = m_model->form()](const Saved &saved) { take(saved, form, step); },
        [this, token, step](const Failure &failure) { explain(failure, token, step); });
}

void EditorSaving::take(const Saved &saved, EditorForm form, SaveStep step) {
    // A note can't be changed any more: it is shown as done, also when it was a draft.
    const bool isDone =
        step == SaveStep::Finish && (!m_model->state().editingInvoice || m_model->form().isNote());
    // This must be read before the edit below, which switches the credit off. It is the amount the
    // user expected to use, for the comparison at the end.
    const double credit = step == SaveStep::Finish ? creditToUse(m_model->state()) : 0;
    // The flag is cleared in the copy that counts as stored and again in the live state. Clearing
    // just one would make the form look changed right after the save.
    if (credit > 0)
        form.applyCustomerCredit = false;
    const Customer chosen = form.selectedCustomer.value_or(Customer());
    // The database may have settled on another customer than the one chosen from the list. A
    // choice without an id, as left by dismissing the offer, doesn't count.
    const bool hasOtherCustomer = !chosen.id.isEmpty() && chosen.id != saved.document.customer.id;
    // So that the page offers to save the other one.
    const bool isChosenGone = hasOtherCustomer && isDone;
    if (isChosenGone)
        form.selectedCustomer.reset();
    m_stored = true;
    // The form that was sent becomes the stored one. What the user typed during the save is still
    // in the live state and remains an unsaved change.
    m_model->setStored(form);
    m_model->edit([&](EditorState &state) {
        if (credit > 0)
            state.form.applyCustomerCredit = false;
        if (isChosenGone)
            state.form.selectedCustomer.reset();
        state.editingInvoice = saved.document;
        setNumbers(state, saved.numbers);
        state.isEditing = !isDone;
    });

    const AppLocalizations &texts = AppLocalizations::of();
    const QString type = invoiceTypeLabel(texts, saved.document.type);
    const auto tell = [this](const QString &text, int milliseconds) {
        showBar(m_page, text, Message::Look::Success, milliseconds);
    };
    // A draft that leaves something out is reported with the names of those fields. This comes
    // before the other messages, so it also applies when an open draft was saved as a change.
    const QStringList notKept = saved.document.isDraft ? notInDraft(m_model->state()) : QStringList();
    if (!notKept.isEmpty())
        showBar(m_page, texts.createInvoiceDraftSavedWithoutMessage(notKept.join(", ")),
                Message::Look::Information);
    else if (step == SaveStep::Draft)
        showBar(m_page, texts.createInvoiceDraftSavedMessage(), Message::Look::Success);
    else if (step == SaveStep::Change)
        tell(texts.createInvoiceUpdatedSuccessMessage(type), shortTime);
    else if (isDone)
        tellCreated(saved);
    else
        tell(texts.createInvoiceFinalizedMessage(type, m_model->state().currentNumber), shortTime);
    if (hasOtherCustomer)
        AppError::show(m_page, texts.createInvoiceOtherCustomerMessage(chosen.name), {.isError = false});
    // The credit may have been spent meanwhile.
    if (saved.document.outstandingBalance() > leastMissing &&
        paidFromCredit(saved.document) < credit - leastMissing) {
        const QString reason = texts.returnNoCustomerCreditMessage();
        // Without any payment, the reason is put into a longer sentence, so its last character is
        // cut off first.
        AppError::show(m_page, saved.document.payments.isEmpty()
                                   ? texts.createInvoicePaymentNotRecordedMessage(reason.chopped(1))
                                   : reason);
    }
}

// Announces a document that is done. A new document from a quotation gets its own text, and for an
// admin the offer to trash the quotation, which takes the place of an action set before.
void EditorSaving::tellCreated(const Saved &saved) {
    playSavedSound();
    const AppLocalizations &texts = AppLocalizations::of();
    const EditorState &state = m_model->state();
    Message message{
        .text = texts.createInvoiceCreatedSuccessMessage(invoiceTypeLabel(texts, saved.document.type)),
        .look = Message::Look::Success,
        .aboutDocument = true};
    // The message stays, so that there is time to print the voucher. The refund is copied into the
    // action because `saved` is gone by the time of the click.
    if (saved.refund) {
        message.stays = true;
        message.action = {texts.returnPrintVoucher(),
                          [window = QPointer(m_page->window()), refund = *saved.refund] {
                              if (window)
                                  RefundReceiptService::preview(window, refund);
                          }};
    }
    if (!state.convertedQuotation)
        return MessageBars::of(m_page).show(message);
    message.text = texts.createInvoiceConvertedSuccessMessage(m_model->state().currentNumber);
    // Users who aren't admins get no action here, so for them the message has a limited time.
    message.milliseconds = longTime;
    if (state.currentUser.isAdmin()) {
        message.stays = true;
        // The bar outlives this page.
        message.action = {texts.createInvoiceTrashQuotationAction(),
                          [window = QPointer(m_page->window()), actor = state.currentUser.id,
                           quotation = *state.convertedQuotation] {
                              if (window)
                                  trashQuotation(window, actor, quotation);
                          }};
    }
    MessageBars::of(m_page).show(message);
}

// Turns a failure into a message and leads the user to its cause. Missing stock is handled first
// and returns, because it is a question and not yet a refusal.
void EditorSaving::explain(const Failure &failure, const Token &token, SaveStep step) {
    const AppLocalizations &texts = AppLocalizations::of();
    if (const auto missing = failure.as<NotEnoughStock>())
        return askAboutStock(missing->shortages, token, step);
    // Finishing a note is worded as creating it even if it was stored as a draft. The other
    // changes to a stored document are worded as an update.
    const bool finishesNote = step == SaveStep::Finish && m_model->form().isNote();
    QString text = m_model->state().editingInvoice && step != SaveStep::Draft && !finishesNote
                       ? texts.createInvoiceErrorUpdatingMessage(failure.text)
                       : texts.createInvoiceErrorCreatingMessage(failure.text);
    // The general text is replaced if the failure is of a known type, where the reason can be
    // given more precisely.
    if (const auto refused = failure.as<PaymentAmountRefused>())
        text = refused->exceedsTotal ? texts.paymentDialogExceedsOutstandingError()
                                     : texts.paymentDialogInvalidAmountError();
    else if (const auto below = failure.as<TotalBelowPaid>())
        text = texts.createInvoiceTotalBelowPaidMessage(
            AmountFormat::withSymbol(m_model->form().currencySymbol, below->paid));
    else if (const auto number = failure.as<InvoiceNumberValidationException>())
        text = invoiceNumberIssueText(number->issue);
    else if (const auto returned = failure.as<TooMuchReturned>())
        text = texts.returnValidationMaxQty(returned->product, Quantities::text(returned->left));
    else if (failure.as<DiscountTooHigh>())
        text = failure.text;
    // This second chain acts on the same failure: the signals name the product or field concerned,
    // and a refused number opens its dialog. Failures of other types get the message alone.
    if (const auto discount = failure.as<DiscountTooHigh>())
        Q_EMIT discountTooHigh(discount->productId);
    else if (failure.as<PaymentAmountRefused>())
        Q_EMIT paymentAmountRefused();
    else if (const auto returned = failure.as<TooMuchReturned>())
        Q_EMIT tooMuchReturned(returned->productId);
    else if (const auto number = failure.as<InvoiceNumberValidationException>())
        (new NumberDialog(m_page, m_model))->openRefused(number->issue);
    showBar(m_page, text, Message::Look::Error);
}

// Lists each product that falls short with what is available, needed and missing, then lets the
// user decide. Agreeing runs store() again from the start with the same step, so the checks are
// repeated and the form is read anew. The callback carries the token, so the repeated attempt
// belongs to the same save.
void EditorSaving::askAboutStock(const QList<StockShortage> &shortages, const Token &token, SaveStep step) {
    const AppLocalizations &texts = AppLocalizations::of();
    QString message = texts.createInvoiceStockShortMessage() + '\n';
    for (const StockShortage &one : shortages)
        message += "• " +
                   texts.createInvoiceStockShortLine(one.product, withUnit(one.available, one.unit),
                                                     withUnit(one.needed, one.unit),
                                                     withUnit(one.missing, one.unit)) +
                   '\n';
    message += '\n' + texts.createInvoiceStockShortFooter();
    AppError::confirm(m_page,
                      {.title = texts.createInvoiceStockShortTitle(),
                       .message = message,
                       .confirmLabel = texts.createInvoiceSaveAnywayButton(),
                       .tone = Tone::Amber,
                       .cancelLabel = texts.createInvoiceGoBackButton()},
                      [this, token, step] { store(token, step, true); });
}
