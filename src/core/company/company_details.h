#pragma once

#include "core/company/setting_texts.h"
#include "core/records/company_info.h"
#include "core/records/payment_details.h"

inline constexpr int companyNameLimit = 50;

/// What a company says about itself on its documents, as a form holds it.
struct CompanyDetails {
    CompanyInfo info;
    /// Logo, kind of business, and what documents print.
    SettingTexts settings;
    QList<UpiEntry> upiIds;
    QList<BankAccount> bankAccounts;

    static CompanyDetails read(Database &db);
    /// Accounts are stored trimmed, and only those that have an id or a number.
    void store(Database &db) const;
};

/// Save never removes a logo: that is stored when it is done.
SettingRow logoRow();

/// With "India" for a company that has no country.
CompanyInfo readCompanyInfo(Database &db);
/// Makes the company's one row or changes it, and gives it that name in the list of companies.
void storeCompanyInfo(Database &db, CompanyInfo info);

/// What the form calls a company's numbers in a country, and which it asks for.
struct CountryRules {
    QString taxIdLabel;
    QString panLabel;
    QString panHint;
    bool hasFssai;
    bool hasIban;

    static CountryRules of(const QString &country);
};
