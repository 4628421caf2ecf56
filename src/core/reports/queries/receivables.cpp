/*
 * Turns invoices into an aging report by customer and into a status list. getReceivables loads the
 * invoices of one currency once, puts the open ones into age buckets and counts payment statuses
 * from the same rows, for the period alone. ageBuckets is the one table that ties an age to the
 * sum it adds to, and bucketOf reads it in order. Both reports take today from the caller and read
 * the loaded rows backwards to get the newest first.
 */
#include "core/reports/queries/receivables.h"

#include "core/records/document_type.h"
#include "core/reports/report_rows.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"

#include <QHash>

namespace {

QList<ReportRow> invoicesOf(Database &db, const ReportScope &scope) {
    return ReportService::loadRows(db, scope.counted({DocumentType::invoice}),
                                   {.number = true, .customer = true, .dueDate = true});
}

/// None without a due date that can be read.
std::optional<int> daysOverdue(const ReportRow &row, QDate today) {
    // A missing date and an unreadable one both end as nullopt, so callers must choose what stands
    // in for the days.
    const std::optional<QDateTime> due = row.dueDate ? AppDate::parse(*row.dueDate) : std::nullopt;
    return due ? std::optional(InvoiceCalculator::daysOverdue(due, today)) : std::nullopt;
}

StatusBreakdown getPaymentStatusBreakdown(const QList<ReportRow> &invoices, const ReportScope &scope) {
    const DayRange period = scope.dayRange();
    StatusBreakdown counts;
    for (const ReportRow &row : invoices) {
        // getReceivables passes the invoices of all time, so the period has to be applied here.
        if (!period.holds(row.date))
            continue;
        const PaymentStatus status = row.status;
        // The conditional yields the counter itself, not a copy, so the increment lands in counts.
        // Whatever is neither paid nor partial goes to unpaid.
        ++(status == PaymentStatus::paid      ? counts.paid
           : status == PaymentStatus::partial ? counts.partial
                                              : counts.unpaid);
    }
    return counts;
}

} // namespace

const std::array<AgeBucket, 6> &ageBuckets() {
    using Row = AgedReceivableSummaryRow;
    // Built on the first call and then shared. The labels are functions, so the text is looked up
    // when it is shown and not frozen here. The order is part of the contract: lastDay must rise,
    // and the entry without one must stay last.
    static const std::array<AgeBucket, 6> buckets{{
        {&Row::current, 0, [] { return AppLocalizations::of().reportsCurrentBucketLabel(); }, "Current",
         Mood::Quiet},
        {&Row::days1to30, 30, [] { return AppLocalizations::of().reportsBucket0to30Label(); }, "0-30",
         Mood::Good},
        {&Row::days31to60, 60, [] { return AppLocalizations::of().reportsBucket31to60Label(); }, "31-60",
         Mood::Waiting},
        {&Row::days61to90, 90, [] { return AppLocalizations::of().reportsBucket61to90Label(); }, "61-90",
         Mood::Bad},
        {&Row::days90Plus, INT_MAX, [] { return AppLocalizations::of().reportsBucket90PlusLabel(); }, "90+",
         Mood::Bad},
        {&Row::noDueDate,
         {},
         [] { return AppLocalizations::of().reportsNoDueDateLabel(); },
         "No Due Date",
         Mood::Quiet},
    }};
    return buckets;
}

const AgeBucket &bucketOf(const AgedReceivable &invoice) {
    // The first match wins: 45 days fail 0 and 30 and stop at 60. The result can be dereferenced
    // unchecked, because INT_MAX takes any number of days and the last entry takes invoices
    // without a due date. A dated invoice stops before that entry, so its empty lastDay is never
    // read.
    return *std::ranges::find_if(ageBuckets(), [&](const AgeBucket &bucket) {
        return invoice.noDueDate ? !bucket.lastDay : invoice.daysOverdue <= *bucket.lastDay;
    });
}

Receivables ReportService::getReceivables(Database &db, const ReportScope &scope, QDate today) {
    // Only the currency is passed on, because a debt from before the period is still owed.
    const QList<ReportRow> invoices = invoicesOf(db, {.currencyCode = scope.currencyCode});
    QList<AgedReceivable> open;
    QHash<QString, AgedReceivableSummaryRow> byCustomer;
    for (const ReportRow &row : invoices) {
        if (row.balance == 0)
            continue;
        const std::optional<int> days = daysOverdue(row, today);
        // The 0 is a placeholder when there is no readable due date; the flag after it keeps
        // bucketOf from taking it for "Current".
        open.append({row.number, row.customerName, row.balance, days.value_or(0), !days});
        AgedReceivableSummaryRow &customer = byCustomer[row.customerKey];
        customer.*bucketOf(open.last()).amount += row.balance;
    }
    // Customers go by the name on their newest invoice, open or not.
    for (auto row = invoices.crbegin(); row != invoices.crend(); ++row)
        if (const auto customer = byCustomer.find(row->customerKey);
            customer != byCustomer.end() && customer->customerName.isEmpty())
            customer->customerName = row->customerName;
    // The -1 puts undated invoices below those at 0 days. Being stable, the sort leaves equal ages
    // in the order in which they were loaded.
    std::ranges::stable_sort(open, std::greater(),
                             [](const AgedReceivable &one) { return one.noDueDate ? -1 : one.daysOverdue; });
    QList<AgedReceivableSummaryRow> summary = byCustomer.values();
    // A hash has no order of its own. The negated total puts 500 before 200, and equal totals go
    // by name.
    std::ranges::sort(summary, {}, [](const AgedReceivableSummaryRow &one) {
        return std::pair(-one.total(), QStringView(one.customerName));
    });
    return {getPaymentStatusBreakdown(invoices, scope), open, summary};
}

QList<InvoiceStatusRow> ReportService::getInvoiceStatusList(Database &db, const ReportScope &scope,
                                                            QDate today) {
    const QList<ReportRow> invoices = invoicesOf(db, scope);
    QList<InvoiceStatusRow> rows;
    rows.reserve(invoices.size());
    // They come along the index of dates, so that there is usually nothing left to sort.
    for (auto row = invoices.rbegin(); row != invoices.rend(); ++row) {
        // Here an unreadable due date counts as 0 days but leaves noDueDate false, since that flag
        // only asks whether a date is stored.
        const int days = daysOverdue(*row, today).value_or(0);
        // The last value needs both an open balance and days past due, so an invoice that was paid
        // late shows its days without being overdue.
        rows.append({row->number, row->date, row->customerName, row->total, row->paid, row->balance, days,
                     !row->dueDate, row->status, row->balance > 0 && days > 0});
    }
    // Dates are compared as stored text. The stable sort keeps the reversed loading order among
    // equal dates.
    if (!std::ranges::is_sorted(rows, std::greater(), &InvoiceStatusRow::date))
        std::ranges::stable_sort(rows, std::greater(), &InvoiceStatusRow::date);
    return rows;
}

// Reads only what getInvoiceStatusList has already worked out, so a filter can't disagree with the
// list about what is overdue today.
bool ReportService::keeps(InvoiceFilter filter, const InvoiceStatusRow &row) {
    switch (filter) {
    case InvoiceFilter::paid:
        return row.status == PaymentStatus::paid;
    case InvoiceFilter::partial:
        return row.status == PaymentStatus::partial;
    case InvoiceFilter::unpaid:
        return row.status == PaymentStatus::unpaid;
    case InvoiceFilter::overdue:
        return row.isOverdue;
    case InvoiceFilter::all:
        break;
    }
    return true;
}
