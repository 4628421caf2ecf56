/*
 * Gathers what surrounds the rows of the customer page, in two separate reads.
 * `CustomerOverview::read` takes counts and settings, whereas `CustomerBalances::read` settles on
 * a currency first and then adds up what is owed in it.
 */
#include "core/reports/customer_overview.h"

#include "core/company/company_info_service.h"
#include "core/reports/outstanding.h"

CustomerOverview CustomerOverview::read(Database &db) {
    return {.stats = CustomerService::getCustomerListStats(db),
            .inIndia = isIndiaCountry(CompanyInfoService::getCompanyInfo(db).value_or(CompanyInfo()).country),
            .showsFigures = SettingsService::getSetting(db, SettingKey::showCustomerStatsCards),
            .fields = CustomerFieldSettings::load(db)};
}

CustomerBalances CustomerBalances::read(Database &db, const QString &wanted) {
    CustomerBalances balances{.currencies = ReportService::getInvoiceCurrencies(db)};
    const QString own = SettingsService::getCurrency(db).code;
    // With invoices in EUR and USD and the company on INR, an unknown wish ends at the first code;
    // without invoices it ends at INR.
    if (!wanted.isEmpty() && balances.currencies.contains(wanted))
        balances.currency = wanted;
    else
        balances.currency = balances.currencies.contains(own) ? own : balances.currencies.value(0, own);
    balances.amounts = {ReportService::getOutstandingByCustomer(db, balances.currency)};
    // The segment is judged by the amounts handed over, so they must be filled before this count.
    const CustomerQuestion owing{.segment = CustomerSegment::withOutstanding, .order = CustomerOrder::id};
    balances.owing = int(CustomerList::ids(db, owing, balances.amounts).size());
    return balances;
}
