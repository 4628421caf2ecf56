/*
 * Gathers what a company's form shows from the company's row and its settings, and writes it back.
 * Reading repairs what a form can't show, such as two default accounts or an empty country;
 * storing trims accounts and drops those without an id or number. The company's row is stored
 * through a function of its own, which also passes the name on to the list of companies.
 */
#include "core/company/company_details.h"

#include "core/company/company_info_service.h"
#include "core/company/company_registry_service.h"
#include "core/text/app_localizations.h"

namespace {

// Built on the first call and shared from then on. Reading hands these rows to the settings, which
// keep to them when they are stored.
const QList<SettingRow> &rows() {
    using namespace SettingKey;
    static const QList<SettingRow> all{logoRow(),
                                       SettingRow::knownChoice(businessType),
                                       SettingRow::flag(showUpiQr),
                                       SettingRow::flag(showBankDetails),
                                       SettingRow::flag(showLogo),
                                       SettingRow::flag(showCompanyName),
                                       SettingRow::flag(showPan),
                                       SettingRow::flag(showFssai),
                                       SettingRow::flag(showPhone),
                                       SettingRow::flag(showEmail),
                                       SettingRow::flag(showWebsite),
                                       SettingRow::flag(showAddress)};
    return all;
}

/// Of several that are marked, the last one counts.
template <class Account>
QList<Account> withOneDefault(QList<Account> accounts) {
    bool found = false;
    // Going from the back, marks of yes, yes, no become no, yes, no. An account without a mark
    // ends the condition early, so it doesn't use up the one default.
    for (auto account = accounts.rbegin(); account != accounts.rend(); ++account)
        account->isDefault = account->isDefault && !std::exchange(found, true);
    return accounts;
}

// The member pointers let one function serve both kinds of account: `needed` is the text without
// which an account is dropped, `others` are merely trimmed.
template <class Account>
QList<Account> cleaned(QList<Account> accounts, QString Account::*needed,
                       std::initializer_list<QString Account::*> others) {
    for (Account &account : accounts) {
        account.*needed = (account.*needed).trimmed();
        for (const auto text : others)
            account.*text = (account.*text).trimmed();
    }
    // Comes after the trimming, so that an id or number of nothing but spaces counts as empty too.
    accounts.removeIf([needed](const Account &account) { return (account.*needed).isEmpty(); });
    return accounts;
}

} // namespace

CompanyDetails CompanyDetails::read(Database &db) {
    return {readCompanyInfo(db), SettingTexts(rows(), db), withOneDefault(SettingsService::getUpiIds(db)),
            withOneDefault(SettingsService::getSetting(db, SettingKey::bankAccounts))};
}

void CompanyDetails::store(Database &db) const {
    using Bank = BankAccount;
    settings.store(db);
    SettingsService::setSetting(db, SettingKey::upiIds, cleaned(upiIds, &UpiEntry::id, {&UpiEntry::label}));
    SettingsService::setSetting(db, SettingKey::bankAccounts,
                                cleaned(bankAccounts, &Bank::accountNumber,
                                        {&Bank::label, &Bank::bankName, &Bank::ifscCode, &Bank::iban}));
    // Last, because it also changes the list of companies, which lies outside the database and its
    // transaction.
    storeCompanyInfo(db, info);
}

SettingRow logoRow() {
    return SettingRow::text(SettingKey::companyLogo, 0, SettingRow::unlessEmpty);
}

// A file without a company row gives a default record, whose unset id later tells storing to
// insert.
CompanyInfo readCompanyInfo(Database &db) {
    CompanyInfo info = CompanyInfoService::getCompanyInfo(db).value_or(CompanyInfo());
    if (info.country.isEmpty())
        info.country = CompanyInfo().country;
    return info;
}

void storeCompanyInfo(Database &db, CompanyInfo info) {
    // The id comes from the stored row and not from the caller, so a form that was filled before
    // the row existed still changes that row instead of adding a second.
    info.id = readCompanyInfo(db).id;
    if (info.id)
        CompanyInfoService::updateCompanyInfo(db, info);
    else
        CompanyInfoService::insertCompanyInfo(db, info);
    // An empty name or the placeholder leaves the list as it was, because the renaming ignores
    // both.
    CompanyRegistryService::renameCompany(CompanyRegistryService::getOpenCompanyId(db), info.name);
}

CountryRules CountryRules::of(const QString &country) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The names are compared exactly, so any other spelling gets the general labels at the end,
    // with no hint for the second number.
    if (country.isEmpty() || country == "India")
        return {texts.fieldGstinLabel(), texts.fieldPanLabel(), "ABCDE1234F", true, false};
    if (country == "Nepal")
        return {texts.fieldVatRegNoLabel(), texts.fieldPanLabel(), "123456789", false, true};
    return {texts.fieldTaxVatNoLabel(), texts.fieldTinLabel(), {}, false, true};
}
