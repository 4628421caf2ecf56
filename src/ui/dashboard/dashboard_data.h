#pragma once

#include "core/reports/dashboard_figures.h"

/// The banners that point to something new, in the order in which they get their turn.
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
    /// As it is stored, which may be none of those that exist.
    QString layout;
    QList<Banner> dismissed;

    static DashboardData read(Database &db, bool isAdmin);

    /// The first one that is due and not dismissed.
    std::optional<Banner> banner(bool isAdmin, bool purchasesEnabled) const;

    QString money(double amount) const;
    /// "₹ 2.50L"
    QString shortMoney(double amount) const;
};

/// "10", "50" or "100"; empty before the first.
QString supportMilestone(int invoiceCount);

void storeDismissal(Database &db, Banner banner, int invoiceCount);

/// In thousands, lakh or crore.
QString shortAmount(double amount);
QString shortMoney(const QString &symbol, double amount);

/// Past its due date with something left to pay. A declined document is owed by nobody.
bool isLate(const Invoice &document);
