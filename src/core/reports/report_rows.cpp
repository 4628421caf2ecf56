/*
 * Loads documents as report rows and supplies the SQL pieces that decide which documents and
 * payments count. loadRows makes one call to openAmounts and hands it readers: the one for
 * documents appends a row, those for lines and payments add to the row at the given place. A loop
 * afterwards fills in the amounts and rounds the sums. Columns are read by position, so each list
 * of columns and its reader must change together.
 */
#include "core/reports/report_rows.h"

#include "core/records/customer.h"
#include "core/records/document_type.h"
#include "core/reports/as_printed.h"
#include "core/sales/document_is.h"
#include "core/sales/notes/customer_credit.h"

namespace {

// The kind and the date always come first; the rest follow in the order in which readDetails takes
// them.
QStringList columnsOf(const RowDetails &details) {
    QStringList columns{ReportService::kindColumn(), "date"};
    if (details.id)
        columns << "id";
    if (details.number)
        columns << "COALESCE(NULLIF(invoice_number, ''), id)";
    if (details.customer)
        columns << "customer_id"
                << "customer_name";
    if (details.dueDate)
        columns << "due_date";
    if (details.currency)
        columns << "COALESCE(currency_code, 'INR')"
                << "COALESCE(currency_symbol, 'Rs.')";
    return columns;
}

// Has to test the same flags in the same order as columnsOf. A flag missed here would shift every
// later column into the wrong field.
void readDetails(const Query &stored, const RowDetails &details, ReportRow &row) {
    int column = 0;
    row.kind = ReportKind(stored.get<int>(column++));
    stored.read(column++, row.date);
    if (details.id)
        stored.read(column++, row.id);
    if (details.number)
        stored.read(column++, row.number);
    if (details.customer) {
        const auto id = stored.get<QString>(column++);
        row.customerName = CustomerIdentity::displayName(stored.get<QString>(column++));
        row.customerKey = CustomerIdentity::key(id, row.customerName);
    }
    if (details.dueDate)
        stored.read(column++, row.dueDate);
    if (details.currency) {
        stored.read(column++, row.currencyCode);
        stored.read(column++, row.currencySymbol);
    }
}

// Takes off the share of the discount that falls on the goods. With a subtotal of 1000, tax of
// 180, additional costs of 20 and a discount of 120, the base is 1200, the share 100 and the
// result 900. A base of zero or less takes nothing off, which also avoids dividing by zero.
double netRevenueOf(const InvoiceTotals &totals) {
    const double base = totals.subtotal + totals.tax + totals.additionalCostsTotal;
    return totals.subtotal - (base > 0 ? totals.invoiceDiscountAmount * totals.subtotal / base : 0);
}

} // namespace

QStringList ReportService::reportedTypes() {
    return {DocumentType::invoice, DocumentType::creditNote, DocumentType::debitNote};
}

QString ReportService::kindColumn() {
    // The numbers are the values of ReportKind, which readDetails casts back, so reordering that
    // enum means changing them too.
    return QString("CASE WHEN %1 THEN 1 WHEN %2 THEN 2 ELSE 0 END")
        .arg(DocumentIs::creditNote, DocumentIs::debitNote);
}

// The outer query has to call its table invoices, since the inner one reads the same table as
// corrected.
QString ReportService::correctsReceipt() {
    // The first condition is there for speed: most documents don't correct another one.
    return QString(
               "(invoices.original_invoice_id IS NOT NULL AND EXISTS (SELECT 1 FROM invoices AS corrected "
               "WHERE corrected.id = invoices.original_invoice_id AND corrected.type = '%1'))")
        .arg(DocumentType::receipt);
}

QStringList ReportService::paidTypes() {
    return {DocumentType::invoice, DocumentType::debitNote};
}

Condition ReportService::salesOf(const ReportScope &scope, const QStringList &types) {
    return scope.counted(types).add("NOT " + correctsReceipt());
}

QString ReportService::isSettlement() {
    return QString("payment_method IN ('%1', '%2')").arg(notePaymentMethod, creditPaymentMethod);
}

QStringList ReportService::goodsColumns() {
    // costOfGoods reads these as columns 0 and 1. IS NOT also holds for NULL, so a line counts as
    // restocked unless a 0 is stored.
    return {"product_purchase_price", "restocked IS NOT 0"};
}

double ReportService::costOfGoods(ReportKind kind, const Query &row, const PassedLine &line) {
    const bool moved = kind == ReportKind::invoice || (kind == ReportKind::creditNote && row.get<bool>(1));
    return moved ? line.quantity * row.get<double>(0) : 0;
}

QList<ReportRow> ReportService::loadRows(Database &db, const Condition &documents, const RowDetails &details,
                                         const AlsoRead::Payments &payments) {
    QList<ReportRow> rows;
    AlsoRead also{
        .document = {columnsOf(details),
                     [&](const Query &stored) { readDetails(stored, details, rows.emplaceBack()); }},
        .payment = payments};
    if (details.costs)
        also.line = {goodsColumns(), [&](int place, const Query &stored, const PassedLine &line) {
                         ReportRow &row = rows[place];
                         row.cogs += costOfGoods(row.kind, stored, line);
                         row.linesWithoutCost += stored.get<double>(0) == 0;
                     }};
    // Replaces the payment reader the caller may have passed, so a call can't use both.
    if (details.received)
        also.payment = {{isSettlement()}, [&](int place, const Query &stored, double amount) {
                            if (!stored.get<bool>(0))
                                rows[place].received += amount;
                        }};
    const QList<OpenAmount> amounts = openAmounts(db, documents, also);
    // Rows and amounts are matched by place alone, which relies on the document reader having run
    // once for each amount, in the same order.
    for (qsizetype place = 0; place < rows.size(); ++place) {
        ReportRow &row = rows[place];
        const OpenAmount &amount = amounts[place];
        const PrintedAmounts printed(amount);
        row.total = printed.total;
        row.paid = printed.paid;
        // Rounded only now, after all payments are added, so that rounding doesn't pile up; the
        // cost of goods below is treated alike.
        row.received = toPaise(row.received);
        row.balance = printed.balance;
        // Judged by the document's own amounts and not by the printed ones set above.
        row.status = InvoiceCalculator::paymentStatus(amount.paid(), amount.total());
        row.netRevenue = toPaise(netRevenueOf(amount.totals()));
        row.cogs = toPaise(row.cogs);
    }
    return rows;
}

int ReportService::getMissingCostItemCount(const QList<ReportRow> &rows) {
    int count = 0;
    // loadRows counts lines without a price for notes too, so they are passed over here.
    for (const ReportRow &row : rows)
        if (row.isInvoice())
            count += row.linesWithoutCost;
    return count;
}
