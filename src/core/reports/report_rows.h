#pragma once

#include "core/reports/report_scope.h"
#include "core/sales/open_amounts.h"

/// The three kinds of document that reports add up.
enum class ReportKind { invoice, creditNote, debitNote };

/// One document with its amounts, in whole paise. The texts below the date are there only where they were
/// asked for.
struct ReportRow {
    ReportKind kind = ReportKind::invoice;
    /// As it is stored.
    QString date;
    QString id;
    /// What people know it by; the id where it has none.
    QString number;
    QString customerKey;
    QString customerName;
    std::optional<QString> dueDate;
    QString currencyCode;
    QString currencySymbol;
    double total = 0;
    double paid = 0;
    /// The part of `paid` that was money. The rest was settled by credit.
    double received = 0;
    double balance = 0;
    PaymentStatus status = PaymentStatus::unpaid;
    /// The goods without tax, less their share of the document's discount.
    double netRevenue = 0;
    /// Of the goods that went out or came back with it.
    double cogs = 0;
    int linesWithoutCost = 0;

    bool isInvoice() const { return kind == ReportKind::invoice; }

    /// How it changes what was sold.
    int sign() const { return kind == ReportKind::creditNote ? -1 : 1; }
};

/// Texts are the dearer half of a row, so each report says what it shows.
struct RowDetails {
    bool id = false;
    bool number = false;
    bool customer = false;
    bool dueDate = false;
    bool currency = false;
    bool costs = false;
    bool received = false;
};

namespace ReportService {

/// The types of `ReportKind`, and the column that reads as one.
QStringList reportedTypes();
QString kindColumn();

/// SQL for a row of `invoices` that is a note on a receipt.
QString correctsReceipt();

/// Of these, the ones that customers pay.
QStringList paidTypes();

/// What the figures of sales add up. Receipts aren't among it, so neither are their notes.
Condition salesOf(const ReportScope &scope, const QStringList &types = reportedTypes());

/// The documents that meet the condition, in one pass.
QList<ReportRow> loadRows(Database &db, const Condition &documents, const RowDetails &details,
                          const AlsoRead::Payments &payments = {});

/// What the goods of a line cost the shop, from the first columns of a row that has `goodsColumns`. A debit
/// note moves no goods, and a credit note only those that go back to stock.
QStringList goodsColumns();
double costOfGoods(ReportKind kind, const Query &row, const PassedLine &line);

/// Invoice lines without a purchase price; needs the costs.
int getMissingCostItemCount(const QList<ReportRow> &rows);

/// In percent, and 0 without revenue.
inline double marginOf(double profit, double revenue) {
    return revenue == 0 ? 0 : profit / revenue * 100;
}

/// SQL for a payment that settles an invoice without any money coming in.
QString isSettlement();

/// How many customers or products a ranking holds at most.
inline constexpr qsizetype longestRanking = 500;

} // namespace ReportService
