/*
 * Gathers the company's details, logo and formats from the database in one go, and writes dates,
 * amounts and tax numbers with them. After `read`, the methods need no database.
 */
#include "documents/letterhead.h"

#include "core/company/company_info_service.h"
#include "core/company/settings_service.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "documents/stored_picture.h"

Letterhead Letterhead::read(Database &db) {
    using namespace SettingsService;
    return {.company = CompanyInfoService::getCompanyInfo(db),
            .logo = storedPicture(getSetting(db, SettingKey::companyLogo)),
            .dateFormat = getSetting(db, SettingKey::dateFormat),
            .amountSeparator = getSetting(db, SettingKey::amountSeparator)};
}

QString Letterhead::date(const QDateTime &time, const QString &more) const {
    return AppFormatters::formatShortDate(time, TextForm<DateFormatOption>::write(dateFormat) + more, "en");
}

QString Letterhead::date(QDate day) const {
    // In UTC each day has a midnight, while a local zone may skip it when the clocks change.
    return date(QDateTime(day, QTime(0, 0), Qt::UTC));
}

QString Letterhead::money(const QString &currencySymbol, double amount) const {
    return AmountFormat::withSymbol(currencySymbol, amount, SymbolGap::Blank, amountSeparator);
}

QString Letterhead::taxNumber(const QString &number) const {
    // Without a company, the label is the one for an empty country.
    return number.isEmpty() ? QString() : taxLabel(company ? company->country : QString()) + ": " + number;
}
