#pragma once

#include "ui/dialogs/sales/invoice_details.h"
#include "ui/invoices/actions/document_work.h"

/// Returned goods and the resulting credit: notes are written in the editor, credit pays an open invoice or
/// is paid out.

/// Opens the editor with a copy of the document as a new one of the given type.
using CloneDocument = std::function<void(const Invoice &document, const QString &type)>;

void openCreditNote(const DocumentWork &work, const Invoice &sale, const CloneDocument &onClone);
void openDebitNote(const DocumentWork &work, const Invoice &invoice, const CloneDocument &onClone);
void applyCustomerCredit(const DocumentWork &work, const Invoice &invoice);

void showRefundVouchers(const DocumentWork &work, const Invoice &note);
void voucherAction(QWidget *context, const Refund &refund, VoucherAction action);
