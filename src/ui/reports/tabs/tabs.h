#pragma once

#include "ui/reports/report_tab.h"

/// The nine reports. Each keeps the page's state by reference.

ReportTab *revenueTab(ReportsState &state);
ReportTab *receivablesTab(ReportsState &state);
ReportTab *taxTab(ReportsState &state);
/// It begins with the statements when the state names a customer.
ReportTab *customersTab(ReportsState &state);
ReportTab *productsTab(ReportsState &state);
ReportTab *quotationsTab(ReportsState &state);
ReportTab *invoiceStatusTab(ReportsState &state);
ReportTab *dailyTab(ReportsState &state);
ReportTab *inventoryTab(ReportsState &state);
