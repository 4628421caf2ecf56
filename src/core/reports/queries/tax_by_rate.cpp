/*
 * Sums the tax charged and the amount it was charged on for each rate. openAmounts calls
 * readDocument and readLine while it loads; documents taxed by item are added line by line there,
 * and the others afterwards from their totals. The place of a document is the same in documents
 * and amounts, so both lists must keep the loading order.
 */
#include "core/reports/queries/tax_by_rate.h"

#include "core/reports/as_printed.h"
#include "core/reports/report_rows.h"
#include "core/text/quantities.h"

#include <QMap>

QList<TaxBucket> ReportService::getTaxByRate(Database &db, const ReportScope &scope) {
    QMap<double, TaxBucket> buckets;
    const auto add = [&](double rate, double tax, double taxable) {
        TaxBucket &bucket = buckets[rate];
        bucket = {rate, bucket.taxAmount + tax, bucket.taxableAmount + taxable};
    };
    struct Document {
        int sign;
        bool taxPerItem;
        double rate;
    };
    QList<Document> documents;
    const auto readDocument = [&](const Query &row) {
        const bool takesBack = ReportKind(row.get<int>(0)) == ReportKind::creditNote;
        // The place that readLine gets is an index into this list, so each document appends
        // exactly one entry.
        documents.append({takesBack ? -1 : 1, row.get<bool>(1), row.get<double>(2)});
    };
    const auto readLine = [&](int place, const Query &, const PassedLine &line) {
        // A line of 200 at 18 percent adds 36 of tax; on a credit note it takes off 200 and 36.
        const double taxable = documents[place].sign * line.amount.taxable;
        if (const double rate = line.amount.taxRate;
            documents[place].taxPerItem && line.isComplete && rate > 0)
            add(rate, taxable * rate / 100, taxable);
    };
    // Payments are skipped, as tax is counted whether or not it was paid.
    const QList<OpenAmount> amounts =
        openAmounts(db, salesOf(scope),
                    {.document = {{kindColumn(), "tax_mode = 'per_item'", "tax_rate"}, readDocument},
                     .line = {{}, readLine},
                     .payment = {.skip = true}});
    for (qsizetype place = 0; place < amounts.size(); ++place) {
        const auto [sign, taxPerItem, rate] = documents[place];
        // 0.28 * 100 isn't exactly 28 in floating point, and would become a rate of its own.
        if (const InvoiceTotals totals = amounts[place].totals(); !taxPerItem && totals.tax > 0)
            add(Quantities::rounded(rate * 100), sign * totals.tax, sign * totals.subtotal);
    }
    // Done once the sums are complete, so that single lines aren't rounded on their own.
    for (TaxBucket &bucket : buckets)
        bucket = {bucket.rate, toPaise(bucket.taxAmount), toPaise(bucket.taxableAmount)};
    return buckets.values();
}
