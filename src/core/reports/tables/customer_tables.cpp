/*
 * Describes the tables and papers about customers as lists of columns, each with a getter for its
 * value. A column says where it appears, whether it is summed, and in which places it names the
 * totals row; ReportTable does the writing from that. Labels are translated for the screen, while
 * heads are fixed English texts for files. The papers wrap these tables with a title and a
 * subtitle taken from the question.
 */
#include "core/reports/tables/customer_tables.h"

#include "core/records/labels.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"

using enum ReportColumn::Kind;

namespace {

/// The days of an open invoice that has a due date.
template <class Row>
ReportCell daysOverdue(const Row &row) {
    // An empty cell, unlike a 0, is written as a dash on screen and in PDF and as nothing in CSV.
    return row.noDueDate || row.balance == 0 ? ReportCell() : row.daysOverdue;
}

// The look of a payment status: its English word for files and its mood for the pill on screen.
struct StatusLook {
    const char *english;
    Mood mood;
};

/// In the order of `PaymentStatus`.
constexpr StatusLook statusLooks[] = {
    {"Unpaid", Mood::Bad}, {"Partial", Mood::Waiting}, {"Paid", Mood::Good}};

} // namespace

// One row for each customer, with a column for each age bucket between the name and the total. The
// bucket columns come from ageBuckets(), so a new bucket shows up here without a change.
ReportTable agedSummaryTable(const QList<AgedReceivableSummaryRow> &rows, const ReportQuestion &asked) {
    using Row = AgedReceivableSummaryRow;
    const AppLocalizations &t = AppLocalizations::of();
    QList<ReportColumnOf<Row>> columns{
        {{.label = t.labelCustomer(), .head = "Customer", .share = 3, .namesTotals = Everywhere},
         &Row::customerName}};
    // Only the bucket without an upper end, whose last day is INT_MAX, gets a mood; the others
    // stay plain. The dash for zero is used on screen alone, and files write the number.
    for (const AgeBucket &bucket : ageBuckets())
        columns.append({{.kind = Money,
                         .label = bucket.label(),
                         .head = bucket.head,
                         .sums = true,
                         .mood = bucket.lastDay == INT_MAX ? owed : nullptr,
                         .zero = "—"},
                        bucket.amount});
    columns.append({{.kind = Money,
                     .label = t.reportsTotalLabel(),
                     .head = "Total",
                     .sums = true,
                     .bold = true,
                     .mood = owed,
                     .zero = "—"},
                    &Row::total});
    return {rows, columns, asked.format()};
}

ReportTable agedDetailTable(const QList<AgedReceivable> &rows, const ReportQuestion &asked) {
    using Row = AgedReceivable;
    const AppLocalizations &t = AppLocalizations::of();
    // The invoice number is listed twice because its position differs: it comes first in CSV, but
    // after the customer on screen and in PDF. The name of the totals row moves along, so that it
    // stands in the first column of each place.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Code, .head = "Invoice ID", .places = InCsv, .namesTotals = InCsv}, &Row::invoiceNumber},
        {{.label = t.labelCustomer(), .head = "Customer", .share = 3, .namesTotals = OnScreen | InPdf},
         &Row::customerName},
        {{.kind = Code, .label = t.reportsInvoiceIdLabel(), .head = "Invoice ID", .places = OnScreen | InPdf},
         &Row::invoiceNumber},
        {{.kind = Money,
          .label = t.dashboardOutstandingLabel(),
          .head = "Outstanding",
          .sums = true,
          .bold = true,
          .mood = owed},
         &Row::balance},
        {{.kind = Days, .label = t.reportsDaysOverdueLabel(), .head = "Days Overdue"}, daysOverdue<Row>},
        {{.kind = Pill, .label = t.reportsBucketLabel(), .places = OnScreen},
         [](const Row &row) { return ReportCell(bucketOf(row).label(), bucketOf(row).mood); }}};
    return {rows, columns, asked.format()};
}

// The subtitle gives the day of the question and not its period. That day is kept in the question,
// so a paper made after midnight still shows the day its figures were asked for.
ReportPaper agingPaper(const Receivables &receivables, const ReportQuestion &asked) {
    return {.title = "ACCOUNTS RECEIVABLE AGING",
            .subtitle = asked.subtitle({asked.format().day(asked.today)}),
            .parts = {{agedSummaryTable(receivables.agedSummary, asked), "Summary by customer", true},
                      {agedDetailTable(receivables.agedReceivables, asked), "Detail by invoice"}}};
}

// No column names the totals for the screen, so the table there ends with its last customer; the
// files get a totals row.
ReportTable customerTable(const CustomerRanking &customers, const ReportQuestion &asked) {
    using Row = TopCustomer;
    const AppLocalizations &t = AppLocalizations::of();
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .label = t.reportsSlColumnLabel(), .head = "SL", .places = OnScreen | InPdf}},
        {{.label = t.labelCustomer(), .head = "Customer", .share = 4, .namesTotals = InFiles}, &Row::name},
        {{.kind = Count,
          .label = t.reportsInvoicesColumnLabel(),
          .head = "Invoices",
          .share = 1,
          .sums = true},
         &Row::invoiceCount},
        {{.kind = Money, .label = t.reportsBilledLabel(), .head = "Billed", .sums = true, .bold = true},
         &Row::revenue},
        {{.kind = Money,
          .label = t.dashboardCollectedLabel(),
          .head = "Collected",
          .sums = true,
          .mood = received},
         &Row::paid},
        {{.kind = Money,
          .label = t.dashboardOutstandingLabel(),
          .head = "Outstanding",
          .sums = true,
          .mood = owed,
          .zero = "—"},
         &Row::outstanding}};
    // The rows may be only the best of the ranking, so its full count and sums go along. leftOut()
    // compares that count with the rows given.
    return {customers.best, columns, asked.format(), customers.count, customers.sums};
}

ReportPaper customerPaper(const CustomerRanking &customers, const ReportQuestion &asked) {
    // Kept in a variable because both the note and the part need it. The note stays empty when no
    // customer was left out.
    const ReportTable table = customerTable(customers, asked);
    return {.title = "CUSTOMER OVERVIEW",
            .subtitle = asked.subtitle(),
            .note = table.leftOut(InPdf),
            .parts = {{table}}};
}

// No column sums or names totals, so a statement gets no totals row in any place. The balance
// comes from the line itself and isn't worked out here.
ReportTable statementTable(const CustomerStatement &statement, const QString &datePattern) {
    using Row = CustomerStatementLine;
    const AppLocalizations &t = AppLocalizations::of();
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .label = t.reportsSlColumnLabel(), .places = OnScreen}},
        {{.kind = Day, .label = t.invoiceMgmtColDate(), .head = "Date"}, &Row::date},
        {{.kind = Code, .label = t.reportsTypeColumnLabel(), .head = "Type", .bold = true},
         [](const Row &row) {
             // Compares with the stored English word, so the type of a payment line must stay
             // exactly "Payment" for the mood to work.
             return ReportCell(row.type, row.type == "Payment" ? Mood::Good : Mood::Plain);
         }},
        {{.kind = Code, .label = t.reportsReferenceColumnLabel(), .head = "Reference"}, &Row::reference},
        {{.label = t.customerMgmtCsvColDescriptionHeader(), .head = "Description", .share = 4},
         &Row::description},
        {{.kind = Money, .label = t.reportsDebitColumnLabel(), .head = "Debit", .zero = "-"}, &Row::debit},
        {{.kind = Money,
          .label = t.reportsCreditColumnLabel(),
          .head = "Credit",
          .mood = received,
          .zero = "-"},
         &Row::credit},
        {{.kind = Money, .label = t.reportsBalanceColumnLabel(), .head = "Balance", .bold = true},
         &Row::balance}};
    return {statement.lines, columns, {statement.currencySymbol, datePattern}};
}

// Each block is a short summary followed by the table of lines. The date pattern can stay empty
// because CSV writes days as they are stored. Amounts get two decimals and no symbol, as in the
// table; the currency code in the first line tells what they are in.
QString statementsCsv(const QList<CustomerStatement> &statements) {
    const auto money = [](double amount) { return Numbers::toFixed(amount, 2); };
    QStringList blocks;
    for (const CustomerStatement &one : statements)
        blocks << buildQuotedCsv({{"Customer", one.customerName, "Currency", one.currencyCode},
                                  {"Opening Balance", money(one.openingBalance)},
                                  {"Invoiced", money(one.invoiced)},
                                  {"Paid", money(one.paid)},
                                  {"Closing Balance", money(one.closingBalance)},
                                  {"Overdue Balance", money(one.overdue)}}) +
                      '\n' + statementTable(one, {}).toCsv();
    return blocks.join("\n\n");
}

QString filterLabel(InvoiceFilter filter) {
    const AppLocalizations &t = AppLocalizations::of();
    // Picked by the number of the filter, so the order must be that of InvoiceFilter and each of
    // its values needs a label. It isn't the order of statusLooks, which begins with unpaid.
    const QString labels[] = {t.invoiceMgmtStatusAllLabel(), t.paymentStatusPaid(), t.paymentStatusPartial(),
                              t.paymentStatusUnpaid(), t.dashboardOverdueSectionTitle()};
    return labels[int(filter)];
}

QString statusRangeLabel(const ReportQuestion &asked) {
    return asked.format().day(asked.period.from) + " - " + asked.format().day(asked.period.to);
}

ReportTable statusTable(const QList<InvoiceStatusRow> &rows, const ReportQuestion &asked) {
    using Row = InvoiceStatusRow;
    const AppLocalizations &t = AppLocalizations::of();
    // The mood follows the payment status alone; being overdue adds a second text to the pill and
    // leaves its colour as it is.
    const auto pill = [&t](const Row &row) {
        return ReportCell(paymentStatusLabel(t, row.status), statusLooks[int(row.status)].mood,
                          row.isOverdue ? t.dashboardOverdueSectionTitle() : QString());
    };
    // The status has two columns: a translated pill on screen and an English word in files. The
    // totals row is named by the date in CSV, where that is the first column, and by the customer
    // in PDF. On screen no column names it, so there is none.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .label = "#", .head = "SL", .places = OnScreen | InPdf}},
        {{.kind = Day, .label = t.invoiceMgmtColDate(), .head = "Date", .namesTotals = InCsv}, &Row::date},
        {{.kind = Code, .label = t.reportsInvoiceIdLabel(), .head = "Invoice ID"}, &Row::invoiceNumber},
        {{.label = t.labelCustomer(), .head = "Customer", .share = 4, .namesTotals = InPdf},
         &Row::customerName},
        {{.kind = Money, .label = t.fieldTotalLabel(), .head = "Total", .sums = true, .bold = true},
         &Row::total},
        {{.kind = Money, .label = t.paymentStatusPaid(), .head = "Paid", .sums = true, .mood = received},
         &Row::paid},
        {{.kind = Money,
          .label = t.dashboardOutstandingLabel(),
          .head = "Outstanding",
          .sums = true,
          .mood = owed,
          .zero = "—"},
         &Row::balance},
        {{.kind = Pill, .label = t.invoiceMgmtColStatus(), .places = OnScreen}, pill},
        {{.kind = Code, .head = "Status", .places = InFiles},
         [](const Row &row) { return QString(statusLooks[int(row.status)].english); }},
        {{.kind = Days, .head = "Days Overdue", .places = InCsv}, daysOverdue<Row>}};
    return {rows, columns, asked.format()};
}

// The filter is only named in the subtitle and drops no rows, so the table has to hold the
// filtered rows already.
ReportPaper statusPaper(const ReportTable &table, InvoiceFilter filter, const ReportQuestion &asked) {
    return {.title = "INVOICE STATUS",
            .subtitle = asked.subtitle({statusRangeLabel(asked), filterLabel(filter)}),
            .parts = {{.table = table, .dense = true}}};
}
