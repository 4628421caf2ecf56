#pragma once

#include "core/reports/queries/customer_statement.h"
#include "core/reports/report_scope.h"

struct CustomerStatementCustomer {
    QString key;
    QString name;
    int invoiceCount = 0;

    bool operator==(const CustomerStatementCustomer &) const = default;
};

namespace ReportService {

/// Everybody who ever had an invoice in this currency, void ones too, by the name on the newest.
QList<CustomerStatementCustomer> getStatementCustomers(Database &db,
                                                       const std::optional<QString> &currencyCode);

/// One for each currency in which the customer has invoices, by its code.
QList<CustomerStatement> getCustomerStatements(Database &db, const QString &customerKey,
                                               const ReportScope &scope, QDate today);

} // namespace ReportService
