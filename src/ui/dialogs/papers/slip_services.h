#pragma once

#include "core/records/cash_ledger_entry.h"
#include "core/records/invoice.h"

class QWidget;

/// The papers that a customer gets for a movement of money, drawn from the stored rows. `context` is the page
/// that asks; failures become its red message.

namespace PaymentReceiptService {

void printOrDownload(QWidget *context, const Invoice &invoice, const InvoicePayment &payment);

} // namespace PaymentReceiptService

/// A voucher also shows the credit that the customer has left now.
namespace RefundReceiptService {

/// Shows the voucher; it can be printed and saved from there.
void preview(QWidget *context, const Refund &refund);
void printVoucher(QWidget *context, const Refund &refund);
void download(QWidget *context, const Refund &refund);

} // namespace RefundReceiptService

namespace ExchangeReceiptService {

void printReceipt(QWidget *context, const CashLedgerEntry &entry, const QString &currencySymbol);
void download(QWidget *context, const CashLedgerEntry &entry, const QString &currencySymbol);

} // namespace ExchangeReceiptService
