#pragma once

#include "core/storage/json_form.h"
#include "core/text/app_date.h"

/// One movement in the books of the cash desk.
struct CashLedgerEntry {
    QString id;
    /// "cash_to_upi", "upi_to_cash", "expense", "withdrawal", "bank_deposit", "adjustment" or "opening"; the
    /// ledger also shows payments of invoices, as "invoice_payment".
    QString entryType;
    std::optional<QString> receiptNumber;
    double exchangeAmount = 0;
    double serviceFee = 0;
    std::optional<QString> feeMethod;
    double cashDelta = 0;
    double upiDelta = 0;
    std::optional<QString> customerId;
    std::optional<QString> customerName;
    std::optional<QString> customerPhone;
    QDateTime dateTime;
    std::optional<QString> notes;
    /// The id of a user.
    std::optional<QString> createdBy;
    std::optional<QDateTime> createdAt;
    /// Worked out by the ledger's queries.
    bool edited = false;

    bool operator==(const CashLedgerEntry &) const = default;

    bool isExchange() const { return entryType == "upi_to_cash" || entryType == "cash_to_upi"; }
};

template <>
inline constexpr auto recordTable<CashLedgerEntry> = table(
    "cash_ledger", column("id", &CashLedgerEntry::id), column("entry_type", &CashLedgerEntry::entryType),
    column("receipt_number", &CashLedgerEntry::receiptNumber),
    column("exchange_amount", &CashLedgerEntry::exchangeAmount),
    column("service_fee", &CashLedgerEntry::serviceFee), column("fee_method", &CashLedgerEntry::feeMethod),
    column("cash_delta", &CashLedgerEntry::cashDelta), column("upi_delta", &CashLedgerEntry::upiDelta),
    column("customer_id", &CashLedgerEntry::customerId),
    column("customer_name", &CashLedgerEntry::customerName),
    column("customer_phone", &CashLedgerEntry::customerPhone),
    column("date_time", &CashLedgerEntry::dateTime), column("notes", &CashLedgerEntry::notes),
    column("created_by", &CashLedgerEntry::createdBy), column("created_at", &CashLedgerEntry::createdAt),
    column("edited", &CashLedgerEntry::edited, Written::Never));
