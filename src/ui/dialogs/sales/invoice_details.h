#pragma once

#include "core/records/invoice.h"

class QWidget;

enum class VoucherAction { Preview, Download, Print };

/// The credit and debit notes of a document, and callbacks for their actions. Without a callback there is no
/// button.
struct NotesOfDocument {
    QList<Invoice> notes;
    /// Called after the dialog has closed.
    std::function<void(const Invoice &note)> onVoidNote;
    std::function<void(const Refund &refund, VoucherAction action)> onVoucherAction;
};

namespace InvoicePdfServices {

/// Shows one document: its lines and sums, and its notes if they are given.
void showInvoiceDetails(QWidget *context, const Invoice &invoice, const NotesOfDocument &notes = {});

} // namespace InvoicePdfServices
