#include "core/reports/dashboard_figures.h"

#include "core/sales/invoice_service.h"
#include "core/sales/open_amounts.h"

namespace {

constexpr int topLength = 5;
constexpr int overdueLength = 10;
constexpr int revenueDays = 186;

const QString counted =
    "type = 'Invoice' AND deleted_at IS NULL AND is_draft = 0 AND status IS NOT 'declined'";

} // namespace

DashboardFinancials InvoiceService::getDashboardFinancials(Database &db) {
    DashboardFinancials sums;
    for (const OpenAmount &amount : openAmounts(db, Condition(counted))) {
        ++sums.count;
        sums.outstanding += amount.balance();
        sums.revenue += amount.paid();
    }
    return sums;
}

QList<TopProduct> InvoiceService::getTopProducts(Database &db) {
    Query rows = db.query("SELECT product_name, SUM(quantity) AS total FROM invoice_items WHERE product_name "
                          "<> '' AND invoice_id IN (SELECT id FROM invoices WHERE " +
                              counted + ") GROUP BY product_name ORDER BY total DESC LIMIT ?",
                          topLength);
    QList<TopProduct> products;
    while (rows.next())
        products.append({rows.get<QString>(0), rows.get<double>(1)});
    return products;
}

QList<TopCustomer> InvoiceService::getTopCustomers(Database &db) {
    Query rows = db.query("SELECT customer_name, SUM(paid) AS total, COUNT(*) AS invoices FROM "
                          "(SELECT customer_name, COALESCE((SELECT SUM(amount_paid) FROM invoice_payments "
                          "WHERE invoice_id = invoices.id), 0) AS paid FROM invoices WHERE " +
                              counted + ") GROUP BY customer_name ORDER BY total DESC, invoices DESC LIMIT ?",
                          topLength);
    QList<TopCustomer> customers;
    while (rows.next())
        customers.append({rows.get<QString>(0), rows.get<double>(1), rows.get<int>(2)});
    return customers;
}

QList<MonthlyRevenue> InvoiceService::getMonthlyRevenue(Database &db) {
    const QDate first = AppDate::now().date().addDays(-revenueDays);
    Query rows = db.query("SELECT SUBSTR(date_paid, 1, 7) AS month, SUM(amount_paid) FROM invoice_payments "
                          "WHERE date_paid >= ? AND invoice_id IN (SELECT id FROM invoices WHERE " +
                              counted + ") GROUP BY month ORDER BY month",
                          QDate(first.year(), first.month(), 1));
    QList<MonthlyRevenue> months;
    while (rows.next())
        months.append({rows.get<QString>(0), rows.get<double>(1)});
    return months;
}

QList<Invoice> InvoiceService::getOverdueInvoices(Database &db) {
    const QDate today = AppDate::now().date();
    const Condition past = Condition(counted).add("due_date < ?", AppDate::dateKeyStart(today));
    const QHash<QString, OpenAmount> amounts = openAmounts(db, past);
    QStringList overdue;
    Query rows =
        db.query("SELECT id, due_date FROM invoices WHERE " + past.text() + " ORDER BY due_date, rowid",
                 past.values());
    while (overdue.size() < overdueLength && rows.next()) {
        const auto id = rows.get<QString>(0);
        const auto amount = amounts.constFind(id);
        if (amount != amounts.constEnd() &&
            InvoiceCalculator::isOverdue(rows.get<std::optional<QDateTime>>(1), amount->balance(), today))
            overdue.append(id);
    }
    return getInvoices(db, Condition("deleted_at IS NULL").addIn("id", overdue), "due_date, rowid");
}

QList<Invoice> InvoiceService::getDueSoonInvoices(Database &db) {
    const QDate today = AppDate::now().date();
    const Condition soon = Condition(counted)
                               .add("due_date >= ?", AppDate::dateKeyStart(today))
                               .add("due_date < ?", AppDate::dateKeyStart(today.addDays(2)));
    QList<Invoice> invoices = getInvoices(db, soon, "due_date, rowid");
    invoices.removeIf([](const Invoice &invoice) { return invoice.outstandingBalance() == 0; });
    return invoices;
}

QList<Invoice> InvoiceService::getRecentInvoices(Database &db, int limit) {
    return getInvoices(db, Condition("deleted_at IS NULL"), "id DESC", limit);
}
