#pragma once

#include "core/reports/report_scope.h"
#include "core/text/supported_currencies.h"

/// What the company's settings and the user's rights mean for the reports.
struct ReportSettings {
    /// No cost, profit or margin is shown. On until it is known to be off.
    bool costsHidden = true;
    bool includeCashDesk = false;
    /// With the symbol of the built-in list.
    CurrencyOption currency = SupportedCurrencies::fromCode("INR");
    QString datePattern = "dd/MM/yyyy";
    bool showBranding = true;

    bool operator==(const ReportSettings &) const = default;

    /// The rights are those of the stored user.
    static ReportSettings read(Database &db, const QString &userId);
};

/// How a report writes its amounts and days.
struct ReportFormat {
    /// Empty where currencies are added up.
    QString symbol;
    QString datePattern;

    /// Grouped, in the company's style; only for the window's thread.
    QString screenMoney(double amount) const;
    /// Never grouped.
    QString paperMoney(double amount) const;
    /// `language` as in `AppFormatters::formatShortDate`.
    QString day(QDate day, const QString &language = {}) const;
};

/// What a report was asked for. Its figures are shown and saved with these values, whatever is chosen since.
struct ReportQuestion {
    ReportSettings settings;
    Period period;
    bool allCurrencies = false;
    QDate today;

    ReportScope scope() const;
    ReportFormat format() const;
    /// The currency's code, or "All currencies".
    QString scopeLabel() const;
    /// For papers: "01/04/2026 – 30/06/2026  •  INR".
    QString subtitle() const;
    /// The same with other parts before the currency.
    QString subtitle(const QStringList &parts) const;
};

/// A whole number, grouped by threes with the separator of the language.
QString formatCount(double number);

/// "12.5%"
QString formatPercent(double percent, int decimals);

/// For an axis: "1.2K", "3.4L", "5.6Cr". Small and negative numbers stay counts.
QString abbreviateNum(double number);

/// "Apr 2026" for "2026-04"; a text that names no month stays as it is.
QString formatMonthKey(const QString &month, const QString &pattern = "MMM yyyy",
                       const QString &language = {});
