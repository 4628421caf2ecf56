#pragma once

#include "core/records/invoice.h"

struct TopProduct {
    QString name;
    double totalQuantity = 0;

    bool operator==(const TopProduct &) const = default;
};

struct TopCustomer {
    QString name;
    double totalPaid = 0;
    int invoiceCount = 0;

    bool operator==(const TopCustomer &) const = default;
};

struct MonthlyRevenue {
    /// "yyyy-MM"
    QString month;
    double revenue = 0;

    bool operator==(const MonthlyRevenue &) const = default;
};

struct DashboardFinancials {
    int count = 0;
    double outstanding = 0;
    double revenue = 0;

    bool operator==(const DashboardFinancials &) const = default;
};

/// The figures of the home dashboard. They count final invoices that are neither void nor in the trash, and
/// add all currencies.
namespace InvoiceService {

DashboardFinancials getDashboardFinancials(Database &db);
/// The five sold most.
QList<TopProduct> getTopProducts(Database &db);
/// The five who paid most.
QList<TopCustomer> getTopCustomers(Database &db);
/// Of about half a year, oldest first; months without payments are left out.
QList<MonthlyRevenue> getMonthlyRevenue(Database &db);

/// At most ten, the longest overdue first.
QList<Invoice> getOverdueInvoices(Database &db);
/// Due today or tomorrow, and not paid.
QList<Invoice> getDueSoonInvoices(Database &db);
/// The latest documents of every type, drafts too.
QList<Invoice> getRecentInvoices(Database &db, int limit = 5);

} // namespace InvoiceService
