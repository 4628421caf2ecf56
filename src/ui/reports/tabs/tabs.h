#pragma once

#include "ui/reports/report_tab.h"

/// Creates the nine reports. They keep a reference to the page's state.

ReportTab *revenueTab(ReportsState &state);
ReportTab *receivablesTab(ReportsState &state);
ReportTab *taxTab(ReportsState &state);
/// Starts with the statements if the state names a customer.
ReportTab *customersTab(ReportsState &state);
ReportTab *productsTab(ReportsState &state);
ReportTab *quotationsTab(ReportsState &state);
ReportTab *invoiceStatusTab(ReportsState &state);
ReportTab *dailyTab(ReportsState &state);
ReportTab *inventoryTab(ReportsState &state);
