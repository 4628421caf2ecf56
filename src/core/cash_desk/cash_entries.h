#pragma once

#include "core/records/cash_ledger_entry.h"
#include "core/records/user.h"

/// What each kind of entry does to the two balances of the cash desk, and who may change it.

namespace CashEntryType {

inline constexpr const char *upiToCash = "upi_to_cash";
inline constexpr const char *cashToUpi = "cash_to_upi";
inline constexpr const char *expense = "expense";
inline constexpr const char *withdrawal = "withdrawal";
inline constexpr const char *bankDeposit = "bank_deposit";
inline constexpr const char *adjustment = "adjustment";
inline constexpr const char *opening = "opening";
/// Never stored: lists show the payments of invoices so.
inline constexpr const char *invoicePayment = "invoice_payment";

} // namespace CashEntryType

namespace CashAccount {

inline constexpr const char *cash = "cash";
/// Every other text means it too.
inline constexpr const char *upiBank = "upi_bank";

} // namespace CashAccount

struct CashBalances {
    double cash = 0;
    double upiBank = 0;

    bool operator==(const CashBalances &) const = default;

    double total() const { return cash + upiBank; }
};

/// The entries have a new id and the present time; whoever asked adds customer and notes.
namespace CashLedgerService {

/// The fee is money that the shop gets, in both directions.
CashLedgerEntry buildExchange(bool upiToCash, double amount, double fee, const QString &feeAccount);
/// An expense, a withdrawal, or a bank deposit, which always comes from the till.
CashLedgerEntry buildMovement(const QString &type, double amount, const QString &fromAccount);
CashLedgerEntry buildAdjustment(const CashBalances &change);

/// "EXC-0012"
QString exchangeReceiptNumber(quint64 count);

/// An administrator always; its creator for a day after the first save, unless it is an adjustment. The
/// opening and the payments of invoices nobody.
bool canModify(const CashLedgerEntry &entry, const User &user);

/// What the desk can pay out in an exchange of this direction. The entry that is edited is left out of that.
double availableFor(bool upiToCash, const CashBalances &balances, std::optional<QDate> openingDay,
                    const std::optional<CashLedgerEntry> &edited);

} // namespace CashLedgerService
