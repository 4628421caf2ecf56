/*
 * Works out the home dashboard from one pass over the sales documents, followed by a query for
 * overdue invoices. During the pass, callbacks collect customers, quantities sold and payments in
 * maps keyed by text, while `documents` remembers what later steps need about each document. A
 * loop over the resulting amounts then adds counts and balances and notes which invoices are still
 * open. Those open rows feed `readOverdue`, so it has to run after the loop. Invoices due soon and
 * recent documents are read on their own, without that pass.
 */
#include "core/reports/dashboard_figures.h"

#include "core/reports/as_printed.h"
#include "core/reports/first_of.h"
#include "core/reports/report_rows.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_service.h"
#include "core/storage/text_bytes.h"

#include <QSet>

namespace {

constexpr qsizetype topLength = 5;
constexpr qsizetype overdueLength = 10;
constexpr int revenueDays = 186;

QList<BestProduct> bestProducts(const ByText<double> &sold) {
    QList<BestProduct> products;
    for (const auto &[name, quantity] : sold)
        if (!name.empty())
            products.append({textOf(name), quantity});
    // Quantities are negated because `firstOf` puts the smallest rank first; the name settles
    // ties, so that equal products keep a fixed order.
    return firstOf(products, topLength,
                   [](const BestProduct &one) { return std::tuple(-one.totalQuantity, one.name); });
}

QList<BestCustomer> bestCustomers(const ByText<BestCustomer> &byName) {
    QList<BestCustomer> customers;
    for (const auto &[name, customer] : byName)
        // Some have nothing but a debit note that is still open.
        if (customer.invoiceCount > 0 || customer.totalPaid > 0)
            customers.append({textOf(name), customer.totalPaid, customer.invoiceCount});
    return firstOf(customers, topLength, [](const BestCustomer &one) {
        return std::tuple(-one.totalPaid, -one.invoiceCount, one.name);
    });
}

QList<MonthlyRevenue> monthsInOrder(const ByText<double> &received) {
    QList<MonthlyRevenue> months;
    for (const auto &[month, revenue] : received)
        months.append({textOf(month), revenue});
    // "yyyy-MM" sorts as text in the order of time, and the map's own order doesn't matter.
    std::ranges::sort(months, {}, &MonthlyRevenue::month);
    return months;
}

/// Goes along the index of due dates; `open` are the rows of the invoices with something left to pay.
void readOverdue(Database &db, const QSet<qint64> &open, QDate today, DashboardFigures &figures) {
    // Invoices without a due date drop out here, since a comparison with NULL is never true in
    // SQL.
    Query due = db.query("SELECT rowid, due_date FROM invoices WHERE " + DocumentIs::invoice +
                             " AND due_date < ? ORDER BY due_date, rowid",
                         AppDate::dateKey(today));
    QList<qint64> rows;
    // The order of the conditions matters: the counter goes up only for a row that is open and
    // overdue, and it goes on after the list is full. With 14 such invoices the count is 14 and
    // the first 10 are kept.
    while (due.next())
        if (const auto row = due.get<qint64>(0);
            open.contains(row) &&
            InvoiceCalculator::daysOverdue(AppDate::parse(due.get<QString>(1)), today) > 0 &&
            ++figures.overdueCount <= overdueLength)
            rows.append(row);
    figures.overdueInvoices = InvoiceService::getInvoicesAt(db, rows, "due_date, rowid");
}

} // namespace

DashboardFigures InvoiceService::getDashboardFigures(Database &db) {
    const QDate today = AppDate::now().date();
    // Cutting the day off makes the oldest month a whole one: on 2024-07-15, 186 days back is
    // 2024-01-11, so payments count from "2024-01" on.
    const std::string firstMonth = AppDate::dateKey(today.addDays(-revenueDays)).left(7).toStdString();

    struct Document {
        // Points into `customers`, so its entries must keep their address while further names are
        // added.
        BestCustomer *customer;
        qint64 row;
        bool isInvoice;
    };
    ByText<BestCustomer> customers;
    QList<Document> documents;
    // Appends one entry per document, in the order of the pass. The other callbacks use `place` as
    // an index into this list, so a document has to be read before its lines and payments.
    const auto readDocument = [&](const Query &row) {
        documents.append({&customers[row.get<std::string_view>(0)], row.get<qint64>(1), row.get<bool>(2)});
    };
    ByText<double> sold;
    const auto readLine = [&](int place, const Query &row, const PassedLine &line) {
        if (documents[place].isInvoice)
            sold[row.get<std::string_view>(0)] += line.quantity;
    };
    DashboardFigures figures;
    DashboardFinancials &sums = figures.financials;
    ByText<double> received;
    // Payments for which `isSettlement()` holds are passed over and count neither as revenue nor
    // for the customer. The others add to the total whatever their date; just the monthly sums are
    // limited to recent months.
    const auto readPayment = [&](int place, const Query &row, double amount) {
        if (row.get<bool>(1))
            return;
        sums.revenue += amount;
        documents[place].customer->totalPaid += amount;
        if (const auto month = row.get<std::string_view>(0).substr(0, firstMonth.size()); month >= firstMonth)
            received[month] += amount;
    };
    const QList<OpenAmount> amounts =
        openAmounts(db, ReportService::salesOf({}, ReportService::paidTypes()),
                    {.document = {{"customer_name", "rowid", DocumentIs::invoice}, readDocument},
                     .line = {{"product_name"}, readLine},
                     .payment = {{"date_paid", ReportService::isSettlement()}, readPayment}});

    QSet<qint64> open;
    // `amounts` and `documents` run in parallel, one entry for each document at the same place.
    for (qsizetype place = 0; place < amounts.size(); ++place) {
        const Document &document = documents[place];
        if (!document.isInvoice)
            continue;
        ++sums.count;
        ++document.customer->invoiceCount;
        // The balance is rounded as in print, so a rest of 0.004 becomes 0 and the invoice is not
        // treated as open.
        const double balance = PrintedAmounts(amounts[place]).balance;
        sums.outstanding += balance;
        if (balance > 0)
            open.insert(document.row);
    }
    figures.topProducts = bestProducts(sold);
    figures.topCustomers = bestCustomers(customers);
    figures.monthlyRevenue = monthsInOrder(received);
    readOverdue(db, open, today, figures);
    return figures;
}

QList<Invoice> InvoiceService::getDueSoonInvoices(Database &db) {
    // The end is exclusive: on the 14th, invoices due on the 14th and 15th match, and those due on
    // the 16th don't.
    const QDate today = AppDate::now().date();
    // The type is named once more for the index of due dates, which begins with it.
    const Condition soon = ReportScope()
                               .counted({DocumentType::invoice})
                               .add(DocumentIs::invoice)
                               .add("due_date >= ? AND due_date < ?", AppDate::dateKeyStart(today),
                                    AppDate::dateKeyStart(today.addDays(2)));
    QList<Invoice> invoices = getInvoices(db, soon, "due_date, rowid");
    // What is left to pay is worked out from the loaded invoice, so paid ones are removed after
    // the query.
    invoices.removeIf([](const Invoice &invoice) { return invoice.outstandingBalance() == 0; });
    return invoices;
}

QList<Invoice> InvoiceService::getRecentInvoices(Database &db, int limit) {
    // "Recent" goes by `id`, not by a date on the document.
    return getInvoices(db, Condition("deleted_at IS NULL"), "id DESC", limit);
}
