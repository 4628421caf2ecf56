/*
 * Builds the two dialogs that narrow a document list: one for payment, due date and ranges, the
 * other for a customer. The filter dialog copies a filter into a form and hands a new one to the
 * callback after Apply. The customer dialog first reads the customers who have documents of the
 * type, then opens a picker that searches this list in memory. Neither dialog touches the document
 * list itself; that is left to the caller's callback.
 */
#include "ui/invoices/invoice_list_dialogs.h"

#include "core/customers/customer_service.h"
#include "core/records/labels.h"
#include "ui/invoices/range_fields.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/lists/record_picker.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

// The chips carry the enum value as an int, so FilterForm has to cast in both directions when it
// sets or reads a choice.
template <class Choice>
ChipRow *chipsFor(const QList<std::pair<Choice, QString>> &choices) {
    QList<ChipRow::Entry> entries;
    for (const auto &[choice, text] : choices)
        entries.append({text, int(choice)});
    return new ChipRow(entries);
}

// Keeps the filter only in its widgets: setFilter writes all eight fields and filter() reads them
// back. A field added to InvoiceListFilter needs a place in both, or it is lost when the user
// presses Apply.
class FilterForm : public QWidget {
public:
    explicit FilterForm(const QString &datePattern)
        : m_hidePaid(new SwitchRow("check_circle", texts.invoiceMgmtHideFullyPaidLabel())),
          m_hideDeclined(new SwitchRow("cancel", texts.invoiceMgmtHideDeclinedLabel())),
          m_payment(chipsFor<PaymentFilter>({{PaymentFilter::all, texts.invoiceMgmtStatusAllLabel()},
                                             {PaymentFilter::paid, texts.paymentStatusPaid()},
                                             {PaymentFilter::partial, texts.paymentStatusPartial()},
                                             {PaymentFilter::unpaid, texts.paymentStatusUnpaid()},
                                             {PaymentFilter::declined, texts.invoiceStatusDeclinedBadge()}})),
          m_due(chipsFor<DueFilter>({{DueFilter::all, texts.invoiceMgmtDueAllLabel()},
                                     {DueFilter::overdue, texts.invoiceMgmtOverdueBadge()},
                                     {DueFilter::dueToday, texts.invoiceMgmtDueTodayLabel()},
                                     {DueFilter::dueWeek, texts.invoiceMgmtDueWeekLabel()},
                                     {DueFilter::dueMonth, texts.invoiceMgmtDueMonthLabel()}})),
          m_dates(new DateRangeFields(datePattern)),
          m_numbers(new NumberRangeFields(texts.invoiceMgmtFromHashLabel(), texts.invoiceMgmtToHashLabel())) {
        QVBoxLayout *rows = rowsIn(this);
        rows->addWidget(m_hidePaid);
        rows->addWidget(m_hideDeclined);
        const auto add = [rows](const QString &title, QWidget *group) {
            rows->addWidget(Label::groupHeading(title));
            rows->addWidget(group);
        };
        add(texts.invoiceMgmtPaymentStatusLabel(), m_payment);
        add(texts.invoiceMgmtDueDateLabel(), m_due);
        add(texts.invoiceMgmtInvoiceDateRangeLabel(), m_dates);
        add(texts.invoiceMgmtInvoiceNumberRangeLabel(), m_numbers);
    }

    void setFilter(const InvoiceListFilter &filter) {
        m_hidePaid->setOn(filter.hideFullyPaid);
        m_hideDeclined->setOn(filter.hideDeclined);
        m_payment->setValue(int(filter.paymentFilter));
        m_due->setValue(int(filter.dueFilter));
        m_dates->setRange(filter.fromDate, filter.toDate);
        m_numbers->setRange(filter.fromNumber, filter.toNumber);
    }

    InvoiceListFilter filter() const {
        return {.fromDate = m_dates->from(),
                .toDate = m_dates->to(),
                .fromNumber = m_numbers->from(),
                .toNumber = m_numbers->to(),
                .dueFilter = DueFilter(m_due->valueAs<int>()),
                .paymentFilter = PaymentFilter(m_payment->valueAs<int>()),
                .hideFullyPaid = m_hidePaid->isOn(),
                .hideDeclined = m_hideDeclined->isOn()};
    }

private:
    // Declared first because members are initialized in the order of declaration, and the widgets
    // below take their labels from it.
    const AppLocalizations &texts = AppLocalizations::of();
    SwitchRow *m_hidePaid;
    SwitchRow *m_hideDeclined;
    ChipRow *m_payment;
    ChipRow *m_due;
    DateRangeFields *m_dates;
    NumberRangeFields *m_numbers;
};

/// The value of an entry is the customer's id.
QList<ListEntry> readCustomers(Database &db, const QString &type) {
    // Indexed by id, so that the loop below finds a customer's record without a query for each
    // one.
    QHash<QString, Customer> saved;
    for (const Customer &customer : CustomerService::getAllCustomers(db))
        saved.insert(customer.id, customer);
    QList<ListEntry> entries;
    // A saved customer is shown with the name and business name of the current record. Otherwise
    // the name that came with the documents is used, or "Unknown" if that is empty.
    for (const auto &[id, name] : InvoiceService::getCustomersWithInvoices(db, type))
        if (const auto customer = saved.constFind(id); customer != saved.constEnd())
            entries.append({.text = customer->name, .value = id, .line = customer->businessName});
        else
            entries.append(
                {.text = name.isEmpty() ? "Unknown" : name, .value = id, .line = "Not saved as a customer"});
    // Lower case puts "anna" before "Bert", which a plain comparison would not do. The stable sort
    // leaves entries with equal names in the order of the query.
    std::stable_sort(entries.begin(), entries.end(), [](const ListEntry &a, const ListEntry &b) {
        return a.text.toLower() < b.text.toLower();
    });
    return entries;
}

} // namespace

void showInvoiceFilter(QWidget *page, const InvoiceListFilter &filter, const QString &datePattern,
                       std::function<void(const InvoiceListFilter &)> apply) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.invoiceMgmtFilterInvoicesTitle(), 428);
    auto *form = new FilterForm(datePattern);
    form->setFilter(filter);
    dialog->content()->addWidget(form);
    // Resets only the widgets; the list keeps its old filter until Apply is pressed. hideDeclined
    // is given explicitly, as in InvoiceListChoices, so that a reset matches the filter a list
    // starts with.
    dialog->addFirstButton(texts.actionReset(), [form] { form->setFilter({.hideDeclined = false}); });
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    // If areNumbersRight returns false, the dialog stays open with its input and apply is not
    // called.
    dialog->addButton(Button::Kind::Filled, texts.actionApply(), [=] {
        if (!areNumbersRight(form))
            return;
        // Read before close(), because the form is part of the dialog and may not outlive it.
        const InvoiceListFilter chosen = form->filter();
        dialog->close();
        apply(chosen);
    });
    dialog->open();
}

void pickInvoiceCustomer(const PageWork &work, const QString &type,
                         std::function<void(const CustomerName &)> choose) {
    work.read(
        [type](Database &db) { return readCustomers(db, type); },
        [=](const QList<ListEntry> &all) {
            // Searches a copy of the list that was read before the picker opened, so the database
            // argument is not needed. An empty search text keeps all entries, since contains() is
            // true for it.
            const auto matching = [all](Database &, const QString &typed) {
                QList<ListEntry> found = all;
                found.removeIf(
                    [&](const ListEntry &entry) { return !entry.text.contains(typed, Qt::CaseInsensitive); });
                return found;
            };
            auto *picker =
                new RecordPicker(work.page, {"Filter by Customer", "Search customers…", "No customers found"},
                                 {}, {}, matching, 0);
            picker->addButton(Button::Kind::Outlined, "Cancel");
            // The signal carries only the id, so the name is looked up in the list that fills the
            // picker. The id must be one of its values, as the result of find() is dereferenced
            // directly.
            QObject::connect(picker, &RecordPicker::chosen, work.page, [all, choose](const QVariant &id) {
                choose({id.toString(), std::ranges::find(all, id, &ListEntry::value)->text});
            });
            picker->open();
        });
}
