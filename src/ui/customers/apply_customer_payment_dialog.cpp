/*
 * Distributes a received payment over a customer's open invoices and stores it. The constructor
 * builds the form and starts the load; show then groups the invoices by currency, with one
 * AllocationRows for each. The chosen currency decides which of them rows() returns, and totals,
 * checks and payment all work on that one. allocate spreads the received sum over the rows, whose
 * changed signal refreshes the totals. apply writes only after isRight and isCovered have both
 * agreed. rows() and symbol() need show to have run with at least one invoice.
 */
#include "ui/customers/apply_customer_payment_dialog.h"

#include "core/sales/invoice_service.h"
#include "core/sales/payments/allocation.h"
#include "core/sales/payments/paying.h"
#include "core/text/amount_format.h"
#include "core/text/app_localizations.h"
#include "core/text/quantities.h"
#include "ui/customers/allocation_rows.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QKeyEvent>

namespace {

constexpr int dialogWidth = 760;
constexpr int widestName = 300;
constexpr char applyText[] = "Apply Payment";

QList<ListEntry> methodsInEnglish() {
    QList<ListEntry> methods = paymentMethodEntries();
    // Only the shown text is replaced by the method's value. The value itself, by which a choice
    // is identified, stays as it was.
    for (ListEntry &method : methods)
        method.text = method.value.toString();
    return methods;
}

// Counts the payments it is given, not the rows of the dialog: payments of 100 and 50 are reported
// as 150 across 2 invoices.
QString appliedText(const QString &symbol, const QList<InvoicePayment> &payments) {
    double sum = 0;
    for (const InvoicePayment &payment : payments)
        sum += payment.amountPaid;
    return "Applied " + AmountFormat::withSymbol(symbol, sum) + " across " +
           QString::number(payments.size()) + (payments.size() == 1 ? " invoice." : " invoices.");
}

} // namespace

ApplyCustomerPaymentDialog::ApplyCustomerPaymentDialog(const PageWork &work, const Customer &customer,
                                                       const QString &currency)
    : DialogFrame(work.page, "Receive Payment", dialogWidth),
      m_work(work),
      m_details({"Date", "Payment Method", "Select method", "Reference / Notes (optional)",
                 "e.g. cheque no., transaction ID..."},
                methodsInEnglish()) {
    setIcon("payments", Tone::Blue);
    setClosesOnPressBeside(true);
    Label *name = (new Label(customer.name, Text::Control, Weight::Bold, &QvPalette::mutedText))->elided();
    name->setMaximumWidth(widestName);
    addToTitle(name);
    // buildForm creates the fields that show fills in, so it has to run before the load is
    // started.
    content()->addWidget(
        m_view = new LoadedView(&m_loader, buildForm(), AppLocalizations::of().errorLoadingOpenInvoices()));
    m_view->setLeastHeight(0);
    addButton(Button::Kind::Outlined, "Close");
    m_apply = addButton(Button::Kind::Filled, applyText, [this] { apply(); });
    m_apply->setIcon("check");
    // Stays hidden until show has found open invoices, because apply can't work without rows.
    m_apply->hide();
    connect(work.guard, &ActionGuard::activeChanged, this, [this](bool applying) {
        m_apply->setBusy(applying);
        m_apply->setText(applying ? "Applying..." : applyText);
    });
    m_loader.load(
        [id = customer.id](Database &db) { return InvoiceService::getOpenInvoicesForCustomer(db, id); },
        [this, currency](const QList<Invoice> &open) { show(open, currency); });
}

QWidget *ApplyCustomerPaymentDialog::buildForm() {
    auto *form = new QWidget;
    QVBoxLayout *parts = rowsIn(form);
    parts->addWidget(m_currency = new DropDown("Currency"));
    connect(m_currency, &DropDown::chosen, this, &ApplyCustomerPaymentDialog::showCurrency);
    parts->addWidget(m_totals = new KeyFigureRow);

    m_received = new NumberField({}, {.decimals = TypedNumbers::mostDecimals});
    m_received->setHelp("Auto-allocates smallest invoice first");
    // Marks the received sum as newer than the shares. The next change to a share clears the mark,
    // and isCovered is less strict then.
    connect(m_received, &TextField::edited, this, [this] { m_isReceivedNew = true; });
    auto *spread = new Button(Button::Kind::Outlined, "Auto-allocate");
    spread->setMinimumHeight(Height::field);
    connect(spread, &Button::clicked, this, &ApplyCustomerPaymentDialog::allocate);
    auto *received = new QHBoxLayout;
    received->addWidget(m_received, 1);
    received->addWidget(spread, 0, Qt::AlignTop);
    parts->addLayout(received);

    parts->addWidget(m_heading = new Label({}, Text::Control, Weight::Bold));
    parts->addLayout(m_invoices = new QVBoxLayout);

    parts->addWidget(sideBySide({m_details.date, m_details.method}));
    parts->addWidget(m_details.notes);

    setSubmitFields({m_details.date, m_details.method});
    return form;
}

void ApplyCustomerPaymentDialog::show(const QList<Invoice> &open, const QString &currency) {
    if (open.isEmpty())
        return m_view->setEmpty(NoticeText{"task_alt", "No open invoices for this customer."});
    // The map sorts the currencies by code for the drop-down. Within a currency, the invoices keep
    // the order in which they were loaded.
    QMap<QString, QList<Invoice>> byCurrency;
    for (const Invoice &invoice : open)
        byCurrency[invoice.currencyCode].append(invoice);
    QList<ListEntry> codes;
    for (const auto &[code, invoices] : byCurrency.asKeyValueRange()) {
        codes.append({code, code});
        m_invoices->addWidget(m_rowsByCurrency[code] = new AllocationRows(invoices));
        connect(m_rowsByCurrency[code], &AllocationRows::changed, this, [this] {
            // Runs for typed shares as well as for those set by allocate. From then on the shares
            // count as the user's latest word, and a press beside the dialog no longer closes it
            // and loses them.
            m_isReceivedNew = false;
            setClosesOnPressBeside(false);
            showTotals();
        });
    }
    m_currency->setEntries(codes);
    // The currency asked for may have no open invoices. The one of the first loaded invoice is
    // used then, so that rows() finds an entry.
    m_currency->setValue(byCurrency.contains(currency) ? currency : open.first().currencyCode);
    m_currency->setVisible(codes.size() > 1);
    showCurrency();
    closeOnPressBesideUntilTyped(this);
    m_apply->show();
    m_received->setFocus();
}

AllocationRows *ApplyCustomerPaymentDialog::rows() const {
    return m_rowsByCurrency[m_currency->valueAs<QString>()];
}

QString ApplyCustomerPaymentDialog::symbol() const {
    // A currency gets its rows only when an invoice has been added to its list, so the list is
    // never empty here.
    return rows()->invoices().first().currencySymbol;
}

void ApplyCustomerPaymentDialog::showCurrency() {
    // The hidden rows keep their typed amounts, which show again when the user switches back. They
    // don't count towards the totals or the payment.
    for (AllocationRows *some : std::as_const(m_rowsByCurrency))
        some->setVisible(some == rows());
    m_received->setLabel("Amount Received (" + symbol() + ')');
    m_heading->setText("Open Invoices (oldest first) — " + QString::number(rows()->invoices().size()));
    showTotals();
}

double ApplyCustomerPaymentDialog::allocated() const {
    double sum = 0;
    // A text that gives no amount counts as 0, so the sum can be shown while the user is still
    // typing.
    for (const QString &typed : rows()->typed())
        sum += Allocation::amountOf(typed).value_or(0);
    return sum;
}

double ApplyCustomerPaymentDialog::outstanding() const {
    double sum = 0;
    for (const double balance : rows()->balances())
        sum += Allocation::payable(balance);
    return sum;
}

void ApplyCustomerPaymentDialog::showTotals() {
    // An error there compared it with the old sum.
    m_received->setError({});
    m_totals->setContents({{.label = "Total Outstanding",
                            .value = AmountFormat::withSymbol(symbol(), outstanding()),
                            .tone = Tone::Amber},
                           {.label = "Total Allocated",
                            .value = AmountFormat::withSymbol(symbol(), allocated()),
                            .tone = Tone::Green}});
}

// Enter in the field of the received sum only distributes it and moves on, so that the user sees the shares
// before paying.
void ApplyCustomerPaymentDialog::keyPressEvent(QKeyEvent *event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    // The order matters: allocate runs only for Enter in the received field. If the number there
    // is wrong, it returns false and the key goes no further, so the user stays at the error.
    if (!enter || !m_received->hasFocus() || allocate())
        DialogFrame::keyPressEvent(event);
}

bool ApplyCustomerPaymentDialog::allocate() {
    if (!areNumbersRight(m_received))
        return false;
    // An empty field compares as not greater than 0, so both an empty field and 0 leave the shares
    // as they are and still count as success. Otherwise the new shares replace those typed by
    // hand.
    if (const std::optional<double> received = m_received->value(); received > 0)
        rows()->setAmounts(Allocation::spread(*received, rows()->balances()));
    return true;
}

bool ApplyCustomerPaymentDialog::isRight() {
    if (!areNumbersRight(rows()))
        return false;
    // Works on the texts of all invoices, while the check above can only see fields of rows that
    // have been created.
    const std::optional<Allocation::Problem> problem = Allocation::check(rows()->typed(), rows()->balances());
    if (!problem)
        return true;
    using Kind = Allocation::Problem::Kind;
    if (problem->kind == Kind::aboveBalance)
        AppError::show(this, "Amount for " + rows()->invoices()[problem->invoice].displayNumber() +
                                 " exceeds its outstanding balance.");
    else if (problem->kind == Kind::nothingToPay)
        AppError::show(this, "Enter an amount for at least one invoice.");
    // The invoice may be far down without a row so far; focusRow creates the rows up to it.
    // Problems without a message of their own are shown by the focus alone.
    rows()->focusRow(problem->invoice);
    return false;
}

bool ApplyCustomerPaymentDialog::isCovered() {
    if (!areNumbersRight(m_received))
        return false;
    const std::optional<double> received = m_received->value();
    // The received sum is optional. Without it there is nothing to compare the shares with.
    if (!received)
        return true;
    // Positive if the invoices get more than was received: 500 allocated from 300 received gives
    // 200 missing.
    const double missing = Quantities::rounded(allocated() - *received);
    // Only what the invoices can still take counts as left. With 800 outstanding and 300
    // allocated, 500 received leaves 200. With 1000 received and all 800 allocated, nothing is
    // left, so a surplus beyond the debts is accepted.
    const double left = Quantities::rounded(std::min(*received, outstanding()) - allocated());
    // A rest blocks the payment only if the sum was typed after the last change to the shares. If
    // the user changed a share later, the rest is taken as intended. Missing money blocks it in
    // both cases.
    if (missing <= zeroAmount && (left <= zeroAmount || !m_isReceivedNew))
        return true;
    // At most one of the two values can be positive, so the sign of left is enough to pick the
    // message.
    m_received->setError(left > 0 ? AmountFormat::withSymbol(symbol(), left) +
                                        " of this isn't allocated to an invoice yet."
                                  : AppLocalizations::of().paymentAboveReceivedMessage(
                                        AmountFormat::withSymbol(symbol(), allocated()),
                                        AmountFormat::withSymbol(symbol(), *received)));
    m_received->setFocus();
    return false;
}

void ApplyCustomerPaymentDialog::apply() {
    // isRight comes first, because isCovered counts unreadable texts as 0 and the loop below
    // dereferences each amount.
    if (!isRight() || !isCovered())
        return;
    QList<PaymentAllocation> allocations;
    // Takes in each invoice of the chosen currency, also those with a share of 0.
    for (int i = 0; i < rows()->invoices().size(); ++i)
        allocations.append({rows()->invoices()[i], *Allocation::amountOf(rows()->typed()[i])});

    // The form is read now and copied into the job, so closing the dialog or typing on can't
    // change what is paid.
    m_work.outlasting().write(
        [allocations, paid = m_details.entry()](Database &db) {
            return Paying::payInvoices(db, allocations, paid.date, paid.method, paid.notes);
        },
        [open = QPointer(this), page = window(), symbol = symbol()](const QList<InvoicePayment> &payments) {
            // Null if the dialog was closed in the meantime. The message still appears, since the
            // window and the symbol were captured separately.
            if (open)
                open->close();
            AppError::showSuccess(page, appliedText(symbol, payments));
        },
        [](const QString &reason) -> QString { return "Failed to apply payment: " + reason; });
}
