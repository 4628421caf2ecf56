/*
 * Turns the stored settings and a user's rights into one value, and that value into the texts
 * reports show. A question keeps a copy of the settings beside its period; scope() takes from it
 * what to query, and format() how to write the result. Both leave out the currency when all
 * currencies are added up, so amounts then carry no symbol. The functions at the end write plain
 * numbers and months and need no question.
 */
#include "core/reports/report_question.h"

#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/text/amount_format.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"

#include <QLocale>

ReportSettings ReportSettings::read(Database &db, const QString &userId) {
    const bool isAdmin = UserService::isAdmin(db, userId);
    const auto setting = [&db](const auto &key) { return SettingsService::getSetting(db, key); };
    // The cash desk needs both an admin and the enabled setting; whether costs are hidden also
    // depends on the user being an admin.
    return {.costsHidden = setting(SettingKey::productColumnsConfig).areCostsHidden(isAdmin),
            .includeCashDesk = isAdmin && setting(SettingKey::cashUpiExchangeEnabled),
            .currency = SupportedCurrencies::fromCode(setting(SettingKey::currency)),
            .datePattern = TextForm<DateFormatOption>::write(setting(SettingKey::dateFormat)),
            .showBranding = setting(SettingKey::showInvoiceFooterBranding)};
}

QString ReportFormat::screenMoney(double amount) const {
    return (symbol.isEmpty() ? "" : symbol + ' ') + AmountFormat::moneyGrouped(amount);
}

QString ReportFormat::paperMoney(double amount) const {
    return AmountFormat::withSymbol(symbol, amount, symbol.isEmpty() ? SymbolGap::None : SymbolGap::Blank,
                                    AmountSeparator::none);
}

QString ReportFormat::day(QDate day, const QString &language) const {
    return AppFormatters::formatShortDate(day.startOfDay(Qt::UTC), datePattern, language);
}

ReportScope ReportQuestion::scope() const {
    return {period, allCurrencies ? std::nullopt : std::optional(settings.currency.code)};
}

ReportFormat ReportQuestion::format() const {
    return {allCurrencies ? QString() : settings.currency.symbol, settings.datePattern};
}

QString ReportQuestion::scopeLabel() const {
    return allCurrencies ? AppLocalizations::of().reportsAllCurrenciesLabel() : settings.currency.code;
}

QString ReportQuestion::subtitle() const {
    return subtitle({format().day(period.from) + " – " + format().day(period.to)});
}

QString ReportQuestion::subtitle(const QStringList &parts) const {
    return (parts + QStringList(scopeLabel())).join("  •  ");
}

QString formatCount(double number) {
    const QString separator = QLocale(AppLocalizations::of().localeName).groupSeparator();
    QString text = Numbers::toFixed(number, 0);
    // Works from the right, so places still to come don't shift: 1234567 gets its separators at 4
    // and then at 1. The limit of 1 for negative numbers keeps a separator from following the
    // minus, as in -123.
    for (qsizetype place = text.size() - 3; place > (text.startsWith('-') ? 1 : 0); place -= 3)
        text.insert(place, separator);
    return text;
}

QString formatPercent(double percent, int decimals) {
    return Numbers::toFixed(percent, decimals) + '%';
}

QString abbreviateNum(double number) {
    // The steps must fall in size, as the first that fits wins: 250000 misses 1e7, meets 1e5 and
    // becomes "2.5L".
    for (const auto &[step, letters] : {std::pair(1e7, "Cr"), {1e5, "L"}, {1e3, "K"}})
        if (number >= step)
            return Numbers::toFixed(number / step, 1) + letters;
    return formatCount(number);
}

QString formatMonthKey(const QString &month, const QString &pattern, const QString &language) {
    // A month alone is no date, so its first day is parsed in its place.
    const std::optional<QDateTime> first = AppDate::parse(month + "-01");
    return first ? AppFormatters::formatShortDate(first, pattern, language) : month;
}
