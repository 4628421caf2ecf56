#include "ui/settings/onboarding/onboarding_values.h"

#include "core/company/company_details.h"
#include "core/company/company_info_service.h"
#include "core/storage/schema/schema.h"
#include "ui/settings/appearance/pdf_appearance.h"
#include "ui/settings/invoices/invoice_settings.h"

using namespace SettingKey;

namespace {

/// The rows of the settings pages, so that values are read and stored in the same way.
QList<SettingRow> documentRows() {
    const QStringList asked{currency.key,
                            dateFormat.key,
                            defaultTaxRate.key,
                            invoiceStartingNumber.key,
                            invoiceLeadingZeros.key,
                            pageSize.key,
                            invoiceTemplate.key};
    QList<SettingRow> rows;
    for (const SettingRow &row : InvoiceSettings::rows())
        if (asked.contains(row.key))
            rows.append(row);
    // The template previews need the other settings, too, but these aren't saved.
    for (const SettingRow &row : PdfAppearance::rows())
        rows.append(asked.contains(row.key) ? row : row.notSaved());
    return rows;
}

/// Without the placeholders that the file was created with, since invoices would print them.
CompanyInfo withoutPlaceholders(CompanyInfo info) {
    for (const auto &[text, placeholder] :
         {std::pair(&info.address, Schema::placeholderAddress),
          std::pair(&info.phone, Schema::placeholderPhone), std::pair(&info.email, Schema::placeholderEmail),
          std::pair(&info.website, Schema::placeholderWebsite)})
        if (*text == placeholder)
            *text = "";
    return info;
}

} // namespace

OnboardingValues OnboardingValues::read(Database &db) {
    const CompanyInfo info = readCompanyInfo(db);
    return {info.name == Schema::placeholderCompanyName ? QString() : info.name,
            info.country,
            {SettingTexts({logoRow()}, db), InvoiceSettings::read(db, documentRows()),
             SettingTexts({SettingRow::flag(enablePurchaseBillsAndSuppliers)}, db)}};
}

void OnboardingValues::store(Database &db, Step step) const {
    InvoiceSettings::store(db, settings[step]);
    if (step != Company)
        return;
    CompanyInfo info = withoutPlaceholders(readCompanyInfo(db));
    if (!companyName.trimmed().isEmpty())
        info.name = companyName.trimmed();
    info.country = country;
    storeCompanyInfo(db, info);
}

void completeOnboarding(Database &db) {
    using namespace SettingsService;
    // Again, for who has skipped the first step.
    CompanyInfoService::updateCompanyInfo(db, withoutPlaceholders(readCompanyInfo(db)));
    if (!StoredSettings(db).text(amountSeparator.key))
        setSetting(db, amountSeparator, defaultAmountSeparator(getCurrency(db).code));
    setSetting(db, onboardingCompleted, true);
}
