#pragma once

#include "core/reports/dashboard_figures.h"

/// The banners that point to new features, in the order in which they are shown.
enum class Banner { purchases, shortcuts, layouts, support };

/// All that the dashboard shows, in any of its layouts.
struct DashboardData {
    DashboardFigures figures;
    int totalCustomers = 0;
    int totalProducts = 0;
    QList<Invoice> recentInvoices;
    QList<Invoice> dueSoonInvoices;
    QList<Product> outOfStockProducts;
    QList<Product> lowStockProducts;
    bool stockEditLocked = false;
    QString currencySymbol = "₹";
    /// The stored name of the layout, which may be unknown.
    QString layout;
    QList<Banner> dismissed;

    static DashboardData read(Database &db, bool isAdmin);

    /// The banner to show: the first one that applies and wasn't dismissed.
    std::optional<Banner> banner(bool isAdmin, bool purchasesEnabled) const;

    QString money(double amount) const;
    /// "₹ 2.50L"
    QString shortMoney(double amount) const;
};

/// The last milestone of invoices after which support is offered: "10", "50" or "100"; empty before the
/// first.
QString supportMilestone(int invoiceCount);

void storeDismissal(Database &db, Banner banner, int invoiceCount);

/// Shortened to thousands, lakh or crore.
QString shortAmount(double amount);
QString shortMoney(const QString &symbol, double amount);

/// Whether the document is past its due date and not fully paid. Declined documents are never late.
bool isLate(const Invoice &document);
