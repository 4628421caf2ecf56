/*
 * Spends and frees customer credit by moving `applied_amount` on the rows that a condition picks.
 * Taking and giving back both end in `apply` and differ in the sign, the order of the rows and
 * what a row allows. No transaction is opened here, so a caller whose own writes must stand or
 * fall with the change has to open one.
 */
#include "core/sales/notes/customer_credit.h"

#include "core/records/invoice_totals.h"

namespace {

/// Uses credit up to `amount`, row by row in the given order, by raising `applied_amount`. With a `sign` of
/// -1 it frees used credit instead. `available` is an SQL expression for how much a row allows.
double apply(Database &db, const Condition &credits, const QString &available, const QString &order,
             double amount, int sign) {
    struct Credit {
        qint64 row;
        double available;
    };

    // Reading ends before the first update, so no row changes under an open query.
    QList<Credit> rows;
    {
        Query found = db.query(QString("SELECT rowid, %1 FROM customer_credits WHERE %2 ORDER BY %3")
                                   .arg(available, credits.text(), order),
                               credits.values());
        while (found.next())
            rows.append({found.get<qint64>(0), found.get<double>(1)});
    }
    double still = amount;
    for (const Credit &credit : rows) {
        if (still <= zeroAmount)
            break;
        if (credit.available <= zeroAmount)
            continue;
        // For 50 over rows with 30 and 40 this takes 30, then 20. For 100 it takes both and 30
        // stays in `still`, so the answer is 70.
        const double taken = std::min(credit.available, still);
        db.run("UPDATE customer_credits SET applied_amount = applied_amount + ? WHERE rowid = ?",
               sign * taken, credit.row);
        still -= taken;
    }
    return amount - still;
}

} // namespace

Condition creditOfCustomer(const QString &currencyCode, const QString &customerId,
                           const QString &customerName) {
    Condition credits("currency_code = ?", currencyCode);
    if (const QString id = customerId.trimmed(); id.isEmpty())
        credits.add("COALESCE(customer_id, '') = '' AND customer_name = ?", customerName.trimmed());
    else
        credits.add("customer_id = ?", id);
    // Credit from a note in the trash doesn't count, but credit whose note has no row does.
    return credits.add("NOT EXISTS (SELECT 1 FROM invoices WHERE invoices.id = source_id AND "
                       "deleted_at IS NOT NULL)");
}

double takeCredit(Database &db, const Condition &credits, double amount) {
    return apply(db, credits, "amount - applied_amount", "created_at, rowid", amount, 1);
}

void giveCreditBack(Database &db, const QString &invoiceId, double amount) {
    Query document =
        db.query("SELECT currency_code, customer_id, customer_name FROM invoices WHERE id = ?", invoiceId);
    if (!document.next())
        return;
    const Condition credits =
        creditOfCustomer(document.get<QString>(0), document.get<QString>(1), document.get<QString>(2));
    // Credit that was refunded stays used: the customer has the money.
    const QString usedOnDocuments = "applied_amount - COALESCE((SELECT SUM(refunds.amount) FROM refunds "
                                    "WHERE credit_note_id = source_id), 0)";
    // A row with 80 used, 30 of it refunded, gives back at most 50.
    apply(db, credits, usedOnDocuments, "created_at DESC, rowid DESC", amount, -1);
}
