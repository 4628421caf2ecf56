#pragma once

#include "core/records/cash_ledger_entry.h"
#include "core/records/invoice.h"
#include "documents/kit/pdf_document.h"
#include "documents/letterhead.h"

/// Given to a customer for money that was received for a document. Here and below, `number` is the document's
/// as it is printed; a hidden one is empty and isn't named.
PdfDocument paymentReceipt(const Letterhead &letterhead, const Invoice &invoice, const QString &number,
                           const InvoicePayment &payment);

/// For money that was paid back against a credit note; `note` has its return information. `remainingCredit`
/// is what the customer still has after it.
PdfDocument refundVoucher(const Letterhead &letterhead, const Invoice &note, const QString &number,
                          const Refund &refund, double remainingCredit);

/// For cash that the cash desk exchanged against money on an account.
PdfDocument exchangeReceipt(const Letterhead &letterhead, const CashLedgerEntry &entry,
                            const QString &currencySymbol);

/// Such as "Blue_Lotus_Traders_receipt_20250305_1430.pdf".
QString exchangeReceiptFileName(const CashLedgerEntry &entry);

/// The name of a file or a print job after a stored number, which may hold anything: every character but
/// letters, digits, "-" and "_" becomes "-".
QString safeFileName(const QString &number);
