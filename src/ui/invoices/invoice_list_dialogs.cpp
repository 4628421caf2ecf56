#include "ui/invoices/invoice_list_dialogs.h"

#include "core/customers/customer_service.h"
#include "core/records/labels.h"
#include "ui/invoices/range_fields.h"
#include "ui/session/setting_switch.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/sort_dialog.h"

#include <QKeyEvent>

namespace {

template <class Choice>
ChipRow *chipsFor(const QList<std::pair<Choice, QString>> &choices) {
    QList<ChipRow::Entry> entries;
    for (const auto &[choice, text] : choices)
        entries.append({text, int(choice)});
    return new ChipRow(entries);
}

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
        auto *rows = new QVBoxLayout(this);
        rows->setContentsMargins(0, 0, 0, 0);
        rows->setSpacing(Gap::controls);
        rows->addWidget(m_hidePaid);
        rows->addWidget(m_hideDeclined);
        const auto add = [rows](const QString &title, QWidget *group) {
            rows->addWidget(new Label(title, Text::Body, Weight::Bold));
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
    const AppLocalizations &texts = AppLocalizations::of();
    SwitchRow *m_hidePaid;
    SwitchRow *m_hideDeclined;
    ChipRow *m_payment;
    ChipRow *m_due;
    DateRangeFields *m_dates;
    NumberRangeFields *m_numbers;
};

struct SortOption {
    InvoiceOrder orderBy;
    bool ascending;
    const char *icon;
    QString label;
};

QList<SortOption> sortOptions() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {{InvoiceOrder::id, false, "fiber_new", texts.invoiceMgmtSortRecentlyAdded()},
            {InvoiceOrder::id, true, "history", texts.invoiceMgmtSortOldestAdded()},
            {InvoiceOrder::date, false, "calendar_today", texts.invoiceMgmtSortDateNewest()},
            {InvoiceOrder::date, true, "calendar_today", texts.invoiceMgmtSortDateOldest()},
            {InvoiceOrder::customerName, true, "sort_by_alpha", texts.invoiceMgmtSortCustomerAZ()},
            {InvoiceOrder::customerName, false, "sort_by_alpha", texts.invoiceMgmtSortCustomerZA()}};
}

struct CustomerChoice {
    CustomerName customer;
    QString line;
};

QList<CustomerChoice> readCustomers(Database &db, const QString &type) {
    QHash<QString, Customer> saved;
    for (const Customer &customer : CustomerService::getAllCustomers(db))
        saved.insert(customer.id, customer);
    QList<CustomerChoice> choices;
    for (const CustomerName &named : InvoiceService::getCustomersWithInvoices(db, type)) {
        const auto customer = saved.constFind(named.id);
        if (customer != saved.constEnd())
            choices.append({{named.id, customer->name}, customer->businessName});
        else
            choices.append(
                {{named.id, named.name.isEmpty() ? "Unknown" : named.name}, "Not saved as a customer"});
    }
    std::stable_sort(choices.begin(), choices.end(), [](const CustomerChoice &a, const CustomerChoice &b) {
        return a.customer.name.toLower() < b.customer.name.toLower();
    });
    return choices;
}

/// A search field above the list that it narrows. The arrow keys move in the list while the field is typed
/// into.
class CustomerList : public QWidget {
public:
    CustomerList(const QList<CustomerChoice> &choices, std::function<void(const CustomerName &)> choose)
        : m_choices(choices),
          m_search(new SearchField("Search customers…", 0)),
          m_list(new EntryList(this)),
          m_nothing(new Label("No customers found", Text::Body, Weight::Regular, &QvPalette::mutedText)) {
        auto *rows = new QVBoxLayout(this);
        rows->setContentsMargins(0, 0, 0, 0);
        rows->setSpacing(Gap::inner);
        rows->addWidget(m_search);
        rows->addWidget(m_list, 1);
        rows->addWidget(m_nothing, 1, Qt::AlignCenter);
        setFixedHeight(340);
        m_list->setFocusPolicy(Qt::NoFocus);
        connect(m_search, &TextField::textChanged, this, &CustomerList::narrow);
        connect(m_list, &EntryList::chosen, this, [this, choose = std::move(choose)](int row) {
            choose(m_choices[m_list->entries()[row].value.toInt()].customer);
        });
        for (QWidget *part : m_search->findChildren<QWidget *>())
            part->installEventFilter(this);
        narrow({});
    }

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (event->type() == QEvent::KeyPress) {
            auto *key = static_cast<QKeyEvent *>(event);
            for (const int forList : {Qt::Key_Up, Qt::Key_Down, Qt::Key_Return, Qt::Key_Enter})
                if (key->key() == forList) {
                    m_list->keyPressEvent(key);
                    return true;
                }
        }
        return QWidget::eventFilter(watched, event);
    }

private:
    void narrow(const QString &text) {
        QList<ListEntry> entries;
        for (int i = 0; i < m_choices.size(); ++i)
            if (const CustomerChoice &choice = m_choices[i];
                choice.customer.name.contains(text, Qt::CaseInsensitive))
                entries.append({.text = choice.customer.name, .value = i, .line = choice.line});
        m_list->setEntries(entries);
        m_list->setVisible(!entries.isEmpty());
        m_nothing->setVisible(entries.isEmpty());
    }

    QList<CustomerChoice> m_choices;
    SearchField *m_search;
    EntryList *m_list;
    Label *m_nothing;
};

} // namespace

void showInvoiceFilter(QWidget *page, const InvoiceListFilter &filter, const QString &datePattern,
                       std::function<void(const InvoiceListFilter &)> apply) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.invoiceMgmtFilterInvoicesTitle(), 428);
    auto *form = new FilterForm(datePattern);
    form->setFilter(filter);
    dialog->content()->addWidget(form);
    dialog->addFirstButton(texts.actionReset(), [form] { form->setFilter({.hideDeclined = false}); });
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    dialog->addButton(Button::Kind::Filled, texts.actionApply(), [=] {
        const InvoiceListFilter chosen = form->filter();
        dialog->close();
        apply(chosen);
    });
    dialog->open();
}

void showInvoiceSort(QWidget *page, InvoiceOrder orderBy, bool ascending,
                     std::function<void(InvoiceOrder, bool)> choose) {
    const QList<SortOption> options = sortOptions();
    QList<ListEntry> entries;
    int current = 0;
    for (const SortOption &option : options) {
        if (option.orderBy == orderBy && option.ascending == ascending)
            current = int(entries.size());
        entries.append({.text = option.label, .icon = option.icon});
    }
    chooseOrder(page, entries, current,
                [=](int row) { choose(options[row].orderBy, options[row].ascending); });
}

void pickInvoiceCustomer(const PageWork &work, const QString &type,
                         std::function<void(const CustomerName &)> choose) {
    work.read([type](Database &db) { return readCustomers(db, type); },
              [=](const QList<CustomerChoice> &choices) {
                  auto *dialog = new DialogFrame(work.page, "Filter by Customer", 428);
                  dialog->content()->addWidget(new CustomerList(choices, [=](const CustomerName &customer) {
                      dialog->close();
                      choose(customer);
                  }));
                  dialog->addButton(Button::Kind::Outlined, "Cancel");
                  dialog->open();
              });
}
