#pragma once

#include "core/records/document_type.h"
#include "core/text/app_localizations.h"
#include "ui/invoices/invoice_row.h"

/// The properties of a document that decide which actions it offers.
struct DocumentFlags {
    QString type;
    QString status;
    bool draft = false;
    bool isVoid = false;
    bool paid = false;
    bool hasPayments = false;
    bool outstanding = false;
    bool admin = false;
    bool returnsEnabled = false;
    bool canChangeNumber = false;
    /// Wide rows have buttons; in narrow ones all actions are in the menu.
    bool wide = true;

    bool isNote() const { return DocumentType::isNote(type); }
    /// A final sale that isn't void, so it can be paid, returned or cancelled.
    bool isSale(bool withReceipts) const {
        return (type == DocumentType::invoice || (withReceipts && type == DocumentType::receipt)) &&
               !isVoid && !draft;
    }
};

enum class ListAction {
    View,
    Edit,
    Pay,
    CancelSale,
    Convert,
    MarkSent,
    MarkAccepted,
    MarkDeclined,
    ReadAloud,
    Remind,
    WhatsApp,
    Duplicate,
    CreditNote,
    DebitNote,
    ApplyCredit,
    Preview,
    Download,
    Print,
    Refund,
    RefundVouchers,
    VoidNote,
    Trash,
    ChangeNumber,
};

/// An action of a document, in the order of the menu.
struct ListActionEntry {
    ListAction action;
    const char *icon;
    QString (*label)(const AppLocalizations &texts, const DocumentFlags &flags);
    bool (*offered)(const DocumentFlags &flags);
    /// Shown as a button in wide rows, else in the menu.
    bool button = false;
    bool red = false;
};

const QList<ListActionEntry> &listActions();

/// A row's buttons and its menu, without actions for which `run` returns an empty function. An action that
/// only other `listed` documents have leaves a gap, so that buttons stay in columns.
using ListActionRunner = std::function<std::function<void()>(ListAction action)>;
QList<RowAction> documentButtons(const DocumentFlags &flags, const ListActionRunner &run,
                                 const QList<DocumentFlags> &listed);
QList<RowAction> documentMenu(const DocumentFlags &flags, const ListActionRunner &run);
