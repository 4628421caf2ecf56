/*
 * Adds up the cash desk per day from two queries into one map, keyed by the first ten characters
 * of the stored time. Ledger entries fill the first four fields; payments of invoices then join
 * the same days, but only if the ledger has an opening entry.
 */
#include "core/cash_desk/daily_net.h"

#include "core/records/payment_method.h"
#include "core/text/app_date.h"

QMap<QString, DailyNet> CashLedgerService::getDailyNet(Database &db, QDate from, QDate to,
                                                       const std::optional<QString> &currencyCode) {
    QMap<QString, DailyNet> days;
    const QString first = AppDate::dateKey(from);
    const QString last = AppDate::dateKeyEnd(to);
    // A true comparison is 1 in SQLite, so the sum over the IN test is the number of exchanges.
    Query ledger = db.query("SELECT SUBSTR(date_time, 1, 10) AS day, SUM(cash_delta), SUM(upi_delta), "
                            "SUM(service_fee), SUM(entry_type IN ('upi_to_cash', 'cash_to_upi')) FROM "
                            "cash_ledger WHERE entry_type <> 'opening' AND date_time BETWEEN ? AND ? "
                            "GROUP BY day",
                            first, last);
    while (ledger.next())
        days[ledger.get<QString>(0)] = {ledger.get<double>(1), ledger.get<double>(2), ledger.get<double>(3),
                                        ledger.get<int>(4)};

    const auto opened =
        db.value<QString>("SELECT SUBSTR(date_time, 1, 10) FROM cash_ledger WHERE entry_type = 'opening'");
    if (!opened)
        return days;
    using CountsAs = PaymentMethod::CountsAs;
    // If the range starts on the 1st and the desk opened on the 10th, payments count from the
    // 10th. Without a currency code the comparison gives NULL, which COALESCE turns into TRUE, so
    // payments in every currency count.
    Query payments = db.query(
        QString("SELECT SUBSTR(date_paid, 1, 10) AS day, SUM(amount_paid * (%1)), SUM(amount_paid * (%2)) "
                "FROM invoice_payments CROSS JOIN invoices ON invoices.id = invoice_id "
                "WHERE deleted_at IS NULL AND date_paid BETWEEN ? AND ? "
                "AND COALESCE(currency_code = ?, TRUE) GROUP BY day")
            .arg(PaymentMethod::isOneOf({CountsAs::Cash}), PaymentMethod::isOneOf({CountsAs::Bank})),
        std::max(first, *opened), last, currencyCode);
    while (payments.next()) {
        // A day that had only payments gets its zeroed entry here.
        DailyNet &day = days[payments.get<QString>(0)];
        day.payCash = payments.get<double>(1);
        day.payUpi = payments.get<double>(2);
    }
    return days;
}
