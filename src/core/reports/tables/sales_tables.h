#pragma once

#include "core/reports/queries/daily_sales.h"
#include "core/reports/queries/inventory_valuation.h"
#include "core/reports/queries/rankings.h"
#include "core/reports/queries/revenue.h"
#include "core/reports/queries/tax_by_rate.h"
#include "core/reports/tables/report_table.h"

/// The tables and papers about what was sold and what is in stock. Where costs are hidden, so are their
/// columns.

ReportTable revenueTable(const QList<MonthlyPoint> &months, const ReportQuestion &asked);
ReportPaper revenuePaper(const RevenueReport &report, const ReportQuestion &asked);

ReportTable taxTable(const QList<TaxBucket> &buckets, const ReportQuestion &asked);
ReportPaper taxPaper(const QList<TaxBucket> &buckets, const ReportQuestion &asked);

ReportTable productTable(const ProductRanking &products, const ReportQuestion &asked);
ReportPaper productPaper(const ProductRanking &products, bool rankByProfit, const ReportQuestion &asked);

ReportTable dailyTable(const QList<DailyLine> &lines, const ReportQuestion &asked);
/// Its summary adds up these lines, not the days that they were taken from.
ReportPaper dailyPaper(const QList<DailyLine> &lines, const ReportQuestion &asked);

/// Stock has the company's currency, whichever is asked for.
ReportFormat inventoryFormat(const ReportQuestion &asked);
ReportTable inventoryTable(const QList<InventoryValuationRow> &rows, const ReportQuestion &asked);
ReportPaper inventoryPaper(const InventoryValuation &stock, const ReportQuestion &asked);
