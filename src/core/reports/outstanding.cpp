/*
 * Answers two questions about invoices for the customer list: which currencies they use, and how
 * much each customer owes. The second makes a pass with `openAmounts`, notes a customer key for
 * each document and then adds the balances by key.
 */
#include "core/reports/outstanding.h"

#include "core/records/customer.h"
#include "core/records/document_type.h"
#include "core/reports/as_printed.h"
#include "core/reports/report_scope.h"
#include "core/sales/open_amounts.h"

QStringList ReportService::getInvoiceCurrencies(Database &db) {
    const Condition invoices = ReportScope().documents({DocumentType::invoice});
    QStringList codes = db.values<QString>(
        "SELECT DISTINCT currency_code FROM invoices WHERE currency_code IS NOT NULL AND " + invoices.text(),
        invoices.values());
    codes.sort();
    return codes;
}

QHash<QString, double> ReportService::getOutstandingByCustomer(Database &db,
                                                               const std::optional<QString> &currencyCode) {
    // Holds one key per document in the order of the pass, so that `keys[place]` belongs to
    // `amounts[place]`.
    QStringList keys;
    const auto readKey = [&](const Query &row) {
        keys.append(CustomerIdentity::key(row.get<QString>(0), row.get<QString>(1)));
    };
    const QList<OpenAmount> amounts =
        openAmounts(db, ReportScope{.currencyCode = currencyCode}.counted({DocumentType::invoice}),
                    {.document = {{"customer_id", "customer_name"}, readKey}});
    QHash<QString, double> owed;
    // Balances are rounded before they are added: 100.004 and 50.25 make 150.25. An invoice that
    // rounds to 0 creates no entry.
    for (qsizetype place = 0; place < amounts.size(); ++place)
        if (const double balance = PrintedAmounts(amounts[place]).balance; balance > 0)
            owed[keys[place]] += balance;
    return owed;
}
