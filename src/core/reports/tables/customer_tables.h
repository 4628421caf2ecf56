#pragma once

#include "core/reports/queries/customer_statement.h"
#include "core/reports/queries/rankings.h"
#include "core/reports/queries/receivables.h"
#include "core/reports/tables/report_table.h"

/// The tables and papers about who bought and who owes.

ReportTable agedSummaryTable(const QList<AgedReceivableSummaryRow> &rows, const ReportQuestion &asked);
ReportTable agedDetailTable(const QList<AgedReceivable> &rows, const ReportQuestion &asked);
ReportPaper agingPaper(const Receivables &receivables, const ReportQuestion &asked);

ReportTable customerTable(const CustomerRanking &customers, const ReportQuestion &asked);
ReportPaper customerPaper(const CustomerRanking &customers, const ReportQuestion &asked);

/// A statement always carries the symbol of its own currency.
ReportTable statementTable(const CustomerStatement &statement, const QString &datePattern);
/// A block for each, with an empty line between two.
QString statementsCsv(const QList<CustomerStatement> &statements);

QString filterLabel(InvoiceFilter filter);
/// The first and the last day, joined by a hyphen.
QString statusRangeLabel(const ReportQuestion &asked);
ReportTable statusTable(const QList<InvoiceStatusRow> &rows, const ReportQuestion &asked);
ReportPaper statusPaper(const ReportTable &table, InvoiceFilter filter, const ReportQuestion &asked);
