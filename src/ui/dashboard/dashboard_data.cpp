/*
 * Reads everything the dashboard shows in one go, and holds the rules for banners, short amounts
 * and late documents. A banner's dismissal is a setting with a certain value: storeDismissal()
 * writes the pair that dismissalOf() gives, read() compares the stored value with the same pair
 * and lists the matches, and banner() skips those. Writing and reading must therefore keep using
 * dismissalOf().
 */
#include "ui/dashboard/dashboard_data.h"

#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "core/text/numbers.h"

namespace {

/// As many as the longest list of any layout shows.
constexpr int recentDocuments = 10;

// The order is the priority: banner() returns the first one that is due and not dismissed.
constexpr Banner banners[] = {Banner::purchases, Banner::shortcuts, Banner::layouts, Banner::support};

/// The setting that stores the dismissal of a banner, and its value.
std::pair<Setting<QString>, QString> dismissalOf(Banner banner, int invoiceCount) {
    switch (banner) {
    case Banner::purchases:
        return {SettingKey::purchaseBillsBannerDismissed, "1"};
    case Banner::shortcuts:
        return {SettingKey::shortcutsBannerDismissed, "1"};
    case Banner::layouts:
        return {SettingKey::layoutBannerDismissed, "1"};
    case Banner::support:
        break;
    }
    // The value is the milestone, so a dismissal lasts only until the next one. If "10" was
    // stored, it no longer matches at 50 invoices, where "50" is expected, and the banner is due
    // again.
    return {SettingKey::supportBannerDismissed, supportMilestone(invoiceCount)};
}

} // namespace

DashboardData DashboardData::read(Database &db, bool isAdmin) {
    using SettingsService::getSetting;
    DashboardData data{.figures = InvoiceService::getDashboardFigures(db),
                       .totalCustomers = CustomerService::getTotalCustomerCount(db),
                       .totalProducts = ProductService::getTotalProductCount(db),
                       .recentInvoices = InvoiceService::getRecentInvoices(db, recentDocuments),
                       .dueSoonInvoices = InvoiceService::getDueSoonInvoices(db),
                       .outOfStockProducts = ProductService::getOutOfStockProducts(db),
                       .lowStockProducts = ProductService::getLowStockProducts(db),
                       .stockEditLocked =
                           getSetting(db, SettingKey::productColumnsConfig).isStockLocked(isAdmin),
                       .currencySymbol = SettingsService::getCurrency(db).symbol,
                       .layout = getSetting(db, SettingKey::dashboardLayout)};
    // Has to follow the reads above, because the support banner's value depends on the number of
    // invoices.
    for (const Banner banner : banners)
        if (const auto [setting, text] = dismissalOf(banner, data.figures.financials.count);
            getSetting(db, setting) == text)
            data.dismissed.append(banner);
    return data;
}

std::optional<Banner> DashboardData::banner(bool isAdmin, bool purchasesEnabled) const {
    for (const Banner banner : banners) {
        // Purchases are pointed out only to admins who have them switched off, and support only
        // from a milestone on. The other two are due until dismissed.
        const bool due = banner == Banner::purchases ? isAdmin && !purchasesEnabled
                         : banner == Banner::support ? !supportMilestone(figures.financials.count).isEmpty()
                                                     : true;
        if (due && !dismissed.contains(banner))
            return banner;
    }
    return std::nullopt;
}

QString DashboardData::money(double amount) const {
    return AmountFormat::withSymbol(currencySymbol, amount);
}

QString DashboardData::shortMoney(double amount) const {
    // Without the `::` the name would find this member function, which takes no symbol.
    return ::shortMoney(currencySymbol, amount);
}

// The first milestone needs more than 10 invoices, the others exactly their number: 11 give "10",
// 49 still "10", 50 give "50".
QString supportMilestone(int invoiceCount) {
    return invoiceCount >= 100 ? "100" : invoiceCount >= 50 ? "50" : invoiceCount > 10 ? "10" : "";
}

void storeDismissal(Database &db, Banner banner, int invoiceCount) {
    const auto [setting, text] = dismissalOf(banner, invoiceCount);
    SettingsService::setSetting(db, setting, text);
}

// The first unit that fits wins, so the steps must run from the largest down: 250000 is below 1e7
// but not below 1e5 and becomes "2.50L"; 1500 becomes "1.5K". Amounts below 1000, and so all
// negative ones, are written in full.
QString shortAmount(double amount) {
    constexpr struct {
        double unit;
        int decimals;
        const char *suffix;
    } steps[] = {{1e7, 2, "Cr"}, {1e5, 2, "L"}, {1e3, 1, "K"}};
    for (const auto &[unit, decimals, suffix] : steps)
        if (amount >= unit)
            return Numbers::toFixed(amount / unit, decimals) + suffix;
    return AmountFormat::money(amount);
}

QString shortMoney(const QString &symbol, double amount) {
    return symbol + ' ' + shortAmount(amount);
}

// Compares with today's date at each call, so the answer can change without a new load.
bool isLate(const Invoice &document) {
    return document.status != DocumentStatus::declined &&
           InvoiceCalculator::isOverdue(document.dueDate, document.outstandingBalance(),
                                        AppDate::now().date());
}
