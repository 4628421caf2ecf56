#include "core/reports/dashboard_figures.h"

#include "core/reports/as_printed.h"
#include "core/reports/first_of.h"
#include "core/reports/report_scope.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_service.h"
#include "core/sales/open_amounts.h"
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
    return firstOf(products, topLength,
                   [](const BestProduct &one) { return std::tuple(-one.totalQuantity, one.name); });
}

QList<BestCustomer> bestCustomers(const ByText<BestCustomer> &byName) {
    QList<BestCustomer> customers;
    for (const auto &[name, customer] : byName)
        customers.append({textOf(name), customer.totalPaid, customer.invoiceCount});
    return firstOf(customers, topLength, [](const BestCustomer &one) {
        return std::tuple(-one.totalPaid, -one.invoiceCount, one.name);
    });
}

QList<MonthlyRevenue> monthsInOrder(const ByText<double> &received) {
    QList<MonthlyRevenue> months;
    for (const auto &[month, revenue] : received)
        months.append({textOf(month), revenue});
    std::ranges::sort(months, {}, &MonthlyRevenue::month);
    return months;
}

/// Goes along the index of due dates until it has enough of the rows that are `open`.
QList<Invoice> longestOverdue(Database &db, const QSet<qint64> &open, QDate today) {
    Query due = db.query("SELECT rowid, due_date FROM invoices WHERE " + DocumentIs::invoice +
                             " AND due_date < ? ORDER BY due_date, rowid",
                         AppDate::dateKey(today));
    QList<qint64> rows;
    while (rows.size() < overdueLength && due.next())
        if (const auto row = due.get<qint64>(0);
            open.contains(row) &&
            InvoiceCalculator::daysOverdue(AppDate::parse(due.get<QString>(1)), today) > 0)
            rows.append(row);
    return InvoiceService::getInvoicesAt(db, rows, "due_date, rowid");
}

} // namespace

DashboardFigures InvoiceService::getDashboardFigures(Database &db) {
    const QDate today = AppDate::now().date();
    const std::string firstMonth = AppDate::dateKey(today.addDays(-revenueDays)).left(7).toStdString();

    ByText<BestCustomer> customers;
    QList<std::pair<BestCustomer *, qint64>> invoices;
    const auto readInvoice = [&](const Query &row) {
        invoices.append({&customers[row.get<std::string_view>(0)], row.get<qint64>(1)});
    };
    ByText<double> sold;
    const auto readLine = [&](int, const Query &row, const PassedLine &line) {
        sold[row.get<std::string_view>(0)] += line.quantity;
    };
    ByText<double> received;
    const auto readPayment = [&](int, const Query &row, double amount) {
        if (const auto month = row.get<std::string_view>(0).substr(0, firstMonth.size()); month >= firstMonth)
            received[month] += amount;
    };
    const QList<OpenAmount> amounts = openAmounts(db, ReportScope().counted({DocumentType::invoice}),
                                                  {.document = {{"customer_name", "rowid"}, readInvoice},
                                                   .line = {{"product_name"}, readLine},
                                                   .payment = {{"date_paid"}, readPayment}});

    DashboardFinancials sums{.count = int(amounts.size())};
    QSet<qint64> open;
    for (qsizetype place = 0; place < amounts.size(); ++place) {
        const auto &[customer, row] = invoices[place];
        const double balance = PrintedAmounts(amounts[place]).balance;
        sums.outstanding += balance;
        sums.revenue += amounts[place].paid();
        customer->totalPaid += amounts[place].paid();
        ++customer->invoiceCount;
        if (balance > 0)
            open.insert(row);
    }
    return {sums, bestProducts(sold), bestCustomers(customers), monthsInOrder(received),
            longestOverdue(db, open, today)};
}

QList<Invoice> InvoiceService::getDueSoonInvoices(Database &db) {
    const QDate today = AppDate::now().date();
    // The type is named once more for the index of due dates, which begins with it.
    const Condition soon = ReportScope()
                               .counted({DocumentType::invoice})
                               .add(DocumentIs::invoice)
                               .add("due_date >= ? AND due_date < ?", AppDate::dateKeyStart(today),
                                    AppDate::dateKeyStart(today.addDays(2)));
    QList<Invoice> invoices = getInvoices(db, soon, "due_date, rowid");
    invoices.removeIf([](const Invoice &invoice) { return invoice.outstandingBalance() == 0; });
    return invoices;
}

QList<Invoice> InvoiceService::getRecentInvoices(Database &db, int limit) {
    return getInvoices(db, Condition("deleted_at IS NULL"), "id DESC", limit);
}
