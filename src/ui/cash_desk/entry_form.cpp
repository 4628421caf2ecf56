/*
 * Builds the shared parts of a dialog that records money: the fields, their checks and the way to
 * the database. A press on Save goes through checkAndSave to the subclass's save(), which hands
 * its job to store or write; when the job is done, the dialog closes and the page reloads. Fields
 * made by amountField are remembered in m_amounts, so that the check covers them. addDateAndNotes
 * must have run before store, which calls the m_notes callback set there.
 */
#include "ui/cash_desk/entry_form.h"

#include "core/cash_desk/cash_ledger_service.h"
#include "core/text/numbers.h"
#include "core/text/optional_text.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/dates/date_field.h"
#include "ui/widgets/fields/dates/time_field.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"

EntryForm::EntryForm(const CashDesk &desk, const QString &type, const std::optional<CashLedgerEntry> &editing,
                     int width)
    : DialogFrame(desk.page,
                  editing ? AppLocalizations::of().cashExchangeEditTitle() : CashEntryLook::of(type).label(),
                  width),
      m_desk(desk),
      m_editing(editing),
      m_dateTime(editing ? editing->dateTime : AppDate::now()) {
    const AppLocalizations &texts = AppLocalizations::of();
    setIcon(CashEntryLook::of(type).icon, Tone::Blue);
    addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *button = addButton(Button::Kind::Filled, texts.actionSave(), [this] { checkAndSave(); });
    connect(&m_saving, &ActionGuard::activeChanged, button, &Button::setBusy);
}

// Stops at the first implausible amount, in the order in which the fields were created, so save()
// runs only when each amount has passed.
void EntryForm::checkAndSave() {
    if (!areNumbersRight(this))
        return;
    for (NumberField *field : std::as_const(m_amounts))
        if (!CashLedgerService::isPlausible(amountIn(field)))
            return refuseAmount(field);
    save();
}

NumberField *EntryForm::amountField(const QString &label, double value, bool isSigned) {
    // A signed field accepts values down to the negative of the largest typed number, an unsigned
    // one nothing below 0.
    auto *field = new NumberField(label, {.least = isSigned ? -TypedNumbers::largest : 0});
    field->setBefore(m_desk.shown.currencySymbol);
    if (value != 0)
        field->setText(Numbers::toFixed(value, 2));
    m_amounts.append(field);
    return field;
}

double EntryForm::amountIn(const NumberField *field) {
    return field->value().value_or(0);
}

void EntryForm::refuseAmount(NumberField *field) {
    field->setError(AppLocalizations::of().paymentDialogInvalidAmountError());
    field->setFocus();
}

Segments *EntryForm::addAccountChoice(const QString &label, const QString &account) {
    auto *accounts = new Segments(label, {{accountLabel(CashAccount::cash), CashAccount::cash},
                                          {accountLabel(CashAccount::upiBank), CashAccount::upiBank}});
    // Anything but cash, even an empty or unknown account, selects the bank segment, so one of the
    // two is set from the start.
    accounts->setValue(account == CashAccount::cash ? CashAccount::cash : CashAccount::upiBank);
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::controls);
    row->addWidget((new Label(label, Text::Control))->wrapped(), 1);
    row->addWidget(accounts, 1);
    content()->addLayout(row);
    return accounts;
}

void EntryForm::addDateAndNotes(int noteLines) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *date = new DateField(texts.cashExchangeDateTimeLabel(), m_dateTime.date());
    date->setPattern(cashDayPattern());
    const std::optional<QDate> opened = m_desk.shown.openingDay();
    // The opening day is the earliest choice unless the entry itself is older. With an opening on
    // the 10th and an entry of the 3rd, the limit falls back to the year 2000, so that the entry's
    // own day stays within the limits. The latest choice is tomorrow.
    date->setLimits(opened && *opened <= m_dateTime.date() ? *opened : QDate(2000, 1, 1),
                    AppDate::now().date().addDays(1));
    auto *time = new TimeField({}, m_dateTime.time());
    time->setAccessibleName(texts.cashExchangeDateTimeLabel());
    time->setFixedHeight(date->sizeHint().height());
    time->setTwelveHours(true);
    // The fields show only minutes, so the entry keeps its exact time until the user changes date or time.
    const auto take = [=, this] {
        // The picked clock time is taken as UTC without conversion, and the seconds become 0:
        // 14:35:42 moved to another day is 14:35:00 there. An empty date field keeps the day set
        // before.
        m_dateTime = QDateTime(date->value().value_or(m_dateTime.date()),
                               QTime(time->value().hour(), time->value().minute()), Qt::UTC);
    };
    // Connected only after both fields have their first values, so that filling them can't run
    // take and cut off the seconds.
    connect(date, &DateField::chosen, this, take);
    connect(time, &TimeField::chosen, this, take);
    content()->addWidget(sideBySide({date, time}));

    const QString stored = m_editing ? m_editing->notes.value_or(QString()) : QString();
    // Generic because the two kinds of field have different types. m_notes then hides which one
    // was made.
    const auto add = [this](auto *field) {
        content()->addWidget(field);
        m_notes = [field] { return field->text(); };
    };
    if (noteLines > 1)
        add(new TextArea(texts.cashExchangeNotesLabel(), noteLines, stored));
    else
        add(new TextField(texts.cashExchangeNotesLabel(), stored));
}

void EntryForm::store(CashLedgerEntry entry, Adding add) {
    // Replaces whatever date and notes the caller put into the entry.
    entry.dateTime = m_dateTime;
    entry.notes = unlessBlank(m_notes());
    // The job holds copies and no pointer to the dialog, which may be gone when it runs. An update
    // gets both the entry as it was on opening and the new values.
    write([entry, add, editing = m_editing, userId = m_desk.user.id](Database &db) {
        if (editing)
            CashLedgerService::updateEntry(db, userId, *editing, entry);
        else
            add(db, userId, entry);
    });
}

void EntryForm::write(std::function<void(Database &)> job) {
    // No token means that a save is already running, so a second press does nothing. The end
    // callback keeps a copy of the token, which therefore lives as long as the callbacks do.
    const ActionGuard::Token token = m_saving.start();
    if (!token)
        return;
    // The page is the context, so it is updated even if this dialog is closed before the entry is stored.
    const auto end = [token, dialog = QPointer(this), reload = m_desk.reload] {
        if (dialog)
            dialog->close();
        reload();
    };
    change(m_desk.page, std::move(job), end, [end, page = m_desk.page](const Failure &failure) {
        const bool isLocked = failure.as<CashEntryLocked>().has_value();
        // A locked or outdated entry can't be saved from this dialog any more, so it closes and
        // the page loads the current state. After other failures it stays open with the typed
        // values.
        if (isLocked || failure.as<CashEntryOutdated>())
            end();
        AppError::show(page, isLocked ? AppLocalizations::of().cashExchangeChangeFailed() : failure.text);
    });
}
