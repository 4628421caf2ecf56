/*
 * Shows one customer's statements: a field for the customer, a list of currencies and a section
 * for each statement. setQuestion() drops the known customers and marks the card as outdated;
 * load() then runs at once if the card is visible, or else when it is next shown. Its job reads
 * the customers, unless they are known, and the statements, and take() stores both and refreshes
 * the field, the currencies and the sections. The chosen customer and currency are kept in the
 * shared ReportsState. m_handedOver decides whether the first customer may stand in for a missing
 * one.
 */
#include "ui/reports/tabs/statements_card.h"

#include "core/reports/tables/customer_tables.h"
#include "ui/reports/report_table_view.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/picked_field.h"
#include "ui/widgets/lists/record_picker.h"
#include "ui/widgets/pages/loaded_view.h"

#include <QKeyEvent>

/// Shows the chosen customer; a click opens the list of customers.
class CustomerChoice : public PickedField {
public:
    CustomerChoice() : PickedField(AppLocalizations::of().labelCustomer()) {
        setIcon("search");
        setEndIcon("expand_more");
    }

    void setShown(const QString &text) {
        // Stored before valueChanged(), because shownValue() answers with it.
        m_shown = text;
        valueChanged();
    }

    // Has to be set before the field can be used: pick() calls it directly, and an empty
    // std::function throws std::bad_function_call. StatementsCard sets it in its constructor.
    std::function<void()> pressed;

protected:
    QString shownValue() const override { return m_shown; }

    void pick() override { pressed(); }

    /// Enter opens the choice: there is no form that it could submit.
    void keyPressEvent(QKeyEvent *event) override {
        // Key_Return is the main key, Key_Enter the one on the number pad.
        if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
            pick();
        else
            PickedField::keyPressEvent(event);
    }

private:
    QString m_shown;
};

namespace {

constexpr int currencyWidth = 120;

// Filters the loaded customers by name or key, ignoring case and outer spaces. If only spaces were
// typed, all customers match. The chosen one gets a tick.
QList<ListEntry> customersLike(const QString &typed, const QList<CustomerStatementCustomer> &customers,
                               const QString &chosenKey) {
    const QString wanted = typed.trimmed();
    QList<ListEntry> entries;
    for (const auto &[key, name, invoiceCount] : customers)
        if (name.contains(wanted, Qt::CaseInsensitive) || key.contains(wanted, Qt::CaseInsensitive))
            entries.append({.text = name,
                            .value = key,
                            .after = key == chosenKey ? "✓" : "",
                            .line = AppLocalizations::of().dashboardInvoiceCountLabel(invoiceCount)});
    return entries;
}

/// The customer with this key. Without one: the first, or std::nullopt if only that customer was asked for.
std::optional<CustomerStatementCustomer> customerWith(const std::optional<QString> &key, bool onlyThisOne,
                                                      const QList<CustomerStatementCustomer> &customers) {
    const auto known = std::ranges::find(customers, key.value_or(QString()), &CustomerStatementCustomer::key);
    if (known != customers.end())
        return *known;
    // For an unknown key C and the customers A and B this gives A, or nothing if only C was asked
    // for. The check for an empty list comes first because first() needs an element.
    return onlyThisOne || customers.isEmpty() ? std::nullopt : std::optional(customers.first());
}

// The section has no parent when it is returned; showStatements() gives it one by adding it to the
// layout of m_sections.
QWidget *sectionOf(const CustomerStatement &statement, const QString &datePattern) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The symbol comes from the statement itself, since a question for all currencies doesn't name
    // a single one.
    const ReportFormat format{statement.currencySymbol, datePattern};
    auto *heading = new QHBoxLayout;
    heading->addWidget(new MarkView(Marks::pill(statement.currencyCode, Tone::Blue)), 0, Qt::AlignVCenter);
    heading->addWidget((new Label(statement.customerName, Text::Heading, Weight::Bold))->elided(), 1);
    auto *figures = new KeyFigureRow;
    figures->setContents(
        {{"account_balance_wallet", texts.reportsOpeningLabel(),
          format.screenMoney(statement.openingBalance)},
         {"receipt", texts.reportsInvoicedLabel(), format.screenMoney(statement.invoiced)},
         figure("payments", texts.paymentStatusPaid(), format.screenMoney(statement.paid), Tone::Green),
         {"summarize", texts.reportsClosingLabel(), format.screenMoney(statement.closingBalance)},
         figure("warning", texts.dashboardOverdueSectionTitle(), format.screenMoney(statement.overdue),
                Tone::Red)});
    auto *above = new QVBoxLayout;
    above->setContentsMargins(Gap::controls, Gap::tight, Gap::controls, Gap::inner);
    above->setSpacing(Gap::inner);
    above->addLayout(heading);
    above->addWidget(figures);

    auto *section = new QWidget;
    auto *rows = new QVBoxLayout(section);
    // Only the heading and the figures have margins, so the table reaches the edges of the
    // section.
    rows->setContentsMargins(0, 0, 0, 0);
    rows->addLayout(above);
    auto *lines = new ReportTableView(texts.reportsNoTransactionsMessage());
    rows->addWidget(lines);
    lines->setTable(statementTable(statement, datePattern));
    return section;
}

} // namespace

// What the job in load() hands to take(). The statements stay empty if no customer could be
// determined.
struct StatementsCard::Answer {
    QList<CustomerStatementCustomer> customers;
    QList<CustomerStatement> statements;
};

// Creates the field first, because the base class and m_customer both need the same pointer.
StatementsCard::StatementsCard(ReportsState &state) : StatementsCard(state, new CustomerChoice) {}

// A key that is already in the state means that the page was opened for this customer.
// m_handedOver then stays true until the user picks one.
StatementsCard::StatementsCard(ReportsState &state, CustomerChoice *customer)
    : ReportCard(customer),
      m_state(state),
      m_handedOver(state.statementCustomerKey.has_value()),
      m_customer(customer),
      m_sections(new QWidget) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_customer->pressed = [this] { pick(); };
    m_currency = addButtons(new DropDown(texts.onboardingCurrencyLabel()));
    m_currency->setFixedWidth(currencyWidth);
    m_currency->hide();
    connect(m_currency, &DropDown::chosen, this, [this](const QVariant &code) {
        m_state.statementCurrency = code.toString();
        // During a load only the state changes; take() reads the currency from there when the
        // answer arrives and draws the sections then.
        if (m_loader.state() == Loader::State::Idle)
            showStatements();
    });
    (new QVBoxLayout(m_sections))->setContentsMargins(0, 0, 0, 0);
    m_view = addTable(new LoadedView(&m_loader, m_sections, texts.authSomethingWentWrong()));
}

void StatementsCard::setQuestion(const ReportQuestion &asked) {
    m_asked = asked;
    // An empty list makes the next job read the customers again, since the new question may be for
    // another currency.
    m_customers.clear();
    m_upToDate = false;
    if (isVisible())
        load();
}

void StatementsCard::showEvent(QShowEvent *) {
    // m_upToDate starts as true, so nothing is loaded before the first question. Showing the card
    // again without a new question loads nothing either.
    if (!m_upToDate)
        load();
}

std::optional<QList<CustomerStatement>> StatementsCard::shown() const {
    if (m_loader.state() != Loader::State::Idle)
        return std::nullopt;
    // The filter works on this copy, so m_statements stays complete for the next choice of a
    // currency.
    QList<CustomerStatement> statements = m_statements;
    if (m_asked.allCurrencies)
        statements.removeIf(
            [this](const CustomerStatement &one) { return one.currencyCode != m_state.statementCurrency; });
    return statements;
}

void StatementsCard::pick() {
    // Once there are customers, the state also has a key: it was either handed over or set by
    // showCustomer(). The picker below relies on that when it dereferences the key.
    if (m_customers.isEmpty())
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    auto *picker = new RecordPicker(
        this,
        {texts.reportsSelectCustomerTitle(), texts.createInvoiceSearchCustomerLabel(),
         texts.reportsNoCustomersMatchSearchMessage()},
        {}, {},
        [customers = m_customers, key = *m_state.statementCustomerKey](Database &, const QString &typed) {
            return customersLike(typed, customers, key);
        },
        0);
    connect(picker, &RecordPicker::chosen, this, [this](const QVariant &key) {
        // The user's own choice ends the handover, so from now on the first customer may stand in
        // if this one is missing later.
        m_handedOver = false;
        // std::exchange stores the new key and returns the old one, so picking the same customer
        // again loads nothing.
        if (std::exchange(m_state.statementCustomerKey, key.toString()) != key.toString())
            load();
    });
    picker->open();
}

void StatementsCard::load() {
    // Set before the job starts, so that a show event in the meantime doesn't begin a second load.
    m_upToDate = true;
    // Hidden while loading, so that the old statement isn't taken for the new customer's.
    m_sections->hide();
    // If the customers are known, the field can name the new one at once, without waiting for the
    // statements.
    if (!m_customers.isEmpty())
        showCustomer();
    // The job works on copies, so later changes to the card or the state don't affect it while it
    // runs.
    m_loader.load(
        [known = m_customers, key = m_state.statementCustomerKey, onlyThisOne = m_handedOver,
         asked = m_asked](Database &db) {
            const ReportScope scope = asked.scope();
            // Choosing another customer reuses the list; only a new question makes the job read it
            // again.
            Answer answer{known.isEmpty() ? ReportService::getStatementCustomers(db, scope.currencyCode)
                                          : known};
            // The same rule as in showCustomer(), so that the field and the statements are about
            // the same customer.
            if (const auto customer = customerWith(key, onlyThisOne, answer.customers))
                answer.statements =
                    ReportService::getCustomerStatements(db, customer->key, scope, asked.today);
            return answer;
        },
        [this](const Answer &answer) { take(answer); });
}

void StatementsCard::take(const Answer &answer) {
    // Both lists are stored first, because showCustomer() and showStatements() work on the
    // members.
    m_customers = answer.customers;
    m_statements = answer.statements;
    m_customer->setEnabled(!m_customers.isEmpty());
    showCustomer();
    QList<ListEntry> currencies;
    for (const CustomerStatement &one : m_statements)
        currencies.append({one.currencyCode, one.currencyCode});
    m_currency->setEntries(currencies);
    m_currency->setValue(m_state.statementCurrency.value_or(QString()));
    // The previous currency is kept if the new statements have it. With EUR in the state and
    // statements in USD and GBP nothing is selected, so USD, the first, is taken.
    if (m_currency->currentIndex() < 0 && !currencies.isEmpty())
        m_currency->setCurrentIndex(0);
    // Written back before showStatements(), since shown() filters by the currency in the state and
    // not by the list.
    m_state.statementCurrency = m_currency->valueAs<QString>();
    m_currency->setVisible(m_asked.allCurrencies && !currencies.isEmpty());
    showStatements();
}

void StatementsCard::showCustomer() {
    const auto customer = customerWith(m_state.statementCustomerKey, m_handedOver, m_customers);
    const AppLocalizations &texts = AppLocalizations::of();
    // A handed-over key stays in the state even if no customer has it; the field then asks for a
    // choice. Otherwise the state follows the customer that is really shown, or is cleared if
    // there is none.
    if (!m_handedOver)
        m_state.statementCustomerKey = customer ? std::optional(customer->key) : std::nullopt;
    m_customer->setShown(customer ? texts.reportsLabelWithCountLabel(customer->name, customer->invoiceCount)
                                  : texts.reportsSelectCustomerTitle());
}

void StatementsCard::showStatements() {
    const AppLocalizations &texts = AppLocalizations::of();
    const QList<CustomerStatement> statements = shown().value_or(QList<CustomerStatement>());
    // Deleting a section deletes its contents too. A recursive search would therefore also return
    // widgets that are already gone by the time qDeleteAll reaches them.
    qDeleteAll(m_sections->findChildren<QWidget *>(Qt::FindDirectChildrenOnly));
    for (const CustomerStatement &statement : statements)
        m_sections->layout()->addWidget(sectionOf(statement, m_asked.settings.datePattern));
    // Nothing to show has two causes: there are no customers at all, or the chosen one has no
    // statement.
    const NoticeText nothing{"bar_chart", m_customers.isEmpty()
                                              ? texts.reportsNoCustomersWithInvoicesMessage()
                                              : texts.reportsNoStatementActivityMessage()};
    m_view->setEmpty(statements.isEmpty() ? std::optional(nothing) : std::nullopt);
}
