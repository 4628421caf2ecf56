#include "core/reports/dashboard_figures.h"

#include "core/reports/as_printed.h"
#include "core/reports/first_of.h"
#include "core/reports/report_scope.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_service.h"
#include "core/sales/open_amounts.h"
#include "core/storage/text_bytes.h"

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

struct Due {
    QString date;
    qint64 row = 0;
};

QList<Invoice> longestOverdue(Database &db, QList<Due> open, QDate today) {
    std::ranges::sort(open, {}, [](const Due &due) { return std::tie(due.date, due.row); });
    QList<qint64> rows;
    for (const Due &due : open) {
        if (rows.size() == overdueLength)
            break;
        if (InvoiceCalculator::daysOverdue(AppDate::parse(due.date), today) > 0)
            rows.append(due.row);
    }
    return InvoiceService::getInvoicesAt(db, rows, "due_date, rowid");
}

} // namespace

DashboardFigures InvoiceService::getDashboardFigures(Database &db) {
    const QDate today = AppDate::now().date();
    const std::string firstMonth = AppDate::dateKey(today.addDays(-revenueDays)).left(7).toStdString();

    ByText<BestCustomer> customers;
    QList<std::pair<BestCustomer *, Due>> invoices;
    const auto readInvoice = [&](const Query &row) {
        invoices.append(
            {&customers[row.get<std::string_view>(0)], {row.get<QString>(1), row.get<qint64>(2)}});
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
    const QList<OpenAmount> amounts =
        openAmounts(db, ReportScope().counted({DocumentType::invoice}),
                    {.document = {{"customer_name", "due_date", "rowid"}, readInvoice},
                     .line = {{"product_name"}, readLine},
                     .payment = {{"date_paid"}, readPayment}});

    DashboardFinancials sums{.count = int(amounts.size())};
    QList<Due> open;
    for (qsizetype place = 0; place < amounts.size(); ++place) {
        const auto &[customer, due] = invoices[place];
        const double balance = PrintedAmounts(amounts[place]).balance;
        sums.outstanding += balance;
        sums.revenue += amounts[place].paid();
        customer->totalPaid += amounts[place].paid();
        ++customer->invoiceCount;
        if (balance > 0 && !due.date.isEmpty())
            open.append(due);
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
