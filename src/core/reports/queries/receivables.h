#pragma once

#include "core/records/invoice_totals.h"
#include "core/reports/mood.h"
#include "core/reports/report_scope.h"

#include <array>

/// An open invoice.
struct AgedReceivable {
    QString invoiceNumber;
    QString customerName;
    double balance = 0;
    int daysOverdue = 0;
    /// Also when it can't be read.
    bool noDueDate = false;
};

/// What one customer owes, by how long it is overdue.
struct AgedReceivableSummaryRow {
    QString customerName;
    double current = 0;
    double days1to30 = 0;
    double days31to60 = 0;
    double days61to90 = 0;
    double days90Plus = 0;
    double noDueDate = 0;

    double total() const { return current + days1to30 + days31to60 + days61to90 + days90Plus + noDueDate; }
};

struct AgeBucket {
    double AgedReceivableSummaryRow::*amount;
    /// The most days overdue; none for invoices without a due date.
    std::optional<int> lastDay;
    QString (*label)();
    /// In files.
    const char *head;
    Mood mood;
};

/// From "Current" to "90+ days", then "No Due Date".
const std::array<AgeBucket, 6> &ageBuckets();
const AgeBucket &bucketOf(const AgedReceivable &invoice);

struct StatusBreakdown {
    int paid = 0;
    int partial = 0;
    int unpaid = 0;

    bool operator==(const StatusBreakdown &) const = default;

    int total() const { return paid + partial + unpaid; }
};

struct Receivables {
    /// Of the period's invoices; the two lists cover all time.
    StatusBreakdown statusBreakdown;
    /// The longest overdue first, those without a due date last.
    QList<AgedReceivable> agedReceivables;
    /// Who owes most first.
    QList<AgedReceivableSummaryRow> agedSummary;
};

struct InvoiceStatusRow {
    QString invoiceNumber;
    /// As it is stored.
    QString date;
    QString customerName;
    double total = 0;
    double paid = 0;
    double balance = 0;
    /// Of paid invoices too; 0 when the due date can't be read.
    int daysOverdue = 0;
    bool noDueDate = false;
    PaymentStatus status = PaymentStatus::unpaid;
    bool isOverdue = false;
};

enum class InvoiceFilter { all, paid, partial, unpaid, overdue };

namespace ReportService {

Receivables getReceivables(Database &db, const ReportScope &scope, QDate today);

/// The newest first.
QList<InvoiceStatusRow> getInvoiceStatusList(Database &db, const ReportScope &scope, QDate today);

/// An overdue invoice is kept under its payment status too.
bool keeps(InvoiceFilter filter, const InvoiceStatusRow &row);

} // namespace ReportService
