/*
 * Builds two dialogs for supplier bills: one shows a bill with its items, totals and payments, the
 * other records a payment. The detail dialog works on its own copy of the bill and replaces the
 * payments in it after each load; the sums and the record button follow from that copy. Its record
 * button opens the payment dialog with an extended reload, which updates the caller's list and
 * then the detail dialog. The payment dialog writes only if the amount paid is still what it was
 * on opening.
 */
#include "ui/purchases/bills/bill_dialogs.h"

#include "core/purchases/supplier_service.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"
#include "core/text/optional_text.h"
#include "core/text/quantities.h"
#include "ui/dialogs/sales/payment_fields.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/purchases/purchase_texts.h"
#include "ui/widgets/cards/figure_row.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/pages/loaded_view.h"

namespace {

constexpr int paymentWidth = 420;
constexpr int detailWidth = 700;
constexpr int totalsWidth = 300;

QWidget *inCard(QWidget *table) {
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(table);
    return card;
}

// The sums are filled twice: at once from the payments that came with the bill, and again when
// loadPayments() has read the stored ones. The items and totals are filled once, in the
// constructor.
class BillDetailDialog : public DialogFrame {
public:
    BillDetailDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol,
                     std::function<void()> onEdit)
        : DialogFrame(work.page, '#' + numberOrId(bill), detailWidth), m_bill(bill), m_symbol(symbol) {
        const AppLocalizations &texts = AppLocalizations::of();
        setIcon("receipt_long", Tone::Blue);
        setClosesOnPressBeside(true);
        auto *edit = new Button(Button::Kind::Icon, texts.actionEdit(), "edit");
        connect(edit, &Button::clicked, this, [this, onEdit = std::move(onEdit)] {
            close();
            onEdit();
        });
        addToTitle(edit);

        QStringList about{supplierOrUnknown(bill), AppFormatters::formatShortDate(bill.billDate)};
        if (bill.isDraft)
            about.append(texts.quotationStatusDraft());
        content()->addWidget(Label::muted(about.join(" · "))->wrapped());
        // Missing notes and blank notes are treated alike: neither gets a heading.
        if (const std::optional<QString> notes = unlessBlank(bill.notes.value_or(QString()))) {
            addHeading(texts.purchaseBillMgmtNotesLabel());
            content()->addWidget((new Label(*notes))->wrapped());
        }
        addHeading(texts.purchaseBillMgmtItemsLabel());
        content()->addWidget(inCard(itemsTable()));
        content()->addWidget(totals(), 0, Qt::AlignRight);
        content()->addWidget(m_sums);
        addHeading(texts.paymentDialogHistoryTitle());
        content()->addWidget(history());

        addButton(Button::Kind::Outlined, texts.actionClose());
        // A copy of the caller's work whose reload runs the original one first and then reads the
        // payments here again. The dialog is held by a QPointer because it may have been closed
        // before the reload runs.
        PageWork thenAgain = work;
        thenAgain.reload = [list = work.reload, open = QPointer(this)] {
            list();
            if (open)
                open->loadPayments();
        };
        // Passes m_bill as it is at the time of the press, so the payment dialog starts from the
        // balance after the payments loaded so far.
        m_record = addButton(Button::Kind::Filled, texts.actionRecordPayment(),
                             [this, thenAgain] { showSupplierPaymentDialog(thenAgain, m_bill, m_symbol); });
        m_record->setIcon("payments");
        // Each change of the loader's state hides the button, and only the callback in
        // loadPayments() shows it again. It is therefore out of reach while payments are loading
        // or after a failure, when the balance may be out of date.
        connect(&m_loader, &Loader::stateChanged, m_record, &QWidget::hide);
        // Shows figures at once, without waiting for the load that follows.
        showSums();
        loadPayments();
    }

private:
    QString money(double amount) const { return AmountFormat::withSymbol(m_symbol, amount); }

    /// Less space below the heading than above it.
    void addHeading(const QString &text) {
        content()->addSpacing(Gap::inner);
        content()->addWidget(Label::groupHeading(text));
    }

    QWidget *itemsTable() {
        const AppLocalizations &texts = AppLocalizations::of();
        // Makes a right-aligned column from a title and a function that gives the text for an
        // item. That function is captured by value, because the table calls it after this method
        // has returned.
        const auto number = [](const QString &title, auto text) {
            return TableColumn<PurchaseBillItem>{.title = title,
                                                 .share = 1,
                                                 .cell =
                                                     [text](const PurchaseBillItem &item) {
                                                         return TableCell(
                                                             Marks::amount(text(item), {}, Weight::Regular));
                                                     },
                                                 .alignment = Qt::AlignRight};
        };
        auto *table = new Table<PurchaseBillItem>(TableView::Header::Plain);
        table->setAccessibleName(texts.purchaseBillMgmtItemsLabel());
        table->setColumns(
            {{.title = texts.purchaseBillMgmtColItem(),
              .share = 3,
              .cell = [](const PurchaseBillItem &item) { return TableCell(item.productName); }},
             number(texts.purchaseBillMgmtQtyDetailLabel(),
                    [](const auto &item) { return Numbers::toText(item.quantity); }),
             number(texts.purchaseBillMgmtColCost(),
                    [](const auto &item) { return AmountFormat::money(item.costPerUnit); }),
             number(texts.purchaseBillMgmtColTaxPercent(),
                    [](const auto &item) { return Quantities::text(item.taxRate); }),
             number(texts.fieldTotalLabel(), [this](const auto &item) { return money(item.total()); })});
        table->setRows(m_bill.items);
        return table;
    }

    // Filled once and not kept in a member: new payments change the amount paid and the balance,
    // and those are shown in m_sums.
    QWidget *totals() {
        const AppLocalizations &texts = AppLocalizations::of();
        auto *all = new QWidget;
        all->setMinimumWidth(totalsWidth);
        auto *rows = new QVBoxLayout(all);
        rows->setContentsMargins(0, 0, Gap::controls, 0);
        rows->setSpacing(Gap::tight);
        rows->addWidget(new FigureRow({texts.fieldSubtotalLabel(), money(m_bill.subtotal())}));
        rows->addWidget(new FigureRow({texts.fieldTaxLabel(), money(m_bill.tax())}));
        rows->addWidget(new FigureRow({texts.fieldTotalLabel(), money(m_bill.total()), {}, true}));
        return all;
    }

    QWidget *history() {
        // Takes a pointer to an optional member and returns the cell function for it, so one
        // helper serves both the method and the notes. A missing value is passed on as an empty
        // text.
        const auto text = [](std::optional<QString> SupplierPayment::*member) {
            return [member](const SupplierPayment &payment) {
                return Marks::textOrDash((payment.*member).value_or(QString()));
            };
        };
        m_payments->setAccessibleName(AppLocalizations::of().paymentDialogHistoryTitle());
        m_payments->setColumns(
            {{.width = 100,
              .cell =
                  [](const SupplierPayment &payment) {
                      // datePaid is a day without a time, so the start of that day in UTC is what
                      // the formatter gets.
                      return TableCell(
                          Marks::text(AppFormatters::formatShortDate(payment.datePaid.startOfDay(Qt::UTC)))
                              .uncut());
                  }},
             {.share = 1,
              .cell =
                  [this](const SupplierPayment &payment) {
                      return TableCell(Marks::amount(money(payment.amountPaid), Tone::Green));
                  },
              .alignment = Qt::AlignRight},
             {.share = 1, .cell = text(&SupplierPayment::paymentMethod)},
             {.share = 2, .cell = text(&SupplierPayment::notes)}});
        // The view shares m_loader with loadPayments(), so it can follow the state of the load and
        // show the failure text in place of the table.
        m_history =
            new LoadedView(&m_loader, inCard(m_payments), AppLocalizations::of().authSomethingWentWrong());
        m_history->setLeastHeight(0);
        return m_history;
    }

    void loadPayments() {
        m_loader.load(
            [id = m_bill.id](Database &db) { return SupplierPaymentService::getPaymentsForBill(db, id); },
            [this](const QList<SupplierPayment> &payments) {
                // Has to come first, because the balance and the sums below are worked out from
                // the payments in m_bill.
                m_bill.payments = payments;
                m_payments->setRows(payments);
                const NoticeText none{.title = AppLocalizations::of().paymentDialogNoPaymentsMessage()};
                // An empty optional removes the notice again once a first payment has been
                // recorded.
                m_history->setEmpty(payments.isEmpty() ? std::optional(none) : std::nullopt);
                // Drafts take no payments, and neither does a bill with nothing left to pay. A
                // final bill with a balance of 25 shows the button; once a payment brings it to 0,
                // the button stays hidden.
                m_record->setVisible(!m_bill.isDraft && m_bill.balance() > 0);
                showSums();
            });
    }

    // Called again after each load, so it replaces the whole contents. The balance is amber while
    // something is owed and green at 0 or below.
    void showSums() {
        const AppLocalizations &texts = AppLocalizations::of();
        m_sums->setContents(
            {{.label = texts.fieldTotalLabel(), .value = money(m_bill.total()), .tone = Tone::Grey},
             {.label = texts.paymentDialogAmountPaidLabel(),
              .value = money(m_bill.amountPaid()),
              .tone = Tone::Green},
             {.label = texts.invoiceMgmtColOutstanding(),
              .value = money(m_bill.balance()),
              .tone = m_bill.balance() > 0 ? Tone::Amber : Tone::Green}});
    }

    // Not const, unlike m_symbol, because loadPayments() replaces its payments.
    PurchaseBill m_bill;
    const QString m_symbol;
    Loader m_loader;
    // Created with the members, so that the constructor can place it in the layout before
    // showSums() fills it.
    KeyFigureRow *const m_sums = new KeyFigureRow;
    Table<SupplierPayment> *const m_payments = new Table<SupplierPayment>(TableView::Header::None);
    // Set by history(), which has to run before the first loadPayments(), since the callback there
    // uses it unchecked. The same holds for m_record, set in the constructor.
    LoadedView *m_history = nullptr;
    Button *m_record = nullptr;
};

} // namespace

void showSupplierPaymentDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *fields = new PaymentFields({.symbol = symbol,
                                      .methods = refundMethodEntries(),
                                      .notesLabel = texts.createInvoiceNotesOptionalLabel()});
    // The balance is set before it is offered, since offerBalance() is given no amount of its own.
    fields->setOutstanding(bill.balance());
    fields->offerBalance();
    auto *dialog = new DialogFrame(work.page, texts.actionRecordPayment(), paymentWidth);
    dialog->setIcon("payments", Tone::Blue);
    dialog->content()->addWidget(fields);
    // Runs after this function has returned, so it copies the work and the pointers; only the
    // texts are kept by reference. paidBefore is fixed now, when the dialog is built, and so
    // records what the user saw when deciding on the amount.
    const auto recordPayment = [=, &texts, id = bill.id, paidBefore = bill.amountPaid()] {
        // Without an accepted entry nothing is written and the dialog stays open for correction.
        const std::optional<PaymentEntry> entry = fields->checkedEntry();
        if (!entry)
            return;
        // The check and the payment are made in the same write. If 200 was paid on opening and
        // another window has since added 50, the total is 250, the difference of 50 exceeds
        // zeroAmount and nothing is recorded. Smaller differences count as equal because the sums
        // are doubles.
        work.outlasting().write(
            [=](Database &db) {
                // The new payment may be the same one, entered in another window.
                if (std::abs(SupplierPaymentService::getTotalPaidForBill(db, id) - paidBefore) > zeroAmount)
                    return false;
                SupplierPaymentService::payBill(db, id,
                                                {entry->amount, entry->date, entry->method, entry->notes});
                return true;
            },
            [page = work.page->window(), open = QPointer(dialog), &texts](bool recorded) {
                // Closes after a refusal too, because the balance it offers no longer holds. The
                // message goes to the window of the page, which does not depend on this dialog
                // being open.
                if (open)
                    open->close();
                // A refusal arrives here as false and not as an error, so it needs its own
                // message; the function below words actual failures.
                if (recorded)
                    AppError::showSuccess(page, texts.purchaseBillMgmtPaymentRecordedMessage());
                else
                    AppError::show(page,
                                   texts.paymentDialogRecordFailedMessage(texts.refusalBillPaidAgain()));
            },
            [](const QString &reason) {
                return AppLocalizations::of().paymentDialogRecordFailedMessage(reason);
            });
    };
    dialog->addSaveButtons(*work.guard, texts.actionRecordPayment(), recordPayment)->setIcon("check");
    dialog->open();
    fields->focusAmount();
}

void showBillDetailDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol,
                          std::function<void()> onEdit) {
    (new BillDetailDialog(work, bill, symbol, std::move(onEdit)))->open();
}
