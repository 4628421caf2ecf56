/*
 * Expresses each kind of entry as signed changes to the till and the bank, and decides who may
 * change an entry afterwards. The builders all finish in entryOf, which gives the id and the time;
 * nothing is stored here. Balances are later summed from these changes, so their signs must be
 * right.
 */
#include "core/cash_desk/cash_entries.h"

#include "core/records/new_id.h"

namespace {

constexpr qint64 millisecondsToCorrect = 24 * 60 * 60 * 1000;

CashLedgerEntry entryOf(const QString &type, const CashBalances &change) {
    return {.id = newId(),
            .entryType = type,
            .cashDelta = change.cash,
            .upiDelta = change.upiBank,
            .dateTime = AppDate::now()};
}

double &sideOf(CashBalances &change, const QString &account) {
    return account == CashAccount::cash ? change.cash : change.upiBank;
}

} // namespace

namespace CashLedgerService {

CashLedgerEntry buildExchange(bool upiToCash, double amount, double fee, const QString &feeAccount) {
    // 1000 from bank to cash with a fee of 20 in cash changes the till by -980 and the bank by
    // +1000, so the total grows by the fee alone.
    CashBalances change = upiToCash ? CashBalances{-amount, amount} : CashBalances{amount, -amount};
    sideOf(change, feeAccount) += fee;
    CashLedgerEntry entry = entryOf(upiToCash ? CashEntryType::upiToCash : CashEntryType::cashToUpi, change);
    entry.exchangeAmount = amount;
    entry.serviceFee = fee;
    entry.feeMethod = feeAccount;
    return entry;
}

CashLedgerEntry buildMovement(const QString &type, double amount, const QString &fromAccount) {
    if (type == CashEntryType::bankDeposit)
        return entryOf(type, {-amount, amount});
    CashBalances change;
    sideOf(change, fromAccount) = -amount;
    return entryOf(type, change);
}

CashLedgerEntry buildAdjustment(const CashBalances &change) {
    return entryOf(CashEntryType::adjustment, change);
}

QString exchangeReceiptNumber(quint64 count) {
    return "EXC-" + QString::number(count).rightJustified(4, '0');
}

bool canModify(const CashLedgerEntry &entry, const User &user) {
    if (entry.entryType == CashEntryType::opening || entry.entryType == CashEntryType::invoicePayment)
        return false;
    if (user.isAdmin())
        return true;
    // The time of saving counts, not the date of the entry, which can be edited. An entry without
    // that time is refused.
    return entry.entryType != CashEntryType::adjustment && entry.createdBy == user.id && entry.createdAt &&
           entry.createdAt->msecsTo(AppDate::now()) < millisecondsToCorrect;
}

double availableFor(bool upiToCash, const CashBalances &balances, std::optional<QDate> openingDay,
                    const std::optional<CashLedgerEntry> &edited) {
    const double balance = upiToCash ? balances.cash : balances.upiBank;
    if (!edited || (openingDay && edited->dateTime.date() < *openingDay))
        return balance;
    // Takes back what the entry did: if the till holds 500 after an exchange that changed it by
    // -980, 1480 is available. An entry from before the opening day isn't in the balance, so
    // nothing is taken back above.
    return balance - (upiToCash ? edited->cashDelta : edited->upiDelta);
}

} // namespace CashLedgerService
