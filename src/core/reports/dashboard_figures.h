#pragma once

#include "core/records/invoice.h"

struct BestProduct {
    QString name;
    double totalQuantity = 0;

    bool operator==(const BestProduct &) const = default;
};

struct BestCustomer {
    QString name;
    /// In money.
    double totalPaid = 0;
    int invoiceCount = 0;

    bool operator==(const BestCustomer &) const = default;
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
    /// The money that came in, refunds not taken off.
    double revenue = 0;

    bool operator==(const DashboardFinancials &) const = default;
};

struct DashboardFigures {
    DashboardFinancials financials;
    /// The five sold most.
    QList<BestProduct> topProducts;
    /// The five who paid most.
    QList<BestCustomer> topCustomers;
    /// Of about half a year, oldest first; months without payments are left out.
    QList<MonthlyRevenue> monthlyRevenue;
    int overdueCount = 0;
    /// At most ten of them, the longest overdue first.
    QList<Invoice> overdueInvoices;
};

/// The figures of the home dashboard. They count final invoices that are neither void nor in the trash, and
/// add all currencies. Of debit notes only the money paid on them counts.
namespace InvoiceService {

/// All that depends on every invoice, from one pass over them.
DashboardFigures getDashboardFigures(Database &db);

/// Due today or tomorrow, and not paid.
QList<Invoice> getDueSoonInvoices(Database &db);
/// The latest documents of every type, drafts too.
QList<Invoice> getRecentInvoices(Database &db, int limit = 5);

} // namespace InvoiceService
