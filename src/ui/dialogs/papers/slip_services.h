#pragma once

#include "core/records/cash_ledger_entry.h"
#include "core/records/invoice.h"

class QWidget;

/// Receipts for payments, refunds and exchanges, drawn from the stored rows. `context` is the calling page,
/// where failures are shown as an error message.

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
