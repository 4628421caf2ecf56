#pragma once

#include "core/reports/queries/receivables.h"
#include "core/reports/report_periods.h"
#include "core/reports/report_question.h"

#include <functional>

/// What the reports page and its tabs share. What only one tab knows, such as its page, stays with that tab.
struct ReportsState {
    QString userId;
    ReportSettings settings;
    /// For a tab that finds other settings or rights stored than these.
    std::function<void()> readSettings;

    DatePreset preset = DatePreset::last3m;
    std::optional<Period> custom;
    bool allCurrencies = false;

    /// None until a customer is chosen, or the page was opened for one.
    std::optional<QString> statementCustomerKey;
    std::optional<QString> statementCurrency;

    /// The single day of the invoice status tab, which the daily report opens through `openDay`.
    std::optional<QDate> statusDay;
    InvoiceFilter statusFilter = InvoiceFilter::all;
    std::function<void(QDate)> openDay;
};
