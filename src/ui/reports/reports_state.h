#pragma once

#include "core/reports/queries/receivables.h"
#include "core/reports/report_periods.h"
#include "core/reports/report_question.h"

#include <functional>

/// State that the reports page shares with its tabs. What concerns a single tab, such as its page number,
/// stays there.
struct ReportsState {
    QString userId;
    ReportSettings settings;
    /// Reloads `settings`. A tab calls it when the stored settings or rights have changed.
    std::function<void()> readSettings;

    DatePreset preset = DatePreset::last3m;
    std::optional<Period> custom;
    bool allCurrencies = false;

    /// Unset until a customer is chosen or the page is opened for one.
    std::optional<QString> statementCustomerKey;
    std::optional<QString> statementCurrency;

    /// The single day of the invoice status tab, which the daily report opens through `openDay`.
    std::optional<QDate> statusDay;
    InvoiceFilter statusFilter = InvoiceFilter::all;
    std::function<void(QDate)> openDay;
};
