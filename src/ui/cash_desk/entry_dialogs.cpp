/*
 * Provides the dialogs that record or edit money at the cash desk: exchanges, movements,
 * adjustments and the opening balance. showEntryDialog() picks the class by the look of the type.
 * Each class fills its fields from the entry being edited or from defaults, and its save() turns
 * them into a ledger entry or, for the opening balance, a day and two balances. The parts they
 * have in common, such as amount fields, date and notes, come from EntryForm.
 */
#include "ui/cash_desk/entry_dialogs.h"

#include "core/cash_desk/cash_ledger_service.h"
#include "core/customers/customer_service.h"
#include "core/records/invoice_totals.h"
#include "core/storage/jobs/loader.h"
#include "core/text/numbers.h"
#include "core/text/optional_text.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/choices/choice_field.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

using Texts = AppLocalizations;
using Editing = std::optional<CashLedgerEntry>;

constexpr int exchangeWidth = 640;
constexpr int mostSuggestions = 8;

// Each suggestion carries the whole customer as its value, so picking one gives the dialog the
// phone number and the id without another read. An empty text finds nothing and asks the database
// nothing.
QList<ListEntry> customersFor(Database &db, const QString &typed) {
    QList<ListEntry> entries;
    if (!typed.isEmpty())
        for (const Customer &customer :
             CustomerService::getCustomerListPage(db, {.search = typed, .limit = mostSuggestions}))
            entries.append({.text = customer.name,
                            .value = QVariant::fromValue(customer),
                            .icon = "person",
                            .line = bulleted({customer.phone, customer.businessName})});
    return entries;
}

// Records an exchange between cash and the UPI or bank account, with a fee and, if wanted, a
// customer. A sentence below the fields says what will happen, and a warning appears if the
// account that pays out holds too little.
class ExchangeDialog : public EntryForm {
public:
    ExchangeDialog(const CashDesk &desk, const QString &type, const Editing &editing)
        : EntryForm(desk, type, editing, exchangeWidth), m_upiToCash(type == CashEntryType::upiToCash) {
        const Texts &texts = Texts::of();
        // A new exchange starts from an empty entry, so the fields are filled in the same way in
        // both cases.
        const CashLedgerEntry entry = editing.value_or(CashLedgerEntry());
        // For a new exchange the button already decided the direction; only an existing one can be
        // turned round here.
        if (editing)
            addDirection();
        m_amount = amountField(texts.cashExchangeAmountLabel(), entry.exchangeAmount);
        m_fee = amountField(texts.cashExchangeFeeLabel(), entry.serviceFee);
        content()->addWidget(sideBySide({m_amount, m_fee}));
        // Unless the entry says otherwise, the fee goes to the account that receives the money:
        // UPI and bank when cash is handed out, cash in the other direction.
        m_feeAccount = addAccountChoice(
            texts.cashExchangeFeePaidByLabel(),
            entry.feeMethod.value_or(m_upiToCash ? CashAccount::upiBank : CashAccount::cash));
        addCustomer(entry);
        addDateAndNotes(2);
        m_summary = (new Label({}, Text::Body, Weight::Bold))->wrapped();
        m_warning = (new Label({}, Text::Body, Weight::Regular, Tone::Amber))->wrapped();
        content()->addWidget(m_summary);
        content()->addWidget(m_warning);
        for (NumberField *field : {m_amount, m_fee})
            connect(field, &TextField::textChanged, this, &ExchangeDialog::showOutcome);
        connect(m_feeAccount, &Segments::chosen, this, &ExchangeDialog::showOutcome);
        // Called once by hand for the first state. It reads the amounts, the fee account and both
        // labels, so it has to stay after all of them are created.
        showOutcome();
    }

protected:
    QWidget *firstFocus() override { return m_amount; }

    // Refuses an amount of 0 or less before an entry is built. A low balance does not stop the
    // save; it only shows the warning.
    void save() override {
        if (amountIn(m_amount) <= 0)
            return refuseAmount(m_amount);
        // The entry follows m_upiToCash, which the user may have switched since the dialog opened
        // with its type.
        CashLedgerEntry entry = CashLedgerService::buildExchange(
            m_upiToCash, amountIn(m_amount), amountIn(m_fee), m_feeAccount->valueAs<QString>());
        entry.customerName = unlessBlank(m_name->text());
        entry.customerPhone = unlessBlank(m_phone->text());
        // The entry is linked to a customer only while the name still fits: that of the picked
        // customer, or else the unchanged name of the edited entry. With any other name it is
        // saved without an id, so that it does not count for the wrong customer.
        if (m_picked && unlessBlank(m_picked->name) == entry.customerName)
            entry.customerId = m_picked->id;
        else if (m_editing && m_editing->customerName == entry.customerName)
            entry.customerId = m_editing->customerId;
        store(entry, CashLedgerService::addExchange);
    }

private:
    void addDirection() {
        const Texts &texts = Texts::of();
        auto *direction = new Segments(texts.navServices(), {{texts.cashExchangeUpiToCash(), true},
                                                             {texts.cashExchangeCashToUpi(), false}});
        // Set before the signal is connected, because showOutcome() needs fields that the
        // constructor creates only after this.
        direction->setValue(m_upiToCash);
        connect(direction, &Segments::chosen, this, [this](const QVariant &upiToCash) {
            m_upiToCash = upiToCash.toBool();
            showOutcome();
        });
        content()->addWidget(direction);
    }

    // Any name may be typed; the suggestions only help to link the entry to a stored customer.
    // m_picked, m_formerPhone and the handlers below keep name, phone number and link in step.
    void addCustomer(const CashLedgerEntry &entry) {
        const Texts &texts = Texts::of();
        m_name = new ChoiceField(texts.cashExchangeCustomerNameLabel());
        m_name->setHint(texts.cashExchangeCustomerSearchHint());
        m_name->setIcon("person_search");
        m_name->setTakesAnyText();
        m_name->setKeepsTyped();
        m_name->setText(entry.customerName.value_or(QString()));
        m_name->setLookUp([this](const QString &typed) {
            m_suggestions.load([typed](Database &db) { return customersFor(db, typed); },
                               [this](const QList<ListEntry> &found) { m_name->offer(found); });
        });
        m_phone =
            new TextField(texts.cashExchangeCustomerPhoneLabel(), entry.customerPhone.value_or(QString()));
        connect(m_name, &ChoiceField::chosen, this, [this](const QVariant &customer) {
            m_picked = customer.value<Customer>();
            // The number of the picked customer replaces the one in the field. If the customer has
            // none, the field is emptied only if it still holds the number of the former customer;
            // a number typed by hand stays.
            if (!m_picked->phone.isEmpty() || m_phone->text() == m_formerPhone)
                m_phone->setText(m_picked->phone);
        });
        // The entry keeps its own copy of the phone number, so the one stored for its customer is
        // read separately. It stays empty if that customer no longer exists.
        if (entry.customerId)
            ask(
                this,
                [id = *entry.customerId](Database &db) { return CustomerService::getCustomerById(db, id); },
                [this](const std::optional<Customer> &former) {
                    m_formerPhone = former.value_or(Customer()).phone;
                });
        // Under another name, the number that came with the picked customer is a stranger's.
        connect(m_name, &TextField::edited, this, [this](const QString &name) {
            // Spaces around the name do not undo the pick.
            if (!m_picked || name.trimmed() == m_picked->name)
                return;
            // A number that was changed by hand no longer equals the customer's and is kept.
            if (m_phone->text() == m_picked->phone)
                m_phone->clear();
            m_picked.reset();
        });
        content()->addWidget(sideBySide({m_name, m_phone}));
    }

    // Writes the sentence and the warning again after each change of amount, fee, fee account or
    // direction. The sentence is hidden while there is no amount above 0.
    void showOutcome() {
        const Texts &texts = Texts::of();
        const CashMoney money = m_desk.money();
        const double amount = amountIn(m_amount);
        const QString fee = money.amount(amountIn(m_fee));
        const QString account = accountLabel(m_feeAccount->valueAs<QString>());
        m_summary->setText(m_upiToCash
                               ? texts.cashExchangeSummaryUpiToCash(money.amount(amount), fee, account)
                               : texts.cashExchangeSummaryCashToUpi(money.amount(amount), fee, account));
        m_summary->setVisible(amount > 0);

        const std::optional<CashDeskFigures> &figures = m_desk.shown.figures;
        // Without figures the balance is unknown. The amount itself then counts as available, so
        // the difference is 0 and no warning appears.
        const double available = figures
                                     ? CashLedgerService::availableFor(m_upiToCash, figures->current,
                                                                       m_desk.shown.openingDay(), m_editing)
                                     : amount;
        // The account that pays out is the opposite of the one that receives: cash for an exchange
        // from UPI to cash.
        m_warning->setText(texts.cashExchangeLowBalanceWarning(
            money.amount(available), accountLabel(m_upiToCash ? CashAccount::cash : CashAccount::upiBank)));
        // With 500 asked for and 450 available, the 50 that are missing show the warning. The
        // tolerance keeps it hidden when the two differ only by rounding.
        m_warning->setVisible(amount - available > zeroAmount);
    }

    bool m_upiToCash;
    // Empty until a suggestion is chosen, and again once the name is edited into another one.
    std::optional<Customer> m_picked;
    /// That of the customer to whom the edited entry belonged.
    QString m_formerPhone;
    Loader m_suggestions;
    NumberField *m_amount;
    NumberField *m_fee;
    Segments *m_feeAccount;
    ChoiceField *m_name;
    TextField *m_phone;
    Label *m_summary;
    Label *m_warning;
};

// Serves expenses, withdrawals and bank deposits. A deposit has no choice of account; the other
// two ask which account the money leaves.
class MovementDialog : public EntryForm {
public:
    MovementDialog(const CashDesk &desk, const QString &type, const Editing &editing)
        : EntryForm(desk, type, editing), m_type(type) {
        const Texts &texts = Texts::of();
        const CashLedgerEntry entry = editing.value_or(CashLedgerEntry());
        const bool isDeposit = type == CashEntryType::bankDeposit;
        // The field shows a positive amount, while the entry holds signed changes. An expense of
        // 300 in cash has a cashDelta of -300 and an upiDelta of 0, which gives 300 - 0 = 300. A
        // deposit changes both accounts, so the amount is read from the side that gains.
        m_amount = amountField(texts.cashExchangeAmountLabel(),
                               isDeposit ? entry.upiDelta : -entry.cashDelta - entry.upiDelta);
        content()->addWidget(m_amount);
        if (!isDeposit)
            m_account = addAccountChoice(texts.cashExchangeFromAccountLabel(),
                                         entry.upiDelta != 0 ? CashAccount::upiBank : CashAccount::cash);
        addDateAndNotes();
    }

protected:
    void save() override {
        if (amountIn(m_amount) <= 0)
            return refuseAmount(m_amount);
        // Only a deposit has no m_account, and its money comes from cash.
        const QString account = m_account ? m_account->valueAs<QString>() : CashAccount::cash;
        store(CashLedgerService::buildMovement(m_type, amountIn(m_amount), account),
              CashLedgerService::addMovement);
    }

private:
    const QString m_type;
    NumberField *m_amount;
    // Stays null for a deposit; save() tells the two cases apart by it.
    Segments *m_account = nullptr;
};

// Corrects the balances directly. Unlike in a movement, the changes go into the fields and out
// again with their signs.
class AdjustmentDialog : public EntryForm {
public:
    AdjustmentDialog(const CashDesk &desk, const Editing &editing)
        : EntryForm(desk, CashEntryType::adjustment, editing),
          m_cash(
              amountField(Texts::of().cashExchangeCashDeltaLabel(), editing ? editing->cashDelta : 0, true)),
          m_upiBank(
              amountField(Texts::of().cashExchangeUpiDeltaLabel(), editing ? editing->upiDelta : 0, true)) {
        content()->addWidget(m_cash);
        content()->addWidget(m_upiBank);
        addDateAndNotes();
    }

protected:
    void save() override {
        const CashBalances change{amountIn(m_cash), amountIn(m_upiBank)};
        // Refused only if neither account changes. One field may stay at 0, for example 0 for cash
        // and -20 for UPI.
        if (change == CashBalances())
            return refuseAmount(m_cash);
        store(CashLedgerService::buildAdjustment(change), CashLedgerService::addAdjustment);
    }

private:
    NumberField *m_cash;
    NumberField *m_upiBank;
};

// Sets the opening balance, of which the desk has at most one. The dialog takes it from the loaded
// page, so opening it again shows the stored values instead of starting a second entry.
class OpeningDialog : public EntryForm {
public:
    explicit OpeningDialog(const CashDesk &desk)
        : EntryForm(desk, CashEntryType::opening, {}),
          m_cash(amountField(accountLabel(CashAccount::cash), 0)),
          m_upiBank(amountField(accountLabel(CashAccount::upiBank), 0)),
          m_day(new DateField(Texts::of().cashExchangeDateLabel(),
                              desk.shown.openingDay().value_or(AppDate::now().date()))) {
        // Without an opening balance, the fields keep the 0 and the day keeps the date of today
        // that they were created with.
        if (const Editing &opening = desk.shown.opening) {
            m_cash->setText(Numbers::toFixed(opening->cashDelta, 2));
            m_upiBank->setText(Numbers::toFixed(opening->upiDelta, 2));
        }
        m_day->setPattern(cashDayPattern());
        // Tomorrow is the last day allowed; pickDates() of the screen allows for such a day.
        m_day->setLimits({2000, 1, 1}, AppDate::now().date().addDays(1));
        content()->addWidget(Label::muted(Texts::of().cashExchangeSetupMessage())->wrapped());
        content()->addWidget(sideBySide({m_cash, m_upiBank}));
        content()->addWidget(m_day);
    }

protected:
    // Saves day and balances directly through write() instead of building an entry. Zero is not
    // refused here, since a desk may start empty.
    void save() override {
        // The values are read from the fields now and copied into the job, which therefore needs
        // no widget. A missing day becomes today.
        write([userId = m_desk.user.id, day = m_day->value().value_or(AppDate::now().date()),
               balances = CashBalances{amountIn(m_cash), amountIn(m_upiBank)}](Database &db) {
            CashLedgerService::saveOpening(db, userId, day, balances);
        });
    }

private:
    NumberField *m_cash;
    NumberField *m_upiBank;
    DateField *m_day;
};

// Chooses by the dialog of the look, so the three movement types share one class. An unknown type
// has the look of an adjustment and gets that dialog.
EntryForm *makeDialog(const CashDesk &desk, const QString &type, const Editing &editing) {
    switch (CashEntryLook::of(type).dialog) {
        using enum CashEntryLook::Dialog;
    case Exchange:
        return new ExchangeDialog(desk, type, editing);
    case Movement:
        return new MovementDialog(desk, type, editing);
    case Adjustment:
        return new AdjustmentDialog(desk, editing);
    case Opening:
        // The entry is not passed on, because this dialog finds the opening balance in the desk.
        return new OpeningDialog(desk);
    case None:
        break;
    }
    // Reached for invoice payments, which have no dialog here.
    return nullptr;
}

} // namespace

// For a type without a dialog nothing opens and no message is shown.
void showEntryDialog(const CashDesk &desk, const QString &type, const Editing &editing) {
    if (EntryForm *dialog = makeDialog(desk, type, editing)) {
        closeOnPressBesideUntilTyped(dialog);
        dialog->open();
    }
}
