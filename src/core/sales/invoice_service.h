#pragma once

#include "core/records/invoice.h"
#include "core/records/invoice_list_filter.h"
#include "core/sales/invoice_number_service.h"
#include "core/storage/condition.h"

enum class InvoiceOrder { id, date, customerName };

/// Which documents a list shows, and in which order.
struct InvoiceListQuery {
    InvoiceListFilter filter;
    /// Empty for every type.
    QString type;
    /// Empty for every customer.
    QString customerId;
    /// Looked for in customer names, ids and numbers.
    QString search;
    InvoiceOrder orderBy = InvoiceOrder::id;
    bool orderAscending = false;
    int page = 0;
    int pageSize = 50;
};

struct InvoicePage {
    QList<Invoice> invoices;
    /// Of all pages.
    int total = 0;
};

/// Final documents that are exported together.
struct InvoiceExportRange {
    /// Empty for every type.
    QString type;
    std::optional<QDate> fromDate;
    std::optional<QDate> toDate;
    std::optional<int> fromNumber;
    std::optional<int> toNumber;
};

struct CustomerName {
    QString id;
    QString name;

    bool operator==(const CustomerName &) const = default;
};

/// What ends a document's life, or gives it back.
enum class DocumentAction { trash, restore, permanentDelete, decline };

/// Why that can't be done.
enum class DocumentRefusal {
    none,
    /// It isn't where the action looks for it.
    gone,
    /// Live credit or debit notes correct it; the second when all of them are drafts.
    hasNotes,
    hasDraftNotes,
    hasPayments,
    /// It can only be voided, and then it stays in the trash.
    finalCreditNote,
    /// Another document has its number by now.
    numberTaken,
    /// The document that the note corrects is in the trash, void or deleted.
    correctedGone,
    /// Only final invoices and receipts can be void.
    notFinalSale,
    alreadyDeclined
};

/// More was paid than the changed document would cost.
struct TotalBelowPaid : Refusal {
    TotalBelowPaid(double total, double paid);

    double paid;
};

/// Invoices, quotations, receipts and drafts of every type; ReturnService writes final notes. What lies in
/// the trash is found only where it is said.
namespace InvoiceService {

/// Writes a new document, takes its goods from stock unless it is a draft or a quotation, and marks the
/// quotation that it was made from.
void insertInvoice(Database &db, const Invoice &invoice);
/// Rewrites a stored document and corrects the stock. Status, currency and links to quotations stay as they
/// are stored. Refuses when it is final or void, when less than was paid would remain, and when a credit
/// note rests on what is changed.
void updateInvoice(Database &db, const Invoice &invoice);

/// Whether the action would be refused now. The services ask it before they write; a screen asks it before
/// its question.
DocumentRefusal refusalFor(Database &db, DocumentAction action, const QString &id);
/// A document in the trash keeps its lines and payments, and its goods stay sold.
DocumentRefusal softDeleteInvoice(Database &db, const QString &id);
DocumentRefusal restoreInvoice(Database &db, const QString &id);
/// Deletes a document for good, wherever it is. Throws when it has notes.
void permanentDeleteInvoice(Database &db, const QString &id);
/// Makes a sale void; `restock` when its goods came back.
DocumentRefusal declineInvoice(Database &db, const QString &id, bool restock);
/// "sent", "accepted" or "declined", for quotations.
void setInvoiceStatus(Database &db, const QString &id, const QString &status);
/// The trash, the latest first.
QList<Invoice> getDeletedInvoices(Database &db);
/// Final documents of every type.
int getTotalInvoiceCountIncludingTrashed(Database &db);

std::optional<Invoice> getInvoiceById(Database &db, const QString &id);

/// Documents with their lines and payments, as lists show them; a `limit` of -1 means all.
QList<Invoice> getInvoices(Database &db, const Condition &condition, const QString &order, int limit = -1,
                           int offset = 0);
/// The same for the documents with these row ids, which hold only within one job.
QList<Invoice> getInvoicesAt(Database &db, const QList<qint64> &rows, const QString &order);
InvoicePage getInvoicePage(Database &db, const InvoiceListQuery &query);
QList<Invoice> getInvoicesPaginated(Database &db, const InvoiceListQuery &query);

/// Each customer once; `type` may be empty.
QList<CustomerName> getCustomersWithInvoices(Database &db, const QString &type);
/// Oldest first.
QList<Invoice> getOpenInvoicesForCustomer(Database &db, const QString &customerId);

/// What the customer owed in this currency before the document `beforeId` of that day, less their credit.
double getPreviousBalanceDueForCustomer(Database &db, const QString &customerId, const QString &currencyCode,
                                        const QDateTime &date, const QString &beforeId = {});
double getPreviousBalanceDueForInvoice(Database &db, const Invoice &invoice);

QList<Invoice> getInvoicesForExport(Database &db, const InvoiceExportRange &range);
int countInvoicesForExport(Database &db, const InvoiceExportRange &range);

} // namespace InvoiceService

namespace InvoiceItemService {

QList<InvoiceItem> getInvoiceItemsByInvoiceId(Database &db, const QString &invoiceId);
/// The product of a line that was written by hand is in the catalogue now.
void markProductSaved(Database &db, const QString &invoiceId, const QString &productId);

} // namespace InvoiceItemService
