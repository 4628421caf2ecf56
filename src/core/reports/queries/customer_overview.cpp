/*
 * Gathers what surrounds the rows of the customer page. `CustomerOverview::read` includes the
 * choice of currency, and its `chosen` code can then be given to `CustomerBalances::read`, which
 * takes the code as it is and does not check it.
 */
#include "core/reports/queries/customer_overview.h"

#include "core/company/company_info_service.h"
#include "core/reports/outstanding.h"

CurrencyChoice CurrencyChoice::read(Database &db, const QString &wanted) {
    const QStringList codes = ReportService::getInvoiceCurrencies(db);
    const QString own = SettingsService::getCurrency(db).code;
    if (!wanted.isEmpty() && codes.contains(wanted))
        return {codes, wanted};
    // With codes EUR and USD and a company on INR, EUR is chosen; with no codes at all it is INR.
    return {codes, codes.contains(own) ? own : codes.value(0, own)};
}

CustomerOverview CustomerOverview::read(Database &db, const QString &wantedCurrency) {
    return {.stats = CustomerService::getCustomerListStats(db),
            .inIndia = isIndiaCountry(CompanyInfoService::getCompanyInfo(db).value_or(CompanyInfo()).country),
            .showsFigures = SettingsService::getSetting(db, SettingKey::showCustomerStatsCards),
            .fields = CustomerFieldSettings::load(db),
            .currency = CurrencyChoice::read(db, wantedCurrency)};
}

CustomerBalances CustomerBalances::read(Database &db, const QString &currency) {
    // The amounts are filled first because the count below selects customers by them.
    CustomerBalances balances{currency, {ReportService::getOutstandingByCustomer(db, currency)}};
    const CustomerQuestion owing{.segment = CustomerSegment::withOutstanding, .order = CustomerOrder::id};
    balances.owing = int(CustomerList::ids(db, owing, balances.amounts).size());
    return balances;
}
