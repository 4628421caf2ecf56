#include "core/sales/open_amounts.h"

#include "core/records/invoice.h"

namespace {

QHash<QString, OpenAmount> readTerms(Database &db, const Condition &condition) {
    Query rows = db.query("SELECT id, tax_mode, tax_rate, additional_costs, invoice_discount_type, "
                          "invoice_discount_value FROM invoices WHERE " +
                              condition.text(),
                          condition.values());
    QHash<QString, OpenAmount> amounts;
    while (rows.next()) {
        Invoice terms;
        rows.read(1, terms.taxMode);
        rows.read(2, terms.taxRate);
        rows.read(3, terms.additionalCosts);
        rows.read(4, terms.invoiceDiscountType);
        rows.read(5, terms.invoiceDiscountValue);
        amounts.emplace(rows.get<QString>(0), terms.terms());
    }
    return amounts;
}

/// Calls `add` for each row of the table that belongs to one of the documents.
template <class Add>
void forEachRow(Database &db, const QString &columns, const QString &table, const Condition &documents,
                QHash<QString, OpenAmount> &amounts, Add add) {
    QString sql = QString("SELECT invoice_id, %1 FROM %2").arg(columns, table);
    SqlValues values;
    // Looking up a large part of the rows one by one takes longer than reading all.
    const auto all = db.value<qint64>("SELECT MAX(rowid) FROM invoices").value_or(0);
    if (amounts.size() < all / 4) {
        sql += " WHERE invoice_id IN (SELECT id FROM invoices WHERE " + documents.text() + ")";
        values = documents.values();
    }
    Query rows = db.query(sql, values);
    while (rows.next())
        if (const auto amount = amounts.find(rows.get<QString>(0)); amount != amounts.end())
            add(*amount, rows);
}

} // namespace

QHash<QString, OpenAmount> openAmounts(Database &db, const Condition &condition) {
    QHash<QString, OpenAmount> amounts = readTerms(db, condition);
    if (amounts.isEmpty())
        return amounts;
    forEachRow(db,
               "COALESCE(unit_price, product_price), quantity, discount, discount_per_unit, "
               "discount_is_percent, extra_cost, product_tax_rate, product_price_includes_tax",
               "invoice_items", condition, amounts, [](OpenAmount &amount, const Query &line) {
                   amount.addLine({.price = line.get<double>(1),
                                   .quantity = line.get<double>(2),
                                   .discount = line.get<double>(3),
                                   .discountPerUnit = line.get<bool>(4),
                                   .discountIsPercent = line.get<bool>(5),
                                   .extraCost = line.get<double>(6),
                                   .taxRate = line.get<double>(7),
                                   .priceIncludesTax = line.get<bool>(8)});
               });
    forEachRow(db, "amount_paid", "invoice_payments", condition, amounts,
               [](OpenAmount &amount, const Query &payment) { amount.addPayment(payment.get<double>(1)); });
    return amounts;
}
