/*
 * Shows the cash desk as a paged table of ledger entries, with balance cards, a setup hint, entry
 * buttons and a choice of period and type around it. load() reads a page for the current m_choice,
 * and showPage() keeps the result in m_desk.shown, from which the row actions, the date picker and
 * the entry dialogs take what they need. A new period or type changes m_choice first and then
 * starts again at the first page. A deletion reads the page again, and m_desk carries a callback
 * that does the same. What a user may do depends on the admin role and on whether the entry can
 * still be modified.
 */
#include "ui/cash_desk/cash_exchange_screen.h"

#include "core/accounts/user_service.h"
#include "core/cash_desk/cash_ledger_service.h"
#include "core/records/labels.h"
#include "ui/cash_desk/change_dialogs.h"
#include "ui/cash_desk/entry_dialogs.h"
#include "ui/cash_desk/period_summary.h"
#include "ui/dialogs/papers/slip_services.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_range_picker.h"

namespace {

using Texts = AppLocalizations;

constexpr int filterWidth = 200;
constexpr int leastEntryWidth = 300;
constexpr int changeWidth = 132;
constexpr int actionWidth = 36;

// Builds two lines: a heading of coloured marks and a small line of details. An amount appears for
// exchanges and invoice payments, whose value is in exchangeAmount; other entries show theirs only
// in the two change columns.
TableCell entryCell(const CashLedgerEntry &entry, const CashMoney &money) {
    const Texts &texts = Texts::of();
    const CashEntryLook &look = CashEntryLook::of(entry.entryType);
    // An invoice payment uses two fields in its own way: notes is written after the word for
    // invoice, and feeMethod is read as a payment method instead of an account of the cash desk.
    // It also shows only its day, while the other entries show the time as well.
    const bool isPayment = entry.entryType == CashEntryType::invoicePayment;
    QList<Mark> heading{Marks::pill(look.label(), look.tone)};
    if (entry.isExchange() || isPayment)
        heading.append(Marks::amount(money.amount(entry.exchangeAmount)));
    // bulleted() is used for a single part because it turns a missing name, and one that has only
    // spaces, into an empty text, so neither leaves an empty mark.
    if (const QString name = bulleted({entry.customerName}); !name.isEmpty())
        heading.append(Marks::text(name));
    if (entry.isExchange())
        heading.append(Marks::pill(money.change(entry.serviceFee) + ' ' + texts.cashExchangeFeeLabel() +
                                       " · " + accountLabel(entry.feeMethod),
                                   Tone::Green));
    if (entry.edited)
        heading.append(Marks::pill(texts.cashExchangeEdited(), Tone::Grey));
    const QString line =
        isPayment
            ? bulleted({dayText(entry.dateTime.date()),
                        QString(texts.labelInvoice() + ' ' + entry.notes.value_or(QString())),
                        entry.receiptNumber, paymentMethodLabel(texts, entry.feeMethod.value_or(QString()))})
            : bulleted({momentText(entry.dateTime), entry.receiptNumber, entry.customerPhone, entry.notes});
    TableCell cell({heading, {Marks::smallText(line)}});
    cell.front = Marks::iconCircle(look.icon, look.tone);
    cell.wraps = true;
    return cell;
}

QList<KeyFigure::Content> cardsOf(const CashDeskFigures &figures, const CashMoney &money) {
    const Texts &texts = Texts::of();
    // A negative amount turns its card red whatever tone was asked for. isNegative() has a
    // tolerance, so a tiny remainder from adding up amounts does not colour the card.
    const auto card = [&](const char *icon, const QString &label, double amount, Tone tone) {
        return KeyFigure::Content{.icon = icon,
                                  .label = label,
                                  .value = money.amount(amount),
                                  .tone = isNegative(amount) ? Tone::Red : tone};
    };
    return {
        card("payments", texts.cashExchangeCashLabel(), figures.current.cash, Tone::Blue),
        card("account_balance_wallet", texts.cashExchangeUpiBankLabel(), figures.current.upiBank, Tone::Blue),
        card("summarize", texts.cashExchangeTotalLabel(), figures.current.total(), Tone::Blue),
        card("trending_up", texts.cashExchangeIncomeTodayLabel(), figures.today.serviceIncome, Tone::Green),
        card("calendar_month", texts.cashExchangeIncomeMonthLabel(), figures.month.serviceIncome,
             Tone::Green),
        card("shopping_bag", texts.cashExchangeExpensesMonthLabel(), figures.month.expenses, Tone::Amber)};
}

} // namespace

// m_setup and m_periods get their objects in buildSetupCard() and buildChoices(), not in the
// initializers. load() therefore comes last: showPage() uses m_setup, and choosePeriod() uses
// m_periods, without a check.
CashExchangeScreen::CashExchangeScreen(const User &user)
    : ListPage({.title = Texts::of().navServices(),
                .failedTitle = Texts::of().authSomethingWentWrong(),
                .range = [](int first, int last,
                            int total) { return Texts::of().reportsShowingRangeLabel(first, last, total); },
                .pageSize = 25}),
      m_desk{this, user, {}, [this] { load(); }},
      m_balances(new KeyFigureRow),
      m_summary(new PeriodSummary) {
    addBanner(m_balances);
    // The cards, the setup hint and the summary stay hidden until showPage() knows what was read.
    // Otherwise the hint would ask for an opening balance that may already exist.
    m_balances->hide();
    buildSetupCard();
    buildButtons();
    buildChoices();
    addAboveTable(m_summary);
    m_summary->hide();
    connect(m_summary, &PeriodSummary::otherDatesWanted, this, &CashExchangeScreen::pickDates);
    buildTable();
    load();
}

// Admins get the message with a button that opens the opening balance; other users get a message
// of their own and no button. The role is taken from m_desk.user once, when the screen is built.
void CashExchangeScreen::buildSetupCard() {
    const Texts &texts = Texts::of();
    const bool isAdmin = m_desk.user.isAdmin();
    m_setup = new HintBox(
        "flag",
        texts.cashExchangeSetupTitle() + '\n' +
            (isAdmin ? texts.cashExchangeSetupMessage() : texts.cashExchangeSetupAdminOnlyMessage()),
        Tone::Amber);
    if (isAdmin) {
        auto *button = new Button(Button::Kind::Outlined, texts.cashExchangeOpeningBalance());
        connect(button, &QPushButton::clicked, this, [this] { openEntry(CashEntryType::opening); });
        m_setup->layout()->addWidget(button);
    }
    addBanner(m_setup);
    m_setup->hide();
}

// One pass over the looks decides where each entry type can be started. The exchanges and
// movements become five buttons for every user, adjustment and opening become header actions for
// admins, and an invoice payment gets neither because its dialog is None.
void CashExchangeScreen::buildButtons() {
    for (const CashEntryLook &look : CashEntryLook::all()) {
        using enum CashEntryLook::Dialog;
        // Holding the look by reference is sound because the looks are in a constant array that
        // lives as long as the program.
        const auto open = [this, &look] { openEntry(look.type); };
        if (look.dialog == Exchange || look.dialog == Movement) {
            // Compares addresses, not types. This works because all() returns a view of the same
            // array each time.
            const bool isFirst = &look == &CashEntryLook::all().front();
            Button *button = addButton(isFirst ? Button::Kind::Filled : Button::Kind::Outlined, look.label(),
                                       look.icon, open);
            // Enter repeats the direction that was clicked last, and nothing else.
            if (look.dialog == Exchange)
                button->setFocusPolicy(Qt::StrongFocus);
            // Focus given to the screen goes on to the first button, so the keyboard can start the
            // most usual exchange without a click.
            if (isFirst)
                setFocusProxy(button);
        } else if (look.dialog != None && m_desk.user.isAdmin())
            headerActions()->add({.text = look.label(), .icon = look.icon, .run = open},
                                 HeaderActions::Look::Named);
    }
    // The money format is asked for when the action runs, not here, because no page and so no
    // currency symbol has been loaded yet.
    if (m_desk.user.isAdmin())
        headerActions()->add({.text = Texts::of().cashExchangeChangeLog(),
                              .icon = "history",
                              .run = [this] { showChangeLog(this, m_desk.user.id, m_desk.money()); }},
                             HeaderActions::Look::Named);
}

void CashExchangeScreen::buildChoices() {
    const Texts &texts = Texts::of();
    m_periods = new ChipRow({{texts.cashExchangePeriodToday(), int(CashPeriod::today)},
                             {texts.cashExchangePeriodMonth(), int(CashPeriod::month)},
                             {texts.cashExchangePeriodAll(), int(CashPeriod::all)},
                             {texts.cashExchangePeriodCustom(), int(CashPeriod::custom)}});
    connect(m_periods, &ChipRow::chosen, this, [this](const QVariant &value) {
        const auto period = CashPeriod(value.toInt());
        // The custom chip is not a period by itself: it only opens the picker, and m_choice
        // changes once days have been picked. The other chips take effect at once.
        period == CashPeriod::custom ? pickDates() : choosePeriod(period);
    });

    // The types come from the same looks as the buttons, so a new look appears in both without a
    // change here. Invoice payments can be filtered too, although they have no button.
    QList<ListEntry> types{{.text = texts.cashExchangeAllTypes(), .value = ""}};
    for (const CashEntryLook &look : CashEntryLook::all())
        types.append({.text = look.label(), .value = look.type});
    auto *filter = new DropDown({}, types);
    filter->setCurrentIndex(0);
    filter->setAccessibleName(texts.invoiceMgmtFilterLabel());
    filter->setFixedWidth(filterWidth);
    // A new type starts at the first page, because the page shown now may lie beyond the end of a
    // shorter list.
    connect(filter, &DropDown::chosen, this, [this](const QVariant &type) {
        m_choice.type = type.toString();
        loadFirstPage();
    });

    auto *choices = new QWidget;
    QHBoxLayout *row = columnsIn(choices);
    // The chips take the width that is left over, and the filter keeps its fixed width and stays
    // at the top when the chips need more height.
    row->addWidget(m_periods, 1);
    row->addWidget(filter, 0, Qt::AlignTop);
    addAboveTable(choices);
}

void CashExchangeScreen::buildTable() {
    // Makes the column for one account. The pointer to member selects cashDelta or upiDelta, so
    // both columns share the same rules for sign, colour and empty cells.
    const auto changeOf = [this](const char *account, double CashLedgerEntry::*delta) {
        return TableColumn<CashLedgerEntry>{
            .title = accountLabel(account),
            .width = changeWidth,
            .cell =
                [this, delta](const CashLedgerEntry &entry) {
                    // An account that the entry did not touch gets an empty cell instead of a
                    // zero. With a cashDelta of -500 and an upiDelta of 0, the cash column shows a
                    // red −500 with the symbol after the sign, and the other column stays empty.
                    const double change = entry.*delta;
                    return change == 0 ? TableCell()
                                       : Marks::amount(m_desk.money().change(change),
                                                       isNegative(change) ? Tone::Red : Tone::Green);
                },
            .alignment = Qt::AlignRight};
    };
    // The balances leave too little room for a table with its own scroll bar, so the whole page scrolls.
    table()->setScrolling(false);
    // After a row was corrected by mouse, Enter opens the next exchange instead of printing that row.
    table()->setFocusPolicy(Qt::TabFocus);
    table()->setMinimumHeight(0);
    // With this policy the size hint is also the least height, so the layout may stretch the table
    // but not squeeze it, and the page scrolls instead.
    table()->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::MinimumExpanding);
    // The pager is below the rows and the page scrolls as a whole, so after a turn of the page the
    // view goes back up to the period chips.
    connect(pager(), &Pager::chosen, this, [this] { ScrollArea::reveal(m_periods); });
    table()->setRowHeight(Height::titleBar);
    table()->setColumns(
        {{.title = Texts::of().productMgmtDescriptionLabel(),
          .width = leastEntryWidth,
          .share = 1,
          .cell = [this](const CashLedgerEntry &entry) { return entryCell(entry, m_desk.money()); }},
         changeOf(CashAccount::cash, &CashLedgerEntry::cashDelta),
         changeOf(CashAccount::upiBank, &CashLedgerEntry::upiDelta)});
    // The width is worked out from the actions of an empty entry. That is enough because
    // actionsFor() returns the same number for each entry: five for an admin, which makes 5 * 36 =
    // 180 plus the gap, and four for others, which makes 144 plus the gap.
    table()->setActions({.width = actionWidth * int(actionsFor({}).size()) + Gap::cards,
                         .buttons = [this](const CashLedgerEntry &entry) { return actionsFor(entry); }});
}

// An action that does not apply stays in the list with an empty function instead of being left
// out. This keeps the icons of all rows in line and the width set in buildTable() right.
QList<RowAction> CashExchangeScreen::actionsFor(const CashLedgerEntry &entry) {
    const Texts &texts = Texts::of();
    const auto when = [](bool isOffered, std::function<void()> run) { return isOffered ? run : nullptr; };
    const bool changeable = CashLedgerService::canModify(entry, m_desk.user);
    const QString symbol = m_desk.shown.currencySymbol;
    // The handlers run long after this call, so they capture by value: each has its own copy of
    // the entry or its id, and of the symbol, and does not depend on the row it came from.
    QList<RowAction> actions{
        {texts.actionPrint(), "print",
         when(entry.isExchange(), [=, this] { ExchangeReceiptService::printReceipt(this, entry, symbol); })},
        {texts.paymentDialogDownloadReceiptTooltip(), "download",
         when(entry.isExchange(), [=, this] { ExchangeReceiptService::download(this, entry, symbol); })},
        {texts.actionEdit(), "edit", when(changeable, [=, this] { openEntry(entry.entryType, entry); })},
        {texts.actionDelete(), "delete", when(changeable, [=, this] { confirmDelete(entry.id); }),
         Tone::Red}};
    // Position 2 puts the history after print and download and before edit and delete. It has a
    // function only if the entry was edited.
    if (m_desk.user.isAdmin())
        actions.insert(2, {texts.cashExchangeHistoryTitle(), "history", when(entry.edited, [=, this] {
                               showEntryHistory(this, entry.id, m_desk.user.id, m_desk.money());
                           })});
    return actions;
}

// The reading part works on copies of the choice and the user id and does not touch the screen;
// only the second function, which gets the finished page, changes widgets. A choice made while a
// page is being read does not alter that read.
void CashExchangeScreen::load() {
    loadPage(
        [choice = m_choice, userId = m_desk.user.id](Database &db, const Paging &paging) {
            // The role is read again from the database for each load instead of being taken from
            // m_desk.user, so a changed role counts from the next load. A user who no longer
            // exists counts as no admin.
            const std::optional<User> user = UserService::getUserById(db, userId);
            return CashDeskPage::read(db, choice, paging, user && user->isAdmin());
        },
        [this](const CashDeskPage &page) { showPage(page); });
}

void CashExchangeScreen::showPage(const CashDeskPage &page) {
    // The page is stored before anything is shown, because the cards below are written with the
    // money format of m_desk.
    m_desk.shown = page;
    m_isLoaded = true;
    // The hint stays for as long as the ledger has no opening balance, and goes with the first
    // load after one was saved.
    m_setup->setVisible(!page.opening);
    // A page may come without figures. The cards are then hidden, so amounts of an earlier page do
    // not remain in view.
    if (page.figures)
        m_balances->setContents(cardsOf(*page.figures, m_desk.money()));
    m_balances->setVisible(page.figures.has_value());
    m_summary->showPage(page, m_choice);
    m_summary->show();
}

NoticeText CashExchangeScreen::emptyText() const {
    return {.icon = "currency_exchange", .title = Texts::of().cashExchangeEmpty()};
}

void CashExchangeScreen::choosePeriod(CashPeriod period) {
    m_choice.period = period;
    // The chip is set here as well because pickDates() put it back to the old period before the
    // picker opened.
    m_periods->setValue(int(period));
    loadFirstPage();
}

void CashExchangeScreen::pickDates() {
    // The chip of the old period stays selected until the user has picked days.
    m_periods->setValue(int(m_choice.period));
    const Texts &texts = Texts::of();
    const std::optional<QDate> opened = m_desk.shown.openingDay();
    // The range is built as a custom one whatever period is selected, so the picker proposes the
    // days of m_choice.custom even while the chip is on today. Both ends are dereferenced below,
    // so range() has to give both for a custom choice.
    const CashRange range = CashDeskChoice{CashPeriod::custom, m_choice.custom}.range(opened);
    const QDate today = AppDate::now().date();
    // The opening balance may be dated one day ahead. Its day is then later than today and cannot
    // be the first day of a picker that ends today, so the limit falls back to 1 January 2000, as
    // it does when there is no opening balance.
    const QDate first = opened && *opened <= today ? *opened : QDate(2000, 1, 1);
    auto *picker = new DateRangePicker(this, {.help = texts.cashExchangePeriodCustom(),
                                              .confirmLabel = texts.actionApply(),
                                              .from = *range.from,
                                              .to = *range.to,
                                              .first = first,
                                              .last = today,
                                              .pattern = cashDayPattern()});
    // m_choice changes only here, so closing the picker without picking leaves the period and the
    // table as they were.
    connect(picker, &DateRangePicker::picked, this, [this](QDate from, QDate to) {
        m_choice.custom = {from, to};
        choosePeriod(CashPeriod::custom);
    });
    picker->open();
}

// The buttons, the header actions, the setup hint and the edit action all come through here.
// Without an entry in editing, the dialog is asked for a new one.
void CashExchangeScreen::openEntry(const QString &type, const std::optional<CashLedgerEntry> &editing) {
    // Before the data is loaded, the dialog would assume that there is no opening balance.
    if (m_isLoaded)
        showEntryDialog(m_desk, type, editing);
}

void CashExchangeScreen::confirmDelete(const QString &id) {
    const Texts &texts = Texts::of();
    // A locked entry means that the row on screen is out of date, so the user gets a message of
    // the cash desk and the page is read again. Other failures show their own text and leave the
    // page alone.
    const auto refused = [this, &texts](const Failure &failure) {
        if (!failure.as<CashEntryLocked>())
            return AppError::show(this, failure.text);
        AppError::show(this, texts.cashExchangeChangeFailed());
        load();
    };
    // The answer comes after this function has returned, so the handler holds copies of the id and
    // of refused.
    AppError::confirm(this,
                      {.title = texts.cashExchangeDeleteTitle(),
                       .message = texts.cashExchangeDeleteMessage(),
                       .confirmLabel = texts.actionDelete()},
                      [=, this] {
                          change(
                              this,
                              [id, userId = m_desk.user.id](Database &db) {
                                  CashLedgerService::deleteEntry(db, userId, id);
                              },
                              [this] { load(); }, refused);
                      });
}
