/*
 * Holds the fixed table of entry types and turns amounts, dates, accounts and whole entries into
 * the texts of the cash desk. Dialogs and lists look a type up here, and summaryOf() puts the
 * smaller texts together into one.
 */
#include "ui/cash_desk/cash_texts.h"

#include "core/records/invoice_totals.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"

namespace {

using Texts = AppLocalizations;
using Dialog = CashEntryLook::Dialog;
using namespace CashEntryType;

// The first row becomes the filled button that gets the focus. The row for adjustment has to stay,
// because of() falls back to it.
constexpr CashEntryLook looks[] = {
    {upiToCash, &Texts::cashExchangeUpiToCash<>, Tone::Grey, "currency_exchange", Dialog::Exchange},
    {cashToUpi, &Texts::cashExchangeCashToUpi<>, Tone::Grey, "currency_exchange", Dialog::Exchange},
    {expense, &Texts::cashExchangeExpense<>, Tone::Amber, "shopping_bag", Dialog::Movement},
    {withdrawal, &Texts::cashExchangeWithdrawal<>, Tone::Grey, "north_east", Dialog::Movement},
    {bankDeposit, &Texts::cashExchangeBankDeposit<>, Tone::Green, "account_balance", Dialog::Movement},
    {invoicePayment, &Texts::cashExchangeInvoicePayment<>, Tone::Green, "receipt_long", Dialog::None},
    {adjustment, &Texts::cashExchangeAdjustment<>, Tone::Grey, "tune", Dialog::Adjustment},
    {opening, &Texts::cashExchangeOpeningBalance<>, Tone::Grey, "flag", Dialog::Opening}};

} // namespace

std::span<const CashEntryLook> CashEntryLook::all() {
    return looks;
}

const CashEntryLook &CashEntryLook::of(const QString &type) {
    for (const CashEntryLook &look : looks)
        if (type == look.type)
            return look;
    // This second call ends at the adjustment row. Without that row it would call itself without
    // end.
    return of(adjustment);
}

QString CashMoney::amount(double value) const {
    // The sign is written apart from the absolute value so that it stands before the symbol and
    // not between symbol and digits.
    return (isNegative(value) ? "−" : "") + symbol + AmountFormat::moneyGrouped(std::abs(value));
}

QString CashMoney::change(double value) const {
    // amount() already writes the minus, so only the plus is added here.
    return (isNegative(value) ? "" : "+") + amount(value);
}

bool isNegative(double amount) {
    // Amounts between -zeroAmount and 0 do not count as negative, so a rounding remainder does not
    // get a minus.
    return amount <= -zeroAmount;
}

QString cashDayPattern() {
    const QString usual = AppFormatters::dayPattern();
    // A pattern such as yyyy-MM-dd is kept; d MMM yyyy becomes dd MMM yyyy.
    return usual.startsWith("yyyy") ? usual : "dd MMM yyyy";
}

QString dayText(QDate day) {
    return AppFormatters::formatShortDate(day.startOfDay(Qt::UTC), cashDayPattern());
}

QString momentText(const QDateTime &time) {
    return AppFormatters::formatShortDate(time, cashDayPattern() + ", hh:mm AP");
}

QString accountLabel(const std::optional<QString> &account) {
    // Anything but cash, a missing account included, is named as the UPI and bank account.
    return account == CashAccount::cash ? Texts::of().cashExchangeCashLabel()
                                        : Texts::of().cashExchangeUpiBankLabel();
}

QString bulleted(const QList<std::optional<QString>> &parts) {
    QStringList present;
    // simplified() also turns line breaks inside notes into single spaces.
    for (const std::optional<QString> &part : parts)
        if (part && !part->isEmpty())
            present.append(part->simplified());
    return present.join(" • ");
}

QString summaryOf(const CashLedgerEntry &entry, const CashMoney &money) {
    // Word joiners (U+2060) keep lines from breaking inside an amount, after its sign or the point of its
    // symbol.
    const auto unbroken = [](const QString &amount) {
        // Splitting at the empty text gives single characters, so +50 becomes +, 5 and 0 with a
        // joiner between each two.
        return amount.split("", Qt::SkipEmptyParts).join(QChar(0x2060));
    };
    QList<std::optional<QString>> parts{CashEntryLook::of(entry.entryType).label()};
    if (entry.isExchange())
        parts += {unbroken(money.amount(entry.exchangeAmount)),
                  QString(Texts::of().cashExchangeFeeLabel() + ' ' +
                          unbroken(money.amount(entry.serviceFee)) + " · " + accountLabel(entry.feeMethod))};
    // Only accounts whose balance the entry changed are listed.
    for (const auto &[account, change] :
         {std::pair(CashAccount::cash, entry.cashDelta), {CashAccount::upiBank, entry.upiDelta}})
        if (change != 0)
            parts.append(QString(accountLabel(account) + ' ' + unbroken(money.change(change))));
    parts += {momentText(entry.dateTime), entry.receiptNumber, entry.customerName, entry.customerPhone,
              entry.notes};
    return bulleted(parts);
}
