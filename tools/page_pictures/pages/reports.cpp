/*
 * Supplies the pictures of the reports screen, one or more for each tab it covers. Every picture
 * starts from a kind of company: `fill` writes its data, then the main window opens on the reports
 * page and the tab is chosen as if on the rail. An optional last step presses further buttons once
 * the page has settled. The order matters, because the window has to open on a database that is
 * already in its final state.
 */
#include "core/company/settings_service.h"
#include "core/text/app_date.h"
#include "sample_company.h"
#include "steps.h"
#include "ui/reports/reports_screen.h"
#include "ui/widgets/pages/rail.h"

namespace {

using Tab = ReportsScreen::Tab;

// Each value changes the sample data or the settings, except CostsHidden: it has the same data as
// Full and differs only in the user who is signed in.
enum class Company { Full, Empty, CostsHidden, WithoutCashDesk, WithALoss, Damaged };

// Empty returns before anything is written, so it keeps the settings it started with as well as
// having no documents.
void fill(Database &db, Company company) {
    if (company == Company::Empty)
        return;
    fillSampleCompany(db, {.documents = 400, .now = AppDate::now()});
    SettingsService::setSetting(db, SettingKey::cashUpiExchangeEnabled, company != Company::WithoutCashDesk);
    // This holds for every filled company, but the owner's pictures do not show it; `report` signs
    // in the clerk for CostsHidden.
    SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                ProductColumnsConfig{.purchasePriceAdminOnly = true});
    if (company == Company::WithALoss) {
        // The sample's largest sale would flatten every other bar.
        db.run("DELETE FROM invoices WHERE id IN (SELECT invoice_id FROM invoice_items WHERE product_price > "
               "1e6)");
        // The comparison gives 1 or 0, so six rows in seven cost twice their price and every
        // seventh costs nothing. At a price of 100, row 15 costs 200 and loses 100, while row 14
        // costs 0. Only invoices of October 2026 are touched, so the sample's dates must reach
        // that month for a loss to show.
        db.run("UPDATE invoice_items SET product_purchase_price = 2 * product_price * (rowid % 7 > 0) WHERE "
               "invoice_id IN "
               "(SELECT id FROM invoices WHERE date LIKE '2026-10%')");
    }
    // The table goes last, after the sample and the changes above are written, so that only the
    // reading of the reports meets the gap.
    if (company == Company::Damaged)
        db.execute("DROP TABLE refunds");
}

/// The main window on one tab; `more` comes when that has its figures.
std::function<QWidget *()> report(Tab tab, Company company = Company::Full, Step more = {}) {
    return [=] {
        onDatabase([=](Database &db) { fill(db, company); });
        QWidget *window = mainWindowOn(MainPage::Reports, company == Company::CostsHidden ? clerk : owner);
        return after(window, [=](QWidget &window) {
            // Emitting the rail's own signal takes the same path as a choice by the user. settle()
            // then lets the page finish before `more` looks for buttons on it.
            Q_EMIT window.findChild<ReportsScreen *>()->findChild<Rail *>()->chosen(tab);
            settle();
            if (more)
                more(window);
        });
    };
}

// The preset is pressed second, when the statements are already open.
void showStatements(QWidget &window) {
    press(window, Texts::of().reportsStatementsLabel());
    press(window, Texts::of().reportsPresetLastFYLabel());
}

void showMonth(QWidget &window) {
    press(window, Texts::of().reportsMonthYearLabel());
}

} // namespace

// Entries that give no size or flag take the defaults of Picture.
QList<Picture> reportPictures() {
    using enum Company;
    constexpr QSize high(1364, 1100);
    return {
        {"reports-revenue", report(Tab::Revenue), laptop, true},
        {"reports-revenue-loss", report(Tab::Revenue, WithALoss), high},
        {"reports-revenue-hidden-costs", report(Tab::Revenue, CostsHidden), high},
        {"reports-revenue-empty", report(Tab::Revenue, Empty)},
        {"reports-revenue-failed", report(Tab::Revenue, Damaged)},
        {"reports-receivables", report(Tab::Receivables), {1364, 1700}},
        {"reports-receivables-empty", report(Tab::Receivables, Empty)},
        {"reports-tax", report(Tab::Tax)},
        {"reports-tax-empty", report(Tab::Tax, Empty)},
        {"reports-customers", report(Tab::Customers), high},
        {"reports-customers-empty", report(Tab::Customers, Empty)},
        {"reports-statements", report(Tab::Customers, Full, showStatements), laptop, true},
        {"reports-statements-empty", report(Tab::Customers, Empty, showStatements)},
        {"reports-products", report(Tab::Products), high},
        {"reports-products-hidden-costs", report(Tab::Products, CostsHidden)},
        {"reports-products-empty", report(Tab::Products, Empty)},
        {"reports-quotations", report(Tab::Quotations)},
        {"reports-status", report(Tab::InvoiceStatus), laptop, true},
        {"reports-status-empty", report(Tab::InvoiceStatus, Empty)},
        {"reports-daily", report(Tab::Daily, Full, showMonth), high},
        {"reports-daily-without-cash-desk", report(Tab::Daily, WithoutCashDesk, showMonth)},
        {"reports-daily-hidden-costs", report(Tab::Daily, CostsHidden, showMonth)},
        {"reports-daily-empty", report(Tab::Daily, Empty)},
        {"reports-inventory", report(Tab::Inventory)},
        {"reports-inventory-empty", report(Tab::Inventory, Empty)},
    };
}
